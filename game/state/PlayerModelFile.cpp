/*
 * Turns a model into the bytes of a save file and back, in a masked binary form and a plain text
 * form. Both put the version first and then let the model's own `ReadOrWrite` stream its fields,
 * so one method serves both directions. The binary form wraps this body in two random pads, the
 * second of which also carries the checks. Reading takes the three blocks apart, unmasks the body,
 * verifies it and only then touches the model.
 */
#include "game/state/PlayerModelFile.h"

#include <zlib.h>

#include <cstring>

#include "game/base/StaticUtilsConvert.h"
#include "game/base/StaticUtilsRandom.h"
#include "game/serialization/FileStreamBinary.h"
#include "game/serialization/FileStreamText.h"
#include "game/serialization/StringStream.h"

namespace {

std::string RandomPad() {
  constexpr int least = PlayerModelFile_binary::magicLengthMin, end = PlayerModelFile_binary::magicLengthMax;
  return StaticUtils::RandomAByteArray(ShownChance().NextInt(least, end));
}

void AppendBlock(std::string& file, std::string_view block) {
  auto length = static_cast<int32_t>(block.size());
  file.append(reinterpret_cast<const char*>(&length), sizeof length).append(block);
}

// Cuts the next block off the front of `file`. The result is a view into the same bytes, so these
// have to outlive it.
std::string_view TakeBlock(std::string_view& file, int32_t least) {
  int32_t length = 0;
  if (file.size() < sizeof length) throw Error("the save file ends early");
  std::memcpy(&length, file.data(), sizeof length);
  file.remove_prefix(sizeof length);
  // Callers pass a `least` of 0 or 1, so a negative length fails the first test and never reaches
  // the cast.
  if (length < least || static_cast<size_t>(length) > file.size())
    throw Error("a save file with {} bytes left can't hold a block of {}", file.size(), length);
  std::string_view block = file.substr(0, static_cast<size_t>(length));
  file.remove_prefix(block.size());
  return block;
}

// The tail pad ends with a mark and a sum of everything else, and before them with another mark and the sum of the
// model's name: the file of another one may be in its place. Older files lack the name, the oldest ones all of it.
constexpr std::string_view mark = "\x9d\x4b\xe2\x17\xc6\x38\xf5\x0a", nameMark = "\x6e\xb3\x0c\xd8";

std::string Sum(const std::string& bytes) {
  auto sum = static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
  return {reinterpret_cast<const char*>(&sum), sizeof sum};
}

/// Also when a few bytes of the mark are damaged: otherwise such a file would pass for an old one.
bool HasSum(std::string_view file) {
  constexpr size_t length = mark.size() + sizeof(uint32_t);
  if (file.size() < length) return false;
  size_t same = 0;
  for (size_t i = 0; i < mark.size(); ++i) same += file[file.size() - length + i] == mark[i];
  // At least five of the eight bytes have to match.
  return same > mark.size() / 2;
}

}  // namespace

std::string PlayerModelFile_binary::WriteModel(BasePlayerModel& model) const {
  std::string body;
  FileStream_binaryWriter stream(body);
  int version = model.ModelVersion();
  stream.ReadOrWriteInt(version);
  model.ReadOrWrite(stream, version);

  std::string head = RandomPad(), tail = RandomPad(), file;
  const std::string end = std::string(nameMark) + Sum(model.name) + std::string(mark);
  // The end takes 16 bytes and the sum 4, so a pad needs at least 20, which is just
  // `magicLengthMin`. Of a pad of 50 the first 30 bytes stay random, the end brings it to 46 and
  // the sum back to 50.
  tail.replace(tail.size() - end.size() - sizeof(uint32_t), std::string::npos, end);
  tail += Sum(head + body + tail);
  file.reserve(body.size() + head.size() + tail.size() + 3 * sizeof(int32_t));
  AppendBlock(file, head);
  // The finished tail, sum included, is part of the mask, so this can't move above the lines that
  // complete it.
  AppendBlock(file, StaticUtils::XorByteArray(StaticUtils::XorByteArray(body, head), tail));
  AppendBlock(file, tail);
  return file;
}

bool PlayerModelFile_binary::ReadModel(const std::string& bytes, BasePlayerModel& model) const {
  std::string_view file = bytes;
  std::string_view head = TakeBlock(file, 1), masked = TakeBlock(file, 0), tail = TakeBlock(file, 1);
  // Unmasking needs the whole tail and so comes before the sum is cut off it.
  std::string body = StaticUtils::XorByteArray(StaticUtils::XorByteArray(masked, tail), head);
  bool isNamed = false;
  if (HasSum(bytes)) {
    std::string_view sum = tail.substr(tail.size() - std::min(tail.size(), sizeof(uint32_t)));
    tail.remove_suffix(sum.size());
    if (!file.empty() || Sum(std::string(head) + body + std::string(tail)) != sum)
      throw Error("the save file's sum is wrong");
    // Without its sum, a tail of 50 bytes has 46: the name's sum starts at 46 - 8 - 4 = 34, and
    // `nameMark` fills the four bytes before it.
    const std::string_view name = tail.substr(tail.size() - mark.size() - sizeof(uint32_t), sizeof(uint32_t));
    isNamed = tail.substr(0, tail.size() - mark.size() - name.size()).ends_with(nameMark);
    if (isNamed && name != Sum(model.name)) throw Error("the save file is another model's");
  }

  FileStream_binaryReader stream(body);
  int version = 0;
  stream.ReadOrWriteInt(version);
  try {
    model.ReadOrWrite(stream, version);
  } catch (InvalidVersion& error) {
    // Without a name, a version that is too high counts as damage, not as the work of a newer
    // game. `PlayerModelManager` then tries an older file instead of closing the saves.
    error.fromNewerGame &= isNamed;  // as in every newer game
    throw;
  }
  // Only at the current version do the fields read here have to match those written byte for byte.
  if (version == model.ModelVersion() && !stream.Rest().empty())
    throw Error("{} bytes are left behind the last field", stream.Rest().size());
  return isNamed;
}

std::string PlayerModelFile_text::WriteModel(BasePlayerModel& model) const {
  StringStream text;
  FileStream_textWriter stream(text.GetWriter());
  int version = model.ModelVersion();
  stream.ReadOrWriteInt(version, "version");
  model.ReadOrWrite(stream, version);
  return text.GetString();
}

bool PlayerModelFile_text::ReadModel(const std::string& bytes, BasePlayerModel& model) const {
  StringStream text(bytes);
  FileStream_textReader stream(text.GetReader());
  int version = 0;
  stream.ReadOrWriteInt(version);
  model.ReadOrWrite(stream, version);
  return true;
}
