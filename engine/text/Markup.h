#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

/// What the tags say of a stretch of letters.
struct TextMark {
  bool colored = false;
  Color color;
  float raise = 0;  // in parts of the letter size
  int sprite = -1;  // its place in the sprites

  friend bool operator==(const TextMark&, const TextMark&) = default;
};

/// A text without its tags.
struct MarkedText {
  struct Letter {
    char32_t code;
    uint32_t byte;  // in the text as written
    uint32_t mark;  // in `marks`
  };
  std::vector<Letter> letters;
  std::vector<TextMark> marks;  // the first one says nothing
  std::vector<std::string> sprites;
  size_t bytes = 0;  // the length of the text as written

  static constexpr char32_t spriteCode = 0xfffc;

  /// Known tags are <color=..>, <voffset=..em> and <sprite name="..">. They nest, what is left open ends with the text,
  /// and any other tag stays text. With `plain` all of them do, and no letter has more accents than its line has room
  /// for.
  void Read(const std::string& text, bool plain);
};
