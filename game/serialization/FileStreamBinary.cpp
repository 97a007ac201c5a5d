/*
 * Copies values to and from a bare sequence of bytes, where only the order tells which field is
 * which. Reads must therefore mirror the writes in type and order, group headers included. The
 * writer appends to the caller's string; the reader consumes its view from the front through Take,
 * which checks what is left.
 */
#include "game/serialization/FileStreamBinary.h"

#include <bit>
#include <cstring>

#include "game/base/StaticUtilsConvert.h"
#include "game/base/StaticUtilsTime.h"
#include "game/serialization/FileStreamConst.h"

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

template <class T>
void FileStream_binaryWriter::Number(T value) {
  writer_.append(reinterpret_cast<const char*>(&value), sizeof value);
}

void FileStream_binaryWriter::Value(std::string& value, Name) {
  std::string masked = StaticUtils::XorString(value, FileStreamConst::xorEncryptionKey);
  size_t length = masked.size();
  // Seven bits go into each byte, the lowest first, and the top bit says that more follow: 300
  // becomes 0xAC 0x02.
  for (; length >= 0x80; length >>= 7) writer_ += static_cast<char>(length | 0x80);
  writer_ += static_cast<char>(length);
  writer_ += masked;
}

void FileStream_binaryWriter::BeginGroup(Group& group, Name) {
  // An empty list or dictionary gets -1 in place of its version, so the reader finds that field
  // either way.
  bool hasRecords = group.kind == GroupKind::record || group.count > 0;
  if (group.kind != GroupKind::values) Number(hasRecords ? group.version : -1);
  if (group.kind != GroupKind::record) Number(group.count);
}

std::string_view FileStream_binaryReader::Take(size_t count) {
  if (count > rest_.size()) throw Error("the data ends early: {} bytes are left of {}", rest_.size(), count);
  std::string_view taken = rest_.substr(0, count);
  rest_.remove_prefix(count);
  return taken;
}

template <class T>
void FileStream_binaryReader::Number(T& value) {
  std::memcpy(&value, Take(sizeof value).data(), sizeof value);
}

void FileStream_binaryReader::Value(std::string& value, Name) {
  uint64_t length = 0;
  for (int shift = 0;; shift += 7) {
    // Five bytes use the shifts 0 to 28; a sixth would start at 35.
    if (shift == 35) throw Error("the length of a text has more than 5 bytes");
    auto byte = static_cast<unsigned char>(Take(1)[0]);
    length |= uint64_t{byte & 0x7Fu} << shift;
    if (byte < 0x80) break;
  }
  value = StaticUtils::XorString(Take(length), FileStreamConst::xorEncryptionKey);
}

void FileStream_binaryReader::Value(DateTime& value, Name) {
  int64_t seconds = 0;
  Number(seconds);
  value = StaticUtils::UnixEpochToDateTime(seconds);
}

void FileStream_binaryReader::BeginGroup(Group& group, Name) {
  if (group.kind != GroupKind::values) Number(group.version);
  if (group.kind == GroupKind::record) return;
  Number(group.count);
  // Counts on an item taking at least one byte: 1000 items in 12 bytes are refused before any is
  // read.
  if (group.count > 0 && static_cast<size_t>(group.count) > rest_.size())
    throw Error("{} items can't be in the {} bytes that are left", group.count, rest_.size());
}
