/*
 * Decides whether a run of the infinite or endless mode may start, takes its entry and hands over
 * to the battle. The panel shows the entries left and switches between its main view and the
 * boards. The count lives with StageController, so the panel follows it by subscription and Begin
 * needs no link to the panel.
 */
#include "game/ui/menu/runs/RunPanel.h"

#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/meta/BattleChoice.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/services/ServerAPIConfig.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/widgets/UIGrayscale.h"

namespace {

int Limit(PartType mode) { return GetConfig<GeneralConfig>().GetEntriesMaxLimit(mode); }

// An unlimited mode keeps its entry value, but its run is counted all the same. The save comes
// last so that it covers both changes.
void TakeEntry(PartType mode) {
  if (Limit(mode) != -1) StageController::SetEntryValue(mode, StageController::GetEntryValue(mode) - 1);
  if (mode == PartType::mode_infinite)
    GetPlayerModel<GameModeInfinityModel>().SetInfiniteModeEnterCount();
  else
    GetPlayerModel<GameModeEndlessModel>().SetEndlessModeEnterCount();
  StageController::SaveGameModeModel(mode);
}

}  // namespace

bool Runs::HasEntry(PartType mode) { return Limit(mode) == -1 || StageController::GetEntryValue(mode) > 0; }

// A closed mode is reported first, even when no entry is left either.
Refusal Runs::WhyNotEnter(PartType mode) {
  if (Refusal why = ModeOpening::WhyClosed(mode)) return why;
  return HasEntry(mode) ? Refusal() : "name_text_no_longer_enter_today";
}

bool Runs::Begin(PartType mode, int location, int firstWave) {
  // A refusal returns before anything changes, so it costs no entry and leaves the popups open.
  if (Refuse(WhyNotEnter(mode))) return false;
  PopupManager::instance->CloseAllPopup();
  TakeEntry(mode);
  BattleChoice::StartBattle(mode, location, firstWave);
  return true;
}

void RunPanel::OnShow() {
  BaseContentPresenter::OnShow();
  BattleChoice::Expect(mode_, StageController::GetFirstLocation(mode_));
}

void RunPanel::OnStart() {
  for (Ref<Button> button : btnCloses) button->onClick.Subscribe(subs, [this] { CloseContent(); });
  StageController::GetEntry(mode_)->Subscribe(subs, [this](int left) {
    localizedDailiyLimit->SetKeyAndParameters("name_text_common_daily_limit", {left, Limit(mode_)});
    // Asks HasEntry rather than `left`, so a mode with a limit of -1 stays in colour even at 0.
    UIGrayscale::Apply(btnBattle->object(), Runs::HasEntry(mode_) ? 0 : 1);
  });
  BindBoards();
}

void RunPanel::BindBoards() {
  boards->Setup(isShowingRewardInfoRx_);
  btnBoards->object().SetActive(ServerAPIConfig::instance().IsSet());
  btnBoards->onClick.Subscribe(subs, [this] {
    // Read before the switch, so it holds the state to come.
    const bool areShown = !boards->object().IsActive();
    boards->object().SetActive(areShown);
    objMain->SetActive(!areShown);
    // Has to follow the switch, as BoardChanged does nothing while the boards are inactive.
    BoardChanged();
  });
}
