/*
 * Measures how long the backend takes for sign-ins, saves and leaderboard queries by calling
 * Backend::Answer directly. Backends holds a database with a million scores and the backend on top
 * of it; Get builds one for each kind of database on first use and shares it between threads and
 * runs. The benchmarks sign in before their timed loop, except the one that measures signing in,
 * and send the token along with their requests. PostgreSQL takes part only if DATABASE is set.
 */
#include "backend/Backend.h"

#include <benchmark/benchmark.h>

#include <ctime>
#include <filesystem>
#include <optional>

#include "engine/base/Crypto.h"

namespace {

using backend::Json;
using Fields = std::vector<std::pair<std::string, std::string>>;
// The insert statements spell out the same million, so a change has to be made there too.
constexpr int players = 1'000'000;

/// Without the network. `isServer`: the PostgreSQL server that DATABASE names, else a file.
class Backends {
 public:
  explicit Backends(bool isServer) : file_(std::filesystem::temp_directory_path() / "backend-benchmark") {
    // A file left by a run that was broken off would bring its old rows along.
    if (!isServer) RemoveFile();
    db_.emplace(isServer ? std::getenv("DATABASE") : file_.string());
    const std::string key(32, 'k'), iv(16, 'v');
    // The clock stands still at the time of construction, so that the one code in `auth_`, made
    // from that time in seconds, fits it however long the benchmarks run.
    backend_.emplace(*db_, backend::BackendSettings{.gameCode = "keepwarden", .key = key, .iv = iv, .badWords = ""},
                     [this] { return now_; });
    auth_ = Crypto::ToBase64(Crypto::Encrypt(std::to_string(now_ / 1000), key, iv));
    const Json info = Ask("leaderboard/info", {{"user_token", SignIn("first")}, {"lb_code", "1"}});
    const int64_t round = info.at("lb_data").at("round");
    // Scores are i/3 in whole numbers, from 0 to 333333, so about three players share each. SQLite
    // gets its million numbers from a recursive query, PostgreSQL from generate_series.
    db_->Run(isServer
                 ? "insert into score select 2, cast($1 as bigint), i, i/3, -i, '{}' from generate_series(1, 1000000) i"
                 : "insert into score with recursive n(i) as (select 1 union all select i+1 from n where i<1000000)"
                   " select 2, cast($1 as bigint), i, i/3, -i, '{}' from n",
             {round});
    // Gives PostgreSQL's planner the statistics of the filled table; otherwise it might plan as
    // for an almost empty one.
    if (isServer) db_->Run("analyze score");
    backend_->TidyUp();
  }
  ~Backends() {
    // The backend was given a reference to the database, so it goes first; the file is removed
    // once the database is closed.
    backend_.reset();
    db_.reset();
    RemoveFile();
  }
  static Backends& Get(bool isServer) {
    static std::optional<Backends> file, server;
    static std::mutex mutex;
    // Sixteen threads may arrive together: the first builds while the others wait, and all get the
    // same object. Callers do this before their timed loop.
    const std::lock_guard lock(mutex);
    auto& one = isServer ? server : file;
    if (!one) one.emplace(isServer);
    return *one;
  }

  Json Ask(const std::string& action, const Fields& fields) {
    backend::Form form;
    form.Set("game_code", "keepwarden");
    for (const auto& [name, text] : fields) form.Set(name, text);
    Json answer = backend_->Answer(action, form);
    // A refused request ends the benchmark with an error instead of being timed as a quick answer.
    if (answer.at("result_code") < 0) throw std::runtime_error(action + ": " + answer.dump());
    return answer;
  }
  std::string SignIn(const std::string& name) {
    return Ask("user/info", {{"auth_code", auth_}, {"user_id", name}, {"secret", name}})
        .at("user_data")
        .at("user_token");
  }

 private:
  void RemoveFile() const {
    // SQLite keeps its write-ahead log and shared memory in files with these endings. A missing
    // file is no error for remove.
    for (auto* more : {"", "-wal", "-shm"}) std::filesystem::remove(file_.string() + more);
  }
  std::filesystem::path file_;
  int64_t now_ = std::time(nullptr) * 1000;
  std::optional<backend::Database> db_;
  std::optional<backend::Backend> backend_;
  std::string auth_;
};

// A player for each thread, player0 to player15 with sixteen, so that threads don't write to the
// same account.
std::string Name(const benchmark::State& state) { return "player" + std::to_string(state.thread_index()); }

void SignIn(benchmark::State& state, bool isServer) {
  Backends& backends = Backends::Get(isServer);
  for (auto _ : state) backends.SignIn(Name(state));
  state.SetItemsProcessed(state.iterations());
}

/// All 24 models of a player, of the sizes that they have after a few weeks.
void Save(benchmark::State& state, bool isServer) {
  Backends& backends = Backends::Get(isServer);
  const std::string token = backends.SignIn(Name(state));
  int64_t upload = 0;
  for (auto _ : state) {
    ++upload;
    // Sizes double after every four models: 500 letters for models 0 to 3, 16,000 for 20 to 23,
    // about 126,000 in all. The upload number in front makes the data differ from the upload
    // before. One iteration is the whole upload, so items per second are uploads, not requests.
    for (int model = 0; model < 24; ++model)
      backends.Ask("game/save", {{"user_token", token},
                                 {"game_key", "Model" + std::to_string(model)},
                                 {"game_data", std::to_string(upload) + std::string(500 << (model / 4), 'x')},
                                 {"upload", std::to_string(upload)},
                                 {"upload_size", "24"}});
  }
  state.SetItemsProcessed(state.iterations());
}

void OwnRank(benchmark::State& state, bool isServer) {
  Backends& backends = Backends::Get(isServer);
  const std::string token = backends.SignIn(Name(state));
  // A sixth of a million is 166666, half of the highest score 333333.
  const std::string score = std::to_string(players / 6 + state.thread_index());  // in the middle
  backends.Ask("leaderboard/save", {{"user_token", token}, {"lb_code", "2"}, {"score", score}, {"user_data", "{}"}});
  for (auto _ : state) backends.Ask("leaderboard/get", {{"user_token", token}, {"lb_code", "2"}});
}

void FirstFifty(benchmark::State& state, bool isServer) {
  Backends& backends = Backends::Get(isServer);
  const std::string token = backends.SignIn(Name(state));
  for (auto _ : state)
    backends.Ask("leaderboard/range",
                 {{"user_token", token}, {"lb_code", "2"}, {"rank_start", "1"}, {"rank_end", "50"}});
}

// Registered by code rather than by macro, because the environment decides which databases there
// are. Real time is used since waiting for a database costs no processor time of this program.
[[maybe_unused]] const bool registered = [] {
  for (const bool isServer : {false, true}) {
    if (isServer && !std::getenv("DATABASE")) break;
    const std::string where = isServer ? "Backend/PostgreSQL/" : "Backend/SQLite/";
    benchmark::RegisterBenchmark((where + "SignIn").c_str(), SignIn, isServer)->Threads(16)->UseRealTime();
    benchmark::RegisterBenchmark((where + "Save").c_str(), Save, isServer)->Threads(16)->UseRealTime();
    benchmark::RegisterBenchmark((where + "OwnRankOfAMillion").c_str(), OwnRank, isServer)->UseRealTime();
    benchmark::RegisterBenchmark((where + "FirstFiftyOfAMillion").c_str(), FirstFifty, isServer)->UseRealTime();
  }
  return true;
}();

}  // namespace
