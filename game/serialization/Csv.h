#pragma once
#include <string>
#include <vector>

#include "game/serialization/LineReader.h"

/// Records of comma-separated cells. A cell in double quotes may hold commas, line breaks and, doubled, quotes.
class CsvReader {
 public:
  explicit CsvReader(LineReader streamReader) : streamReader_(streamReader) {}

  /// Nothing at the end of the text and at an empty line, which ends the records. Throws when the text ends in quotes.
  std::optional<std::vector<std::string>> ReadRecord();
  bool IsAtEnd() const { return streamReader_.IsAtEnd(); }

 private:
  struct ProcessLineResult {
    std::vector<std::string> finalResult;
    std::optional<std::string> processingCell;  // whose quotes are still open
  };
  static void ProcessLine(std::string_view line, ProcessLineResult& result);

  LineReader streamReader_;
};

class CsvWriter {
 public:
  /// Appends to `streamWriter`.
  explicit CsvWriter(std::string& streamWriter) : streamWriter_(streamWriter) {}

  void WriteRecord(const std::vector<std::string>& record);
  static std::string ProcessCell(std::string_view cell);

 private:
  std::string& streamWriter_;
};
