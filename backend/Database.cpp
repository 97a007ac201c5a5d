/*
 * Runs SQL on SQLite or Postgres over a pool of connections that threads share. Run and Transact
 * hand their work to Repeat, which takes an idle connection or opens one, gives it back
 * afterwards, and tries again after passing failures. The mutex guards only the pool; the SQL runs
 * outside it.
 */
#include "backend/Database.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>

namespace backend {

using std::chrono::steady_clock;

Database::Database(const std::string& where)
    : where_(where), connect_(where.starts_with("postgres") ? ToPostgres(where) : ToSqlite(where)) {}

std::unique_ptr<Connection> Database::Take() {
  {
    std::lock_guard lock(mutex_);
    if (!free_.empty()) {
      auto connection = std::move(free_.back());
      free_.pop_back();
      return connection;
    }
  }
  return connect_();
}

/// For up to 5 s: a restart of the database's server takes less.
template <class F>
auto Database::Repeat(F work) {
  const auto end = steady_clock::now() + std::chrono::seconds(5);
  // Waits 5, 10, 20 ms and so on up to 320, then 500 each time.
  for (int wait = 5;; wait = std::min(wait * 2, 500)) {
    std::unique_ptr<Connection> connection;
    auto giveBack = [&] {
      std::lock_guard lock(mutex_);
      free_.push_back(std::move(connection));
    };
    try {
      connection = Take();
      auto result = work(*connection);
      giveBack();
      return result;
    } catch (const DatabaseError& error) {
      if (error.kind == DatabaseError::Kind::lost) {
        std::lock_guard lock(mutex_);
        free_.clear();  // they are lost too
      } else if (connection) {
        giveBack();
      }
      if (error.kind == DatabaseError::Kind::other || steady_clock::now() > end) throw;
    } catch (...) {
      if (connection) giveBack();
      throw;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(wait));
  }
}

Result Database::Run(const std::string& sql, const Values& values) {
  return Repeat([&](Connection& connection) { return connection.Run(sql, values); });
}

// The steps may run more than once, so what they set outside must bear a second run.
void Database::Transact(const std::function<void(Connection&)>& steps) {
  Repeat([&](Connection& connection) {
    connection.Begin();
    try {
      steps(connection);
      connection.Commit();
    } catch (...) {
      // Before Repeat gives the connection back, or its next user would be inside this
      // transaction.
      connection.Rollback();
      throw;
    }
    return true;
  });
}

bool Database::HasRoom() const {
  constexpr uintmax_t reserve = 1 << 30;
  std::error_code isNoFile;
  // A server's address is no path, so this fails and counts as room.
  const auto disk = std::filesystem::space(where_, isNoFile);
  return isNoFile || disk.available > reserve;
}

}  // namespace backend
