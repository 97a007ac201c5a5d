/*
 * Fills the result of an endless run, with everything keyed by the element of the road that was
 * played. Scores and banners are read once, on start, from the running controllers and the
 * player's model, so the battle must still exist when the popup opens. The ranking alone comes
 * later, through a task of the base class that nobody waits for.
 */
#include "game/battle/result/PopupCompleteEndlessMode.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/battle/flow/EndlessGameController.h"
#include "game/battle/flow/WaveController.h"
#include "game/data/StageConfig.h"
#include "game/services/LeaderboardData.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(EndlessScorePresenter);
COMPONENT(PopupCompleteEndlessMode);

ElementalType RunElement() { return GameController::stageCfg().GetElementByMonGroupInEndlessMode(); }

void EndlessScorePresenter::OnStart() {
  const auto& best = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(RunElement());
  const auto& run = static_cast<EndlessGameController&>(*GameController::instance);
  const int points = run.wavePointRx.Get();
  const int waves = WaveController::instance->waveClear();
  localizedCurrentScore->SetKeyAndParameters("uitext_endless_mode_current_score", {points});
  localizedCurrentWave->SetKeyAndParameters("uitext_endless_mode_current_wave", {waves});
  // The larger one is taken, so the best never stands below the current score, whether or not the
  // model already holds this run: 120 points against a stored 90 show 120.
  localizedHighScore->SetKeyAndParameters("uitext_endless_mode_high_score",
                                          {std::max<int>(points, best.highestPointRx.Get())});
  // The 1 is a floor for a player without any cleared wave: 0 now and 0 before show 1.
  localizedHighWave->SetKeyAndParameters("uitext_endless_mode_high_wave",
                                         {std::max<int>({waves, best.highestWaveRx.Get(), 1})});
  bannerNewRecordScore->SetActive(run.isNewRecordScore);
  bannerNewRecordWave->SetActive(run.isNewRecordWave);
}

void PopupCompleteEndlessMode::OnStart() {
  RunEndPopup::OnStart();
  txtChallenge->SetText(fmt::format("{}", GetPlayerModel<GameModeEndlessModel>().endlessModeEnterCountRx.Get()));
  localizedElement->SetKey(LocalizedHelper::GetKeyElementalEndlessMode(RunElement()));
  localizedElement->label().SetColor(scriptableElementalColor->GetColorByElemental(RunElement()));
  imgElement->SetPicture(AssetManager::instance->LoadSpriteIconElement(RunElement()));
  ShowRanking(LeaderBoardTypeExt::ToLeaderboardType(RunElement())).Detach();
}
