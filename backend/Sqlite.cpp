/*
 * Runs statements on one SQLite file for many connections, with writes one after another. Reads go
 * straight to the connection's own handle. A write outside a transaction joins a shared queue, and
 * one of the waiting threads carries out the whole queue on its connection with a single commit. A
 * transaction holds the writers' lock from Begin to Commit or Rollback, and its statements bypass
 * the queue.
 */
#include <sqlite3.h>

#include <condition_variable>
#include <unordered_map>

#include "backend/Database.h"

namespace backend {

namespace {

/// Waits for the disk together with others.
struct Write {
  // References suffice: the caller stays in WriteWithOthers until its entry is done.
  const std::string& sql;
  const Values& values;
  Result result;
  std::exception_ptr error;
  bool isDone = false;
};

/// What all connections to one file share.
struct Writers {
  std::mutex one;  // writes at a time: the database's own waiting sleeps and isn't fair
  // Guards the queue, isWriting and the entries' isDone. It isn't held while the disk works.
  std::mutex mutex;
  std::condition_variable finished;
  std::vector<Write*> waiting;
  bool isWriting = false;
};

class Sqlite : public Connection {
 public:
  Sqlite(const std::string& file, std::shared_ptr<Writers> writers) : writers_(std::move(writers)) {
    // Without SQLite's own mutex a connection may serve just one thread at a time.
    const int how = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    if (sqlite3_open_v2(file.c_str(), &db_, how, nullptr) != SQLITE_OK) {
      // The message belongs to the handle, so it is copied before closing. A failed open can leave
      // a handle, and no destructor runs after a throw here.
      const std::string why = sqlite3_errmsg(db_);
      sqlite3_close(db_);
      throw DatabaseError(DatabaseError::Kind::other, file + ": " + why);
    }
    sqlite3_busy_timeout(db_, 5000);
    // Full: a power cut loses nothing that was answered.
    for (auto* pragma : {"pragma journal_mode=wal", "pragma synchronous=full", "pragma cache_size=-16000"})
      Step(pragma, {});
  }
  ~Sqlite() override {
    // SQLite refuses to close while statements are left.
    for (auto& [sql, statement] : prepared_) sqlite3_finalize(statement);
    sqlite3_close(db_);
  }

  void Begin() override {
    std::unique_lock lock(writers_->one);
    // Takes the write lock at once, not at the first write, where a transaction that has already
    // read could fail. If this throws, the local lock frees the other writers.
    Step("begin immediate", {});
    lock_ = std::move(lock);
  }
  void Commit() override {
    // When this throws, lock_ is still held, and Rollback has to follow.
    Step("commit", {});
    lock_ = {};
  }
  void Rollback() override {
    // Autocommit is on when no transaction is open, as after a failed begin. Then there is nothing
    // to take back.
    if (!sqlite3_get_autocommit(db_)) sqlite3_exec(db_, "rollback", nullptr, nullptr, nullptr);
    lock_ = {};
  }

  Result Run(const std::string& sql, const Values& values) override {
    // Inside a transaction the queue would be a deadlock: its writer needs the lock that this
    // connection holds.
    if (lock_ || sqlite3_stmt_readonly(Prepare(sql))) return Step(sql, values);
    return WriteWithOthers(sql, values);
  }

 private:
  /// Whoever finds nobody writing writes for all who wait, with one commit.
  Result WriteWithOthers(const std::string& sql, const Values& values) {
    Write mine{sql, values, {}, {}, false};
    std::unique_lock turn(writers_->mutex);
    writers_->waiting.push_back(&mine);
    writers_->finished.wait(turn, [&] { return mine.isDone || !writers_->isWriting; });
    if (!mine.isDone) {
      writers_->isWriting = true;
      // This includes its own entry. Whoever comes later waits for the next round.
      const auto all = std::exchange(writers_->waiting, {});
      turn.unlock();
      // Errors end up in the entries. An exception from here would leave isWriting set and the
      // others waiting forever.
      WriteAll(all);
      turn.lock();
      for (Write* write : all) write->isDone = true;
      writers_->isWriting = false;
      writers_->finished.notify_all();
    }
    if (mine.error) std::rethrow_exception(mine.error);
    return std::move(mine.result);
  }

