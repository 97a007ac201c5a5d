#pragma once
#include <condition_variable>
#include <exception>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

/// Threads that wait for work. Starting them anew for each frame would cost a tenth of it.
class Workers {
 public:
  Workers() = default;
  Workers(const Workers&) = delete;
  ~Workers();

  /// Runs `work(i)` for each i below `count`, in as many threads as help: one more for each `worthOne` of them. What
  /// one of them throws comes out here, after all have ended.
  void Share(size_t count, const std::function<void(size_t)>& work, size_t worthOne = 4);

 private:
  void Wait();
  void Work(std::unique_lock<std::mutex>& lock);

  std::mutex mutex_;
  std::condition_variable wake_, finished_;
  const std::function<void(size_t)>* work_ = nullptr;
  size_t count_ = 0, next_ = 0, done_ = 0;
  std::exception_ptr fault_;
  bool isOver_ = false;
  std::vector<std::jthread> threads_;  // the last member: they end before the others go
};
