/*
 * Speaks with the backend: apart from GetServerConfig, the calls post a form and read a JSON
 * answer. Most forms come from Signed, which adds the user's token and throws while nobody is
 * signed in; signing in and cancelling a deletion send Proof instead. Login runs TryLogin, and
 * Accept stores the token that later calls need. UploadSave sends the currencies before the rest
 * and shares `upload_` and `uploadParts_` with the methods it calls. Depending on the method, a
 * refusal comes back as a status, as a ServerRefusal or as no value.
 */
#include "game/services/ServerAPIController.h"

#include "engine/base/Crypto.h"
#include "game/app/PopupYesNoOk.h"
#include "game/app/StaticUtilsHttp.h"
#include "game/services/CloudServicesController.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/SocialSignInController.h"
#include "game/services/TrustedClock.h"

namespace {

using Status = ServerAPIResponseStatus;

struct UserData {
  std::string user_token, nickname;
  bool saved_elsewhere = false;  // the cloud's save is another computer's
  JSON_FIELDS(user_token, nickname, saved_elsewhere)
};
struct LoginAPIResponse : ServerAPIResponse {
  std::optional<UserData> user_data;
  JSON_FIELDS_AFTER(ServerAPIResponse, user_data)
};

/// An empty list stands for an empty object.
struct KeptResponse : ServerAPIResponse {
  Json game_data, coin_data;
  JSON_FIELDS_AFTER(ServerAPIResponse, game_data, coin_data)
};

struct GetLeaderboardInfoResponse : ServerAPIResponse {
  std::optional<LeaderboardInfo> lb_data;
  JSON_FIELDS_AFTER(ServerAPIResponse, lb_data)
};

struct RankRecord {
  int rank = 0;
  int64_t score = 0;
  // JSON within a string: PostToLeaderboard and PostToUserData send their extra data as such a
  // text.
  std::string user_data;
  JSON_FIELDS(rank, score, user_data)

  LeaderboardPlayerData Read() const {
    // The name "ERROR" stays when the text can't be read, so the row keeps its rank and score and
    // the list stays whole.
    LeaderboardPlayerData player{.rank = rank, .score = score, .ExtraData = {.n = "ERROR"}};
    try {
      player.ExtraData = FromJson<LeaderboardItemExtraData>(user_data);
    } catch (const std::exception&) {  // other games may have written it
    }
    return player;
  }
};
struct GetLeaderboardMyRankResponse : ServerAPIResponse {
  std::optional<RankRecord> rank_info;
  JSON_FIELDS_AFTER(ServerAPIResponse, rank_info)
};
struct GetLeaderboardRangeResponse : ServerAPIResponse {
  struct RankData {
    std::vector<RankRecord> rank_list;
    // Left unparsed because its type varies; GetLeaderboardRange reads it only when it is an
    // object.
    Json rank_info;  // an empty list for a player without a record
    JSON_FIELDS(rank_list, rank_info)
  };
  std::optional<RankData> rank_data;
  JSON_FIELDS_AFTER(ServerAPIResponse, rank_data)
};

/// An error about it quotes nothing: a token may stand in it.
template <class T>
T Read(const std::string& body) {
  try {
    return FromJson<T>(body);
  } catch (const std::exception&) {
    throw Error("[server] the answer can't be read");
  }
}

// Reads only the part that answers have in common. A body that can't be read throws, so it never
// passes for a status.
Status StatusOf(const std::string& body) { return Read<ServerAPIResponse>(body).result_code; }

template <class T>
OrderedMap<std::string, T> ReadKept(const Json& kept) {
  OrderedMap<std::string, T> values;
  if (!kept.is_null() && !kept.is_array()) ReadJson(kept, values);
  return values;
}
template <class T>
OrderedMap<std::string, T> ReadKept(Status status, const Json& kept) {
  // Asked first, or a refusal would look like a player who has nothing kept.
  if (IsRefusal(status)) throw ServerRefusal(status);
  return ReadKept<T>(kept);
}

/// The backend knows the newer sign-in alone, and that one tells the player what became of it.
struct Overtaken : Error {
  Overtaken() : Error("[server] a newer sign-in has begun") {}
};

/// Ends when all have ended, whatever becomes of them: a request that is still on its way could arrive after a newer
/// one. The first error counts, then the first refusal.
Task<Status> AllOf(std::vector<Task<Status>> requests) {
  // Success, refusal A and refusal B give A. An exception from any of them outweighs both, but is
  // thrown only after the last request has ended.
  Status result = Status::success;
  std::exception_ptr problem;
  for (Task<Status>& request : requests) {
    try {
      const Status status = co_await std::move(request);
      if (IsRefusal(status) && !IsRefusal(result)) result = status;
    } catch (...) {
      if (!problem) problem = std::current_exception();
    }
  }
  if (problem) std::rethrow_exception(problem);
  co_return result;
}

std::string Joined(const std::vector<std::string>& names) { return fmt::format("{}", fmt::join(names, ",")); }

void LogUnreadable(const std::string& body) {
  LogError("[server] deserialize leaderboard data failed, json below");
  LogError("{}", body);
}

}  // namespace

