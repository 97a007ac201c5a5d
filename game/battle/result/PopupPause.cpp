/*
 * Offers language, restart and the way home from a paused battle. Restart and leaving are both
 * reported to the analytics first, and both do nothing once the popup is closing.
 */
#include "game/battle/result/PopupPause.h"

#include "engine/core/Loop.h"
#include "game/battle/flow/GameController.h"
#include "game/ui/account/PopupLanguage.h"

COMPONENT(PopupPause);

void PopupPause::OnStart() {
  BattlePopup::OnStart();
  btnLanguage->onClick.Subscribe(subs, PopupLanguage::Open);
  btnRestart->object().SetActive(CanRestart());
  btnRestart->onClick.Subscribe(subs, [this] { RestartStage(); });
  btnBackToHome->onClick.Subscribe(subs, [this] {
    if (!IsClosing()) Leave();
  });
}

// The instance is tested first, so without a battle the answer is simply no.
bool PopupPause::CanRestart() { return GameController::instance && GameController::partType() == PartType::mode_story; }

void PopupPause::RestartStage() {
  if (IsClosing()) return;
  ClosePopup();
  GameController::instance->LogDataAnalytics({.resultType = ResultPlayContentType::Restart}).Detach();
  GameController::instance->RestartStage().Detach();
}

void PopupPause::Leave() {
  // Taken before ExitGameMode, so the steps after it work with the same game whatever that call
  // does to the instance.
  Ref<GameController> game = GameController::instance;
  if (game) game->LogDataAnalytics({.resultType = ResultPlayContentType::Exit}).Detach();
  GameController::ExitGameMode();
  ClosePopup();
  bool isRun =
      GameController::partType() == PartType::mode_endless || GameController::partType() == PartType::mode_infinite;
  // Giving up a run counts as finishing it, while a stage goes straight to the menu.
  if (game && isRun)
    game->WinStage();  // what it has earned is paid and shown
  else
    LoadScene("4-menu");
}
