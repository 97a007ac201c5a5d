#pragma once
#include "game/serialization/IFileStream.h"
#include "game/serialization/LineReader.h"

/// Lines of name=value, what belongs to a record one TAB deeper: the form of the cloud save. Nothing is escaped, so a
/// text that is an item of a list must hold no comma.
class FileStream_textWriter : public IFileStream {
 public:
  /// Appends to `writer`.
  explicit FileStream_textWriter(std::string& writer) : writer_(writer) {}

 private:
  bool IsReading() const override { return false; }
  void Value(bool& value, Name name) override { Put(value ? "True" : "False", name); }
  void Value(int32_t& value, Name name) override { Put(fmt::format_int(value).c_str(), name); }
  void Value(int64_t& value, Name name) override { Put(fmt::format_int(value).c_str(), name); }
  void Value(float& value, Name name) override;
  void Value(double& value, Name name) override;
  void Value(std::string& value, Name name) override;
  void Value(DateTime& value, Name name) override;
  void EnumValue(int32_t& number, const EnumType& type, Name name) override;
  void BeginGroup(Group& group, Name name) override;
  void NextItem(const Group& group) override;
  void EndGroup(const Group& group) override;

  void Put(std::string_view text, Name name);
  void Line(std::string_view name, std::string_view rest = {});

  std::string& writer_;
  size_t level_ = 0;
  enum { field, item, key } next_ = field;
};

/// Takes the lines in their order and looks at no name and no indentation.
class FileStream_textReader : public IFileStream {
 public:
  explicit FileStream_textReader(LineReader reader) : reader_(reader) {}

 private:
  bool IsReading() const override { return true; }
  void Value(bool& value, Name) override;
  void Value(int32_t& value, Name) override;
  void Value(int64_t& value, Name) override;
  void Value(float& value, Name) override;
  void Value(double& value, Name) override;
  void Value(std::string& value, Name) override { value = Take(); }
  void Value(DateTime& value, Name) override;
  void EnumValue(int32_t& number, const EnumType& type, Name) override;
  void BeginGroup(Group& group, Name) override;
  void NextItem(const Group& group) override;
  void EndGroup(const Group& group) override;

  std::string_view Line();
  std::string_view Take();

  LineReader reader_;
  std::string_view items_;  // of the list that is being read
  enum { field, item, key } next_ = field;
};
