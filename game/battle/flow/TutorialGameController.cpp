#include "game/battle/flow/TutorialGameController.h"

#include "engine/core/Loop.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/TutorialController.h"
#include "game/meta/UnitController.h"
#include "game/services/CloudServicesController.h"

COMPONENT(TutorialGameController);

Task<> TutorialGameController::LoadStage(bool loadWave) {
  co_await GameController::LoadStage(loadWave);
  CloudServicesController::LogEventTutorialIntroStage();
}

Task<> TutorialGameController::OnGameModeLoaded() {
  Bound(disposableGame, PreloadGame());
  TutorialController::SubscribeTutorialNotify(disposableGame, [] {
    if (!TutorialController::IsTutorialComplete()) return;
    ExitGameMode();
    LoadScene("4-menu");
  });
  co_return;
}

/// Reads whoever will appear while the first words are spoken, one a frame.
Task<> TutorialGameController::PreloadGame() {
  const int first = DeckGameController::instance->GetDeckItemValue(0, 0);
  skeletons_.LoadSkeleton(UnitController::GetAttribute(first).resource_char);
  const auto& group = GetRow<StageMonGroupConfig>(stageCfg().wave_mon_group_ref);
  for (const auto* monster : group.GetDetail(group.MIN_GROUP())->GetGroupMonsters()) {
    co_await Frames(1);
    const auto& item = GetRow<ItemConfig>(monster->mon_item_ref);
    skeletons_.LoadSkeleton(GetRow<UnitEnemyConfig>(item.enemy_unit_detail_ref).resource_char);
  }
}

namespace {
constexpr double untilItSinksIn = 2;
}

/// What the tutorial still waits for can't happen any more: it is over once its lines are said.
Task<> TutorialGameController::OnCompleteGameMode() {
  co_await Seconds(untilItSinksIn);
  co_await Until([] { return !TutorialController::IsTutorialScript(); });
  TutorialController::CompleteTutorial();
}

/// A player who loses it tries again.
Task<> TutorialGameController::OnLoseGameMode() {
  co_await Seconds(untilItSinksIn);
  RestartStage().Detach();
}
