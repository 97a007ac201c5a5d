/*
 * Splits the body of an HTML form at "&" and "=", decodes names and values and keeps them in a
 * map. Parsing judges no field: each getter checks its own when asked and throws InvalidForm with
 * its name. Number and Name go through Text, so its checks of presence, length and UTF-8 hold for
 * them too.
 */
#include "backend/Form.h"

#include <unicode/utf8.h>

#include <algorithm>
#include <charconv>

namespace backend {

namespace {

// A "%" without a readable code after it stays as it is. One pass, so a decoded "%" is not read
// again: "%2541" ends as "%41".
std::string Decode(std::string_view text) {
  std::string out;
  out.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    int byte = 0;
    const bool isCode = text[i] == '%' && i + 2 < text.size() &&
                        std::from_chars(&text[i + 1], &text[i] + 3, byte, 16).ptr == &text[i] + 3;
    if (isCode) i += 2;
    out += isCode ? static_cast<char>(byte) : text[i] == '+' ? ' ' : text[i];
  }
  return out;
}

bool IsClean(std::string_view text) {
  for (size_t at = 0; at < text.size();) {
    UChar32 code;
    U8_NEXT(text.data(), at, text.size(), code);
    // U8_NEXT gives a negative number for broken UTF-8.
    if (code <= 0) return false;
  }
  return true;
}

}  // namespace

Form::Form(std::string_view body) {
  constexpr size_t mostFields = 50;  // a million short ones would take a hundred times their size
  while (!body.empty() && fields_.size() < mostFields) {
    const std::string_view pair = body.substr(0, body.find('&'));
    body.remove_prefix(std::min(body.size(), pair.size() + 1));
    // Without "=" the whole pair is the name and the value is empty. A repeated name keeps its
    // last value.
    const size_t equals = std::min(pair.find('='), pair.size());
    fields_[Decode(pair.substr(0, equals))] = Decode(pair.substr(std::min(equals + 1, pair.size())));
  }
}

const std::string& Form::Text(const std::string& name, size_t longest) const {
  const auto found = fields_.find(name);
  if (found == fields_.end() || found->second.size() > longest || !IsClean(found->second)) throw InvalidForm(name);
  return found->second;
}

int64_t Form::Number(const std::string& name) const {
  const std::string& text = Text(name);
  int64_t number = 0;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, number);
  // "12a" stops before the end, and an empty text holds no number.
  if (read.ec != std::errc{} || read.ptr != end) throw InvalidForm(name);
  return number;
}

const std::string& Form::Name(const std::string& name) const {
  const std::string& text = Text(name, 64);
  auto isGood = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
  if (text.empty() || !std::ranges::all_of(text, isGood)) throw InvalidForm(name);
  return text;
}

}  // namespace backend