  /// A statement that fails takes back only itself; a commit that fails is everybody's failure.
  void WriteAll(const std::vector<Write*>& all) {
    try {
      Begin();
      for (Write* write : all) {
        try {
          write->result = Step(write->sql, write->values);
        } catch (...) {
          write->error = std::current_exception();
        }
      }
      Commit();
    } catch (...) {
      Rollback();
      // Replaces earlier outcomes, too: without the commit, statements that went well have changed
      // nothing.
      for (Write* write : all) write->error = std::current_exception();
    }
  }

  sqlite3_stmt* Prepare(const std::string& sql) {
    // A failed statement leaves a null here, so the next call tries again.
    sqlite3_stmt*& statement = prepared_[sql];
    if (!statement && sqlite3_prepare_v3(db_, sql.data(), static_cast<int>(sql.size()), SQLITE_PREPARE_PERSISTENT,
                                         &statement, nullptr) != SQLITE_OK)
      Fail();
    return statement;
  }

  Result Step(const std::string& sql, const Values& values) {
    sqlite3_stmt* statement = Prepare(sql);
    for (size_t i = 0; i < values.size(); ++i) {
      // To SQLite "$1" is a name, and places are numbered by first appearance: where $2 stands
      // before $1, it has index 1.
      const int place = sqlite3_bind_parameter_index(statement, ("$" + std::to_string(i + 1)).c_str());
      if (auto* number = std::get_if<int64_t>(&values[i])) {
        sqlite3_bind_int64(statement, place, *number);
      } else {
        const auto text = std::get<std::string_view>(values[i]);
        // A null pointer would bind NULL instead of an empty text. The bytes aren't copied, so
        // they must outlive the steps below.
        sqlite3_bind_text(statement, place, text.data() ? text.data() : "", static_cast<int>(text.size()),
                          SQLITE_STATIC);
      }
    }
    Result result;
    // The difference is 0 for a read, where sqlite3_changes would repeat the last write's number.
    const int before = sqlite3_total_changes(db_);
    int code = SQLITE_ROW;
    while ((code = sqlite3_step(statement)) == SQLITE_ROW) {
      auto& row = result.rows.emplace_back();
      for (int column = 0; column < sqlite3_column_count(statement); ++column) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
        row.emplace_back(text ? text : "", static_cast<size_t>(sqlite3_column_bytes(statement, column)));
      }
    }
    result.changed = sqlite3_total_changes(db_) - before;
    // Before Fail, so that a failed statement holds no locks. The reset reports the same error
    // again, and Fail can still read it.
    sqlite3_reset(statement);
    if (code != SQLITE_DONE) Fail();
    return result;
  }

  [[noreturn]] void Fail() {
    // The low byte is the basic code: 517, a busy snapshot, gives 5 as well.
    const bool isBusy = (sqlite3_errcode(db_) & 255) == SQLITE_BUSY;
    throw DatabaseError(isBusy ? DatabaseError::Kind::again : DatabaseError::Kind::other, sqlite3_errmsg(db_));
  }

  std::shared_ptr<Writers> writers_;
  sqlite3* db_ = nullptr;
  std::unordered_map<std::string, sqlite3_stmt*> prepared_;
  std::unique_lock<std::mutex> lock_;  // while this one writes
};

}  // namespace

Connect ToSqlite(const std::string& file) {
  // Made once per call of ToSqlite: connections share the queue only if they come from the same
  // returned function.
  return [file, writers = std::make_shared<Writers>()] { return std::make_unique<Sqlite>(file, writers); };
}

}  // namespace backend