void ServerAPIController::OnCreate() {
  SceneSingleton::OnCreate();
  ServerAPIConfig::Load();
  if (ServerAPIConfig::instance().isDev)
    LogError("[server] using dev environment, need to switch to live when release game");
}

Task<std::string> ServerAPIController::SendRequest(std::string action, Form form) {
  // The "/" is added here, which is why hosts are configured without one at the end.
  co_return co_await StaticUtils::PostHttpRequest(ServerAPIConfig::instance().host() + "/" + action, std::move(form));
}

// For callers that need only the body: a refusal becomes an exception, so a body that is returned
// wasn't refused.
Task<std::string> ServerAPIController::Ask(std::string action, Form more) {
  std::string body = co_await SendRequest(std::move(action), Signed(std::move(more)));
  if (const Status status = StatusOf(body); IsRefusal(status)) throw ServerRefusal(status);
  co_return body;
}

std::string ServerAPIController::EncryptString(const std::string& plainText, const std::string& key,
                                               const std::string& iv) {
  return Crypto::ToBase64(Crypto::Encrypt(plainText, key, iv));
}

/// The machine's own clock may be wrong, or be put right while the game runs.
std::string ServerAPIController::GenerateAuthCode() {
  const ServerAPIConfig& config = ServerAPIConfig::instance();
  // A backend start of 1000 and 60 seconds since then give 1060, whatever the machine's clock
  // says. Until the backend's time is known, that clock has to do.
  const int64_t now = backendStart ? *backendStart + TrustedClock::SecondsSinceStart() : TrustedClock::machine(nullptr);
  // The key is cut after it is decoded, so the 32 are bytes and not Base64 characters; a shorter
  // key passes unchanged.
  return EncryptString(fmt::format("{}", now), Crypto::FromBase64(config.auth_key()).substr(0, 32),
                       Crypto::FromBase64(config.auth_iv()));
}

ServerAPIController::Form ServerAPIController::Signed(Form more) const {
  // Some callers use Signed for this check as much as for its form.
  if (!LoggedInRx().Get()) throw Error("[server] you need to login before send any requests");
  // The game_code must stay first: GetGameData cuts the form down to that one field.
  Form form{{"game_code", ServerAPIConfig::instance().gameCode}, {"user_token", userTokenRx.Get()}};
  form.insert(form.end(), more.begin(), more.end());
  return form;
}

/// Whoever knows the id alone is nobody: the code goes along.
ServerAPIController::Form ServerAPIController::Proof() {
  const std::optional<std::string> known = PlayerCode::Known();
  if (!known) throw Error("[server] nobody's code is known");  // a full disk keeps none
  const std::string& code = *known;
  return {{"game_code", ServerAPIConfig::instance().gameCode},
          {"auth_code", GenerateAuthCode()},
          {"platform", "google"},
          {"user_id", PlayerCode::ToUserId(code)},
          {"secret", code},
          {"device", PlayerCode::Device()}};
}

Task<LoginResult> ServerAPIController::Login(bool ignoreError) {
  if (LoggedInRx().Get()) throw Error("[server] try to login while you're logged in already");
  // True when no popup is needed: the caller wants none, or a newer sign-in will speak for itself.
  bool isToldOf = ignoreError;
  try {
    const LoginResult result = co_await TryLogin();
    // Set only when an attempt came to a result; after an error the earlier value stands.
    isLockedOut_ = result.restrictAccess;
    co_return result;
  } catch (const Overtaken&) {
    isToldOf = true;
  } catch (const std::exception& error) {
    // A sign-in that the player broke off himself is no problem worth a warning, so it is logged
    // as information.
    const bool isHisWish = dynamic_cast<const SignInCancelled*>(&error);
    const LogLevel level = isHisWish ? LogLevel::info : LogLevel::warning;
    Log(level, "[server] login failed, detail below");
    Log(level, error.what());
  }
  // Stands behind the handlers because C++ allows no co_await inside a catch block.
  if (!isToldOf) co_await TellOfFailure();
  co_return LoginResult{};
}

