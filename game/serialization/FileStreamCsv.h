#pragma once
#include "game/serialization/IFileStream.h"

/// Reads the rows of one table from its comma-separated source. A row begins at a record with a new first cell and goes
/// on through the records whose first cell is empty or the same: its lists take one element from each of them, its
/// single values come from the first. Each field is the next column; what the header calls it only shows in errors.
///
///   key,kind,level,cost
///   a,A,1,10
///   ,,2,20                <- the second level of a
class FileStream_csvReader : public IFileStream {
 public:
  explicit FileStream_csvReader(std::string_view source);

  int NumItems() const { return static_cast<int>(csvData_.size()); }
  /// False after a row that read fewer or more fields than the header has columns.
  bool IsAtRowStart() const { return currentField_ == 0; }

 private:
  using Column = std::vector<std::string>;

  bool IsReading() const override { return true; }
  void Value(bool& value, Name) override;
  void Value(int32_t& value, Name) override;
  void Value(int64_t& value, Name) override;
  void Value(float& value, Name) override;
  void Value(double& value, Name) override;
  void Value(std::string& value, Name) override;
  void Value(DateTime& value, Name) override;
  void EnumValue(int32_t& number, const EnumType& type, Name) override;
  void BeginGroup(Group& group, Name) override;
  void NextItem(const Group& group) override;
  void EndGroup(const Group& group) override;

  template <class T, class F>
  void ReadSingle(T& value, T empty, F parse);
  const Column& CurrentColumn() const;
  std::string Place() const;
  void Next();

  std::vector<std::string> listHeaders_;
  std::vector<std::vector<Column>> csvData_;  // rows, columns, a cell for each record of the row
  size_t currentId_ = 0, currentField_ = 0;
  size_t currentItem_ = 0;             // the record of the row that single values come from
  int valueIndex_ = -1;                // within a plain list
  size_t listId_ = 0, listField_ = 0;  // where the records of a list begin
};
