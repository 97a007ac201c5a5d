#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/services/LeaderboardData.h"

inline bool IsRefusal(ServerAPIResponseStatus status) { return static_cast<int>(status) < 0; }
/// What the backend answers instead of what was asked for.
struct ServerRefusal : Error {
  explicit ServerRefusal(ServerAPIResponseStatus of)
      : Error("[server] refused with status={}", EnumName(of)), status(of) {}
  ServerAPIResponseStatus status;
};

struct ServerAPIResponse {
  ServerAPIResponseStatus result_code = {};
  JSON_FIELDS(result_code)
};

/// Of an account that is about to be deleted. Seconds since 1970.
struct LoginAPIResponse_deleted : ServerAPIResponse {
  int64_t request_time = 0, out_time = 0;
  std::string nickname;
  JSON_FIELDS_AFTER(ServerAPIResponse, request_time, out_time, nickname)
};

/// Presents that the house gives to one player.
struct ServerAPIResponseRewardDataItem {
  std::string reward_code;  // the item's number
  int reward_amount = 0;
  JSON_FIELDS(reward_code, reward_amount)
};
struct ServerAPIResponseRewardData {
  std::string reward_code;
  std::vector<ServerAPIResponseRewardDataItem> reward_data;
  JSON_FIELDS(reward_code, reward_data)
};
struct ServerAPIResponseRemoteReward : ServerAPIResponse {
  std::vector<ServerAPIResponseRewardData> reward_data;
  JSON_FIELDS_AFTER(ServerAPIResponse, reward_data)
};

struct LoginResult {
  bool loginSuccess = false;
  bool restrictAccess = false;  // banned, or about to be deleted: the player is told
  ServerAPIResponseStatus loginStatusCode = ServerAPIResponseStatus::unknown_error;
};

/// The game's backend: who the player is there, and one task for each thing it can do. Without a backend in
/// ServerAPIConfig the player stays signed out.
///
/// Tasks throw while he is signed out, when the backend can't be reached and when its answer can't be read. A negative
/// status is a refusal. Nothing is tried again.
class ServerAPIController : public SceneSingleton<ServerAPIController> {
 public:
  using Form = std::vector<std::pair<std::string, std::string>>;

  void OnCreate() override;
  const Observable<bool>& LoggedInRx() const { return loggedInRx_; }
  /// Also when there is no backend at all.
  static bool IsLoggedIn() { return instance && instance->LoggedInRx().Get(); }
  /// He is banned, or his account is about to go: a notice says so, and nothing begins below it.
  static bool IsLockedOut() { return instance && instance->isLockedOut_; }
  /// His id there, which others may see; of the last attempt too.
  const std::string& UID() const { return uid_; }

  /// Never ends with an error but for a player who is signed in already. With `ignoreError`, for a start or a notice
  /// that signs in by itself, no dialog tells of a failure. Afterwards no upload replaces what the cloud keeps before
  /// the player has chosen between that and what is here; only when he was signed in here last, and has saved from this
  /// computer last, there is nothing to choose.
  virtual Task<LoginResult> Login(bool ignoreError);
  virtual Task<> Logout();
  /// Without forgetting who the player is.
  void EndSession() { userTokenRx = ""; }
  Task<ServerAPIResponseStatus> DeleteAccount(int deleteAfterDays);
  Task<ServerAPIResponseStatus> CancelDeleteAccount();
  Task<ServerAPIResponseStatus> PostToChangeNickname(std::string nickname);

  /// Texts by the name of their model, and amounts by the name of their currency: in the cloud they take the place of
  /// the old ones together or not at all.
  Task<ServerAPIResponseStatus> UploadSave(OrderedMap<std::string, std::string> dic,
                                           OrderedMap<std::string, int64_t> dicCurrencies);
  virtual Task<ServerAPIResponseStatus> UploadPlayerData(OrderedMap<std::string, std::string> dic);
  virtual Task<ServerAPIResponseStatus> SaveCurrency(OrderedMap<std::string, int64_t> dicCurrencies);
  /// Empty only when the cloud keeps nothing; a refusal throws.
  Task<OrderedMap<std::string, std::string>> DownloadPlayerData(std::vector<std::string> lKeys);
  Task<OrderedMap<std::string, int64_t>> GetCurrency(std::vector<std::string> lCurrencies);

  /// Of the current round.
  virtual Task<std::optional<LeaderboardInfo>> GetLeaderboardInfo(LeaderboardType type);
  /// Nothing for a player without a score there. Round -1 is the current one.
  virtual Task<std::optional<LeaderboardPlayerData>> GetMyRankLeaderboard(LeaderboardType type, int customRound);
  /// Ranks count from 1.
  virtual Task<std::optional<LeaderboardRangeData>> GetLeaderboardRange(LeaderboardType type, int beginRank,
                                                                        int endRank);
  virtual Task<ServerAPIResponseStatus> PostToLeaderboard(LeaderboardType type, LeaderboardItemExtraData extraData,
                                                          int64_t score);
  /// Without a score.
  virtual Task<ServerAPIResponseStatus> PostToUserData(LeaderboardType type, LeaderboardItemExtraData extraData);

  Task<ServerAPIResponseRemoteReward> PostFetchUserRemoteReward();
  Task<ServerAPIResponseStatus> PostUserClaimRemoteReward(std::string reward_code);
  Task<OrderedMap<std::string, std::string>> GetGameData();
  /// Anything else that the backend does for a player who is signed in. A refusal throws.
  Task<std::string> Ask(std::string action, Form more = {});
  /// The source of a table, from the host of content.
  static Task<std::string> GetServerConfig(std::string cfgName);

  /// That he has signed in elsewhere: the cloud takes nothing from here any more.
  virtual void TellOfEnd() { EndSession(); }

  static inline std::optional<int64_t> backendStart;  // when this machine started, by the backend's clock
  /// The backend's time, as only the game can write it.
  static std::string GenerateAuthCode();
  static std::string EncryptString(const std::string& plainText, const std::string& key, const std::string& iv);

 protected:
  // What a sign-in means for the game: its saves and its notices stand above this room.
  /// The player will be signed in in a moment. `isSavedElsewhere`: another computer's save is in the cloud.
  virtual void BeforeSignIn(ServerAPIResponseStatus /*code*/, bool /*isSavedElsewhere*/) {}
  /// That he can't sign in.
  virtual Task<> TellOfFailure();
  virtual Task<> TellOfBan() { co_return; }
  virtual Task<> TellOfDeletion(LoginAPIResponse_deleted /*info*/) { co_return; }

  Rx<std::string> userTokenRx;  // empty while he is signed out; never kept

 private:
  static Task<std::string> SendRequest(std::string action, Form form);
  Task<LoginResult> TryLogin();
  LoginResult Accept(const std::string& body, ServerAPIResponseStatus code);
  /// The first fields of every request of a player who is signed in.
  Form Signed(Form more = {}) const;
  Form OnBoard(LeaderboardType type, Form more = {}) const;
  static Form Proof();
  Task<ServerAPIResponseStatus> UploadPlayerData(std::string key, std::string val, int uploadSize);
  Task<ServerAPIResponseStatus> SaveCurrency(std::string name, int64_t oldVal, int64_t newVal);

  Observable<bool> loggedInRx_ = userTokenRx.Map([](const std::string& token) { return !token.empty(); });
  std::string uid_;
  bool isLockedOut_ = false;
  int signIns_ = 0;
  int upload_ = 0;        // counts those of this sign-in
  int uploadParts_ = -1;  // requests of the one that runs; -1 outside of one
};
