#pragma once
#include <optional>
#include <string_view>

/// Some editors put a byte-order mark first.
inline std::string_view WithoutMark(std::string_view text) {
  constexpr std::string_view mark = "\xEF\xBB\xBF";
  return text.starts_with(mark) ? text.substr(mark.size()) : text;
}

/// The lines of a text that somebody else keeps. They end at a line feed, a carriage return or both together.
class LineReader {
 public:
  explicit LineReader(std::string_view text) : rest_(WithoutMark(text)) {}

  bool IsAtEnd() const { return rest_.empty(); }
  /// Without its ending; nothing at the end of the text.
  std::optional<std::string_view> ReadLine() {
    if (IsAtEnd()) return std::nullopt;
    std::string_view line = rest_.substr(0, rest_.find_first_of("\r\n"));
    rest_.remove_prefix(line.size());
    rest_.remove_prefix(rest_.starts_with("\r\n") ? 2 : rest_.empty() ? 0 : 1);
    return line;
  }

 private:
  std::string_view rest_;
};