Task<> ServerAPIController::TellOfFailure() { co_await PopupYesNoOk::ShowOk("uitext_common_login_fail"); }

Task<LoginResult> ServerAPIController::TryLogin() {
  uid_ = co_await CloudServicesController::instance->SignIn();
  // Each attempt draws a number once the cloud service has answered. If attempts 4 and 5 overlap,
  // the answer to 4 finds 5 here and is dropped before it can replace the token.
  const int mine = ++signIns_;
  // Fetched before the request and settled only after Accept. An attempt that fails in between
  // sends the same pair again, so it doesn't matter whether the backend had already heard the new
  // name.
  const std::string saves = PlayerCode::SaveNames();
  Form form = Proof();
  form.emplace_back("saves", saves);
  const std::string body = co_await SendRequest("user/info", std::move(form));
  if (mine != signIns_) throw Overtaken();
  const Status code = StatusOf(body);
  // A ban and a deletion are results, not errors: the player has been told here, and Login adds no
  // popup about a failure.
  if (code == Status::banned_user) {
    co_await TellOfBan();
    co_return LoginResult{.restrictAccess = true, .loginStatusCode = code};
  }
  if (code == Status::deleted_user) {
    co_await TellOfDeletion(Read<LoginAPIResponse_deleted>(body));
    co_return LoginResult{.restrictAccess = true, .loginStatusCode = code};
  }
  if (IsRefusal(code)) throw Error("[server] login fail status={}", EnumName(code));
  const LoginResult result = Accept(body, code);
  PlayerCode::KeepNewSaveName(saves);
  co_return result;
}

LoginResult ServerAPIController::Accept(const std::string& body, Status code) {
  const auto response = Read<LoginAPIResponse>(body);
  // Checked before anything is changed, so a bad answer leaves the state as it was.
  if (!response.user_data || response.user_data->user_token.empty()) throw Error("[server] a login without a token");
  BeforeSignIn(code, response.user_data->saved_elsewhere);
  // UploadSave raises the number before it uses it, so the uploads of each sign-in count from 1.
  upload_ = 0;
  // Set after BeforeSignIn and the counter, so that whoever goes by the token finds both done.
  userTokenRx = response.user_data->user_token;
  LogInfo("[server] login success, info below");
  LogInfo("UID={}", uid_);
  return {.loginSuccess = true, .loginStatusCode = code};
}

Task<> ServerAPIController::Logout() {
  // Cleared first, so that no request is signed with the old token while the sign-out is still
  // under way.
  userTokenRx = "";
  co_await CloudServicesController::instance->SignOut();
}

Task<Status> ServerAPIController::DeleteAccount(int deleteAfterDays) {
  // This only tells the backend; the token here stays as it is.
  co_return StatusOf(co_await SendRequest("user/out", Signed({{"delay_day", fmt::format("{}", deleteAfterDays)}})));
}

Task<Status> ServerAPIController::CancelDeleteAccount() {
  // Uses Proof because TryLogin gives no token for a deleted account.
  co_return StatusOf(co_await SendRequest("user/cancel", Proof()));
}

Task<Status> ServerAPIController::PostToChangeNickname(std::string nickname) {
  co_return StatusOf(co_await SendRequest("user/nick", Signed({{"nickname", std::move(nickname)}})));
}

/// The currencies first: only when their requests are counted can the others say how many there are.
Task<Status> ServerAPIController::UploadSave(OrderedMap<std::string, std::string> dic,
                                             OrderedMap<std::string, int64_t> dicCurrencies) {
  // The destructor runs on every way out, early returns and exceptions included. It puts back -1,
  // which means that no upload is being counted; otherwise a later single request would be marked
  // as part of this one.
  struct Counting {
    int& parts;
    ~Counting() { parts = -1; }
  } counting{uploadParts_};
  ++upload_;
  // 0 opens the count, and each currency request that is really sent raises it by one.
  uploadParts_ = 0;
  const Status status = co_await SaveCurrency(std::move(dicCurrencies));
  // After a refusal the rest isn't sent, so new data doesn't arrive without its currencies.
  if (IsRefusal(status)) co_return status;
  co_return co_await UploadPlayerData(std::move(dic));
}

