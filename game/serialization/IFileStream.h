#pragma once
#include <concepts>
#include <cstdint>
#include <deque>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/RxList.h"

class IFileStream;

/// What a record offers to the streams: the version of the layout that its code writes now, and one routine that names
/// its fields in order, whichever way they go. A version that it doesn't know is its own error.
template <class T>
concept IFileStreamObject = std::default_initializable<T> && requires(T record, IFileStream& stream, int version) {
  { T::ModelVersion } -> std::convertible_to<int>;
  record.ReadOrWrite(stream, version);
};

/// Reads or writes fields one after the other: `stream.ReadOrWriteInt(level, "level")`. The same routine serves every
/// form and both directions. Only the text form needs the names.
///
/// Reading puts something new into the field: whoever subscribed to an observable before hears nothing more, and a
/// field that fails to read keeps the list or map that it had.
///
/// Lists are `std::vector` for plain values and for table rows, whose number is fixed after loading. Lists of
/// observables, or of records that hold them, are `std::deque`: they grow at the end without moving what others refer
/// to. Maps are `OrderedMap`, which never moves its records.
class IFileStream {
 public:
  using Name = std::string_view;

  virtual ~IFileStream() = default;

  // ReadOrWriteInt(int), ReadOrWriteRxInt(Rx<int>), ReadOrWriteListInt(a list of int), ReadOrWriteListRxInt(a list of
  // Rx<int>), ReadOrWriteRxListInt(RxList<int>), and so for each kind.
#define FIELD_STREAM_KIND(Kind, T)                                                 \
  void ReadOrWrite##Kind(T& field, Name name = {}) { Value(field, name); }         \
  void ReadOrWriteRx##Kind(Rx<T>& field, Name name = {}) { RxValue(field, name); } \
  template <class List>                                                            \
    requires std::same_as<typename List::value_type, T>                            \
  void ReadOrWriteList##Kind(List& field, Name name = {}) {                        \
    Values(field, name);                                                           \
  }                                                                                \
  template <class List>                                                            \
    requires std::same_as<typename List::value_type, Rx<T>>                        \
  void ReadOrWriteListRx##Kind(List& field, Name name = {}) {                      \
    RxValues(field, name);                                                         \
  }                                                                                \
  void ReadOrWriteRxList##Kind(RxList<T>& field, Name name = {}) { ObservedList(field, name); }

  FIELD_STREAM_KIND(Bool, bool)
  FIELD_STREAM_KIND(Int, int32_t)
  FIELD_STREAM_KIND(Long, int64_t)
  FIELD_STREAM_KIND(Float, float)
  FIELD_STREAM_KIND(Double, double)
  FIELD_STREAM_KIND(String, std::string)
  FIELD_STREAM_KIND(DateTime, DateTime)
