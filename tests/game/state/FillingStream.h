#pragma once
#include "game/serialization/IFileStream.h"

/// Reads made-up values, no two alike where their kind allows it: whoever reads from it gets every field and every
/// collection filled.
class FillingStream : public IFileStream {
 public:
  /// `records`: in the outermost maps and lists of records; `inner`: in those below and in lists of values.
  explicit FillingStream(int records = 3, int inner = 2) : records_(records), inner_(inner) {}

 private:
  bool IsReading() const override { return true; }
  void Value(bool& value, Name) override { value = ++count_ % 2; }
  void Value(int32_t& value, Name) override { value = ++count_; }
  void Value(int64_t& value, Name) override { value = (int64_t{1} << 40) + ++count_; }
  void Value(float& value, Name) override { value = static_cast<float>(++count_) / 8; }
  void Value(double& value, Name) override { value = ++count_ / 8.; }
  void Value(std::string& value, Name) override { value = fmt::format("글 {}=", ++count_); }
  void Value(DateTime& value, Name) override { value = DateTime::Of(2024, 1, 1).AddSeconds(++count_); }
  void EnumValue(int32_t& number, const EnumType& type, Name) override {
    auto place = static_cast<size_t>(key_ >= 0 ? key_ : ++count_);
    number = type.members[place % type.members.size()].value;
    key_ = -1;
  }
  void BeginGroup(Group& group, Name) override {
    if (group.kind == GroupKind::record) return;
    group.count = depth_ == 0 && group.kind != GroupKind::values ? records_ : inner_;
    ++depth_;
  }
  void NextItem(const Group& group) override {
    if (group.kind == GroupKind::dictionary) key_ = group.index;  // so that no enumeration comes twice
  }
  void EndGroup(const Group& group) override {
    if (group.kind != GroupKind::record) --depth_;
  }

  int records_, inner_, count_ = 0, depth_ = 0, key_ = -1;
};
