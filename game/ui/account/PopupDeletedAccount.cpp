/*
 * Shows when the deletion was asked for and how much time is left, and lets the player leave or
 * change his mind. Leaving tidies up according to whose save is here, and quits. Cancelling
 * withdraws the deletion, signs in again, and then takes the cloud's save or goes on with the
 * start. Whoever opens the popup must fill in the answer and the three flags, as both ways depend
 * on them.
 */
#include "game/ui/account/PopupDeletedAccount.h"

#include <algorithm>

#include "engine/app/Program.h"
#include "engine/core/Clock.h"
#include "game/services/PlayerCode.h"
#include "game/services/TrustedClock.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/account/AccountFlow.h"

COMPONENT(PopupDeletedAccount);

void PopupDeletedAccount::OnStart() {
  BasePopup::OnStart();
  HoldTouches();
  UpdateContentText();
  Interval(subs, 60, [this] { UpdateContentText(); });
  for (Ref<Button> button : btnCloses) button->onClick.Subscribe(subs, [this] { Leave(); });
  btnCancelDel->onClick.Subscribe(subs, [this] { CancelDeletion().Detach(); });
}

void PopupDeletedAccount::UpdateContentText() {
  // Both times are in seconds, and a time already past counts as zero. 93784 seconds left are 1563
  // whole minutes, shown as "1 2h 3m".
  const int64_t minutes = std::max<int64_t>(0, info.out_time - TrustedClock::UtcNow().unixSeconds) / 60;
  txtDesc->SetParameters({DateTime::Unix(info.request_time).UtcToLocal(),
                          fmt::format("{} {}h {}m", minutes / (24 * 60), minutes / 60 % 24, minutes % 60)});
}

/// Who came with another account's code can take one of his own next time.
void PopupDeletedAccount::Leave() const {
  if (!isSaveHis)
    PlayerCode::Forget();
  else if (!isToldAgain)
    AccountFlow::ClearPlayerData();
  Program::Quit();
}

Task<> PopupDeletedAccount::CancelDeletion() {
  const BusyGuard busy(btnCancelDel);
  ServerAPIController& server = *ServerAPIController::instance;
  try {
    // If an earlier press got through the login and failed after it, the next one skips this part
    // and goes straight to the save.
    if (!server.LoggedInRx().Get()) {
      const auto status = co_await server.CancelDeleteAccount();
      if (IsRefusal(status)) throw ServerRefusal(status);
      // Must come before the login, so that another account's save isn't uploaded to this one.
      if (!isSaveHis) PlayerModelManager::instance->HoldUploads();
      const LoginResult result = co_await server.Login(true);
      if (result.restrictAccess) co_return;  // another notice says why
      if (!result.loginSuccess) throw ServerRefusal(result.loginStatusCode);
    }
    // Nothing has been played here, so the cloud's save may replace this one. If the cloud is
    // empty, he goes on below with what is here.
    if (isSaveHis && isSaveNew) {
      const CloudData cloud = co_await AccountFlow::Download();
      if (!cloud.dicModel.empty()) {
        AccountFlow::TakeOver(cloud);
        co_return ClosePopup();
      }
    }
    if (isSaveHis) AccountFlow::Remember();
    ClosePopup();
    co_await AccountFlow::FinishStart();
  } catch (const std::exception& error) {
    AccountFlow::TellOfFailure(error);
  }
}
