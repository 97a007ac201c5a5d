/*
 * Ties the backend client's sign-in events to the game. Before a sign-in goes on, uploads are held
 * if the save here may not be the account's, and a new login stamps the statistics. Notices of a
 * ban or a deletion wait until no battle is running, a general failure waits for the menu. The
 * deletion popup is handed the facts it later decides by: whose save this is, whether it is new,
 * and whether he was told before.
 */
#include "game/app/PopupManager.h"
#include "game/meta/BattleChoice.h"
#include "game/meta/TimeController.h"
#include "game/services/Platform.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/StatisticModel.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/account/PopupBanUser.h"
#include "game/ui/account/PopupDeletedAccount.h"
#include "game/ui/shell/MenuController.h"

/// The backend's client with what a sign-in changes in the game.
class AccountServer : public ServerAPIController {
 public:
  void TellOfEnd() override { AccountFlow::TellOfFailure(ServerAPIResponseStatus::invalid_user_token); }

 protected:
  void BeforeSignIn(ServerAPIResponseStatus code, bool isSavedElsewhere) override {
    // Without the hold, the save here could go up over one it doesn't belong to. PopupCloudSave
    // lifts the hold when the player saves by himself.
    if (isSavedElsewhere || !AccountFlow::IsSaveOfAccount()) PlayerModelManager::instance->HoldUploads();
    // Any other code leaves the install date and version as they are.
    if (code != ServerAPIResponseStatus::new_login) return;
    auto& statistics = GetPlayerModel<StatisticModel>();
    statistics.installDate = TimeController::UtcNow();
    statistics.installVersion = Platform::version;
    statistics.Save();
  }
  Task<> TellOfFailure() override {
    co_await MenuController::InMenu();
    co_await ServerAPIController::TellOfFailure();
  }
  Task<> TellOfBan() override {
    co_await EndOfBattle();
    if (!AccountFlow::IsSaveOfAccount()) PlayerCode::Forget();  // the next sign-in asks again
    co_await PopupManager::instance->OpenPopup<PopupBanUser>();
  }
  Task<> TellOfDeletion(LoginAPIResponse_deleted info) override {
    co_await EndOfBattle();
    auto popup = co_await PopupManager::instance->OpenPopup<PopupDeletedAccount>();
    popup->info = std::move(info);
    popup->isSaveHis = AccountFlow::IsSaveOfAccount();
    // No minute played counts as new: cancelling the deletion then takes the save from the cloud,
    // if there is one.
    popup->isSaveNew = GetPlayerModel<StatisticModel>().minutePlayedRx.Get() == 0;
    // The popup's Leave() clears the save here only if this is false.
    popup->isToldAgain = GetPlayerModel<SettingModel>().lastLoginStatus == ServerAPIResponseStatus::deleted_user;
  }

 private:
  /// At the start the answer may come late. Above a battle, its own popups would cover the notice.
  static Task<> EndOfBattle() {
    co_await Until([] { return !BattleChoice::inBattle; });
  }
};
COMPONENT(AccountServer);
