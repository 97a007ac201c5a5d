/*
 * Fetches the remote settings in the background at start, and turns a sign-in into a user id.
 * OnStart launches the fetch, and GetRemoteConfig holds its callers until isRemoteConfigAvailable
 * is set, whether the fetch succeeded or not. The same answer corrects the clock. Signing in uses
 * the code that PlayerCode keeps and goes to SocialSignInController only when there is none.
 */
#include "game/services/CloudServicesController.h"

#include "engine/base/JsonRecord.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/net/Http.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/services/Platform.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/ServerAPIController.h"
#include "game/services/SocialSignInController.h"
#include "game/services/TrustedClock.h"

COMPONENT(CloudServicesController);

namespace {

struct RemoteConfigResponse {
  OrderedMap<std::string, std::string> config_data;
  int64_t time = 0;
  JSON_FIELDS(config_data, time)
};

}  // namespace

void CloudServicesController::OnStart() {
  remoteConfig_.Set(KEY_GAME_VERSION, Platform::version);
  ServerAPIController::backendStart.reset();
  isCloudServicesAvailable = ServerAPIConfig::instance().IsSet();
  // Without a backend nothing will be fetched, so whoever calls GetRemoteConfig needn't wait.
  isRemoteConfigAvailable = !isCloudServicesAvailable;
  if (!isCloudServicesAvailable) return;
  LogInfo("the backend knows this game as {}", ServerAPIConfig::instance().gameCode);
  StartRemoteConfig().Detach();
}

Task<> CloudServicesController::StartRemoteConfig() {
  try {
    co_await FetchRemoteConfig();
  } catch (const std::exception& error) {
    // Swallowed so that the flag below is still set; otherwise GetRemoteConfig would wait for
    // good.
    LogWarning("the remote settings: {}", error.what());
  }
  isRemoteConfigAvailable = true;
}

Task<> CloudServicesController::FetchRemoteConfig() {
  const ServerAPIConfig& config = ServerAPIConfig::instance();
  const HttpAnswer answer = co_await Send({.method = HttpRequest::Method::post,
                                           .url = config.host() + "/config/get",
                                           .form = {{"game_code", config.gameCode}},
                                           .seconds = TIME_OUT_REMOTE_CONFIG});
  if (!answer.IsGood()) throw Error("{}", answer.error);
  // Set before the parsing, so an answer that can't be read counts too.
  hasBackendAnswered = true;
  const auto response = FromJson<RemoteConfigResponse>(answer.body);
  for (const auto& [key, value] : response.config_data) remoteConfig_.Set(key, value);
  const DateTime now = DateTime::Unix(response.time);
  // A time of 0 lies in 1970 and is dropped here; the settings above stay, and backendStart
  // remains empty.
  if (now < DateTime::Of(2025, 1, 1) || now >= DateTime::Of(2100, 1, 1)) co_return;  // the saves would keep it
  TrustedClock::Correct(now);
  // The backend's time at the moment from which SecondsSinceStart counts: 1750000000 received
  // after 12 seconds gives 1749999988.
  ServerAPIController::backendStart = response.time - TrustedClock::SecondsSinceStart();
}

Task<std::string> CloudServicesController::GetRemoteConfig(std::string key) {
  co_await Until([this] { return isRemoteConfigAvailable; });
  const std::string* value = remoteConfig_.Find(key);
  co_return value ? *value : "";
}

Task<std::string> CloudServicesController::SignIn() {
  if (const auto code = PlayerCode::Known()) co_return PlayerCode::ToUserId(*code);
  co_return co_await DoSignIn();
}

Task<std::string> CloudServicesController::DoSignIn() {
  // If this throws, the code kept before stays.
  const std::string code = co_await SocialSignInController::instance->SignIn();
  PlayerCode::Keep(code);
  co_return PlayerCode::ToUserId(code);
}

Task<> CloudServicesController::SignOut() {
  // Comes before the wait, so the code is forgotten even if the sign-out fails.
  PlayerCode::Forget();
  co_await SocialSignInController::instance->SignOut();
}

Task<> CloudServicesController::DeleteUser() {
  PlayerCode::Forget();
  co_return;
}

std::string CloudServicesController::IdOr(const std::string& id) {
  return StaticUtils::IsBlank(id) ? GenerateLogID() : id;
}

// 62 characters in ten places allow about 8.4e17 ids; a size of 0 gives an empty text.
std::string CloudServicesController::GenerateLogID(int size) {
  constexpr std::string_view alphabet = "0123456789qwertyuiopasdfghjklzxcvbnmQWERTYUIOPASDFGHJKLZXCVBNM";
  std::string id;
  for (int i = 0; i < size; ++i)
    id += alphabet[static_cast<size_t>(ShownChance().NextInt(0, static_cast<int>(alphabet.size())))];
  return id;
}
