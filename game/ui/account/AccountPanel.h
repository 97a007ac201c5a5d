#pragma once
#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"

/// The player's account, on its tab of the settings: sign-in and sign-out, the save in the cloud, presents that wait.
class AccountPanel : public Component {
  FIELDS(Component, objSignedOut, objSignedIn, btnLogin, btnLogout, btnCloudSave, btnRemoteReward, btnDeleteAccount,
         txtUid, btnCopyCode, btnContactUs, btnRateUs, btnFacebook)
  void OnStart() override;

  Ref<Object> objSignedOut, objSignedIn;
  Ref<Button> btnLogin, btnLogout, btnCloudSave, btnRemoteReward, btnDeleteAccount;
  Ref<Label> txtUid;
  Ref<Button> btnCopyCode;
  Ref<Button> btnContactUs, btnRateUs;
  Ref<Button> btnFacebook;  // the fan page; hidden

 private:
  Task<> Login();
  Task<> Logout();
  Task<> ClaimRemoteReward();
};
