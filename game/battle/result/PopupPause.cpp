#include "game/battle/result/PopupPause.h"

#include "engine/core/Loop.h"
#include "game/battle/flow/GameController.h"
#include "game/ui/account/PopupLanguage.h"

COMPONENT(PopupPause);

void PopupPause::OnCreate() {
  if (GameController::instance) GameController::instance->Pause(subs);
}

void PopupPause::OnStart() {
  BasePopup::OnStart();
  btnLanguage->onClick.Subscribe(subs, PopupLanguage::Open);
  btnRestart->object().SetActive(GameController::instance && GameController::partType() == PartType::mode_story);
  btnRestart->onClick.Subscribe(subs, [this] {
    if (!IsClosing()) Restart().Detach();
  });
  btnBackToHome->onClick.Subscribe(subs, [this] {
    if (!IsClosing()) Leave();
  });
}

Task<> PopupPause::Restart() {
  Ref<GameController> game = GameController::instance;
  game->LogDataAnalytics({.resultType = ResultPlayContentType::Restart}).Detach();
  ClosePopup();
  game->OnRestartStage();
  co_await game->LoadStage(true);
}

void PopupPause::Leave() {
  Ref<GameController> game = GameController::instance;
  if (game) game->LogDataAnalytics({.resultType = ResultPlayContentType::Exit}).Detach();
  GameController::ExitGameMode();
  ClosePopup();
  bool isRun =
      GameController::partType() == PartType::mode_endless || GameController::partType() == PartType::mode_infinite;
  if (game && isRun)
    game->WinStage();  // what it has earned is paid and shown
  else
    LoadScene("4-menu");
}
