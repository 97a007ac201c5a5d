/*
 * Turns a short, handwritten source into the complete one that the tables load. The header is
 * first matched with the known columns; then each line is written anew with its cells in the order
 * of the columns and the gaps filled. A row may span several lines, of which the later ones only
 * carry further elements of lists. What contradicts this throws, and the message names the row or
 * column.
 */
#include "tools/tables/Source.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/serialization/Csv.h"

namespace {

constexpr size_t absent = std::string::npos;

using Record = std::vector<std::string>;

/// Where each column of the table stands in the source.
std::vector<size_t> PlacesOf(const std::vector<SourceColumn>& columns, const Record& header) {
  // Columns that the source doesn't name stay absent and later get their usual value.
  std::vector<size_t> places(columns.size(), absent);
  for (size_t i = 0; i < header.size(); ++i) {
    auto column = std::find_if(columns.begin(), columns.end(), [&](const SourceColumn& known) {
      return header[i] == known.name || header[i] == known.name + "[0]";  // an array of one may say so
    });
    if (column == columns.end()) throw Error("there is no column \"{}\"", header[i]);
    size_t& place = places[static_cast<size_t>(column - columns.begin())];
    // Also catches "cost" beside "cost[0]", which both mean the same column.
    if (place != absent) throw Error("column \"{}\" comes twice", header[i]);
    place = i;
  }
  // The first column is the key, so at least one column has to be known.
  if (places[0] == absent) throw Error("the column \"{}\" is missing, by which rows are told apart", columns[0].name);
  return places;
}

}  // namespace

std::string CompleteSource(const std::string& source, const std::vector<SourceColumn>& columns) {
  CsvReader reader{LineReader(source)};
  // An empty source gives an empty header, which PlacesOf refuses for want of the key.
  Record header = reader.ReadRecord().value_or(Record());
  auto places = PlacesOf(columns, header);

  std::string complete, row;
  CsvWriter writer(complete);
  Record names;
  for (const SourceColumn& column : columns) names.push_back(column.name);
  writer.WriteRecord(names);

  Record before;
  while (auto record = reader.ReadRecord()) {
    // Compares only with the line directly before, cell by cell as written.
    if (*record == before) throw Error("row \"{}\" has the same line twice", row);
    before = *record;
    if (record->size() > header.size()) throw Error("row \"{}\" has more cells than the first line", row);
    if (std::ranges::all_of(*record, &std::string::empty))  // spreadsheets write such lines for empty ones
      throw Error("behind row \"{}\" stands a line of empty cells", row);
    // Short lines get empty cells at the end, so that each place from the header can be looked up.
    record->resize(header.size());
    const std::string& key = (*record)[places[0]];
    // An empty key or the same key again continues the row: "a", "", "a", "b" are two rows, the
    // first with three lines.
    bool begins = !key.empty() && key != row;
    if (begins) row = key;
    Record whole;
    for (size_t i = 0; i < columns.size(); ++i) {
      std::string& cell = whole.emplace_back(places[i] == absent ? "" : (*record)[places[i]]);
      // The key is never filled in: it stays empty where the source left it so.
      if (i == 0) continue;
      // A column outside lists has one value for the row, said on its first line. Later it must be
      // empty and stays so, while list columns get their usual value on later lines too.
      if (!begins && !columns[i].repeats) {
        if (!cell.empty()) throw Error("row \"{}\" says \"{}\" in column \"{}\" of a later line", row, cell, names[i]);
      } else if (cell.empty()) {
        cell = columns[i].usual;
      } else if (columns[i].kind == "real" && cell.find(',') != absent) {
        // Refuses "1,5" where 1.5 is meant.
        throw Error("row \"{}\" says \"{}\" in column \"{}\": numbers have a point", row, cell, names[i]);
      }
    }
    writer.WriteRecord(whole);
  }
  // The reader gave no further record though text is left, and those rows would otherwise be lost
  // silently.
  if (!reader.IsAtEnd()) throw Error("an empty line behind row \"{}\" hides what follows", row);
  return complete;
}

void ReadSource(const ConfigReadWriteManager& tables, const ConfigReadWriteManager::Config& config,
                const std::string& source) {
  tables.LoadCfgFromStream(CompleteSource(source, ColumnsOf(*config.table)), config);
}
