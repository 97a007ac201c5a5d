#pragma once
#include <cstdint>
#include <mutex>
#include <string>
#include <unordered_map>

namespace backend {

/// How much each caller may add within a day, so that none of them fills the disk. Whoever plays comes nowhere near it.
/// It is counted in memory, and begins anew with the backend. The log names the first of a day whom it refuses.
class Allowance {
 public:
  Allowance(const char* what, int64_t ofADay) : what_(what), ofADay_(ofADay) {}
  /// False when it would be too much: then it doesn't count. Who has no name has no limit.
  bool Take(const std::string& caller, int64_t amount, int64_t now);

 private:
  const char* what_;
  const int64_t ofADay_;
  std::mutex mutex_;
  int64_t day_ = 0;
  bool isLogged_ = false;
  std::unordered_map<std::string, int64_t> taken_;
};

}  // namespace backend
