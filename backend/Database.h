#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace backend {

/// Numbers go as numbers: an embedded database would compare them as texts otherwise.
using Value = std::variant<int64_t, std::string_view>;
using Values = std::vector<Value>;

struct Result {
  std::vector<std::vector<std::string>> rows;
  int64_t changed = 0;  // rows written
  explicit operator bool() const { return !rows.empty(); }
  const std::string& Text(size_t row, size_t column) const { return rows.at(row).at(column); }
  int64_t Int(size_t row, size_t column) const { return std::stoll(rows.at(row).at(column)); }
};

/// Its text never holds what was written.
struct DatabaseError : std::runtime_error {
  enum class Kind { other, again, lost };
  DatabaseError(Kind of, const std::string& text) : std::runtime_error(text), kind(of) {}
  Kind kind;  // again: repeat it. lost: connect anew, then repeat it
};

/// Of one thread at a time. Places for values are called $1, $2 and so on.
class Connection {
 public:
  virtual ~Connection() = default;
  virtual Result Run(const std::string& sql, const Values& values = {}) = 0;
  virtual void Begin() = 0;  // with the right to write
  virtual void Commit() = 0;
  virtual void Rollback() = 0;  // never throws
};
using Connect = std::function<std::unique_ptr<Connection>()>;

/// A file, made when it is missing.
Connect ToSqlite(const std::string& file);
/// "postgresql://...".
Connect ToPostgres(const std::string& address);

/// All that the backend keeps. Whatever is written through it must bear being done twice: after a lost connection
/// nobody knows whether it was done.
class Database {
 public:
  /// The address of a server, or the name of a file.
  explicit Database(const std::string& where);

  Result Run(const std::string& sql, const Values& values = {});
  void Transact(const std::function<void(Connection&)>& steps);
  /// False when the disk is nearly full: what is left belongs to the players. Of a server's disk nobody knows here.
  bool HasRoom() const;

 private:
  template <class F>
  auto Repeat(F work);
  std::unique_ptr<Connection> Take();

  std::string where_;
  Connect connect_;
  std::mutex mutex_;
  std::vector<std::unique_ptr<Connection>> free_;
};

/// Makes the tables, and changes those of an older backend.
void PrepareTables(Database& database);

}  // namespace backend
