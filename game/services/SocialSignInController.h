#pragma once
#include <memory>

#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"

/// The player went back instead of signing in.
struct SignInCancelled : std::runtime_error {
  SignInCancelled() : std::runtime_error("[sign-in] the player went back") {}
};

/// One way to find out who a player is.
class ISocialSignIn {
 public:
  virtual ~ISocialSignIn() = default;
  /// A text that proves it.
  virtual Task<std::string> SignIn() = 0;
  virtual Task<> SignOut() = 0;
};

/// Asks the player in the way that its kind has chosen.
class SocialSignInController : public SceneSingleton<SocialSignInController> {
 public:
  Task<std::string> SignIn() { return impl->SignIn(); }
  Task<> SignOut() { return impl->SignOut(); }

  std::unique_ptr<ISocialSignIn> impl;
};
