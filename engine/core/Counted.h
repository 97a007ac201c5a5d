#pragma once
#include <utility>

/// Lives as long as somebody keeps it. For the main thread only.
class Counted {
 public:
  Counted() = default;
  virtual ~Counted() = default;
  Counted(const Counted&) = delete;
  Counted& operator=(const Counted&) = delete;

  void Hold() const { ++keepers_; }
  /// The last one to release it ends it.
  void Release() const {
    if (--keepers_ == 0) delete this;
  }

 private:
  mutable int keepers_ = 0;
};

/// Keeps a counted thing.
template <class T>
class Keep {
 public:
  Keep(T* thing = nullptr) : thing_(thing) {
    if (thing_) thing_->Hold();
  }
  Keep(const Keep& other) : Keep(other.thing_) {}
  template <class U>
  Keep(const Keep<U>& other) : Keep(other.Get()) {}
  Keep(Keep&& other) noexcept : thing_(std::exchange(other.thing_, nullptr)) {}
  Keep& operator=(Keep other) noexcept {
    std::swap(thing_, other.thing_);
    return *this;
  }
  ~Keep() {
    if (thing_) thing_->Release();
  }

  T* Get() const { return thing_; }
  T* operator->() const { return thing_; }
  T& operator*() const { return *thing_; }
  explicit operator bool() const { return thing_; }
  friend bool operator==(const Keep&, const Keep&) = default;

 private:
  T* thing_;
};
