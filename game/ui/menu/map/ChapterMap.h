#pragma once
#include <optional>
#include <vector>

#include "engine/core/Task.h"
#include "game/ui/menu/ReusedCopies.h"
#include "game/ui/menu/map/ItemStageStory.h"
#include "game/ui/menu/map/MapPath.h"
#include "game/ui/widgets/MyDragHandler.h"

/// A chapter of the story as a picture: its stages, the dotted path between them, and the player's first unit at the
/// next one. Places are those on the picture, whatever the zoom.
class ChapterMap : public Component {
  FIELDS(Component, imgBackgroundMap, rtMapBackground, rtMapScreen, dragParent, myMapDragHandler, parentDot, parentMap,
         characterGraphic, itemStage, itemDotLinePath, itemGraphicStage, mapData, durationEffectZoom,
         dotAppearPerSecond)
  void OnUpdate() override;
  /// Of several calls the last one wins.
  void Show(int part, int chapter);
  void UpdateMapZoom(MapZoomType type);
  /// The character becomes the first unit of the deck.
  void UpdateGraphicCharacter();

  Event<> onReady;  // each time the map has come to rest

  Ref<Image> imgBackgroundMap;
  Ref<Object> rtMapBackground;  // what can be reached of it: unzoomed the buttons leave all stages free
  Ref<Object> rtMapScreen;      // the part of the screen that it fills
  Ref<Object> dragParent;       // what the zoom scales
  Ref<MyDragHandler> myMapDragHandler;
  Ref<Object> parentDot, parentMap;
  Ref<SkeletonView> characterGraphic;
  Template itemStage, itemDotLinePath, itemGraphicStage;
  Asset<ScriptablePathChapterMap> mapData;

  double durationEffectZoom = 0.3;  // seconds
  double dotAppearPerSecond = 0.33;

 private:
  struct NewStage {
    Ref<ItemStageStory> from, to;
    std::vector<Ref<ItemDotLinePath>> path;
  };
  Task<> Build(int part, int chapter);
  ItemStageStory& PlaceStage(int chapter, int index, int location);
  void PlaceBoss(const ItemStageStory& stage);
  std::vector<Ref<ItemDotLinePath>> LayPath(const ItemStageStory& from, const ItemStageStory& to, bool isNew);

  void StandAt(const ItemStageStory* stage);
  Task<> DoNewStage(NewStage news);
  void Walk(const ItemStageStory& from, ItemStageStory& to);

  MapPath path_;
  CopiesByNumber stages_, dots_;
  CopiesByKey bosses_;
  Latest build_;
  Subscriptions zoom_, unlocking_;
  std::optional<Vec2> center_;  // of the map while it is zoomed; without one it stays where it is
  Vec2 screen_;                 // that it was last fitted to
  int dotCount_ = 0;
  bool wasUnlockShown_ = false;
};
