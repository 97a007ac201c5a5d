/*
 * Carries the menu's choices from one visit to the next. On start the map comes from the
 * class-wide return values or, when they hold nothing usable, from the progress in the story; from
 * then on a change of tab or map writes those values again. The single map values and SelectMap
 * both end in selectedMapRx_, which the return values follow. The tutorial waits until the main
 * screen and the story map both report that they are ready.
 */
#include "game/ui/shell/MenuController.h"

#include "engine/core/Loop.h"
#include "engine/core/Task.h"
#include "game/app/AudioController.h"
#include "game/data/AudioEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/GuideEnums.h"
#include "game/data/Match.h"
#include "game/data/StageUtils.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/meta/RemoteRewards.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/guide/PopupNotificationContent.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/UIMainGeneral.h"

COMPONENT(MenuController);

namespace {

/// Another player may be here next.
const AtGameEnd forget([] {
  // RestoreLocation looks at this one first, so the part and chapter that go with it may keep
  // their old numbers.
  MenuController::returnPartType = PartType::undefined;
  MenuController::nextLocationStoryModeRx = 0;
  MenuController::locationClearedStoryMode = 0;
  MenuController::moveToContent = ContentIndex::undefined;
  // A reference to RemoteRewards::isWaitingRx, so the flag is cleared there too.
  MenuController::IsRemoteRewardAvaiRx = false;
});

/// What keeps a whole tab closed; the other tabs always open.
ContentIndex GuardOf(MenuContentType type) {
  return Match<MenuContentType, ContentIndex>(type,
                                              {{MenuContentType::upgrade_and_deck, ContentIndex::main_upgrade_open},
                                               {MenuContentType::collection, ContentIndex::main_collection_open},
                                               {MenuContentType::summon, ContentIndex::main_summon_open}},
                                              ContentIndex::undefined);
}

}  // namespace

// Subscribed before OnStart, so that a map value set in between reaches selectedMapRx_ as well.
MenuController::MenuController() { FollowMap(); }

void MenuController::OnStart() {
  selectedUpgradeIndexNumRx.Subscribe(subs, [](int unit) { TutorialController::shownUnit = unit; });
  RestoreLocation();
  // Must follow RestoreLocation, since it overwrites the very values that RestoreLocation reads.
  KeepReturnLocation();
  AudioController::instance->PlayMusic(AudioKey::music_main_menu);
  const auto& stats = GetConfig<TowerBaseLevelConfig>();
  // An empty table has no first row to take; the choice then stays as it was.
  if (stats.size() > 0) selectedStatTowerIndexRx = stats.begin()->index_name;
  Bound(subs, BeginTutorial());
  if (ServerAPIController::instance)
    ServerAPIController::instance->LoggedInRx().Subscribe(subs, [] { RemoteRewards::Look().Detach(); });
  ContentController::GetObservableNotification().Subscribe(subs, [] {
    if (!UIMainGeneral::isCovered) PopupNotificationContent::TellWhatIsNew().Detach();  // else once it has faded
  });
}

Task<> MenuController::InMenu() {
  co_await Until([] { return UIMainGeneral::isInitialized && UIMainGeneral::isStoryMapInitialized; });
}

Task<> MenuController::BeginTutorial() {
  co_await InMenu();
  if (ServerAPIController::IsLockedOut()) co_return;
  // A win is talked of on its result. When the program has ended before that, it is here.
  const int won = GetPlayerModel<GameModeStoryModel>().storyModeClearedLocationRx.Get();
  // The tutorial of the last cleared stage goes first. Only when there is none to set up does the
  // one for the chapter get its turn.
  if (TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_clear_screen, won))
    TutorialController::UpdateTutorialProgress(TutorialScriptOpenType::clear_stage, won);
  else
    TutorialController::TrySetupTutorial(TutorialOpenContentType::content_chapter, -1);
}

void MenuController::SelectContent(MenuContentType type) {
  if (ContentController::RequireUnlocked(GuardOf(type))) selectedContentTypeRx_ = type;
}

// The map

void MenuController::FollowMap() {
  // Silent while SelectMap is at work, which announces the whole map itself at the end.
  auto follow = [this] {
    if (!selectingMap_)
      selectedMapRx_ = {selectedPartModeRx.Get(), selectedPartIndexRx.Get(), selectedChapterIndexRx.Get()};
  };
  selectedPartModeRx.OnChange(subs, follow);
  selectedPartIndexRx.OnChange(subs, follow);
  selectedChapterIndexRx.OnChange(subs, follow);
}

void MenuController::SelectMap(PartType mode, int part, int chapter) {
  // Without the flag, going from part 1, chapter 5 to part 2, chapter 1 would first announce part
  // 2, chapter 5: a map that may not exist, and that KeepReturnLocation would store.
  selectingMap_ = true;
  selectedPartModeRx = mode;
  selectedPartIndexRx = part;
  selectedChapterIndexRx = chapter;
  selectingMap_ = false;
  selectedMapRx_ = {mode, part, chapter};
}

void MenuController::RestoreLocation() {
  if (returnPartType != PartType::undefined && ContentController::IsUnlockedFromPartContentIndex(returnPartIndex))
    SelectMap(PartType::mode_story, returnPartIndex, returnChapterIndex);
  else
    SetDefaultHighLocation();
}

void MenuController::SetDefaultHighLocation() {
  constexpr PartType story = PartType::mode_story;
  int location = StageController::GetLocationValue(story);
  // A save may name a stage that the tables no longer have: without a map the menu would stay covered.
  if (!StageController::GetChapter(story, location)) location = StageController::GetFirstLocation(story);
  const int part = StageUtils::GetPart(location), chapter = StageUtils::GetChapter(location);
  // A single step back, not a search: the chapter before this one or, where there is none, the
  // first stage of the story.
  if (!ContentController::IsUnlockedFromPartContentIndex(part))
    location =
        StageController::TryGetPreviousChapter(story, part, chapter).value_or(StageController::GetFirstLocation(story));
  // Worked out anew, since part and chapter above still belong to the location before the step
  // back.
  SelectMap(story, StageUtils::GetPart(location), StageUtils::GetChapter(location));
}

void MenuController::KeepReturnLocation() {
  Combine(selectedContentTypeRx(), selectedMapRx()).Subscribe(subs, [](MenuContentType tab, const MapChapter& map) {
    if (tab != MenuContentType::battle) {
      // Marks that there is no map to come back to, which sends RestoreLocation to the progress in
      // the story.
      returnPartType = PartType::undefined;
      return;
    }
    returnPartType = map.mode;
    returnPartIndex = map.part;
    returnChapterIndex = map.chapter;
  });
}
