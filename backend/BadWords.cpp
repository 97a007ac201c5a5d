#include "backend/BadWords.h"

#include <algorithm>
#include <sstream>

namespace backend {

BadWords::BadWords(const std::string& lines) {
  std::stringstream words(lines);
  for (std::string word; std::getline(words, word);)
    if (!word.empty()) words_.push_back(word);
}

std::string BadWords::Starred(std::string text) const {
  std::string small = text;
  std::ranges::transform(small, small.begin(), [](unsigned char c) { return c < 0x80 ? std::tolower(c) : c; });
  for (const std::string& word : words_)
    for (size_t at = 0; (at = small.find(word, at)) != small.npos; at += word.size())
      text.replace(at, word.size(), word.size(), '*');
  return text;
}

}  // namespace backend
