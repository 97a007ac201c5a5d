#pragma once
#include <string>

#include "game/serialization/LineReader.h"

/// A text in memory for the text form of records: written through GetWriter, read from its start through each
/// GetReader.
class StringStream {
 public:
  explicit StringStream(std::string text = {}) : text_(std::move(text)) {}

  std::string& GetWriter() { return text_; }
  /// Without the byte-order mark that some editors put first.
  LineReader GetReader() const {
    std::string_view text = text_;
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    return LineReader(text);
  }
  const std::string& GetString() const { return text_; }

 private:
  std::string text_;
};
