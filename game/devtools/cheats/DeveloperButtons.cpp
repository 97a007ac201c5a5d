/*
 * Puts a button into three menu popups, which moves the player's state one step ahead. OnUpdate
 * looks for the popups, AddTo makes the missing button, and the UseForCheat overload for that
 * popup ties its visibility to the flags of the setup tab and its press to a step. What a press
 * does is worked out at that moment, from the tab or pass that is chosen then.
 */
#include "game/devtools/cheats/DeveloperButtons.h"

#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "game/devtools/cheats/CheatToolTabSetupPresenter.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/BuffController.h"
#include "game/meta/StageController.h"
#include "game/state/AttendanceModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/attendance/PopupAttendance.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/offers/PopupBuffBooster.h"
#include "game/ui/pass/PopupBattlePass.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(DeveloperButton);
COMPONENT(DeveloperButtons);

using Setup = CheatToolTabSetupPresenter;

namespace {

void GoToNextDay(AttendanceIndex index) {
  const auto& calendar = *GetConfig<AttendanceConfig>().GetConfig(index);
  // The day is marked as claimed before the reset, so the calendar moves on as if the player had
  // taken it.
  GetPlayerModel<AttendanceModel>().GetAttendance(calendar.index_num).SetClaim(true);
  AttendanceController::ResetDaily(calendar);
}

void GoToNextStage() {
  constexpr PartType story = PartType::mode_story;
  const auto next = StageController::TryGetNextStage(story, StageController::GetLocationValue(story));
  // After the last stage there is nothing to go to, and neither the location nor the save is
  // touched.
  if (!next) return;
  StageController::SetLocation(story, *next);
  StageController::SaveGameModeModel(story);
}

void GoToNextSummonLevel(const std::string& pass) {
  // Only the pass's first step is read, to learn which row of summon levels it depends on.
  const auto& step = GetRow<GrowthPassConfig>(pass).GetFirstAttribute();
  const auto& levels = GetRow<SummonLevelConfig>(step.requirement_unlock_value_summon().first);
  auto& model = GetPlayerModel<SummonModel>();
  // The level follows from the summon count, so the count is what gets written. At level 3 the
  // table is asked for the count that goes with 4.
  const int level = levels.GetAttributeLevelByCount(model.countRx.Get()).level;
  model.SetSummonCount(levels.GetCountPrevLevel(level + 1));
  model.Save();
}

void GoAhead(GroupGrowthPassType passes) {
  if (passes == GroupGrowthPassType::attendance) {
    auto& time = GetPlayerModel<TimeModel>();
    time.dayLoggedInRx += 1;
    time.Save();
  } else if (passes == GroupGrowthPassType::stage_clear) {
    GoToNextStage();
  } else {
    // Every other type is taken for a summon pass. Description falls through in the same way, so a
    // new type needs a case in both.
    GoToNextSummonLevel(MenuController::instance->GetSelectedIndexPassRx(passes).Get());
  }
}

const char* Description(GroupGrowthPassType passes) {
  return passes == GroupGrowthPassType::attendance    ? "Cheat +Day"
         : passes == GroupGrowthPassType::stage_clear ? "Cheat +Stage"
                                                      : "Cheat +Level summon";
}

}  // namespace

void DeveloperButton::UseForCheat(PopupAttendance& popup) {
  const auto tabs = popup.object().GetBelow<MultiTabPresenter>().front();
  // Looked up on each call, as the index belongs to the panel of the tab open at that time. The
  // popup must have a MultiTabPresenter, and each panel an ItemContentAttendance.
  const auto calendar = [tabs] {
    return tabs->objPanels.at(static_cast<size_t>(tabs->indexRx.Get()))->Get<ItemContentAttendance>()->index;
  };
  txtCheatDescription->SetText("Cheat +Day");
  Combine(static_cast<const Observable<int>&>(tabs->indexRx), Setup::attendance14DaysRx, Setup::attendanceNewPlayerRx)
      .Subscribe(subs, [this, calendar] { object().SetActive(Setup::GetAttendanceState(calendar())->Get()); });
  btnCheat->onClick.Subscribe(subs, [calendar] { GoToNextDay(calendar()); });
}

void DeveloperButton::UseForCheat(PopupBattlePass&) {
  auto& chosen = MenuController::instance->selectedGroupGrowthPassTypeRx;
  // A change of these flags leaves the chosen type as it is, so its subscribers are notified by
  // hand. That also runs the handler below, which shows or hides the button.
  Combine(static_cast<const Observable<bool>&>(Setup::passAttendanceRx), Setup::passStageRx, Setup::passSummonRx)
      .OnChange(subs, [&chosen] { chosen.Notify(); });  // the passes begin anew, too
  chosen.Subscribe(subs, [this](GroupGrowthPassType passes) {
    object().SetActive(Setup::GetPassState(passes)->Get());
    txtCheatDescription->SetText(Description(passes));
  });
  btnCheat->onClick.Subscribe(subs, [&chosen] { GoAhead(chosen.Get()); });
}

void DeveloperButton::UseForCheat(PopupBuffBooster&) {
  txtCheatDescription->SetText("Cheat renew");
  Setup::isEnableRandomBoosterRx.Subscribe(subs, [this](bool isOn) { object().SetActive(isOn); });
  btnCheat->onClick.Subscribe(subs, [] { BuffController::Refresh(); });
}

template <class T>
void DeveloperButtons::AddTo() {
  Ref<T> popup = PopupManager::instance->GetPopup<T>();
  // Makes the call repeatable: a popup that has its button is left alone, and one opened anew gets
  // its own.
  if (popup && popup->object().template GetBelow<DeveloperButton>().empty())
    Instantiate<DeveloperButton>(button, *popup->content).UseForCheat(*popup);
}

void DeveloperButtons::OnUpdate() {
  AddTo<PopupAttendance>();
  AddTo<PopupBattlePass>();
  AddTo<PopupBuffBooster>();
}
