#pragma once
#include <string>

#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/services/LeaderboardData.h"

struct LoginResult {
  bool loginSuccess = false;
  bool restrictAccess = false;  // banned, or about to be deleted: the player is told
  ServerAPIResponseStatus loginStatusCode = ServerAPIResponseStatus::unknown_error;
};

/// The game's backend. There is none yet: the player is signed out.
class ServerAPIController : public SceneSingleton<ServerAPIController> {
 public:
  const Observable<bool>& LoggedInRx() const { return loggedInRx_; }
  /// Also when there is no backend at all.
  static bool IsLoggedIn() { return instance && instance->LoggedInRx().Get(); }

  /// With `ignoreError` a backend that can't be reached gives a result too.
  virtual Task<LoginResult> Login(bool /*ignoreError*/) { co_return LoginResult{}; }
  virtual Task<> Logout() { co_return; }

  // These throw while he is signed out, and when the backend can't be reached. A negative answer is a refusal.
  /// Texts by the name of their model.
  virtual Task<ServerAPIResponseStatus> UploadPlayerData(OrderedMap<std::string, std::string> dic) = 0;
  virtual Task<ServerAPIResponseStatus> SaveCurrency(OrderedMap<std::string, int64_t> dicCurrencies) = 0;

  /// Of the current round.
  virtual Task<std::optional<LeaderboardInfo>> GetLeaderboardInfo(LeaderboardType) { Refuse(); }
  /// Nothing for a player without a score there.
  virtual Task<std::optional<LeaderboardPlayerData>> GetMyRankLeaderboard(LeaderboardType, int /*round*/) { Refuse(); }
  /// Ranks count from 1.
  virtual Task<std::optional<LeaderboardRangeData>> GetLeaderboardRange(LeaderboardType, int /*beginRank*/,
                                                                        int /*endRank*/) {
    Refuse();
  }
  virtual Task<ServerAPIResponseStatus> PostToLeaderboard(LeaderboardType, LeaderboardItemExtraData,
                                                          int64_t /*score*/) {
    Refuse();
  }
  /// Without a score.
  virtual Task<ServerAPIResponseStatus> PostToUserData(LeaderboardType, LeaderboardItemExtraData) { Refuse(); }

 protected:
  [[noreturn]] static void Refuse() { throw Error("[server] you need to login before send any requests"); }
  Rx<bool> loggedInRx_;
};
