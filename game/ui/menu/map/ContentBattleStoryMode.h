#pragma once
#include "engine/core/Event.h"
#include "game/app/LocalizedText.h"
#include "game/ui/menu/feats/ContentAchievementAndTreasurePresenter.h"
#include "game/ui/menu/map/ChapterMap.h"
#include "game/ui/menu/map/ContentBattleBase.h"
#include "game/ui/menu/map/ContentBattleEvent.h"
#include "game/ui/menu/map/ContentStoryModePresenter.h"
#include "game/ui/menu/runs/ContentBattleEndlessMode.h"
#include "game/ui/menu/runs/ContentBattleInfiniteMode.h"
#include "game/ui/menu/stage/ContentSelectStagePresenter.h"

/// The battle tab: a chapter of the story as a map, the ways to the other chapters, and those into every other mode.
class ContentBattleStoryMode : public ContentBattleBase {
  FIELDS(ContentBattleBase, map, objButtons, txtPart, txtChapter, txtCollected, currentAchievementPresenter,
         btnNextChapter, btnPrevChapter, btnStoryMode, btnAchievement, btnTreasure, btnInfiniteMode, btnEndlessMode,
         btnEventFrozen, btnEventNormal, btnZoom, contentStoryModePresenter, contentSelectStagePresenter,
         contentBattleInfinite, contentBattleEndlessMode, contentEventFrozen, contentEventNormal,
         contentAchievementAndTreasurePresenter, redDotAchievementStoryPresenter, redDotInfinitePresenter,
         redDotEndlessPresenter, redDotEventFrozenPresenter, redDotEventNormalPresenter)
  /// The ways into it work from then on.
  void OnCreate() override;
  // It isn't one of the panels that the back key closes.
  void OnShow() override;
  void OnHide() override { navigation_.Clear(); }
  void OpenContent() override { object().SetActive(true); }
  void CloseContent() override { object().SetActive(false); }
  void OnStart() override;
  void OnUpdate() override;

  static inline Event<> OnEventLoadBGComplete;                // it can be seen now
  static inline Event<int, PartType> OnEventOpenSelectStage;  // shows the stage at that location

  Ref<ChapterMap> map;
  Ref<Object> objButtons;  // all that lies on the map; away while a panel is open
  Ref<LocalizedText> txtPart, txtChapter;
  Ref<Label> txtCollected;  // the stars of the chapter
  Ref<ItemChapterAchievementPresenter> currentAchievementPresenter;
  Ref<Button> btnNextChapter, btnPrevChapter;
  Ref<Button> btnStoryMode, btnAchievement, btnTreasure, btnZoom;
  Ref<Button> btnInfiniteMode, btnEndlessMode, btnEventFrozen, btnEventNormal;
  Ref<ContentStoryModePresenter> contentStoryModePresenter;
  Ref<ContentSelectStagePresenter> contentSelectStagePresenter;
  Ref<ContentBattleInfiniteMode> contentBattleInfinite;
  Ref<ContentBattleEndlessMode> contentBattleEndlessMode;
  Ref<ContentBattleEvent> contentEventFrozen, contentEventNormal;
  Ref<ContentAchievementAndTreasurePresenter> contentAchievementAndTreasurePresenter;
  Ref<RedDotPresenter> redDotAchievementStoryPresenter, redDotInfinitePresenter, redDotEndlessPresenter,
      redDotEventFrozenPresenter, redDotEventNormalPresenter;

 private:
  void BindButtons();
  void BindMode(Ref<Button> button, PartType mode, Ref<BaseContentPresenter> content);
  void ShowChapter(int part, int chapter);
  void GoToNextChapter() const;
  void GoToPreviousChapter() const;
  void ToggleZoom() const;
  void OpenSelectStage(int location, PartType partType);
  void ReturnToEvent();
  void CloseAllContent();
  void OnTooltipNavigate(TooltipShortcutType type);
  static void MoveToTabSuggestion();

  Subscriptions navigation_, chapter_;
};
