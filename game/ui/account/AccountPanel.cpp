/*
 * Connects the account tab's widgets to the sign-in state, the waiting presents and the account
 * actions. OnStart makes all subscriptions; after that the sign-in state alone decides which of
 * the two groups shows. Signing in, signing out and claiming run as detached tasks, each with a
 * guard on its button that lives until the task ends.
 */
#include "game/ui/account/AccountPanel.h"

#include "game/app/BannerController.h"
#include "game/app/PopupManager.h"
#include "game/app/StaticUtilsView.h"
#include "game/app/ToastManager.h"
#include "game/meta/RemoteRewards.h"
#include "game/services/Pages.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/account/PopupCloudSave.h"
#include "game/ui/account/PopupDeleteAccount.h"
#include "game/ui/account/ReviewManager.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(AccountPanel);

void AccountPanel::OnStart() {
  ServerAPIController::instance->LoggedInRx().Subscribe(subs, [this](bool isSignedIn) {
    objSignedOut->SetActive(!isSignedIn);
    objSignedIn->SetActive(isSignedIn);
    txtUid->SetText("uid: " + ServerAPIController::instance->UID());
  });
  // Full grey means that no present is known to wait; ClaimRemoteReward has an answer for an empty
  // claim as well.
  MenuController::IsRemoteRewardAvaiRx.Subscribe(
      subs, [this](bool isThere) { UIGrayscale::Apply(btnRemoteReward->object(), isThere ? 0 : 1); });
  btnLogin->onClick.Subscribe(subs, [this] { Login().Detach(); });
  btnLogout->onClick.Subscribe(subs, [this] { Logout().Detach(); });
  btnRemoteReward->onClick.Subscribe(subs, [this] { ClaimRemoteReward().Detach(); });
  btnCloudSave->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupCloudSave>().Detach(); });
  btnDeleteAccount->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupDeleteAccount>().Detach(); });
  btnCopyCode->onClick.Subscribe(subs, [] {
    StaticUtils::CopyToClipboard(PlayerCode::Known().value_or(""));
    ToastManager::instance->DisplayToast("uitext_account_copied");
  });
  Pages::Bind(btnContactUs, Page::customerService);
  Pages::Bind(btnFacebook, Page::fans);
  btnFacebook->object().SetActive(false);
  // Without a store page there is nowhere to rate the game, so the button goes.
  btnRateUs->object().SetActive(Pages::Has(Page::store));
  btnRateUs->onClick.Subscribe(subs, [] { ReviewManager::OpenReviewPopup(); });
}

Task<> AccountPanel::Login() {
  // A local of the coroutine, so it outlasts every wait inside SignIn, also when that throws.
  const BusyGuard busy(btnLogin);
  co_await AccountFlow::SignIn();
}

Task<> AccountPanel::Logout() {
  const BusyGuard busy(btnLogout);
  co_await AccountFlow::SignOut();
}

Task<> AccountPanel::ClaimRemoteReward() {
  const BusyGuard busy(btnRemoteReward);
  try {
    const RemoteRewards::Claimed claimed = co_await RemoteRewards::Claim();
    // The claim may be answered after the player has left the menu; notices and rewards wait until
    // he is back.
    co_await MenuController::InMenu();
    // At most one notice shows, and the order matters: an incomplete claim without rewards is a
    // failure, not an empty mailbox.
    if (claimed.needsNewerGame)
      BannerController::instance->ShowBanner(BannerType::bad, "uitext_account_present_newer");
    else if (!claimed.isComplete && claimed.rewards.empty())
      AccountFlow::TellOfFailure();
    else if (claimed.rewards.empty())
      BannerController::instance->ShowBanner(BannerType::bad, "uitext_common_no_reward_availables");
    // Independent of the notices: a claim that needs a newer game but brought two rewards shows
    // the banner and then both. An incomplete one with rewards shows just these.
    if (!claimed.rewards.empty()) co_await PopupReceiveReward::Open(claimed.rewards);
  } catch (const std::exception& error) {
    LogWarning("[ERROR GET REMOTE REWARD] {}", error.what());
    // Passes the error itself on, since a refusal for an invalid token also ends the session
    // there.
    AccountFlow::TellOfFailure(error);
  }
}
