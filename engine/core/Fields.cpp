/*
 * Reads typed values from attribute text, strictly: text that doesn't fit as a whole throws an
 * error quoting it. Numbers go through Number, and pairs are split by Words first. The target is
 * assigned last, so a failed read leaves it as it was.
 */
#include "engine/core/Fields.h"

#include <charconv>
#include <map>

#include "engine/base/Log.h"

namespace {

template <class T>
T Number(const std::string& text) {
  T value{};
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, value);
  // Both checks are needed: "12px" reads as 12 without an error but stops before the end, as does
  // "3.5" for an int. Empty text and numbers out of range fail by the error code.
  if (error != std::errc() || stop != end) throw Error("\"{}\" is no number", text);
  return value;
}

}  // namespace

std::vector<std::string> Words(const std::string& text) {
  std::vector<std::string> words;
  constexpr const char* between = " ,\t\r\n";
  for (size_t from = text.find_first_not_of(between); from != std::string::npos;) {
    size_t to = text.find_first_of(between, from);
    words.push_back(text.substr(from, to - from));
    // After the last word `to` is npos; substr cuts at the end of the text and this search returns
    // npos, which ends the loop. Separators in a row count as one, so "1, 2" gives two words.
    from = text.find_first_not_of(between, to);
  }
  return words;
}

void ReadField(const std::string& text, bool& value) {
  if (text != "true" && text != "false") throw Error("\"{}\" is neither true nor false", text);
  value = text == "true";
}
void ReadField(const std::string& text, int& value) { value = Number<int>(text); }
void ReadField(const std::string& text, float& value) { value = Number<float>(text); }
void ReadField(const std::string& text, double& value) { value = Number<double>(text); }
void ReadField(const std::string& text, std::string& value) { value = text; }

void ReadField(const std::string& text, Vec2& value) {
  std::vector<std::string> words = Words(text);
  if (words.empty() || words.size() > 2) throw Error("\"{}\" is no pair of numbers", text);
  // With a single word, front and back are the same one: "5" gives 5 and 5.
  value = {Number<float>(words.front()), Number<float>(words.back())};
}

void ReadField(const std::string& text, Color& value) {
  static const std::map<std::string, Color> named = {
      {"white", Color{}},
      {"clear", Color{1, 1, 1, 0}},
      {"black", Color{0, 0, 0, 1}},
  };
  if (auto found = named.find(text); found != named.end()) {
    value = found->second;
    return;
  }
  uint32_t digits = 0;
  const char* end = text.data() + text.size();
  bool sized = text.size() == 7 || text.size() == 9;
  // Parsing stops at the first character that is no hex digit, so anything short of the end is
  // refused. Eight digits just fit into 32 bits.
  if (!sized || text[0] != '#' || std::from_chars(text.data() + 1, end, digits, 16).ptr != end)
    throw Error("\"{}\" is no colour", text);
  // In "#ffb92e80" the last two digits are the alpha: 0x80 is 128, and 128 / 255 is about 0.5.
  value = text.size() == 7 ? Color::Hex(digits) : Color::Hex(digits >> 8, static_cast<float>(digits & 255) / 255);
}
