/*
 * Shares out the numbered pieces of one job: the caller and sleeping helper threads each take the
 * next number under the lock and run it outside, until the caller finds all of them done.
 */
#include "engine/draw/Workers.h"

#include <algorithm>

Workers::~Workers() {
  std::unique_lock lock(mutex_);
  isOver_ = true;
  lock.unlock();
  wake_.notify_all();
}

void Workers::Share(size_t count, const std::function<void(size_t)>& work, size_t worthOne) {
  // With 10 pieces and worthOne 4, at most two helpers join the caller.
  const size_t most = std::min<size_t>({count / worthOne, std::thread::hardware_concurrency() - 1, 7});
  while (threads_.size() < most) threads_.emplace_back([this] { Wait(); });
  std::unique_lock lock(mutex_);
  work_ = &work, count_ = count, next_ = done_ = 0;
  for (size_t i = 0; i < most; ++i) wake_.notify_one();
  Work(lock);
  finished_.wait(lock, [&] { return done_ == count_; });
  if (fault_) std::rethrow_exception(std::exchange(fault_, nullptr));
}

void Workers::Wait() {
  std::unique_lock lock(mutex_);
  while (!isOver_) {
    // Work comes before waiting, as a thread that has just started may have missed the wake-up.
    Work(lock);
    wake_.wait(lock, [&] { return isOver_ || next_ < count_; });
  }
}

void Workers::Work(std::unique_lock<std::mutex>& lock) {
  while (next_ < count_) {
    const size_t mine = next_++;
    lock.unlock();
    std::exception_ptr fault;
    try {
      (*work_)(mine);
    } catch (...) {
      fault = std::current_exception();
    }
    lock.lock();
    if (fault) fault_ = std::move(fault);
    if (++done_ == count_) finished_.notify_one();
  }
}
