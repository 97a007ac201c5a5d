/*
 * Ties the battle tab together: the story's map at the bottom, the panels that open above it, and
 * the ways into both. Which chapter is shown is decided by the selection in MenuController; the
 * arrows only write to it, and the subscription made in OnStart then calls ShowChapter. Buttons,
 * shortcuts and events open panels, while a change of tab closes them all. At the end of OnStart
 * the requests left in static fields are handled: first a suggestion, then a cleared stage, then
 * the return to an event.
 */
#include "game/ui/menu/map/ContentBattleStoryMode.h"

#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/StageUtils.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/menu/treasures/PopupTreasure.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ContentBattleStoryMode);

namespace {

constexpr PartType story = PartType::mode_story;

void SelectChapterAt(int location) {
  MenuController::instance->SelectMap(story, StageUtils::GetPart(location), StageUtils::GetChapter(location));
}

}  // namespace

void ContentBattleStoryMode::OnCreate() {
  OnEventOpenSelectStage.Subscribe(subs, [this](int location, PartType type) { OpenSelectStage(location, type); });
  BindButtons();
}

void ContentBattleStoryMode::OnShow() {
  // Shortcuts are heard only between OnShow and OnHide, which clears navigation_. Kept in subs,
  // the handler would also act while the tab is hidden, and each further OnShow would add one
  // more.
  MenuController::OnEventNavigate.Subscribe(navigation_, [this](TooltipShortcutType type) { OnTooltipNavigate(type); });
}

void ContentBattleStoryMode::OnStart() {
  ContentBattleBase::OnStart();
  MenuController& menu = *MenuController::instance;
  // Subscribed before selectedMapRx below, whose handler starts the map, so that the first onReady
  // isn't missed. It is raised again after later changes of chapter, and the events' maps are then
  // asked for again.
  map->onReady.Subscribe(subs, [this] {
    OnEventLoadBGComplete.Raise();
    After(subs, 2, [this] {  // the menu has settled by then
      for (Ref<ContentBattleEvent> event : {contentEventFrozen, contentEventNormal}) event->ExpectMap();
    });
  });
  // Deck changes made in another tab are skipped by the test below. They aren't lost, because the
  // tab is a source too: coming back to the battle tab updates the character.
  Combine(menu.selectedContentTypeRx(), GetPlayerModel<DeckModel>().notifyDeckRx)
      .Subscribe(subs, [this](MenuContentType tab, bool) {
        if (tab == MenuContentType::battle) map->UpdateGraphicCharacter();
      });
  menu.selectedMapRx().Subscribe(subs, [this](const MapChapter& chosen) {
    if (chosen.mode == story) ShowChapter(chosen.part, chosen.chapter);
  });
  menu.selectedContentTypeRx().OnChange(subs, [this] { CloseAllContent(); });
  // This comes before ReturnToEvent because it may lead into another tab, which that method checks
  // before it opens a panel.
  MoveToTabSuggestion();
  // A location of 0 means that there is no stage to show. During the tutorial the panel stays
  // closed either way.
  if (MenuController::locationClearedStoryMode != 0 && !TutorialController::InTutorial())
    OpenSelectStage(MenuController::locationClearedStoryMode, story);
  ReturnToEvent();
}

// Asked each frame instead of being told by each panel; an event's map, for one, sets
// isContentOpen again in its own OnUpdate.
void ContentBattleStoryMode::OnUpdate() { objButtons->SetActive(!isContentOpen); }

