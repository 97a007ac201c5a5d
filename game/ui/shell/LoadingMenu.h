#pragma once
#include <string>

#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"

/// Gets the game ready behind the loading screen: tables, saves, texts, services, sign-in; then opens the next scene.
class LoadingMenu : public Component {
  FIELDS(Component, nextScene, panelError, txtReason, txtCause, btnRetry, btnQuit)
  void OnStart() override;

  std::string nextScene;
  Ref<Object> panelError;  // when a step fails; its words must not need the texts that may be missing
  Ref<LocalizedText> txtReason;
  Ref<Label> txtCause;  // for whoever is asked for help
  Ref<Button> btnRetry, btnQuit;

 private:
  static constexpr const char* MOREGAME_STORE_ID = "keepwarden";  // which of the house's games this is
  static constexpr double longestLogin = 3;                       // seconds that the start waits for the backend

  Task<> Run();
  Task<> StartAsync();
  Task<bool> LoadSaves();
  Task<> LoadTexts();
  static bool ExpectNextScene();
  Task<bool> CheckHasNewUpdate();
  static bool HasAccount();
  Task<bool> Login();
  Task<> KeepLoggingIn();
  Task<> LoginForAWhile();
  void SetValueNotice();
  void LoadScene();
  Task<> TellOfDamage();
  Task<> FinishSignIn();
  bool isLoginDone_ = false, isLoginLate_ = false;
};
