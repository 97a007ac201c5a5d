#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// Letters in the form that ICU reads, and where each unit's letter stands.
struct IcuText {
  explicit IcuText(const std::vector<uint32_t>& codes) {
    for (size_t i = 0; i < codes.size(); ++i) {
      if (codes[i] > 0xffff) {
        units += static_cast<char16_t>(0xd7c0 + (codes[i] >> 10));
        letters.push_back(static_cast<uint32_t>(i));
      }
      units += static_cast<char16_t>(codes[i] > 0xffff ? 0xdc00 | (codes[i] & 0x3ff) : codes[i]);
      letters.push_back(static_cast<uint32_t>(i));
    }
    letters.push_back(static_cast<uint32_t>(codes.size()));
  }
  int32_t Size() const { return static_cast<int32_t>(units.size()); }

  std::u16string units;
  std::vector<uint32_t> letters;
};
