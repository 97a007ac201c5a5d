/*
 * Reads a UTF-8 text into letters, each with its code, the byte where it began and the index of
 * its mark. Unless `plain` is set, Read() offers what stands in angle brackets to a MarkReader,
 * which keeps the open colours and heights on two stacks and adds marks as they change; what it
 * refuses is read on as ordinary letters. Marks are only added during a reading, so the indices
 * that letters hold stay good.
 */
#include "engine/text/Markup.h"

#include <charconv>
#include <map>
#include <optional>
#include <string_view>

#include "engine/text/Unicode.h"

namespace {

std::optional<Color> ReadColor(std::string_view text) {
  static const std::map<std::string_view, uint32_t> named = {
      {"white", 0xfffaf0}, {"black", 0x2b1836},  {"grey", 0x9fb1c6},   {"red", 0xe8524a},    {"green", 0x62c13e},
      {"blue", 0x3fa0ea},  {"yellow", 0xffd35c}, {"orange", 0xffb92e}, {"purple", 0xb060ee},
  };
  if (auto found = named.find(text); found != named.end()) return Color::Hex(found->second);
  if (text.empty() || text[0] != '#') return std::nullopt;
  text.remove_prefix(1);
  uint32_t digits = 0;
  // All of the rest has to be hex digits; their count decides below, where a lone # ends in the
  // default.
  if (std::from_chars(text.data(), text.data() + text.size(), digits, 16).ptr != text.data() + text.size())
    return std::nullopt;
  switch (text.size()) {
    case 3:
      // Doubles each digit: #f80 becomes 0xff8800.
      return Color::Hex((digits >> 8 & 15) * 0x110000 + (digits >> 4 & 15) * 0x1100 + (digits & 15) * 0x11);
    case 6:
      return Color::Hex(digits);
    case 8:
      // The last two digits are the opacity: #ff000080 gives 128 / 255, about a half.
      return Color::Hex(digits >> 8, static_cast<float>(digits & 255) / 255);
    default:
      return std::nullopt;
  }
}

std::optional<float> ReadHeight(std::string_view text) {
  float height = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), height);
  // "0.5em" gives 0.5 and "-0.2em" lowers, while a number alone is refused. The e isn't taken for
  // an exponent, as no digit follows it.
  if (error != std::errc() || std::string_view(end, text.data() + text.size()) != "em") return std::nullopt;
  return height;
}

/// Of `name="x"`, `name = x ` and the like: what stands behind the equals sign.
std::optional<std::string_view> ValueOf(std::string_view tag, std::string_view name) {
  auto skipBlanks = [&] { tag.remove_prefix(std::min(tag.find_first_not_of(' '), tag.size())); };
  if (!tag.starts_with(name)) return std::nullopt;
  tag.remove_prefix(name.size());
  skipBlanks();
  if (!tag.starts_with('=')) return std::nullopt;
  tag.remove_prefix(1);
  skipBlanks();
  if (tag.empty()) return std::nullopt;
  if (tag[0] != '"' && tag[0] != '\'') return tag.substr(0, tag.find(' '));
  // Ends at the same kind of quote; without one the count is huge and substr() stops at the end of
  // the tag.
  return tag.substr(1, tag.find(tag[0], 1) - 1);
}

/// Keeps what holds at the place that is being read.
class MarkReader {
 public:
  explicit MarkReader(MarkedText& text) : text_(text) {}

  /// False when it is no tag that we know.
  bool Take(std::string_view tag, uint32_t byte) {
    if (tag == "/color") return Close(colors_);
    if (tag == "/voffset") return Close(heights_);
    if (auto value = ValueOf(tag, "color")) return Open(colors_, ReadColor(*value));
    if (auto value = ValueOf(tag, "voffset")) return Open(heights_, ReadHeight(*value));
    if (!tag.starts_with("sprite ")) return false;
    auto name = ValueOf(tag.substr(tag.find_first_not_of(' ', 6)), "name");
    if (!name) return false;
    // A picture keeps the colour and height that hold here, but needs a mark of its own for its
    // number.
    TextMark picture = Now();
    picture.sprite = static_cast<int>(text_.sprites.size());
    text_.sprites.emplace_back(*name);
    text_.marks.push_back(picture);
    text_.letters.push_back({MarkedText::spriteCode, byte, static_cast<uint32_t>(text_.marks.size() - 1)});
    Renew();
    return true;
  }

  uint32_t mark = 0;

 private:
  template <class T>
  bool Open(std::vector<T>& stack, const std::optional<T>& value) {
    if (!value) return false;
    stack.push_back(*value);
    return Renew();
  }
  template <class T>
  bool Close(std::vector<T>& stack) {
    // A closing tag with nothing open is swallowed too, for it still counts as known.
    if (!stack.empty()) stack.pop_back();
    return Renew();
  }
  TextMark Now() const {
    TextMark now;
    now.colored = !colors_.empty();
    if (now.colored) now.color = colors_.back();
    if (!heights_.empty()) now.raise = heights_.back();
    return now;
  }
  bool Renew() {
    TextMark now = Now();
    // With nothing open the shared mark 0 serves again, so a red word in the middle of a text
    // gives marks 0, 1, 0.
    if (now == TextMark{}) {
      mark = 0;
    } else {
      text_.marks.push_back(now);
      mark = static_cast<uint32_t>(text_.marks.size() - 1);
    }
    return true;
  }

  MarkedText& text_;
  std::vector<Color> colors_;
  std::vector<float> heights_;
};

}  // namespace

void MarkedText::Read(const std::string& text, bool plain) {
  letters.clear();
  sprites.clear();
  marks.assign(1, {});
  letters.reserve(text.size());
  bytes = text.size();
  MarkReader reader(*this);
  constexpr int mostAccents = 3;  // of a letter in any language; with hundreds it would reach into other lines
  int accents = 0;
  for (size_t at = 0; at < text.size();) {
    auto byte = static_cast<uint32_t>(at);
    if (text[at] == '<' && !plain) {
      size_t end = text.find('>', at);
      // In "a < b" no closing bracket follows, so the opening one falls through and becomes a
      // letter.
      if (end != std::string::npos && reader.Take(std::string_view(text).substr(at + 1, end - at - 1), byte)) {
        at = end + 1;
        continue;
      }
    }
    char32_t code = NextCode(text, at);
    accents = plain && IsAccent(code) ? accents + 1 : 0;
    if (accents > mostAccents) continue;
    if (code == '\t') code = ' ';
    // Other control codes vanish, so "\r\n" leaves a single newline.
    if (code >= ' ' || code == '\n') letters.push_back({code, byte, reader.mark});
  }
}
