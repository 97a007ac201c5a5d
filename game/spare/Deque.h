/*
 * Wraps std::deque so that reading or taking from an empty queue throws instead of being
 * undefined. Peeking and taking go through Filled, which checks before anything is touched.
 */
#pragma once
#include <deque>
#include <stdexcept>
#include <utility>

/// A queue with two ends. Taking from an empty one throws and changes nothing.
template <class T>
class Deque {
 public:
  int Count() const { return static_cast<int>(items_.size()); }
  void Clear() { items_.clear(); }
  void Enqueue_begin(T val) { items_.push_front(std::move(val)); }
  void Enqueue_end(T val) { items_.push_back(std::move(val)); }
  // The reference is to the stored value itself and ends with its removal.
  T& Peek_begin() { return Filled("cannot peek from an empty queue").front(); }
  T& Peek_end() { return Filled("cannot peek from an empty queue").back(); }
  T Dequeue_begin() {
    // Moved out first, as pop_front destroys the element and returns nothing.
    T val = std::move(Filled("cannot dequeue from an empty queue").front());
    items_.pop_front();
    return val;
  }
  T Dequeue_end() {
    T val = std::move(Filled("cannot dequeue from an empty queue").back());
    items_.pop_back();
    return val;
  }

 private:
  std::deque<T>& Filled(const char* complaint) {
    if (items_.empty()) throw std::runtime_error(complaint);
    return items_;
  }
  std::deque<T> items_;
};