Task<Status> ServerAPIController::UploadPlayerData(OrderedMap<std::string, std::string> dic) {
  // This also covers an empty `dic`, which would otherwise succeed with nobody signed in.
  Signed();  // or throws
  // Three keys after two changed currencies make 5. Outside an upload `uploadParts_` is -1 and the
  // sum means nothing, but then it isn't sent either.
  const int size = static_cast<int>(dic.size()) + uploadParts_;
  std::vector<Task<Status>> requests;
  for (auto& [key, val] : dic) requests.push_back(UploadPlayerData(key, val, size));
  co_return co_await AllOf(std::move(requests));
}

Task<Status> ServerAPIController::UploadPlayerData(std::string key, std::string val, int uploadSize) {
  Form form = Signed({{"game_key", std::move(key)}, {"game_data", std::move(val)}});
  // Without these fields the request stands for itself; with them it carries the number of its
  // upload and the count of requests that belong to it.
  if (uploadParts_ >= 0) {
    form.emplace_back("upload", fmt::format("{}", upload_));
    form.emplace_back("upload_size", fmt::format("{}", uploadSize));
  }
  co_return StatusOf(co_await SendRequest("game/save", std::move(form)));
}

Task<Status> ServerAPIController::SaveCurrency(OrderedMap<std::string, int64_t> dicCurrencies) {
  std::vector<std::string> codes;
  for (const auto& [name, amount] : dicCurrencies) codes.push_back(name);
  OrderedMap<std::string, int64_t> held;
  try {
    // The backend is sent changes rather than totals, so the amounts that it holds must be known
    // first.
    held = co_await GetCurrency(std::move(codes));
  } catch (const ServerRefusal& refusal) {  // nothing is known of the amounts there
    co_return refusal.status;
  }
  std::vector<Task<Status>> requests;
  for (const auto& [name, amount] : dicCurrencies) {
    // A currency that the backend doesn't name counts as 0 there, so its whole amount is sent as
    // the change.
    const int64_t* old = held.Find(name);
    requests.push_back(SaveCurrency(name, old ? *old : 0, amount));
  }
  co_return co_await AllOf(std::move(requests));
}

Task<Status> ServerAPIController::SaveCurrency(std::string name, int64_t oldVal, int64_t newVal) {
  // Sends nothing and isn't counted, or the upload would announce a request that never comes.
  if (oldVal == newVal) co_return Status::success;
  // From 100 to 130 the form says 100 and 30; from 100 to 80 it says 100 and -20.
  Form form = Signed({{"coin_code", std::move(name)},
                      {"coin_amount", fmt::format("{}", oldVal)},
                      {"change_coin", fmt::format("{}", newVal - oldVal)}});
  if (uploadParts_ >= 0) {
    // UploadSave waits for all currency requests before UploadPlayerData reads this count, so the
    // size it announces is final.
    ++uploadParts_;
    form.emplace_back("upload", fmt::format("{}", upload_));
  }
  co_return StatusOf(co_await SendRequest("coin/save", std::move(form)));
}

Task<OrderedMap<std::string, std::string>> ServerAPIController::DownloadPlayerData(std::vector<std::string> lKeys) {
  // The keys travel in one field with "," between them, so a key can't contain one. ReadKept turns
  // a refusal into a ServerRefusal.
  const auto response = Read<KeptResponse>(co_await SendRequest("game/get", Signed({{"game_key", Joined(lKeys)}})));
  co_return ReadKept<std::string>(response.result_code, response.game_data);
}

Task<OrderedMap<std::string, int64_t>> ServerAPIController::GetCurrency(std::vector<std::string> lCurrencies) {
  const auto response =
      Read<KeptResponse>(co_await SendRequest("coin/get", Signed({{"coin_code", Joined(lCurrencies)}})));
  co_return ReadKept<int64_t>(response.result_code, response.coin_data);
}

ServerAPIController::Form ServerAPIController::OnBoard(LeaderboardType type, Form more) const {
  Form form = Signed();
  // Throws for a board that the configuration lacks, before any request is sent.
  form.emplace_back("lb_code", ServerAPIConfig::instance().GetLeaderboardId(type));
  form.insert(form.end(), more.begin(), more.end());
  return form;
}

