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

namespace {

ElementalType RunElement() { return GameController::stageCfg().GetElementByMonGroupInEndlessMode(); }

}  // namespace

void EndlessScorePresenter::OnStart() {
  const auto& best = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(RunElement());
  const int points = static_cast<EndlessGameController&>(*GameController::instance).wavePointRx.Get();
  const int waves = WaveController::instance->waveClear();
  localizedCurrentScore->SetKeyAndParameters("uitext_endless_mode_current_score", {points});
  localizedCurrentWave->SetKeyAndParameters("uitext_endless_mode_current_wave", {waves});
  localizedHighScore->SetKeyAndParameters("uitext_endless_mode_high_score",
                                          {std::max<int>(points, best.highestPointRx.Get())});
  localizedHighWave->SetKeyAndParameters("uitext_endless_mode_high_wave",
                                         {std::max<int>({waves, best.highestWaveRx.Get(), 1})});
}

void PopupCompleteEndlessMode::OnStart() {
  RunEndPopup::OnStart();
  txtChallenge->SetText(fmt::format("{}", GetPlayerModel<GameModeEndlessModel>().endlessModeEnterCountRx.Get()));
  localizedElement->SetKey(LocalizedHelper::GetKeyElementalEndlessMode(RunElement()));
  imgElement->SetPicture(AssetManager::instance->LoadSpriteIconElement(RunElement()));
  ShowRanking(LeaderBoardTypeExt::ToLeaderboardType(RunElement())).Detach();
}
