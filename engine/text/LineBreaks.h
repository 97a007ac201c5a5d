#pragma once
#include <vector>

/// Where a line may end.
struct LineBreak {
  uint32_t at;  // the letter that begins the next line
  float cost;   // how badly it reads: 0 behind a sentence
};

/// All of a text in the language that is read now. Words stay whole, also where no blanks part them, and so does what
/// only makes sense together: a number and what it counts, a word of one letter and the next one.
std::vector<LineBreak> FindLineBreaks(const std::vector<uint32_t>& codes);
