#pragma once
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>

#include "backend/Database.h"
#include "backend/Form.h"

namespace backend {

using Json = nlohmann::ordered_json;

constexpr int64_t day = 86'400'000;  // ms, as in Call::now

/// The game knows these numbers. What is below 0 is a refusal.
enum class Code : int {
  newLogin = 2,
  success = 1,
  notSaved = 0,
  unknown = -1,
  invalidBoard = -2,
  badWord = -3,
  invalidForm = -9,
  banned = -11,
  deleted = -19,
  invalidToken = -21,
  tooMuch = -91,
  invalidKey = -98,
};
Json Reply(Code code);

/// One request. `account` is whose token it brings.
struct Call {
  const Form& form;
  int64_t account = 0;
  int64_t now = 0;      // ms since 1970
  std::string address;  // all that is known of who asks without a token. Players may share one
};
using Action = std::function<Json(const Call&)>;

/// A few actions that belong together. It names them when it is made.
class Department {
 public:
  explicit Department(Database& db) : db_(db) {}
  virtual ~Department() = default;
  Department(const Department&) = delete;

  enum class For { players, game, all };
  struct Entry {
    Action answer;
    For whom;
  };
  const std::map<std::string, Entry>& Actions() const { return actions_; }
  /// Now and then, beside the requests.
  virtual void TidyUp(int64_t /*now*/) {}

 protected:
  /// Only for players who are signed in.
  void Add(const std::string& name, Action answer) { actions_[name] = {std::move(answer), For::players}; }
  /// Whoever plays, signed in or not: the game proves by its key that it is the one who asks.
  void AddForGame(const std::string& name, Action answer) { actions_[name] = {std::move(answer), For::game}; }
  void AddForAll(const std::string& name, Action answer) { actions_[name] = {std::move(answer), For::all}; }
  Database& db_;

 private:
  std::map<std::string, Entry> actions_;
};

struct BackendSettings {
  std::string gameCode, key, iv;  // key and iv as bytes
  std::string badWords;           // one a line, in small letters; a name that contains one is refused
  std::string catalogue;          // what the store sells, see ReadCatalogue
};

/// Answers the game's requests, from any thread. Without a network, so that tests can ask it directly.
class Backend {
 public:
  Backend(Database& db, const BackendSettings& settings, std::function<int64_t()> clock);

  /// Throws when the database fails. Without an address there is no limit to what a stranger adds.
  Json Answer(const std::string& action, const Form& form, const std::string& address = "");
  void TidyUp();

 private:
  int64_t AccountOf(const std::string& token, int64_t now);
  bool IsFromGame(const Call& call) const;

  Database& db_;
  std::string gameCode_, key_, iv_;
  std::function<int64_t()> clock_;
  std::vector<std::unique_ptr<Department>> departments_;
};

}  // namespace backend
