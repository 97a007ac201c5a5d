/*
 * Shows the stages of one chapter and starts a battle at any of them. The menu's selected map
 * leads: ShowChosen turns it into a location, and Show keeps the chapter in map_ and redraws
 * everything from it. In the story the arrows change the menu's selection and the redraw comes
 * back through selectedMapRx; in other modes they call Show directly. Open reuses a list that a
 * tab already has.
 */
#include "game/devtools/list/StageList.h"

#include "engine/core/Loop.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Match.h"
#include "game/data/StageUtils.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/devtools/viewers/BuffViewerController.h"
#include "game/devtools/viewers/CollisionViewerController.h"
#include "game/devtools/viewers/RewardViewerController.h"
#include "game/devtools/viewers/StatViewerController.h"
#include "game/meta/StageController.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"

COMPONENT(ItemPartMode);
COMPONENT(StageList);
COMPONENT(StageListItem);

static const DeveloperTool stages("Stages", DeveloperTool::menu, StageList::Open);

namespace {

constexpr PartType story = PartType::mode_story;

// Empty at either end of the mode. Show hides the arrow then, and GoTo does nothing.
std::optional<int> Neighbour(const MapChapter& map, bool forward) {
  return forward ? StageController::TryGetNextChapter(map.mode, map.part, map.chapter)
                 : StageController::TryGetPreviousChapter(map.mode, map.part, map.chapter);
}

// For these modes the player's location is compared with the stages. In the others each stage
// looks open and no stars are shown.
bool HasProgress(PartType mode) { return IsOneOf(mode, {story, PartType::event_normal, PartType::event_frozen}); }

}  // namespace

void ItemPartMode::Setup(PartType part_type) {
  // The choice lives in the menu and all mode buttons watch it, so a press on one also clears the
  // mark of the one before.
  Rx<PartType>& chosen = MenuController::instance->selectedPartModeRx;
  localizedPartMode->SetKey(LocalizedHelper::GetKeyPartMode(part_type));
  chosen.Subscribe(subs, [this, part_type](PartType now) { imgSelected->SetActive(now == part_type); });
  btn->onClick.Subscribe(subs, [part_type, &chosen] { chosen = part_type; });
}

void StageList::OnStart() {
  MenuController& menu = *MenuController::instance;
  btnClose->onClick.Subscribe(subs, [this] { CloseContent(); });
  btnPrevious->onClick.Subscribe(subs, [this] { GoTo(false); });
  btnNext->onClick.Subscribe(subs, [this] { GoTo(true); });
  menu.selectedContentTypeRx().OnChange(subs, [this] { CloseContent(); });
  menu.selectedMapRx().OnChange(subs, [this] { ShowChosen(); });
  constexpr PartType modes[] = {story, PartType::mode_infinite, PartType::mode_endless, PartType::event_frozen,
                                PartType::event_normal};
  // Buttons and modes are paired by place, so the template needs at least this many buttons, in
  // this order.
  for (size_t i = 0; i < std::size(modes); ++i) btnModes.at(i)->Setup(modes[i]);
  for (const StagePartConfigItem* row : GetConfig<StagePartConfig>().GetConfigs(story))
    Instantiate<ItemPartTitle>(part, *parts).Setup(*row, menu.selectedPartIndexRx);
  Rx<bool>* viewers[] = {&BuffViewerController::isBuffViewerRx, &CollisionViewerController::isCollisionViewRx,
                         &RewardViewerController::isRewardViewedRx, &StatViewerController::isStatViewRx};
  for (size_t i = 0; i < std::size(viewers); ++i) {
    // The viewers' flags are static and may be on already. The toggle takes over that state
    // without calling onChange.
    tgViewers.at(i)->SetSilently(viewers[i]->Get());
    // The pointer is copied into the handler, because the array ends with OnStart.
    tgViewers.at(i)->onChange.Subscribe(subs, [viewer = viewers[i]](bool isOn) { *viewer = isOn; });
  }
}

void StageList::Open() {
  MenuController& menu = *MenuController::instance;
  // Comes before the list is opened: an existing list closes itself when the content type changes,
  // and would otherwise vanish at once.
  menu.SelectContent(MenuContentType::battle);
  for (const ContentBattleStoryMode* tab : menu.object().GetBelow<ContentBattleStoryMode>()) {
    const auto made = tab->object().GetBelow<StageList>();
    (made.empty() ? Instantiate<StageList>(LoadTemplate("devtools/StageList"), tab->object()) : *made[0]).OpenContent();
  }
}

void StageList::OpenContent() {
  BaseContentPresenter::OpenContent();
  // Drawn at each opening, as a reused list could still show the progress from before a battle.
  ShowChosen();
}

void StageList::ShowChosen() {
  const MapChapter chosen = MenuController::instance->selectedMapRx().Get();
  const PartType mode = chosen.mode;
  // The story starts from the chapter chosen on the map, the events with progress from where the
  // player stands, and the remaining modes from their first stage.
  Show(mode, mode == story       ? StageController::GetFirstLocation(story, chosen.part, chosen.chapter)
             : HasProgress(mode) ? StageController::GetLocationValue(mode)
                                 : StageController::GetFirstLocation(mode));
}

void StageList::GoTo(bool forward) {
  const auto location = Neighbour(map_, forward);
  // Going through the menu keeps its map and this list on the same chapter.
  if (location && map_.mode == story)
    MenuController::instance->SelectMap(story, StageUtils::GetPart(*location), StageUtils::GetChapter(*location));
  else if (location)
    Show(map_.mode, *location);
}

void StageList::Show(PartType mode, int location) {
  // Set before the rest, as the titles, the arrows and the stages below are all taken from it.
  map_ = {mode, StageUtils::GetPart(location), StageUtils::GetChapter(location)};
  txtChapter->SetKey(StageController::GetChapter(mode, location)->name_text);
  txtPart->SetKeyAndParameters("name_text_part_chapter", {map_.part, map_.chapter});
  txtPart->object().Parent()->SetActive(mode == story);
  parts->SetActive(mode == story);
  btnPrevious->object().SetActive(Neighbour(map_, false).has_value());
  btnNext->object().SetActive(Neighbour(map_, true).has_value());
  stages->DestroyAllChild();
  for (int one : StageController::GetStages(mode, map_.part, map_.chapter))
    Instantiate<StageListItem>(stage, *stages).Setup(mode, one);
}

void StageListItem::Setup(PartType mode, int location) {
  const int next = StageController::GetLocationValue(mode);
  const bool hasProgress = HasProgress(mode);
  // With the player at stage 5 of a chapter, stage 4 gets the plain node, 5 the current one and 6
  // the locked one.
  const char* look = !hasProgress || location < next ? "ui/node"
                     : location == next              ? "ui/node-current"
                                                     : "ui/node-locked";
  btnStage->object().Get<Image>()->Load(look);
  txtStage->SetText(fmt::format("{}", StageUtils::GetStage(location)));
  stars->SetActive(hasProgress && location <= next);
  // Only stars not yet collected are given a new picture, so the template's own picture has to be
  // the lit one.
  for (size_t i = 0; hasProgress && i < star.size(); ++i)
    if (!StageController::IsStarCollected(mode, location, static_cast<int>(i))) star[i]->Load("ui/star-off");
  // The look doesn't bar the press: a stage drawn as locked can be started too.
  btnStage->onClick.Subscribe(subs, [mode, location] { BattleChoice::StartBattle(mode, location); });
}
