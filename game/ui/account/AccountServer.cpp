#include "game/app/PopupManager.h"
#include "game/meta/TimeController.h"
#include "game/services/Platform.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/StatisticModel.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/account/PopupBanUser.h"
#include "game/ui/account/PopupDeletedAccount.h"

/// The backend's client with what a sign-in changes in the game.
class AccountServer : public ServerAPIController {
 protected:
  void BeforeSignIn(ServerAPIResponseStatus code, bool isChoiceNeeded) override {
    if (isChoiceNeeded) PlayerModelManager::instance->HoldUploads();
    if (code != ServerAPIResponseStatus::new_login) return;
    auto& statistics = GetPlayerModel<StatisticModel>();
    statistics.installDate = TimeController::UtcNow();
    statistics.installVersion = Platform::version;
    statistics.Save();
  }
  Task<> TellOfBan() override { co_await PopupManager::instance->OpenPopup<PopupBanUser>(); }
  Task<> TellOfDeletion(LoginAPIResponse_deleted info) override {
    auto popup = co_await PopupManager::instance->OpenPopup<PopupDeletedAccount>();
    popup->info = std::move(info);
    AccountFlow::ClearPlayerData();
  }
};
COMPONENT(AccountServer);
