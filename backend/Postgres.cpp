#include <libpq-fe.h>

#include <unordered_map>

#include "backend/Database.h"

namespace backend {

namespace {

/// A machine that is gone says nothing: without limits, many minutes may pass. What the address says goes first.
PGconn* Open(const std::string& address) {
  const char* const names[] = {"connect_timeout", "tcp_user_timeout", "dbname", nullptr};
  const char* const values[] = {"5", "10000", address.c_str(), nullptr};
  return PQconnectdbParams(names, values, 1);
}

class Postgres : public Connection {
 public:
  explicit Postgres(const std::string& address) : db_(Open(address), PQfinish) {
    if (PQstatus(db_.get()) != CONNECTION_OK) throw DatabaseError(DatabaseError::Kind::lost, PQerrorMessage(db_.get()));
    PQsetNoticeProcessor(db_.get(), [](void*, const char*) {}, nullptr);
    // A comparison of rows has no estimate: for a count of 500 rows the planner would start workers and a compiler,
    // 100 ms. And the server waits for hours for a machine that has lost its power: others need what it had locked.
    for (auto* sql :
         {"set jit=off", "set max_parallel_workers_per_gather=0", "set idle_in_transaction_session_timeout='5s'"})
      Run(sql, {});
  }

  void Begin() override { Run("begin", {}); }
  void Commit() override { Run("commit", {}); }
  void Rollback() override { PQclear(PQexec(db_.get(), "rollback")); }

  Result Run(const std::string& sql, const Values& values) override {
    std::vector<std::string> texts;
    std::vector<const char*> places;
    texts.reserve(values.size());
    for (const Value& value : values) {
      const auto* number = std::get_if<int64_t>(&value);
      texts.push_back(number ? std::to_string(*number) : std::string(std::get<std::string_view>(value)));
      places.push_back(texts.back().c_str());
    }
    return Read(PQexecPrepared(db_.get(), Prepare(sql).c_str(), static_cast<int>(places.size()), places.data(), nullptr,
                               nullptr, 0));
  }

 private:
  const std::string& Prepare(const std::string& sql) {
    auto found = prepared_.find(sql);
    if (found != prepared_.end()) return found->second;
    const std::string name = "s" + std::to_string(prepared_.size());
    Read(PQprepare(db_.get(), name.c_str(), sql.c_str(), 0, nullptr));
    return prepared_.emplace(sql, name).first->second;
  }

  Result Read(PGresult* raw) {
    const std::unique_ptr<PGresult, decltype(&PQclear)> answer(raw, PQclear);
    const auto status = PQresultStatus(raw);
    if (status != PGRES_COMMAND_OK && status != PGRES_TUPLES_OK) Fail(raw);
    Result result;
    for (int row = 0; row < PQntuples(raw); ++row) {
      auto& out = result.rows.emplace_back();
      for (int column = 0; column < PQnfields(raw); ++column)
        out.emplace_back(PQgetvalue(raw, row, column), static_cast<size_t>(PQgetlength(raw, row, column)));
    }
    result.changed = std::atoll(PQcmdTuples(raw));
    return result;
  }

  [[noreturn]] void Fail(const PGresult* raw) {
    auto field = [&](int which) {
      const char* text = PQresultErrorField(raw, which);
      return std::string(text ? text : "");
    };
    const std::string state = field(PG_DIAG_SQLSTATE);
    const bool isLost =
        PQstatus(db_.get()) != CONNECTION_OK || state.starts_with("57P") || state.starts_with("08") || state == "25006";
    const bool isAgain = state == "40001" || state == "40P01";  // distributed databases say so as a matter of course
    using enum DatabaseError::Kind;
    // The message's details would quote values.
    throw DatabaseError(isLost ? lost : isAgain ? again : other, state + " " + field(PG_DIAG_MESSAGE_PRIMARY));
  }

  std::unique_ptr<PGconn, decltype(&PQfinish)> db_;
  std::unordered_map<std::string, std::string> prepared_;  // names of statements
};

}  // namespace

Connect ToPostgres(const std::string& address) {
  return [address] { return std::make_unique<Postgres>(address); };
}

}  // namespace backend
