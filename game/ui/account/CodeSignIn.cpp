#include "game/app/PopupManager.h"
#include "game/services/SocialSignInController.h"
#include "game/ui/account/PopupSignIn.h"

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

class CodeSignIn : public SocialSignInController {
 public:
  CodeSignIn() { impl = std::make_unique<SocialSignIn_code>(); }
};
COMPONENT(CodeSignIn);
