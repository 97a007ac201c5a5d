#pragma once
#include <algorithm>
#include <cstddef>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"

/// A list that tells. A handler may change the list that it is told about.
template <class T>
class RxList {
 public:
  RxList() = default;
  explicit RxList(std::vector<T> items) { Renew(std::move(items)); }
  RxList(RxList&&) noexcept = default;
  RxList& operator=(RxList&&) noexcept = default;

  const std::vector<T>& Get() const { return items_.Get(); }
  size_t size() const { return Get().size(); }
  bool empty() const { return Get().empty(); }
  const T& operator[](size_t index) const { return Get()[index]; }
  auto begin() const { return Get().begin(); }
  auto end() const { return Get().end(); }
  bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }

  void Add(T item) { Insert(size(), std::move(item)); }
  void Insert(size_t index, T item) {
    Change([&](auto& items) { items.insert(items.begin() + static_cast<std::ptrdiff_t>(index), std::move(item)); });
  }
  void RemoveAt(size_t index) {
    Change([&](auto& items) { items.erase(items.begin() + static_cast<std::ptrdiff_t>(index)); });
  }
  /// The first one equal to `item`; false when there is none.
  bool Remove(const T& item) {
    auto found = std::find(begin(), end(), item);
    if (found == end()) return false;
    RemoveAt(static_cast<size_t>(found - begin()));
    return true;
  }
  void Set(size_t index, T item) {
    Change([&](auto& items) { items[index] = std::move(item); });
  }
  void Assign(std::vector<T> items) {
    Change([&](auto& old) { old = std::move(items); });
  }
  /// Silent when there is nothing to clear.
  void Clear() {
    if (!empty()) Assign({});
  }

  /// f(items) or f(), now and after every change.
  template <class F>
  Keep<GroupItem> Subscribe(Subscriptions& group, F f) const {
    return items_.Subscribe(group, std::move(f));
  }
  template <class F>
  Keep<GroupItem> OnChange(Subscriptions& group, F f) const {
    return items_.OnChange(group, std::move(f));
  }
  /// How many there are: now, then only when the number changes.
  const Observable<int>& Count() const { return count_; }
  /// The list as one value.
  const Observable<std::vector<T>>& Items() const { return items_; }

  /// A new list object in place of the old one, whose subscribers hear nothing more: what reading a file does.
  void Renew(std::vector<T> items) {
    int count = static_cast<int>(items.size());
    items_.Renew(std::move(items));
    count_.Renew(count);
  }

 private:
  template <class F>
  void Change(F f) {
    items_.Change(std::move(f));
    count_ = static_cast<int>(size());
  }
  Rx<std::vector<T>> items_;
  Rx<int> count_;
};
