#pragma once
#include <atomic>
#include <ostream>
#include <semaphore>

#include "backend/Allowance.h"
#include "backend/Backend.h"

namespace backend {

/// What games tell of how they are played, for those who make them.
class Events : public Department {
 public:
  explicit Events(Database& db);
  void TidyUp(int64_t now) override;

  /// Those since then (ms since 1970), the oldest first: a line of JSON each.
  static void Print(Database& db, int64_t since, std::ostream& out);

 private:
  Json Keep(const Call& call);
  std::counting_semaphore<4> places_{4};
  std::atomic<bool> hasRoom_ = true;
  Allowance bytes_{"events", 100 << 20};  // of one address and day. Six hours of battles are 4 MB
};

}  // namespace backend
