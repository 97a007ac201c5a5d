/*
 * Splits text into records of cells and writes them back. ReadRecord feeds lines to ProcessLine
 * until no quote is open; ProcessLineResult carries the finished cells and the open one from line
 * to line. ProcessCell quotes what the reader would otherwise split.
 */
#include "game/serialization/Csv.h"

#include "engine/base/Log.h"

std::optional<std::vector<std::string>> CsvReader::ReadRecord() {
  ProcessLineResult result;
  do {
    auto line = streamReader_.ReadLine();
    if (!line && result.processingCell)
      throw Error("the text ends inside the quotes of \"{}\"", *result.processingCell);
    // Inside quotes an empty line belongs to the cell and doesn't end the records.
    if (!line || (line->empty() && !result.processingCell)) return std::nullopt;
    ProcessLine(*line, result);
  } while (result.processingCell);
  return std::move(result.finalResult);
}

void CsvReader::ProcessLine(std::string_view line, ProcessLineResult& result) {
  bool quoted = result.processingCell.has_value();
  std::string cell = std::move(result.processingCell).value_or("");
  result.processingCell.reset();
  for (size_t i = 0; i < line.size(); ++i) {
    char c = line[i];
    // A doubled quote within quotes stands for one: "a""b" yields a"b.
    if (c == '"' && quoted && line.substr(i + 1).starts_with('"')) {
      cell += line[++i];
    } else if (c == '"') {
      quoted = !quoted;
    } else if (c == ',' && !quoted) {
      result.finalResult.push_back(std::move(cell));
      cell.clear();
    } else {
      cell += c;
    }
  }
  // The line break that ReadLine took off goes back into the open cell.
  if (quoted)
    result.processingCell = std::move(cell) + '\n';
  else
    result.finalResult.push_back(std::move(cell));
}

void CsvWriter::WriteRecord(const std::vector<std::string>& record) {
  for (size_t i = 0; i < record.size(); ++i)
    streamWriter_.append(ProcessCell(record[i])) += i + 1 < record.size() ? ',' : '\n';
}

std::string CsvWriter::ProcessCell(std::string_view cell) {
  std::string copy;
  for (char c : cell) copy.append(c == '"' ? 2 : 1, c);
  return cell.find_first_of("\",\n") == cell.npos ? copy : '"' + copy + '"';
}
