#include "game/devtools/list/StageList.h"

#include "engine/core/Loop.h"
#include "game/app/LocalizedHelper.h"
#include "game/battle/view/debug/BuffViewerController.h"
#include "game/battle/view/debug/CollisionViewerController.h"
#include "game/battle/view/debug/RewardViewerController.h"
#include "game/battle/view/debug/StatViewerController.h"
#include "game/data/Match.h"
#include "game/data/StageUtils.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/meta/StageController.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"

COMPONENT(StageList);
COMPONENT(StageListItem);

static const DeveloperTool stages("Stages", DeveloperTool::menu, StageList::Open);

namespace {

std::optional<int> Neighbour(const MapChapter& map, bool forward) {
  return forward ? StageController::TryGetNextChapter(map.mode, map.part, map.chapter)
                 : StageController::TryGetPreviousChapter(map.mode, map.part, map.chapter);
}

bool HasProgress(PartType mode) {
  return IsOneOf(mode, {PartType::mode_story, PartType::event_normal, PartType::event_frozen});
}

}  // namespace

void StageList::OnStart() {
  btnClose->onClick.Subscribe(subs, [this] { CloseContent(); });
  btnPrevious->onClick.Subscribe(subs, [this] { GoTo(false); });
  btnNext->onClick.Subscribe(subs, [this] { GoTo(true); });
  MenuController::instance->selectedContentTypeRx().OnChange(subs, [this] { CloseContent(); });
  constexpr PartType modes[] = {PartType::mode_story, PartType::mode_infinite, PartType::mode_endless,
                                PartType::event_frozen, PartType::event_normal};
  for (size_t i = 0; i < std::size(modes); ++i)
    btnModes.at(i)->onClick.Subscribe(subs, [this, mode = modes[i]] { ShowStages(mode); });
  Rx<bool>* viewers[] = {&BuffViewerController::isBuffViewerRx, &CollisionViewerController::isCollisionViewRx,
                         &RewardViewerController::isRewardViewedRx, &StatViewerController::isStatViewRx};
  for (size_t i = 0; i < std::size(viewers); ++i) {
    tgViewers.at(i)->SetSilently(viewers[i]->Get());
    tgViewers.at(i)->onChange.Subscribe(subs, [viewer = viewers[i]](bool isOn) { *viewer = isOn; });
  }
}

void StageList::Open() {
  MenuController& menu = *MenuController::instance;
  menu.SelectContent(MenuContentType::battle);
  for (const ContentBattleStoryMode* tab : menu.object().GetBelow<ContentBattleStoryMode>()) {
    const auto made = tab->object().GetBelow<StageList>();
    (made.empty() ? Instantiate<StageList>(LoadTemplate("devtools/StageList"), tab->object()) : *made[0]).OpenContent();
  }
}

void StageList::OpenContent() {
  BaseContentPresenter::OpenContent();
  ShowStages(PartType::mode_story);
}

void StageList::ShowStages(PartType mode) {
  Show(mode, HasProgress(mode) ? StageController::GetLocationValue(mode) : StageController::GetFirstLocation(mode));
}

void StageList::GoTo(bool forward) {
  if (auto location = Neighbour(map_, forward)) Show(map_.mode, *location);
}

void StageList::Show(PartType mode, int location) {
  map_ = {mode, StageUtils::GetPart(location), StageUtils::GetChapter(location)};
  txtChapter->SetKey(StageController::GetChapter(mode, location)->name_text);
  txtPart->SetKeyAndParameters("name_text_part_chapter", {map_.part, map_.chapter});
  txtPart->object().Parent()->SetActive(mode == PartType::mode_story);
  btnPrevious->object().SetActive(Neighbour(map_, false).has_value());
  btnNext->object().SetActive(Neighbour(map_, true).has_value());
  stages->DestroyChildren();
  for (int one : StageController::GetStages(mode, map_.part, map_.chapter))
    Instantiate<StageListItem>(stage, *stages).Setup(mode, one);
}

void StageListItem::Setup(PartType mode, int location) {
  const int next = StageController::GetLocationValue(mode);
  const bool hasProgress = HasProgress(mode);
  const char* look = !hasProgress || location < next ? "ui/node"
                     : location == next              ? "ui/node-current"
                                                     : "ui/node-locked";
  btnStage->object().Get<Image>()->Load(look);
  txtStage->SetText(fmt::format("{}", StageUtils::GetStage(location)));
  stars->SetActive(hasProgress && location <= next);
  for (size_t i = 0; hasProgress && i < star.size(); ++i)
    if (!StageController::IsStarCollected(mode, location, static_cast<int>(i))) star[i]->Load("ui/star-off");
  btnStage->onClick.Subscribe(subs, [mode, location] { BattleChoice::StartBattle(mode, location); });
}