void ContentBattleStoryMode::BindButtons() {
  btnNextChapter->onClick.Subscribe(subs, [this] { GoToNextChapter(); });
  btnPrevChapter->onClick.Subscribe(subs, [this] { GoToPreviousChapter(); });
  btnStoryMode->onClick.Subscribe(subs, [this] { contentStoryModePresenter->OpenContent(); });
  btnZoom->onClick.Subscribe(subs, [this] { ToggleZoom(); });
  btnAchievement->onClick.Subscribe(subs, [this] { contentAchievementAndTreasurePresenter->OpenContent(); });
  const RedDotController& badges = *RedDotController::instance;
  redDotAchievementStoryPresenter->Set(
      {badges.achievementStoryModeNotify, badges.bonusChestState, badges.treasureBuffState});
  btnTreasure->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupTreasure>().Detach(); });
  redDotInfinitePresenter->Set(badges.achievementInifiniteModeNotify);
  redDotEndlessPresenter->Set(badges.achievementEventEndlessModeNotify);
  redDotEventFrozenPresenter->Set(badges.achievementEventFrozenModeNotify);
  redDotEventNormalPresenter->Set(badges.achievementEventNormalModeNotify);
  BindMode(btnInfiniteMode, PartType::mode_infinite, contentBattleInfinite);
  BindMode(btnEndlessMode, PartType::mode_endless, contentBattleEndlessMode);
  BindMode(btnEventFrozen, PartType::event_frozen, contentEventFrozen);
  BindMode(btnEventNormal, PartType::event_normal, contentEventNormal);
}

/// While the mode is closed its button says when it opens. Shortcuts lead there all the same.
void ContentBattleStoryMode::BindMode(Ref<Button> button, PartType mode, Ref<BaseContentPresenter> content) {
  button->onClick.Subscribe(subs, [=] {
    // The reason is asked for at each click, not when the button is bound, since a mode can open
    // or close while the menu is up. A refusal leaves the panel shut.
    if (!Refuse(ModeOpening::WhyClosed(mode))) content->OpenContent();
  });
}

void ContentBattleStoryMode::ShowChapter(int part, int chapter) {
  if (!StageController::GetChapter(story, part, chapter)) return;  // nothing is chosen yet
  txtPart->SetKeyAndParameters(LocalizedHelper::Part, {part});
  txtChapter->SetKeyAndParameters(LocalizedHelper::Chapter, {chapter});
  // Holds the star subscription of the shown chapter alone. Without the clearing, the chapter
  // before would go on writing its own stars into the same label.
  chapter_.Clear();
  StageController::GetNotifyChangedStar(story, part, chapter).Subscribe(chapter_, [=, this] {
    txtCollected->SetText(fmt::format("{} / {}", StageController::GetTotalStarCollected(story, part, chapter),
                                      StageController::GetMaxStar(story, part, chapter)));
  });
  // The arrow depends only on whether there is a next chapter, not on progress. It therefore also
  // shows while this chapter isn't cleared, and GoToNextChapter then tells why it leads nowhere.
  btnNextChapter->object().SetActive(StageController::TryGetNextChapter(story, part, chapter).has_value());
  btnPrevChapter->object().SetActive(StageController::TryGetPreviousChapter(story, part, chapter).has_value());
  currentAchievementPresenter->Setup(story, part, chapter);
  map->Show(part, chapter);
}

void ContentBattleStoryMode::GoToNextChapter() const {
  const auto [mode, part, chapter] = MenuController::instance->selectedMapRx().Get();
  const auto next = StageController::TryGetNextChapter(story, part, chapter);
  if (!next) return;
  // An uncleared chapter gives a message with its number, and a next chapter in a part that isn't
  // unlocked gives nothing at all. The part tested is that of the next location: from the last
  // chapter of part 1 the next one lies in part 2, so part 2 has to be unlocked.
  if (!StageController::IsChapterClear(story, StageController::GetFirstLocation(story, part, chapter)))
    Refuse({"uitext_common_clear_chapter", {chapter}});
  else if (ContentController::IsUnlockedFromPartContentIndex(StageUtils::GetPart(*next)))
    SelectChapterAt(*next);
}

void ContentBattleStoryMode::GoToPreviousChapter() const {
  const auto [mode, part, chapter] = MenuController::instance->selectedMapRx().Get();
  // Unlike the way forward this asks for no progress, as the chapters before the shown one have
  // already been passed.
  if (auto previous = StageController::TryGetPreviousChapter(story, part, chapter)) SelectChapterAt(*previous);
}

void ContentBattleStoryMode::ToggleZoom() const {
  Rx<MapZoomType>& zoom = MenuController::instance->mapZoomRx;
  // Switches between the two types, so a second click undoes the first. The value is set before
  // the map is told, which then reads the new one.
  zoom = zoom.Get() == MapZoomType::normal ? MapZoomType::near : MapZoomType::normal;
  map->UpdateMapZoom(zoom.Get());
}