#undef FIELD_STREAM_KIND

  template <NamedEnum E>
  void ReadOrWriteEnum(E& field, Name name = {}) {
    Value(field, name);
  }
  template <NamedEnum E>
  void ReadOrWriteRxEnum(Rx<E>& field, Name name = {}) {
    RxValue(field, name);
  }
  template <class List>
    requires NamedEnum<typename List::value_type>
  void ReadOrWriteListEnum(List& field, Name name = {}) {
    Values(field, name);
  }
  template <class List>
    requires NamedEnum<typename List::value_type::value_type>
  void ReadOrWriteListRxEnum(List& field, Name name = {}) {
    RxValues(field, name);
  }
  template <NamedEnum E>
  void ReadOrWriteRxListEnum(RxList<E>& field, Name name = {}) {
    ObservedList(field, name);
  }

  template <IFileStreamObject T>
  void ReadOrWriteObj(T& field, Name name = {}) {
    Group group{.kind = GroupKind::record, .version = T::ModelVersion};
    BeginGroup(group, name);
    if (IsReading()) field = T();
    field.ReadOrWrite(*this, group.version);
    EndGroup(group);
  }
  template <class List>
    requires IFileStreamObject<typename List::value_type>
  void ReadOrWriteListObj(List& field, Name name = {}) {
    Items(GroupKind::records, field, name, [this](auto& record, int version) { record.ReadOrWrite(*this, version); });
  }
  template <IFileStreamObject T>
  void ReadOrWriteRxListObj(RxList<T>& field, Name name = {}) {
    auto& items = const_cast<std::vector<T>&>(field.Get());  // writing leaves them as they are
    if (!IsReading()) return ReadOrWriteListObj(items, name);
    std::vector<T> fresh;
    ReadOrWriteListObj(fresh, name);
    field.Renew(std::move(fresh));
  }
  template <IFileStreamObject T>
  void ReadOrWriteDicIntObj(OrderedMap<int32_t, T>& field, Name name = {}) {
    Dictionary(field, name);
  }
  template <IFileStreamObject T>
  void ReadOrWriteDicStringObj(OrderedMap<std::string, T>& field, Name name = {}) {
    Dictionary(field, name);
  }
  template <NamedEnum K, IFileStreamObject T>
  void ReadOrWriteDicEnumObj(OrderedMap<K, T>& field, Name name = {}) {
    Dictionary(field, name);
  }

 protected:
  enum class GroupKind { values, record, records, dictionary };
  /// Values that belong together. A writing stream is told version and count, a reading one says them.
  struct Group {
    GroupKind kind;
    int version = -1;  // of its records
    int count = 0;
    int index = 0;  // of the item that comes next
  };

  // What a form has to do. Each value takes or gives one; the rest are calls around them.
  virtual bool IsReading() const = 0;
  virtual void Value(bool& value, Name name) = 0;
  virtual void Value(int32_t& value, Name name) = 0;
  virtual void Value(int64_t& value, Name name) = 0;
  virtual void Value(float& value, Name name) = 0;
  virtual void Value(double& value, Name name) = 0;
  virtual void Value(std::string& value, Name name) = 0;
  virtual void Value(DateTime& value, Name name) = 0;
  virtual void EnumValue(int32_t& number, const EnumType& type, Name name) = 0;
  virtual void BeginGroup(Group& group, Name name) = 0;
  /// Before each item of a list or map. In a map the key comes next, as a value, and then the record.
  virtual void NextItem(const Group&) {}
  virtual void EndGroup(const Group&) {}

 private:
  template <NamedEnum E>
  void Value(E& value, Name name) {
    auto number = static_cast<int32_t>(value);
    EnumValue(number, enumType<E>, name);
    if (IsReading()) value = static_cast<E>(number);
  }
  template <class T>
  void RxValue(Rx<T>& field, Name name) {
    T value = field.Get();
    Value(value, name);
    if (IsReading()) field.Renew(std::move(value));
  }

  template <class List, class F>
  void Items(GroupKind kind, List& field, Name name, F each) {
    Group group{.kind = kind, .count = static_cast<int>(field.size())};
    if constexpr (IFileStreamObject<typename List::value_type>) group.version = List::value_type::ModelVersion;
    BeginGroup(group, name);
    List fresh;
    for (; group.index < group.count; ++group.index) {
      NextItem(group);
      if (IsReading()) fresh.emplace_back();
      each((IsReading() ? fresh : field)[static_cast<size_t>(group.index)], group.version);
    }
    EndGroup(group);
    if (IsReading()) field = std::move(fresh);
  }
  template <class List>
  void Values(List& field, Name name) {
    Items(GroupKind::values, field, name, [this](auto&& item, int) {
      typename List::value_type value = item;  // a list of bool has no references
      Value(value, {});
      if (IsReading()) item = std::move(value);
    });
  }
  template <class List>
  void RxValues(List& field, Name name) {
    Items(GroupKind::values, field, name, [this](auto& item, int) { this->RxValue(item, {}); });
  }
  template <class T>
  void ObservedList(RxList<T>& field, Name name) {
    std::vector<T> items = field.Get();
    Values(items, name);
    if (IsReading()) field.Renew(std::move(items));
  }

  template <class K, class T>
  void Dictionary(OrderedMap<K, T>& field, Name name) {
    Group group{.kind = GroupKind::dictionary, .version = T::ModelVersion, .count = static_cast<int>(field.size())};
    BeginGroup(group, name);
    if (IsReading()) return ReadEntries(group, field);
    for (auto& [key, record] : field) {
      NextItem(group);
      K copy = key;
      Value(copy, {});
      record.ReadOrWrite(*this, group.version);
      ++group.index;
    }
    EndGroup(group);
  }
  template <class K, class T>
  void ReadEntries(Group& group, OrderedMap<K, T>& field) {
    OrderedMap<K, T> fresh;
    for (; group.index < group.count; ++group.index) {
      NextItem(group);
      K key{};
      Value(key, {});
      T* record = fresh.Add(key, T());
      if (!record) throw Error("a map holds the key {} twice", KeyText(key));
      record->ReadOrWrite(*this, group.version);
    }
    EndGroup(group);
    field = std::move(fresh);
  }
  template <class K>
  static std::string KeyText(const K& key) {
    if constexpr (NamedEnum<K>)
      return EnumName(key);
    else
      return fmt::format("{}", key);
  }
};
