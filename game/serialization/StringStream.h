#pragma once
#include <string>

#include "game/serialization/LineReader.h"

/// A text in memory for the text form of records: written through GetWriter, read from its start through each
/// GetReader.
class StringStream {
 public:
  explicit StringStream(std::string text = {}) : text_(std::move(text)) {}

  std::string& GetWriter() { return text_; }
  LineReader GetReader() const { return LineReader(text_); }
  const std::string& GetString() const { return text_; }

 private:
  std::string text_;
};
