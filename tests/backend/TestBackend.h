#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "backend/Backend.h"
#include "engine/base/Files.h"
#include "engine/core/Task.h"
#include "engine/net/Http.h"

/// A backend inside the test, with a database of its own. The game reaches it through its usual requests, and any of
/// its actions can go wrong.
class TestBackend {
 public:
  TestBackend();
  ~TestBackend();

  enum class Fault {
    none,
    unreachable,  // the request doesn't arrive
    lost,         // it does, but not its answer
    late,         // after the screen is gone
    twice,        // it arrives two times, and the second answer is heard
    status,       // 500
    broken,       // half of the answer
    refused,      // with -99
    silent,       // nothing comes until the game gives up
  };
  /// That action goes wrong from now on, or all with "*"; an empty name ends it.
  void Break(std::string action, Fault how = Fault::unreachable);
  int Asked(const std::string& action) const;
  std::string unknown;  // a field that an older backend doesn't know yet
  /// For a game that starts later.
  void WriteSettings() const;
  /// The game ends. It goes on at the other one of two computers, which is new at first and knows the player's code.
  void ChangeComputer() const;

  /// Signed in without a game.
  backend::Json Ask(const std::string& action, std::vector<std::pair<std::string, std::string>> form);
  std::string SignIn(const std::string& name);
  std::string AuthCode() const;

  int64_t now;          // ms since 1970
  std::string address;  // from which everybody asks
  backend::Database db;
  std::unique_ptr<backend::Backend> answers;

 private:
  Task<HttpAnswer> Answer(HttpRequest request);
  std::string Where() const;
  std::filesystem::path File() const;
  static std::filesystem::path OtherComputer() { return Files::Data().string() + "-elsewhere"; }

  std::string broken_;
  Fault fault_ = Fault::none;
  std::vector<std::string> asked_;
};
