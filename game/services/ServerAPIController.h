#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

struct LoginResult {
  bool loginSuccess = false;
  bool restrictAccess = false;  // banned, or about to be deleted: the player is told
  ServerAPIResponseStatus loginStatusCode = ServerAPIResponseStatus::unknown_error;
};

/// The game's backend. There is none yet: the player is signed out.
class ServerAPIController : public SceneSingleton<ServerAPIController> {
 public:
  const Observable<bool>& LoggedInRx() const { return loggedInRx_; }

  /// With `ignoreError` a backend that can't be reached gives a result too.
  virtual Task<LoginResult> Login(bool /*ignoreError*/) { co_return LoginResult{}; }
  virtual Task<> Logout() { co_return; }

  // These throw while he is signed out, and when the backend can't be reached. A negative answer is a refusal.
  /// Texts by the name of their model.
  virtual Task<ServerAPIResponseStatus> UploadPlayerData(OrderedMap<std::string, std::string> dic) = 0;
  virtual Task<ServerAPIResponseStatus> SaveCurrency(OrderedMap<std::string, int64_t> dicCurrencies) = 0;

 protected:
  Rx<bool> loggedInRx_;
};
