#pragma once
#include "engine/core/Task.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/menu/ReusedCopies.h"
#include "game/ui/menu/feats/ContentAchievementPresenter.h"
#include "game/ui/menu/map/ContentBattleBase.h"
#include "game/ui/menu/map/ItemStageEvent.h"
#include "game/ui/menu/map/MapPath.h"
#include "game/ui/widgets/MyDragHandler.h"

/// The map of an event, with a tab for each chapter, what the stars of that one bring, and how long the event is open
/// today.
class ContentBattleEvent : public ContentBattleBase {
  FIELDS(ContentBattleBase, mode, mapPart, mapChapter, btnCloses, imgBackgroundMap, rtMapScreen, dragParent,
         myMapDragHandler, parentStage, parentDot, templateStage, itemDot, mapData, txtStars, sldStarProgress,
         chapterAchievement, objTimeRemaining, txtTimeRemaining, parentTabChapter, templateTabChapter)
  void OnStart() override;
  void OnUpdate() override;

  /// While the way here is seen: its map takes long to draw.
  void ExpectMap() const;
  /// Stays while the game runs, also over battles.
  static Rx<int>& SelectedChapter(PartType mode);

  /// Where the menu opens after a battle of an event.
  static inline PartType returnMode = PartType::undefined;
  static inline int returnLocation = -1;

  PartType mode = PartType::event_normal;
  int mapPart = 1, mapChapter = 1;  // whose map and places its first chapter has; the next ones follow
  std::vector<Ref<Button>> btnCloses;
  Ref<Image> imgBackgroundMap;
  Ref<Object> rtMapScreen, dragParent;
  Ref<MyDragHandler> myMapDragHandler;
  Ref<Object> parentStage, parentDot;
  Template templateStage, itemDot;
  Asset<ScriptablePathChapterMap> mapData;
  Ref<Label> txtStars;
  Ref<Slider> sldStarProgress;
  Ref<ItemChapterAchievementPresenter> chapterAchievement;
  Ref<Object> objTimeRemaining;
  Ref<Label> txtTimeRemaining;
  Ref<Object> parentTabChapter;
  Template templateTabChapter;

 protected:
  void DisplayParentBooster() override {}

 private:
  int MapOf(int chapter) const { return mapChapter + chapter - 1; }
  Task<> Build(int chapter);
  void LayPath(const ItemStageEvent& from, const ItemStageEvent& to);
  void FitMap();
  void ShowStars(int stars);
  void ShowTime();

  MapPath path_;
  CopiesByNumber stages_, dots_;
  Latest build_;
  int dotCount_ = 0;
  Vec2 screen_;  // that the map was last fitted to
};
