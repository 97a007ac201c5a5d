/*
 * Loads a whole table and then serves it as a stream of fields. The constructor turns records into
 * rows of columns; a cursor, currentId_ and currentField_, then walks over them, with Next going
 * from the last column to the next row. Fields must be read in column order. Within a list,
 * NextItem picks the cell of the column through valueIndex_ or currentItem_, and EndGroup resets
 * it.
 */
#include "game/serialization/FileStreamCsv.h"

#include "game/base/StaticUtilsConvert.h"
#include "game/base/StaticUtilsTime.h"
#include "game/serialization/Csv.h"

FileStream_csvReader::FileStream_csvReader(std::string_view source) {
  CsvReader reader{LineReader(source)};
  listHeaders_ = reader.ReadRecord().value_or(std::vector<std::string>());
  std::string lastKey;
  while (auto record = reader.ReadRecord()) {
    const std::string& key = record->front();
    // The records a,A,1,10 and ,,2,20 become one row with the columns [a,""], [A,""], [1,2] and
    // [10,20]. The key is copied to lastKey because the cell itself is moved away below.
    if (!key.empty() && key != lastKey) {
      csvData_.emplace_back(record->size());
      lastKey = key;
    }
    if (csvData_.empty()) throw Error("the first row has no key");
    auto& columns = csvData_.back();
    // The first record fixes the number of columns. Later ones may be shorter, which leaves the
    // last columns with fewer cells.
    if (record->size() > columns.size())
      throw Error("row \"{}\" has {} cells in one line and {} in another", lastKey, columns.size(), record->size());
    for (size_t i = 0; i < record->size(); ++i) columns[i].push_back(std::move((*record)[i]));
  }
}

std::string FileStream_csvReader::Place() const {
  std::string column = currentField_ < listHeaders_.size() ? listHeaders_[currentField_] : "?";
  if (currentId_ >= csvData_.size()) return fmt::format("column \"{}\" behind the last row", column);
  return fmt::format("column \"{}\" of row \"{}\"", column, csvData_[currentId_][0][0]);
}

const FileStream_csvReader::Column& FileStream_csvReader::CurrentColumn() const {
  if (currentId_ >= csvData_.size() || currentField_ >= std::min(listHeaders_.size(), csvData_[currentId_].size()))
    throw Error("there is no {}", Place());
  return csvData_[currentId_][currentField_];
}

void FileStream_csvReader::Next() {
  if (++currentField_ < listHeaders_.size()) return;
  ++currentId_;
  currentField_ = 0;
}

template <class T, class F>
void FileStream_csvReader::ReadSingle(T& value, T empty, F parse) {
  const Column& column = CurrentColumn();
  // A plain list picks its cell by valueIndex_ and the cursor waits for EndGroup; any other value
  // takes the cell of the current item and moves on.
  size_t index = valueIndex_ >= 0 ? static_cast<size_t>(valueIndex_) : currentItem_;
  if (index >= column.size()) throw Error("{} has no cell in line {} of the row", Place(), index + 1);
  try {
    value = column[index].empty() ? std::move(empty) : parse(column[index]);
  } catch (const std::exception& error) {
    throw Error("{}: {}", Place(), error.what());
  }
  if (valueIndex_ < 0) Next();
}

void FileStream_csvReader::Value(bool& value, Name) { ReadSingle(value, false, StaticUtils::StringToBool); }
void FileStream_csvReader::Value(int32_t& value, Name) { ReadSingle(value, 0, StaticUtils::StringToInt); }
void FileStream_csvReader::Value(int64_t& value, Name) { ReadSingle(value, int64_t{0}, StaticUtils::StringToLong); }
void FileStream_csvReader::Value(float& value, Name) { ReadSingle(value, 0.f, StaticUtils::StringToFloat); }
void FileStream_csvReader::Value(double& value, Name) { ReadSingle(value, 0., StaticUtils::StringToDouble); }
void FileStream_csvReader::Value(DateTime& value, Name) { ReadSingle(value, {}, StaticUtils::StringToDateTime); }
void FileStream_csvReader::Value(std::string& value, Name) {
  ReadSingle(value, {}, [](const std::string& cell) { return cell; });
}
void FileStream_csvReader::EnumValue(int32_t& number, const EnumType& type, Name) {
  ReadSingle(number, -1, [&](const std::string& cell) { return StaticUtils::StringToEnumNumber(type, cell); });
}

void FileStream_csvReader::BeginGroup(Group& group, Name) {
  group.version = -1;  // the source knows none
  if (group.kind == GroupKind::record) return;
  // A list is as long as its first column has cells, empty ones included.
  group.count = static_cast<int>(CurrentColumn().size());
  listId_ = currentId_;
  listField_ = currentField_;
}

void FileStream_csvReader::NextItem(const Group& group) {
  if (group.kind == GroupKind::values) {
    valueIndex_ = group.index;
  } else {
    // Every element reads the same columns, one cell further down. The row must be restored too:
    // if level and cost are the last of four columns, reading cost has moved the cursor to column
    // 0 of the next row, and this takes it back to level.
    currentId_ = listId_;
    currentField_ = listField_;
    currentItem_ = static_cast<size_t>(group.index);
  }
}

void FileStream_csvReader::EndGroup(const Group& group) {
  if (group.kind == GroupKind::values) {
    valueIndex_ = -1;
    Next();
  } else if (group.kind != GroupKind::record) {
    // The cursor already stands behind the list's columns. Only the cell goes back to the first,
    // where single values are.
    currentItem_ = 0;
  }
}
