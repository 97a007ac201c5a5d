#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/base/ForEach.h"
#include "game/data/Enums.h"
#include "game/serialization/IFileStream.h"

/// Behind the fields of a table row or of a record in one: its columns in their order, for every form and both
/// directions. A list of records takes several lines of the source, a fixed array several columns.
#define COLUMNS(...) COLUMNS_ROUTINE(FOR_EACH(COLUMN, __VA_ARGS__))
/// The same for arrays that belong together: all first places, then all second ones.
#define COLUMNS_IN_TURN(...) COLUMNS_ROUTINE(IN_TURN(__VA_ARGS__))

// A template, so that only the file that fills the tables compiles it.
#define COLUMNS_ROUTINE(columns)                         \
  static constexpr int ModelVersion = 1;                 \
  template <class Stream>                                \
  void ReadOrWrite(Stream& stream, int = ModelVersion) { \
    columns                                              \
  }
#define COLUMN(field) Column(stream, field, #field);
#define IN_TURN(count, ...)                        \
  for (size_t place = 0; place < count; ++place) { \
    FOR_EACH(COLUMN_PLACE, __VA_ARGS__)            \
  }
#define COLUMN_PLACE(field) Column(stream, field[place], #field);

inline void Column(IFileStream& stream, int32_t& field, IFileStream::Name name) { stream.ReadOrWriteInt(field, name); }
inline void Column(IFileStream& stream, int64_t& field, IFileStream::Name name) { stream.ReadOrWriteLong(field, name); }
inline void Column(IFileStream& stream, float& field, IFileStream::Name name) { stream.ReadOrWriteFloat(field, name); }
inline void Column(IFileStream& stream, double& field, IFileStream::Name name) {
  stream.ReadOrWriteDouble(field, name);
}
inline void Column(IFileStream& stream, std::string& field, IFileStream::Name name) {
  stream.ReadOrWriteString(field, name);
}
template <NamedEnum E>
void Column(IFileStream& stream, E& field, IFileStream::Name name) {
  stream.ReadOrWriteEnum(field, name);
}
template <IFileStreamObject T>
void Column(IFileStream& stream, T& field, IFileStream::Name name) {
  stream.ReadOrWriteObj(field, name);
}
template <IFileStreamObject T>
void Column(IFileStream& stream, std::vector<T>& field, IFileStream::Name name) {
  stream.ReadOrWriteListObj(field, name);
}
template <class T, size_t n>
void Column(IFileStream& stream, std::array<T, n>& field, IFileStream::Name name) {
  for (T& item : field) Column(stream, item, name);
}

// Words that the tables use.
inline constexpr const char *NONE_STR = "none", *YES_STR = "Y", *AD_WATCH_STR = "ad_watch";

template <size_t n>
std::array<std::string, n> Nones() {
  std::array<std::string, n> all;
  all.fill(NONE_STR);
  return all;
}
