#include "game/state/PlayerModelFile.h"

#include <cstring>

#include "game/base/StaticUtilsConvert.h"
#include "game/base/StaticUtilsRandom.h"
#include "game/serialization/FileStreamBinary.h"
#include "game/serialization/FileStreamText.h"
#include "game/serialization/StringStream.h"

namespace {

std::string RandomPad() {
  constexpr int least = PlayerModelFile_binary::magicLengthMin, end = PlayerModelFile_binary::magicLengthMax;
  return StaticUtils::RandomAByteArray(ShownChance().Int(least, end));
}

void AppendBlock(std::string& file, std::string_view block) {
  auto length = static_cast<int32_t>(block.size());
  file.append(reinterpret_cast<const char*>(&length), sizeof length).append(block);
}

std::string_view TakeBlock(std::string_view& file, int32_t least) {
  int32_t length = 0;
  if (file.size() < sizeof length) throw Error("the save file ends early");
  std::memcpy(&length, file.data(), sizeof length);
  file.remove_prefix(sizeof length);
  if (length < least || static_cast<size_t>(length) > file.size())
    throw Error("a save file with {} bytes left can't hold a block of {}", file.size(), length);
  std::string_view block = file.substr(0, static_cast<size_t>(length));
  file.remove_prefix(block.size());
  return block;
}

}  // namespace

std::string PlayerModelFile_binary::WriteModel(BasePlayerModel& model) const {
  std::string body;
  FileStream_binaryWriter stream(body);
  int version = model.ModelVersion();
  stream.ReadOrWriteInt(version);
  model.ReadOrWrite(stream, version);

  std::string head = RandomPad(), tail = RandomPad(), file;
  file.reserve(body.size() + head.size() + tail.size() + 3 * sizeof(int32_t));
  AppendBlock(file, head);
  AppendBlock(file, StaticUtils::XorByteArray(StaticUtils::XorByteArray(body, head), tail));
  AppendBlock(file, tail);
  return file;
}

void PlayerModelFile_binary::ReadModel(const std::string& bytes, BasePlayerModel& model) const {
  std::string_view file = bytes;
  std::string_view head = TakeBlock(file, 1), masked = TakeBlock(file, 0), tail = TakeBlock(file, 1);
  std::string body = StaticUtils::XorByteArray(StaticUtils::XorByteArray(masked, tail), head);

  FileStream_binaryReader stream(body);
  int version = 0;
  stream.ReadOrWriteInt(version);
  model.ReadOrWrite(stream, version);
  if (version == model.ModelVersion() && !stream.Rest().empty())
    throw Error("{} bytes are left behind the last field", stream.Rest().size());
}

std::string PlayerModelFile_text::WriteModel(BasePlayerModel& model) const {
  StringStream text;
  FileStream_textWriter stream(text.GetWriter());
  int version = model.ModelVersion();
  stream.ReadOrWriteInt(version, "version");
  model.ReadOrWrite(stream, version);
  return text.GetString();
}

void PlayerModelFile_text::ReadModel(const std::string& bytes, BasePlayerModel& model) const {
  StringStream text(bytes);
  FileStream_textReader stream(text.GetReader());
  int version = 0;
  stream.ReadOrWriteInt(version);
  model.ReadOrWrite(stream, version);
}
