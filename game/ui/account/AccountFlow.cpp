#include "game/ui/account/AccountFlow.h"

#include <utility>

#include "engine/core/Loop.h"
#include "game/app/GameReloader.h"
#include "game/app/PopupYesNoOk.h"
#include "game/meta/EndlessController.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/StatisticModel.h"
#include "game/ui/account/PopupChooseSave.h"
#include "game/ui/shell/MenuController.h"

namespace {

using Status = ServerAPIResponseStatus;

ServerAPIController& Server() { return *ServerAPIController::instance; }

/// In the menu. Yes or no: there is no other way out.
Task<bool> Ask(std::string message, PopupYesNoConfig config) {
  co_await MenuController::InMenu();
  Component* owner = PopupManager::instance.Get();
  Completion<bool> answer;
  config.allowClose = false;
  config.noCallback = {owner, [answer] { answer.End(false); }};
  co_await PopupYesNoOk::ShowYesNo(std::move(message), {owner, [answer] { answer.End(true); }}, std::move(config));
  co_return co_await answer;
}

Task<> UploadHere() {
  PlayerModelManager::instance->AllowUploads();
  AccountFlow::Remember();
  const Status status = co_await AccountFlow::Upload();
  if (IsRefusal(status)) AccountFlow::TellOfFailure(status);
}

constexpr const char* leftSaveName = "left-save";

/// Empty while he has only looked around.
CloudData SaveHere() {
  CloudData here;
  constexpr auto story = PartType::mode_story;
  const bool hasWon = StageController::GetLocationValue(story) > StageController::GetFirstLocation(story);
  if (!hasWon && GetPlayerModel<StatisticModel>().minutePlayedRx.Get() == 0) return here;
  PlayerModelManager& saves = *PlayerModelManager::instance;
  for (const std::string& name : saves.GetListModelNames())
    here.dicModel.Add(name, PlayerModelManager::ModelToString(saves.GetPlayerModel(name)));
  return here;
}

void KeepLeftSave(const CloudData& save) try {
  if (save.dicModel.empty()) return;
  PlayerModelManager::instance->WriteNote(leftSaveName, JsonText(save));
} catch (const std::exception& error) {
  LogWarning("the save that he left can't be kept: {}", error.what());
}

/// Nothing is uploaded until he has chosen. When the cloud's save can't be had he is signed out again, and knows why.
Task<> ChooseSave() {
  try {
    const CloudData cloud = co_await AccountFlow::Download();
    if (cloud.dicModel.empty()) co_return co_await UploadHere();
    const bool isCloudWanted = co_await PopupChooseSave::IsOtherWanted(cloud, "popup_confirm_load_data_yes");
    if (isCloudWanted) co_return AccountFlow::TakeOver(cloud);
    KeepLeftSave(cloud);
    co_await UploadHere();
  } catch (const std::exception& error) {
    AccountFlow::TellOfFailure(error);
    Server().EndSession();
  }
}

/// True when he is signed in.
Task<bool> Login() {
  // Nobody knows whose the save is when the player isn't remembered.
  if (!PlayerCode::Known()) GetPlayerModel<SettingModel>().needToLogin = false;
  const LoginResult result = co_await Server().Login(false);
  co_return result.loginSuccess;
}

/// Of a player who has signed in from a ranking. Outlives the new beginning with the cloud's save.
bool areScoresWanted = false;

/// Once the save is the one that stays. When the game begins anew with another one, it does so then.
Task<> FollowBoards() {
  if (IsSceneLoadPending()) co_return;
  co_await EndlessController::FollowBoardRounds();  // what he reached in an earlier round stays there
  if (!std::exchange(areScoresWanted, false)) co_return;
  try {
    co_await LeaderboardController::SetLocalToServer();
  } catch (const std::exception& error) {
    LogWarning("the player's scores: {}", error.what());
  }
}

struct UnreadableSave : Error {
  using Error::Error;
};

}  // namespace

Task<> AccountFlow::Tell(std::string key) {
  co_await MenuController::InMenu();
  co_await PopupYesNoOk::ShowOk(std::move(key));
}

void AccountFlow::TellOfFailure(Status status) {
  const bool isOver = status == Status::invalid_user_token;
  if (isOver) Server().EndSession();
  Tell(isOver ? "uitext_account_session_over" : "uitext_account_no_answer").Detach();
}

void AccountFlow::TellOfFailure(const std::exception& error) {
  LogWarning("the player's account: {}", error.what());
  if (dynamic_cast<const UnreadableSave*>(&error)) return Tell("uitext_account_save_unreadable").Detach();
  const auto* refusal = dynamic_cast<const ServerRefusal*>(&error);
  TellOfFailure(refusal ? refusal->status : Status{});
}

