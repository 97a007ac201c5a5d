/*
 * Pauses the battle and ties the volume controls to the saved settings. Bind joins a slider and a
 * button to one volume; Restart and Leave log the result, then close the popup and move the game
 * on.
 */
#include "game/ui/result/PopupPause.h"

#include "engine/core/Loop.h"
#include "game/battle/flow/GameController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"

COMPONENT(PopupPause);

void PopupPause::OnCreate() {
  if (GameController::instance) GameController::instance->Pause(subs);
}

void PopupPause::OnStart() {
  BasePopup::OnStart();
  auto& settings = GetPlayerModel<SettingModel>();
  Bind(*musicSlider, *btnMusic, settings.musicVolume);
  Bind(*soundSlider, *btnSound, settings.soundVolume);
  settings.musicVolume.Subscribe(subs, [this](float v) { imgMusic->SetPicture(v > 0 ? musicOnSpr : musicOffSpr); });
  settings.soundVolume.Subscribe(subs, [this](float v) { imgSound->SetPicture(v > 0 ? soundOnSpr : soundOffSpr); });
  // Restart uses the game controller without a null check, so its button is hidden when there is
  // none.
  btnRestart->object().SetActive(GameController::instance && GameController::partType() == PartType::mode_story);
  btnRestart->onClick.Subscribe(subs, [this] {
    if (!IsClosing()) Restart().Detach();
  });
  btnBackToHome->onClick.Subscribe(subs, [this] {
    if (!IsClosing()) Leave();
  });
}

void PopupPause::Bind(Slider& slider, Button& button, Rx<float>& volume) {
  auto set = [&volume](float value) {
    volume = value;
    GetPlayerModel<SettingModel>().Save();
  };
  // The button doesn't remember the former volume: 0.3 goes to 0, and the next click gives 1.
  button.onClick.Subscribe(subs, [&volume, set] { set(volume.Get() > 0 ? 0.f : 1.f); });
  // Silent, because a normal change would run onChange and save the same value again.
  volume.Subscribe(subs, [&slider](float value) { slider.SetValueSilently(value); });
  slider.onChange.Subscribe(subs, set);
}

Task<> PopupPause::Restart() {
  // Held locally, so that nothing after ClosePopup has to read this popup.
  Ref<GameController> game = GameController::instance;
  game->LogDataAnalytics({.resultType = ResultPlayContentType::Restart}).Detach();
  ClosePopup();
  game->OnRestartStage();
  co_await game->LoadStage(true);
}

void PopupPause::Leave() {
  Ref<GameController> game = GameController::instance;
  // Without a game controller there is nothing to log, and the way leads straight to the menu.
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
