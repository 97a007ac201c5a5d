#pragma once
#include "game/serialization/IFileStream.h"

/// The values one after the other, little-endian, without names: saves and the bundle of tables.
class FileStream_binaryWriter : public IFileStream {
 public:
  /// Appends to `writer`.
  explicit FileStream_binaryWriter(std::string& writer) : writer_(writer) {}

 private:
  bool IsReading() const override { return false; }
  void Value(bool& value, Name) override { writer_ += value ? '\1' : '\0'; }
  void Value(int32_t& value, Name) override { Number(value); }
  void Value(int64_t& value, Name) override { Number(value); }
  void Value(float& value, Name) override { Number(value); }
  void Value(double& value, Name) override { Number(value); }
  void Value(std::string& value, Name) override;
  void Value(DateTime& value, Name) override { Number(value.unixSeconds); }
  void EnumValue(int32_t& number, const EnumType&, Name) override { Number(number); }
  void BeginGroup(Group& group, Name) override;

  template <class T>
  void Number(T value);
  std::string& writer_;
};

/// Throws where the data is damaged: it ends early, a count can't fit into what is left, a key comes twice.
class FileStream_binaryReader : public IFileStream {
 public:
  /// Takes from the front of `reader`, which must outlive this.
  explicit FileStream_binaryReader(std::string_view reader) : rest_(reader) {}
  /// What nobody has asked for yet.
  std::string_view Rest() const { return rest_; }

 private:
  bool IsReading() const override { return true; }
  void Value(bool& value, Name) override { value = Take(1)[0] != 0; }
  void Value(int32_t& value, Name) override { Number(value); }
  void Value(int64_t& value, Name) override { Number(value); }
  void Value(float& value, Name) override { Number(value); }
  void Value(double& value, Name) override { Number(value); }
  void Value(std::string& value, Name) override;
  void Value(DateTime& value, Name) override;
  void EnumValue(int32_t& number, const EnumType&, Name) override { Number(number); }
  void BeginGroup(Group& group, Name) override;

  std::string_view Take(size_t count);
  template <class T>
  void Number(T& value);
  std::string_view rest_;
};