void AccountFlow::Remember() {
  auto& settings = GetPlayerModel<SettingModel>();
  settings.needToLogin = true;
  settings.lastLoginStatus = Status::success;
  settings.isNamePostDue = true;  // the boards may have that of another save
  settings.Save();
}

bool AccountFlow::IsSaveOfAccount() { return GetPlayerModel<SettingModel>().needToLogin; }

void AccountFlow::ClearPlayerData() {
  auto& settings = GetPlayerModel<SettingModel>();
  PlayerModelManager::instance->ClearAllModels();
  settings.needToLogin = true;
  PlayerModelManager::instance->WriteAfterClear(settings);
  PlayerModelManager::instance->HoldUploads();  // he may keep the account: nothing empty must replace its save
}

/// An upload between the two requests would mix two saves.
Task<CloudData> AccountFlow::Download() {
  const PlayerModelManager& saves = *PlayerModelManager::instance;
  co_await Until([&saves] { return !saves.IsUploading(); });
  const int uploads = saves.Uploads();
  CloudData cloud;
  cloud.dicModel = co_await Server().DownloadPlayerData(PlayerModelManager::instance->GetListModelNames());
  std::vector<std::string> currencies;
  for (const auto& [name, amount] : GetPlayerModel<CurrencyModel>().GetDicCurrency()) currencies.push_back(name);
  cloud.dicCurrency = co_await Server().GetCurrency(std::move(currencies));
  if (saves.Uploads() != uploads) co_return co_await Download();
  co_return cloud;
}

void AccountFlow::TakeOver(const CloudData& cloud) {
  const CloudData left = SaveHere();
  try {
    PlayerModelManager::instance->Decode(cloud.dicModel, cloud.dicCurrency);
  } catch (const std::exception& error) {
    throw UnreadableSave("the cloud's save can't be read: {}", error.what());
  }
  KeepLeftSave(left);
  Remember();
  GameReloader::instance->Reload();
}

CloudData AccountFlow::LeftSave() try {
  const std::string note = PlayerModelManager::instance->ReadNote(leftSaveName);
  return note.empty() ? CloudData() : FromJson<CloudData>(note);
} catch (const std::exception& error) {
  LogWarning("the save that he left: {}", error.what());
  return {};
}

Task<> AccountFlow::ChooseLeftSave() {
  const CloudData left = LeftSave();
  if (!co_await PopupChooseSave::IsOtherWanted(left, "uitext_account_left_save")) co_return;
  try {
    TakeOver(left);
  } catch (const std::exception& error) {
    TellOfFailure(error);
  }
}

Task<Status> AccountFlow::Upload() { return PlayerModelManager::instance->UploadPlayerData(); }

Task<> AccountFlow::SignIn() {
  if (Server().LoggedInRx().Get() || !co_await Login()) co_return;
  if (PlayerModelManager::instance->AreUploadsHeld())
    co_await ChooseSave();
  else
    co_await UploadHere();
  co_await FollowBoards();
}

Task<> AccountFlow::SignInFromRanking() {
  areScoresWanted = true;
  co_await SignIn();
  if (!IsSceneLoadPending()) areScoresWanted = false;  // also when he didn't sign in after all
}

Task<> AccountFlow::FinishStart() {
  if (PlayerModelManager::instance->AreUploadsHeld())
    co_await ChooseSave();
  else
    co_await Upload();
  co_await FollowBoards();
}

Task<> AccountFlow::SignOut() {
  if (!Server().LoggedInRx().Get()) co_return;
  const Status status = co_await Upload();
  // Another computer's save is in the cloud: he chooses between the two first.
  if (status == Status::invalid_user_token) co_return TellOfFailure(status);
  const bool isSure =
      co_await Ask(!IsRefusal(status) ? "uitext_account_sign_out_question" : "uitext_account_sign_out_unsaved",
                   {.titleKey = "uitext_account_sign_out",
                    .messageLocalizeParams = {"\n" + PlayerCode::Known().value_or("")},
                    .yesKey = "uitext_account_sign_out",
                    .noKey = "uitext_account_stay",
                    .isNoBetter = true});
  if (!isSure) co_return;
  TutorialController::RemoveTutorial();
  TutorialController::ResetTutorial();
  PlayerModelManager::instance->ClearAllModels();
  GameReloader::instance->Reload();
  co_await Server().Logout();
}
