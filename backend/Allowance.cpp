/*
 * Counts what each caller adds under one lock, and forgets all counts when the UTC day changes.
 */
#include "backend/Allowance.h"

#include <utility>

#include "backend/Backend.h"
#include "engine/base/Log.h"

namespace backend {

bool Allowance::Take(const std::string& caller, int64_t amount, int64_t now) {
  if (caller.empty()) return true;
  std::lock_guard lock(mutex_);
  if (const int64_t today = now / day; day_ != today) {
    day_ = today;
    taken_.clear();
    isLogged_ = false;
  }
  int64_t& taken = taken_[caller];
  // At a limit of 200, 199 + 1 still passes and 200 + 1 is refused.
  if (taken + amount > ofADay_) {
    if (!std::exchange(isLogged_, true)) LogWarning("{} has sent too many {} today", caller, what_);
    return false;
  }
  taken += amount;
  return true;
}

}  // namespace backend
