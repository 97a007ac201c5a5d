/*
 * Finds listed words in a lower-case copy of the text and stars them in another, byte for byte, so
 * one position fits all three.
 */
#include "backend/BadWords.h"

#include <algorithm>
#include <cctype>
#include <sstream>

namespace backend {

namespace {

/// Not between two letters of one word. Names have no blanks: "BigTurnip" is two words.
bool IsEdge(const std::string& text, size_t at) {
  if (at == 0 || at == text.size()) return true;
  const unsigned char before = text[at - 1], after = text[at];
  // Bytes of other scripts are no letters in the C locale, so every place beside them is an edge.
  return !std::isalpha(before) || !std::isalpha(after) || (std::islower(before) && std::isupper(after));
}

}  // namespace

BadWords::BadWords(const std::string& lines) {
  std::stringstream words(lines);
  for (std::string word; std::getline(words, word);)
    if (!word.empty()) words_.push_back(word);
}

std::string BadWords::Starred(const std::string& text) const {
  std::string small = text, starred = text;
  // Only ASCII is lowered, so that bytes of UTF-8 stay whole and no length changes.
  std::ranges::transform(small, small.begin(), [](unsigned char c) { return c < 0x80 ? std::tolower(c) : c; });
  for (const std::string& word : words_)
    for (size_t at = 0; (at = small.find(word, at)) != small.npos; at += word.size())
      if (IsEdge(text, at) && IsEdge(text, at + word.size())) starred.replace(at, word.size(), word.size(), '*');
  return starred;
}

}  // namespace backend
