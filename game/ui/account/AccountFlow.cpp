#include "game/ui/account/AccountFlow.h"

#include <algorithm>
#include <utility>

#include "engine/base/Format.h"
#include "engine/core/Loop.h"
#include "game/app/GameReloader.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupYesNoOk.h"
#include "game/app/RichTextHelper.h"
#include "game/data/StageUtils.h"
#include "game/meta/EndlessController.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/TimeController.h"
#include "game/meta/TutorialController.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/MyItemQuantity.h"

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
  auto question =
      co_await PopupYesNoOk::ShowYesNo(std::move(message), {owner, [answer] { answer.End(true); }}, std::move(config));
  question->HoldTouches();
  co_return co_await answer;
}

Task<> UploadHere() {
  PlayerModelManager::instance->AllowUploads();
  AccountFlow::Remember();
  const Status status = co_await AccountFlow::Upload();
  if (IsRefusal(status)) AccountFlow::TellOfFailure(status);
}

/// A paragraph: when he last played with a save, and on a line of its own how far he is and what he has.
std::string Describe(const GameModeStoryModel& story, CurrencyModel& purse, DateTime played) {
  const StagePoint next = StageUtils::GetLocation(story.storyModeLocationRx.Get());
  const auto amount = [&purse](const char* sprite, CurrencyType type) {
    return RichTextHelper::GetSpriteName(sprite) + " " + HeldAmountText(type, purse.Get(type));
  };
  return fmt::format("{}\n{}  {}  {}\n\n", FormatDate(played.UtcToLocal(), "yyyy-MM-dd HH:mm"),
                     LocalizationController::instance->GetLocalizationText("name_text_part_chapter_stage",
                                                                           {next.part, next.chapter, next.stage}),
                     amount("gem", CurrencyType::gem), amount("coin", CurrencyType::gold));
}

std::string Describe(const CloudData& cloud) try {
  GameModeStoryModel story;
  CurrencyModel purse;
  TimeModel time;
  const auto read = [&cloud](BasePlayerModel& model, const char* name) {
    model.name = name;
    if (const std::string* text = cloud.dicModel.Find(name)) PlayerModelManager::ReadModelFromString(model, *text);
  };
  read(story, "GameModeStoryModel"), read(purse, "CurrencyModel"), read(time, "TimeModel");
  purse.SetDicCurrency(cloud.dicCurrency);
  return Describe(story, purse, std::min(time.nextMinuteReset, TimeController::UtcNow()));
} catch (const std::exception& error) {
  LogWarning("the cloud's save: {}", error.what());
  return LocalizationController::instance->GetLocalizationText("uitext_account_save_unreadable") + "\n\n";
}

/// Nothing is uploaded until he has chosen. When the cloud's save can't be had he is signed out again, and knows why.
Task<> ChooseSave() {
  try {
    const CloudData cloud = co_await AccountFlow::Download();
    if (cloud.dicModel.empty()) co_return co_await UploadHere();
    co_await MenuController::InMenu();  // a battle may still change what he has here
    const std::string here =
        Describe(GetPlayerModel<GameModeStoryModel>(), GetPlayerModel<CurrencyModel>(), TimeController::LastPlayed());
    const bool isCloudWanted =
        co_await Ask("popup_confirm_load_data_msg", {.messageLocalizeParams = {Describe(cloud), here},
                                                     .yesKey = "popup_confirm_load_data_yes",
                                                     .noKey = "popup_confirm_load_data_no"});
    if (!isCloudWanted) co_return co_await UploadHere();
    AccountFlow::TakeOver(cloud);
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
  settings.lastLoginStatus = Status::deleted_user;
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
  try {
    PlayerModelManager::instance->Decode(cloud.dicModel, cloud.dicCurrency);
  } catch (const std::exception& error) {
    throw UnreadableSave("the cloud's save can't be read: {}", error.what());
  }
  Remember();
  GameReloader::instance->Reload();
}

Task<Status> AccountFlow::Upload() { return PlayerModelManager::instance->UploadPlayerData(); }

Task<> AccountFlow::SignIn() {
  if (Server().LoggedInRx().Get() || !co_await Login()) co_return;
  PlayerModelManager::instance->HoldUploads();
  co_await ChooseSave();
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