void ContentBattleStoryMode::OpenSelectStage(int location, PartType partType) {
  LogInfo("OpenSelectStage({}, {})", location, EnumName(partType));
  contentSelectStagePresenter->OpenContent();
  contentSelectStagePresenter->Setup(location, partType);
}

void ContentBattleStoryMode::ReturnToEvent() {
  // Both are taken and reset before anything can return early. Otherwise a request that isn't
  // followed now would open the event at some later start of the menu.
  const PartType mode = std::exchange(ContentBattleEvent::returnMode, PartType::undefined);
  const int location = std::exchange(ContentBattleEvent::returnLocation, -1);
  // A suggestion has led into another tab, and who comes back from there finds no panel open.
  if (mode == PartType::undefined || MenuController::instance->selectedContentType() != MenuContentType::battle) return;
  (mode == PartType::event_frozen ? contentEventFrozen : contentEventNormal)->OpenContent();
  // With -1 only the event's map opens. Any other location also brings up the panel of that stage,
  // after the map it belongs to.
  if (location != -1) OpenSelectStage(location, mode);
}

// Closes the panels without asking which of them is open. A new panel of this tab has to be added
// here, or it would stay above the map after a change of tab.
void ContentBattleStoryMode::CloseAllContent() {
  contentStoryModePresenter->CloseContent();
  contentSelectStagePresenter->CloseContent();
  contentBattleInfinite->CloseContent();
  contentBattleEndlessMode->CloseContent();
  contentEventFrozen->CloseContent();
  contentEventNormal->CloseContent();
  contentAchievementAndTreasurePresenter->CloseContent();
}

// Ways in from elsewhere

void ContentBattleStoryMode::OnTooltipNavigate(TooltipShortcutType type) {
  CloseAllContent();
  using Panel = Ref<BaseContentPresenter>;
  const Panel feats = contentAchievementAndTreasurePresenter;
  // A type without a row here gives nullptr. As everything has been closed already, such a
  // shortcut leaves the bare map.
  const auto panel = Match<TooltipShortcutType, Panel>(type,
                                                       {{TooltipShortcutType::achievement, feats},
                                                        {TooltipShortcutType::treasure_buff, feats},
                                                        {TooltipShortcutType::mode_infinity, contentBattleInfinite},
                                                        {TooltipShortcutType::mode_endless, contentBattleEndlessMode},
                                                        {TooltipShortcutType::event_normal, contentEventNormal},
                                                        {TooltipShortcutType::event_frozen, contentEventFrozen}},
                                                       nullptr);
  if (panel) panel->OpenContent();
  // Two types share this panel and differ by its tab: achievement selects 0, treasure_buff selects
  // 1.
  if (panel == feats)
    contentAchievementAndTreasurePresenter->tabPresenter->indexRx = type == TooltipShortcutType::achievement ? 0 : 1;
}

void ContentBattleStoryMode::MoveToTabSuggestion() {
  // Taken out before the tutorial is checked, so a suggestion that the tutorial holds back is
  // dropped, not kept for the next start.
  const ContentIndex content = std::exchange(MenuController::moveToContent, ContentIndex::undefined);
  if (TutorialController::InTutorial() &&
      !TutorialOpenContentTypeExt::IsInBattle(TutorialController::GetCurrentAttributeStep().open_content_type))
    return;  // it is about to point at something here
  // Without a suggestion the place is none and nothing is navigated to. Content that has no row of
  // its own leads to the battle tab: upgrade_unit_open goes to upgrade_unit, but event_mode_open
  // goes to battle.
  const auto place =
      Match<ContentIndex, TooltipShortcutType>(content,
                                               {{ContentIndex::undefined, TooltipShortcutType::none},
                                                {ContentIndex::treasure_buff_open, TooltipShortcutType::treasure_buff},
                                                {ContentIndex::upgrade_deck_open, TooltipShortcutType::upgrade},
                                                {ContentIndex::upgrade_unit_open, TooltipShortcutType::upgrade_unit},
                                                {ContentIndex::upgrade_tower_open, TooltipShortcutType::upgrade_tower}},
                                               TooltipShortcutType::battle);
  if (place != TooltipShortcutType::none) MenuController::instance->OnNavigate(place);
}
