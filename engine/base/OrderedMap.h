/*
 * Finds entries by hash and walks them in the order in which they came. `entries_` owns each entry
 * on the heap, and `places_` holds the index of each key in it; every change has to keep the two
 * in step. Add appends to both, and Remove closes the gap in both. Set and operator[] look for the
 * key first and leave only new ones to Add.
 */
#pragma once
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

/// A map that keeps the order in which its keys came. What is stored never moves, also while the map grows,
/// so pointers to values and observables inside them stay good until the entry is removed.
template <class K, class V>
class OrderedMap {
  using Entry = std::pair<const K, V>;
  using Entries = std::vector<std::unique_ptr<Entry>>;

  // Hides the pointers, so that a loop sees pairs; E alone decides whether they are const. Unlike
  // pointers to values, an iterator may become invalid when an entry is added, because the list of
  // pointers can move.
  template <class E, class Base>
  class Walk {
   public:
    using value_type = E;
    using difference_type = std::ptrdiff_t;
    explicit Walk(Base at = {}) : at_(at) {}
    E& operator*() const { return **at_; }
    E* operator->() const { return at_->get(); }
    Walk& operator++() { return ++at_, *this; }
    Walk operator++(int) { return Walk(at_++); }
    friend bool operator==(const Walk&, const Walk&) = default;

   private:
    Base at_;
  };

 public:
  using key_type = K;
  using mapped_type = V;
  using iterator = Walk<Entry, typename Entries::const_iterator>;
  using const_iterator = Walk<const Entry, typename Entries::const_iterator>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<std::pair<K, V>> entries) {
    // A repeated key keeps its first place and takes the last value.
    for (const auto& [key, value] : entries) Set(key, value);
  }
  // The entries themselves stay where they are, so pointers to values remain good and now belong
  // to the new map.
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap&&) = default;
  OrderedMap(const OrderedMap& other) {
    for (const auto& [key, value] : other) Add(key, value);
  }
  // The copy is complete before the old entries go, which also covers assigning a map to itself.
  OrderedMap& operator=(const OrderedMap& other) { return *this = OrderedMap(other); }

  V* Find(const K& key) {
    auto found = places_.find(key);
    return found == places_.end() ? nullptr : &entries_[found->second]->second;
  }
  const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(const K& key) const { return places_.contains(key); }

  /// The value of `key`; a new entry gets a default one.
  V& operator[](const K& key) {
    if (V* value = Find(key)) return *value;
    return *Add(key, V{});
  }
  /// Nothing happens, and null comes back, when the key exists.
  template <class U>
  V* Add(const K& key, U&& value) {
    // The size before the append is the index that the new entry will have.
    if (!places_.try_emplace(key, entries_.size()).second) return nullptr;
    entries_.push_back(std::make_unique<Entry>(key, std::forward<U>(value)));
    return &entries_.back()->second;
  }
  template <class U>
  V& Set(const K& key, U&& value) {
    if (V* old = Find(key)) return *old = std::forward<U>(value);
    return *Add(key, std::forward<U>(value));
  }
  bool Remove(const K& key) {
    auto found = places_.find(key);
    if (found == places_.end()) return false;
    size_t place = found->second;
    places_.erase(found);
    entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(place));
    // Everything behind the gap moved up by one: without b in a, b, c, the place of c goes from 2
    // to 1. Removing therefore takes time in proportion to the entries behind.
    for (size_t i = place; i < entries_.size(); ++i) places_[entries_[i]->first] = i;
    return true;
  }
  void Clear() {
    places_.clear();
    entries_.clear();
  }

  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  iterator begin() { return iterator(entries_.begin()); }
  iterator end() { return iterator(entries_.end()); }
  const_iterator begin() const { return const_iterator(entries_.begin()); }
  const_iterator end() const { return const_iterator(entries_.end()); }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) {
    // The order counts: equal entries in a different order make unequal maps.
    return a.size() == b.size() && std::equal(a.begin(), a.end(), b.begin());
  }

 private:
  Entries entries_;
  std::unordered_map<K, size_t> places_;
};
