#pragma once
#include <cstdint>
#include <string_view>
#include <type_traits>
#include <vector>

/// Finds rows by the hash of their key. Of several with one key the first counts.
class RowIndex {
 public:
  struct Entry {
    uint64_t hash;
    const void* row;
    int32_t next;  // with the same place; -1 at the end
  };

  void Clear() { entries_.clear(); }
  void Add(uint64_t hash, const void* row) { entries_.push_back({hash, row, -1}); }
  /// After the last row.
  void Link();

  template <class Matches>
  const void* Find(uint64_t hash, Matches matches) const {
    if (entries_.empty()) return nullptr;
    for (int32_t at = first_[hash & (first_.size() - 1)]; at >= 0; at = entries_[static_cast<size_t>(at)].next) {
      const Entry& entry = entries_[static_cast<size_t>(at)];
      if (entry.hash == hash && matches(entry.row)) return entry.row;
    }
    return nullptr;
  }

  template <class... Parts>
  static uint64_t Hash(const Parts&... parts) {
    uint64_t all = 0;
    ((all = Mix(all ^ HashPart(parts))), ...);
    return all;
  }

 private:
  static constexpr uint64_t Mix(uint64_t x) {
    x = (x ^ (x >> 32)) * 0xd6e8feb86659fd93;
    return x ^ (x >> 32);
  }
  static uint64_t HashPart(std::string_view text);
  template <class Number>
    requires(std::is_integral_v<Number> || std::is_enum_v<Number>)
  static uint64_t HashPart(Number number) {
    return static_cast<uint64_t>(static_cast<int64_t>(number)) + 0x9e3779b97f4a7c15;
  }

  std::vector<Entry> entries_;
  std::vector<int32_t> first_;  // by the last bits of the hash
};