Task<std::optional<LeaderboardInfo>> ServerAPIController::GetLeaderboardInfo(LeaderboardType type) {
  co_return Read<GetLeaderboardInfoResponse>(co_await SendRequest("leaderboard/info", OnBoard(type))).lb_data;
}

Task<std::optional<LeaderboardPlayerData>> ServerAPIController::GetMyRankLeaderboard(LeaderboardType type,
                                                                                     int customRound) {
  Form round;
  // -1 stands for no particular round: the field is left out.
  if (customRound != -1) round.emplace_back("round", fmt::format("{}", customRound));
  // Sent outside the try, so a failed connection reaches the caller as an exception. An answer
  // that can't be read is logged and gives no value, just as a refusal or a missing record does.
  const std::string body = co_await SendRequest("leaderboard/get", OnBoard(type, std::move(round)));
  try {
    const auto response = Read<GetLeaderboardMyRankResponse>(body);
    if (response.rank_info && !IsRefusal(response.result_code)) co_return response.rank_info->Read();
  } catch (const std::exception&) {
    LogUnreadable(body);
  }
  co_return std::nullopt;
}

Task<std::optional<LeaderboardRangeData>> ServerAPIController::GetLeaderboardRange(LeaderboardType type, int beginRank,
                                                                                   int endRank) {
  // As in GetMyRankLeaderboard, only the reading is guarded: errors of the request itself pass to
  // the caller.
  const std::string body = co_await SendRequest(
      "leaderboard/range",
      OnBoard(type, {{"rank_start", fmt::format("{}", beginRank)}, {"rank_end", fmt::format("{}", endRank)}}));
  try {
    const auto response = Read<GetLeaderboardRangeResponse>(body);
    if (!response.rank_data) co_return std::nullopt;
    LeaderboardRangeData data;
    for (const RankRecord& record : response.rank_data->rank_list) data.rank_list.push_back(record.Read());
    // A player without a record comes as an empty list, which is no object, so `rank_info` stays
    // unset while the others are still returned.
    if (const Json& mine = response.rank_data->rank_info; mine.is_object()) {
      RankRecord record;
      ReadJson(mine, record);
      data.rank_info = record.Read();
    }
    co_return data;
  } catch (const std::exception&) {
    LogUnreadable(body);
  }
  co_return std::nullopt;
}

Task<Status> ServerAPIController::PostToLeaderboard(LeaderboardType type, LeaderboardItemExtraData extraData,
                                                    int64_t score) {
  // The extra data goes as JSON text in one field; RankRecord::Read is its counterpart.
  co_return StatusOf(co_await SendRequest(
      "leaderboard/save", OnBoard(type, {{"score", fmt::format("{}", score)}, {"user_data", JsonText(extraData)}})));
}

Task<Status> ServerAPIController::PostToUserData(LeaderboardType type, LeaderboardItemExtraData extraData) {
  co_return StatusOf(
      co_await SendRequest("leaderboard/user_data", OnBoard(type, {{"user_data", JsonText(extraData)}})));
}

Task<ServerAPIResponseRemoteReward> ServerAPIController::PostFetchUserRemoteReward() {
  co_return Read<ServerAPIResponseRemoteReward>(co_await SendRequest("game/reward", Signed()));
}

Task<Status> ServerAPIController::PostUserClaimRemoteReward(std::string reward_code) {
  Form form = Signed({{"reward_code", std::move(reward_code)}, {"in_save", "1"}});
  co_return StatusOf(co_await SendRequest("game/receive", std::move(form)));
}

Task<OrderedMap<std::string, std::string>> ServerAPIController::GetGameData() {
  Form form = Signed();
  // Cuts the form to game_code. Signed is still used, so this call needs a sign-in although the
  // token isn't sent.
  form.resize(1);  // the token isn't asked for
  co_return ReadKept<std::string>(Read<KeptResponse>(co_await SendRequest("game/data", std::move(form))).game_data);
}

// Fetched from the content host without form or token, so this works before the sign-in too. The
// name "units" leads to GameConfig/units.csv there.
Task<std::string> ServerAPIController::GetServerConfig(std::string cfgName) {
  const std::string address = fmt::format("{}/GameConfig/{}.csv", ServerAPIConfig::instance().cdnHost, cfgName);
  co_return *(co_await StaticUtils::GetHttpRequest(address, true)).resultAsText;
}
