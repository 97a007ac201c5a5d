/*
 * Shows the stages of the selected chapter as buttons that start their battles. The selection
 * itself lives in MenuController: mode buttons and arrows only change it there, and Show redraws
 * the list whenever selectedMapRx reports a map. StageListItem works out the look and stars of a
 * stage from the player's location in that mode.
 */
#include "game/ui/menu/StageList.h"

#include "engine/core/Loop.h"
#include "game/app/LocalizedHelper.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/data/Match.h"
#include "game/meta/StageController.h"
#include "game/meta/StageUtils.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(StageList);
COMPONENT(StageListItem);

namespace {

// In the order of `btnModes`, as OnStart pairs the two by index.
constexpr PartType modes[] = {PartType::mode_story, PartType::mode_infinite, PartType::mode_endless,
                              PartType::event_normal, PartType::event_frozen};

void StartBattle(PartType mode, int location) {
  // The start wave is static and outlasts a scene, so it is set back to 1 whatever the mode.
  InfiniteModeGameController::waveStartRx = 1;
  GameController::InitGameMode(location, mode);
  LoadScene(Match<PartType, const char*>(mode,
                                         {{PartType::mode_infinite, "6-infinity-mode"},
                                          {PartType::event_normal, "7-event-normal"},
                                          {PartType::event_frozen, "8-event-frozen"},
                                          {PartType::mode_endless, "10-endless-battle-scene"}},
                                         "5-story-mode"));
}

// Gives a location in the next or previous chapter, or nothing at either end, where Show hides the
// arrow.
std::optional<int> Neighbour(const MapChapter& map, bool forward) {
  return forward ? StageController::TryGetNextChapter(map.mode, map.part, map.chapter)
                 : StageController::TryGetPreviousChapter(map.mode, map.part, map.chapter);
}

void Select(PartType mode, int location) {
  MenuController::instance->SelectMap(mode, StageUtils::GetPart(location), StageUtils::GetChapter(location));
}

}  // namespace

void StageList::OnStart() {
  for (size_t i = 0; i < std::size(modes) && i < btnModes.size(); ++i)
    btnModes[i]->onClick.Subscribe(subs, [mode = modes[i]] {
      // Story goes to the default high location, the other modes to their first.
      if (mode == PartType::mode_story) return MenuController::instance->SetDefaultHighLocation();
      Select(mode, StageController::GetFirstLocation(mode));
    });
  btnPrevious->onClick.Subscribe(subs, [this] { GoTo(false); });
  btnNext->onClick.Subscribe(subs, [this] { GoTo(true); });
  MenuController::instance->selectedMapRx().Subscribe(subs, [this](const MapChapter& map) { Show(map); });
  // UIMainGeneral keeps its cover up until this event. With the list in place of the map, it has
  // to come from here.
  ContentBattleStoryMode::OnEventLoadBGComplete.Raise();
}

void StageList::GoTo(bool forward) {
  const MapChapter map = MenuController::instance->selectedMapRx().Get();
  if (auto location = Neighbour(map, forward)) Select(map.mode, *location);
}

void StageList::Show(const MapChapter& map) {
  const auto* chapter = StageController::GetChapter(map.mode, map.part, map.chapter);
  if (!chapter) return;  // nothing is chosen yet
  txtChapter->SetKey(chapter->name_text);
  txtPart->SetKeyAndParameters("name_text_part_chapter", {map.part, map.chapter});
  txtPart->object().Parent()->SetActive(map.mode == PartType::mode_story);
  btnPrevious->object().SetActive(Neighbour(map, false).has_value());
  btnNext->object().SetActive(Neighbour(map, true).has_value());
  stages->DestroyChildren();
  for (int location : StageController::GetStages(map.mode, map.part, map.chapter))
    Instantiate<StageListItem>(stage, *stages).Setup(map.mode, location);
}

void StageListItem::Setup(PartType mode, int location) {
  // With `next` at 5, stage location 4 gets the plain node, 5 the current one and 6 the locked
  // one; 4 and 5 show stars. Modes without progress get the plain node throughout and no stars.
  const int next = StageController::GetLocationValue(mode);
  const bool hasProgress = IsOneOf(mode, {PartType::mode_story, PartType::event_normal, PartType::event_frozen});
  const char* look = !hasProgress || location < next ? "ui/node"
                     : location == next              ? "ui/node-current"
                                                     : "ui/node-locked";
  btnStage->object().Get<Image>()->Load(look);
  txtStage->SetText(fmt::format("{}", StageUtils::GetStage(location)));
  stars->SetActive(hasProgress && location <= next);
  // Stars are only ever switched off, so Setup needs a fresh copy, which Show provides by
  // destroying the old items first. A second call would also subscribe the button twice.
  for (size_t i = 0; hasProgress && i < star.size(); ++i)
    if (!StageController::IsStarCollected(mode, location, static_cast<int>(i))) star[i]->Load("ui/star-off");
  btnStage->onClick.Subscribe(subs, [mode, location] { StartBattle(mode, location); });
}
