#pragma once
#include "game/services/PlayerCode.h"
#include "game/services/SocialSignInController.h"

/// Asks nobody: whoever plays on this computer is the same player.
class SocialSignIn_dummy : public ISocialSignIn {
 public:
  Task<std::string> SignIn() override { co_return PlayerCode::OfDevice(); }
  Task<> SignOut() override { co_return; }
};
