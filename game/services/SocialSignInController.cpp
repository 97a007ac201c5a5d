#include "game/services/SocialSignInController.h"

#include "game/app/PopupManager.h"
#include "game/ui/account/PopupSignIn.h"

COMPONENT(SocialSignInController);

namespace {

/// A new player gets a secret code, which he can type in on another computer.
class SocialSignIn_code : public ISocialSignIn {
 public:
  Task<std::string> SignIn() override {
    auto popup = co_await PopupManager::instance->OpenPopup<PopupSignIn>();
    const std::string code = co_await popup->answer;
    if (code.empty()) throw SignInCancelled();
    co_return code;
  }
  Task<> SignOut() override { co_return; }
};

}  // namespace

SocialSignInController::SocialSignInController() : impl(std::make_unique<SocialSignIn_code>()) {}
