#pragma once
#include <unicode/utf16.h>

#include <cstdint>
#include <string>
#include <vector>

/// Letters in the form that ICU reads, and where each unit's letter stands.
struct IcuText {
  explicit IcuText(const std::vector<uint32_t>& codes) {
    for (uint32_t i = 0; i < codes.size(); ++i) {
      char16_t letter[2];
      size_t length = 0;
      U16_APPEND_UNSAFE(letter, length, codes[i]);
      units.append(letter, length);
      letters.insert(letters.end(), length, i);
    }
    letters.push_back(static_cast<uint32_t>(codes.size()));
  }
  int32_t Size() const { return static_cast<int32_t>(units.size()); }

  std::u16string units;
  std::vector<uint32_t> letters;
};
