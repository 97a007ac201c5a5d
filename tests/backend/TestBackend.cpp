/*
 * Answers the game's requests from a real backend object in the same process. The constructor
 * installs a configuration and an HTTP transport; the transport hands each request to Answer,
 * which applies the fault set by Break and lets Ask pass the fields on. Tests can also call Ask
 * directly, without a game. Configuration and transport are global, so only one TestBackend can
 * serve at a time, and its destructor takes both back.
 */
#include "tests/backend/TestBackend.h"

#include <unistd.h>

#include <algorithm>
#include <ctime>

#include "engine/base/Crypto.h"
#include "engine/core/Loop.h"
#include "game/services/LeaderboardData.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIConfig.h"

namespace {

// The game gets them in base64 through Config, the backend as they are; both sides must hold the
// same pair.
const std::string key(32, 'k'), iv(16, 'v');

ServerAPIConfig Config() {
  ServerAPIConfig config;
  config.liveHost = "https://backend";
  config.gameCode = "keepwarden";
  config.liveEnvironment = {.auth_key = Crypto::ToBase64(key), .auth_iv = Crypto::ToBase64(iv)};
  for (int type = 0; type <= static_cast<int>(LeaderboardType::infinite_mode); ++type)
    config.liveEnvironment.leaderboardCfg.push_back({static_cast<LeaderboardType>(type), fmt::format("{}", type + 1)});
  return config;
}

// The two companions belong to the SQLite file; left behind, they would meet a new database of the
// same name. Missing files are no error.
void Remove(const std::filesystem::path& file) {
  for (auto* more : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + more);
}

}  // namespace

/// On a server too, when there is one.
std::string TestBackend::Where() const {
  const char* server = std::getenv("DATABASE");
  // Drops everything in the public schema, so DATABASE must name a database that is there for
  // tests only.
  if (server) {
    backend::Database old(server);
    old.Run("drop schema public cascade");
    old.Run("create schema public");
    return server;
  }
  Remove(File());
  return File();
}

// In memory where the system offers it. The process id keeps tests that run side by side apart.
std::filesystem::path TestBackend::File() const {
  const std::filesystem::path memory = "/dev/shm";
  return (exists(memory) ? memory : std::filesystem::temp_directory_path()) / fmt::format("backend-{}", getpid());
}

// The backend asks for the time through the lambda at each use, so a test moves its clock by
// changing now, which otherwise stands still.
TestBackend::TestBackend() : now(std::time(nullptr) * 1000), db(Where()) {
  answers = std::make_unique<backend::Backend>(
      db,
      backend::BackendSettings{.gameCode = "keepwarden",
                               .key = key,
                               .iv = iv,
                               .badWords = "turnip\n순무\n",
                               .catalogue = Files::ReadContent("product-catalog.csv")},
      [this] { return now; });
  ServerAPIConfig::Use(Config());
  SetHttpTransport([this](HttpRequest request) { return Answer(std::move(request)); });
}

TestBackend::~TestBackend() {
  // The transport holds a pointer to this object and must be gone before it.
  SetHttpTransport({});
  ServerAPIConfig::Use({});
  Remove(File());
  std::filesystem::remove_all(OtherComputer());
}

void TestBackend::WriteSettings() const { Files::Write(Files::Data() / "services.json", JsonText(Config())); }

// Swaps the two data folders by way of a third name beside them. The game has to end first, or it
// would write into a folder that moves. The code is read before the swap and kept again after it,
// so one must already be known.
void TestBackend::ChangeComputer() const {
  EndEverything();
  const std::filesystem::path here = Files::Data(), between = here.string() + "-between";
  const std::string code = *PlayerCode::Known();
  std::filesystem::rename(here, between);
  if (exists(OtherComputer())) std::filesystem::rename(OtherComputer(), here);
  std::filesystem::rename(between, OtherComputer());
  WriteSettings();
  PlayerCode::Keep(code);
}

// One fault at a time: each call replaces the last.
void TestBackend::Break(std::string action, Fault how) {
  broken_ = std::move(action);
  fault_ = how;
}

int TestBackend::Asked(const std::string& action) const {
  return static_cast<int>(std::count(asked_.begin(), asked_.end(), action));
}

Task<HttpAnswer> TestBackend::Answer(HttpRequest request) {
  const std::string action = request.url.substr(std::string("https://backend/").size());
  // Noted before the fault is applied, so Asked also counts requests that the backend never sees;
  // twice counts as one.
  asked_.push_back(action);
  // Settled on arrival: a later Break doesn't change a request that is already waiting.
  const Fault fault = action == broken_ || broken_ == "*" ? fault_ : Fault::none;
  co_await Frames(1);
  if (fault == Fault::silent) {
    co_await Seconds(request.seconds);
    co_return HttpAnswer{.error = "timed out"};
  }
  // These return before Ask, so the database stays as it was. From twice on the backend really
  // acts, even if the game never learns of it.
  if (fault == Fault::unreachable) co_return HttpAnswer{.error = "no connection"};
  if (fault == Fault::status) co_return HttpAnswer{.status = 500, .body = "{}", .error = "the server answered 500"};
  if (fault == Fault::refused) co_return HttpAnswer{.status = 200, .body = R"({"result_code":-99})"};
  if (fault == Fault::twice) Ask(action, request.form);
  const std::string body = Ask(action, request.form).dump();
  if (fault == Fault::late) co_await Seconds(5);
  if (fault == Fault::lost) co_return HttpAnswer{.error = "the answer didn't come"};
  co_return HttpAnswer{.status = 200, .body = fault == Fault::broken ? body.substr(0, body.size() / 2) : body};
}

backend::Json TestBackend::Ask(const std::string& action, std::vector<std::pair<std::string, std::string>> form) {
  backend::Form fields;
  fields.Set("game_code", "keepwarden");
  for (auto& [name, text] : form)
    if (name != unknown) fields.Set(name, text);
  return answers->Answer(action, fields, address);
}

std::string TestBackend::AuthCode() const {
  return Crypto::ToBase64(Crypto::Encrypt(fmt::format("{}", now / 1000), key, iv));
}

// The name is also the secret and the device, so the same name signs in to the same account again.
std::string TestBackend::SignIn(const std::string& name) {
  return Ask("user/info", {{"auth_code", AuthCode()}, {"user_id", name}, {"secret", name}, {"device", name}})
      .at("user_data")
      .at("user_token");
}
