#include "game/ui/account/AccountFlow.h"

#include <utility>

#include "game/app/GameReloader.h"
#include "game/app/PopupYesNoOk.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/TutorialController.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"

namespace {

using Status = ServerAPIResponseStatus;

ServerAPIController& Server() { return *ServerAPIController::instance; }

/// Yes or no: there is no other way out.
Task<bool> Ask(std::string message, PopupYesNoConfig config) {
  Component* owner = PopupManager::instance.Get();
  Completion<bool> answer;
  config.allowClose = false;
  config.noCallback = {owner, [answer] { answer.End(false); }};
  co_await PopupYesNoOk::ShowYesNo(std::move(message), {owner, [answer] { answer.End(true); }}, std::move(config));
  co_return co_await answer;
}

/// Nothing, when the cloud can't be read: then the player is signed out again, and knows why.
Task<std::optional<CloudData>> DownloadOrTell() {
  try {
    co_return co_await AccountFlow::Download();
  } catch (const std::exception& error) {
    LogWarning("the cloud's save: {}", error.what());
  }
  Server().EndSession();
  AccountFlow::TellOfFailure();
  co_return std::nullopt;
}

Task<> UploadHere() {
  PlayerModelManager::instance->AllowUploads();
  AccountFlow::Remember();
  if (!co_await AccountFlow::Upload()) AccountFlow::TellOfFailure();
}

void TakeOverOrTell(const CloudData& cloud) {
  try {
    return AccountFlow::TakeOver(cloud);
  } catch (const std::exception& error) {
    LogWarning("the cloud's save can't be read: {}", error.what());
  }
  Server().EndSession();
  PopupYesNoOk::ShowOk("uitext_account_save_unreadable").Detach();
}

/// Nothing is uploaded until he has chosen.
Task<> ChooseSave() {
  const auto cloud = co_await DownloadOrTell();
  if (!cloud) co_return;
  const bool isCloudWanted =
      !cloud->dicModel.empty() && co_await Ask("popup_confirm_load_data_msg", {.yesKey = "popup_confirm_load_data_yes",
                                                                               .noKey = "popup_confirm_load_data_no"});
  if (isCloudWanted)
    TakeOverOrTell(*cloud);
  else
    co_await UploadHere();
}

/// Of a player who has signed in from a ranking. Outlives the new beginning with the cloud's save.
bool areScoresWanted = false;

Task<> PostScores() {
  if (!std::exchange(areScoresWanted, false)) co_return;
  try {
    co_await LeaderboardController::SetLocalToServer();
  } catch (const std::exception& error) {
    LogWarning("the player's scores: {}", error.what());
  }
}

}  // namespace

void AccountFlow::TellOfFailure() { PopupYesNoOk::ShowOk("uitext_account_no_answer").Detach(); }

void AccountFlow::Remember() {
  auto& settings = GetPlayerModel<SettingModel>();
  settings.needToLogin = true;
  settings.lastLoginStatus = Status::success;
  PlayerModelManager::instance->WriteAfterClear(settings);
}

void AccountFlow::ClearPlayerData() {
  auto& settings = GetPlayerModel<SettingModel>();
  PlayerModelManager::instance->ClearAllModels();
  settings.needToLogin = true;
  PlayerModelManager::instance->WriteAfterClear(settings);
}

Task<CloudData> AccountFlow::Download() {
  CloudData cloud;
  cloud.dicModel = co_await Server().DownloadPlayerData(PlayerModelManager::instance->GetListModelNames());
  std::vector<std::string> currencies;
  for (const auto& [name, amount] : GetPlayerModel<CurrencyModel>().GetDicCurrency()) currencies.push_back(name);
  cloud.dicCurrency = co_await Server().GetCurrency(std::move(currencies));
  co_return cloud;
}

void AccountFlow::TakeOver(const CloudData& cloud) {
  PlayerModelManager::instance->Decode(cloud.dicModel, cloud.dicCurrency);
  Remember();
  GameReloader::instance->Reload();
}

Task<bool> AccountFlow::Upload() {
  co_return static_cast<int>(co_await PlayerModelManager::instance->UploadPlayerData()) >= 0;
}

Task<> AccountFlow::SignIn() {
  if (Server().LoggedInRx().Get()) co_return;
  const LoginResult result = co_await Server().Login(false);
  if (result.loginSuccess) co_await ChooseSave();
}

Task<> AccountFlow::SignInFromRanking() {
  if (Server().LoggedInRx().Get()) co_return;
  const LoginResult result = co_await Server().Login(false);
  if (!result.loginSuccess) co_return;
  const auto cloud = co_await DownloadOrTell();
  if (!cloud) co_return;
  areScoresWanted = true;
  if (!cloud->dicModel.empty()) {
    TakeOverOrTell(*cloud);
  } else {
    co_await UploadHere();
    co_await PostScores();
  }
}

Task<> AccountFlow::FinishStart() {
  if (PlayerModelManager::instance->AreUploadsHeld())
    co_await ChooseSave();
  else
    co_await Upload();
  co_await PostScores();
}

Task<> AccountFlow::SignOut() {
  if (!Server().LoggedInRx().Get()) co_return;
  const bool isSaved = co_await Upload();
  const bool isSure = co_await Ask(isSaved ? "uitext_account_sign_out_question" : "uitext_account_sign_out_unsaved",
                                   {.titleKey = "uitext_account_sign_out",
                                    .messageLocalizeParams = {PlayerCode::Known().value_or("")},
                                    .yesKey = "uitext_account_sign_out",
                                    .noKey = "uitext_account_stay"});
  if (!isSure) co_return;
  TutorialController::RemoveTutorial();
  TutorialController::ResetTutorial();
  PlayerModelManager::instance->ClearAllModels();
  GameReloader::instance->Reload();
  co_await Server().Logout();
}
