/*
 * Makes, checks and keeps the codes that stand for a player. New and OfDevice differ only in where
 * the secret letters come from, and Read computes the check again from what was typed. Known, Keep
 * and Forget work on one small file for each backend, as do the names of the saves, while the name
 * of the device is shared by all backends.
 */
#include "game/services/PlayerCode.h"

#include <sys/stat.h>

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/services/ServerAPIConfig.h"

namespace {

constexpr std::string_view letters = "0123456789ABCDEFGHJKMNPQRSTVWXYZ";  // without I, L, O and U
constexpr size_t secret = 20, check = 4, group = 4;
constexpr size_t nameLength = 16;
constexpr const char* saveNames = "saves";

// The 32 letters divide the 256 values of a byte evenly, so none is favoured. `bytes` must hold at
// least `count` bytes.
std::string ToLetters(const std::string& bytes, size_t count) {
  std::string text;
  for (size_t i = 0; i < count; ++i) text += letters[static_cast<unsigned char>(bytes[i]) % letters.size()];
  return text;
}

std::string Whole(const std::string& own) {
  // The word in front keeps this hash apart from those for devices and user ids.
  const std::string all = own + ToLetters(Crypto::Sha256("check " + own), check);
  std::string text;
  // 20 letters and 4 of check make six groups, 29 characters with the "-" between them.
  for (size_t i = 0; i < all.size(); i += group) text += (i ? "-" : "") + all.substr(i, group);
  return text;
}

/// Each backend has one of its own.
std::filesystem::path File(const std::string& name = "player") {
  // Another auth_key leads to another file: what was kept under the old key is no longer found.
  const std::string backend = Crypto::ToHex(Crypto::Sha256(ServerAPIConfig::instance().auth_key()));
  return Files::Data() / (name + "-" + backend.substr(0, 8));
}

/// For this user's eyes alone.
void Write(const std::filesystem::path& file, const std::string& text) {
  // The mask belongs to the whole process and must be put back on every way out. So an error ends
  // here in the log, and callers don't learn of it.
  const mode_t before = umask(077);
  try {
    Files::Write(file, text, true);
  } catch (const std::exception& error) {
    LogWarning("{} can't be kept: {}", file.filename().string(), error.what());
  }
  umask(before);
}

}  // namespace

std::string PlayerCode::New() { return Whole(ToLetters(Crypto::Random(secret), secret)); }
std::string PlayerCode::OfDevice() { return Whole(ToLetters(Crypto::Sha256("device " + Device()), secret)); }

std::optional<std::string> PlayerCode::Read(const std::string& typed) {
  std::string own;
  for (char c : typed) {
    c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
    if (c == 'O') c = '0';
    if (c == 'I' || c == 'L') c = '1';
    // Everything else drops out, "-" and "U" included; a letter lost this way shows in the length
    // below.
    if (letters.find(c) != letters.npos) own += c;
  }
  if (own.size() != secret + check) return std::nullopt;
  std::string whole = Whole(own.substr(0, secret));
  // The check is exactly one group and so has no "-" inside it. With other lengths this comparison
  // could fail for good codes.
  return whole.ends_with(own.substr(secret)) ? std::optional(whole) : std::nullopt;
}

// The hash covers the "-" as well, so the code must be spelled as Whole writes it; typed text goes
// through Read first.
std::string PlayerCode::ToUserId(const std::string& code) {
  return Crypto::ToHex(Crypto::Sha256("player " + code)).substr(0, 20);
}

std::optional<std::string> PlayerCode::Known() {
  try {
    const auto kept = Files::Read(File());
    // What was kept passes the same check as typed text: a damaged file counts as no player.
    return kept ? Read(*kept) : std::nullopt;
  } catch (const std::exception& error) {
    LogWarning("who the player is can't be read: {}", error.what());
  }
  return std::nullopt;
}

void PlayerCode::Keep(const std::string& code) { Write(File(), code); }

void PlayerCode::Forget() {
  std::error_code ignored;
  std::filesystem::remove(File(), ignored);
}

std::string PlayerCode::Device() {
  const std::filesystem::path file = Files::Data() / "device";
  // A name is 8 random bytes as 16 hex digits. A file of another size gets a new name, and with it
  // OfDevice gives another code.
  if (auto known = Files::Read(file); known && known->size() == nameLength) return *known;
  const std::string made = Crypto::ToHex(Crypto::Random(nameLength / 2));
  Write(file, made);
  return made;
}

std::string PlayerCode::SaveNames() {
  std::string names = Files::Read(File(saveNames)).value_or("");
  if (names.size() == 2 * nameLength + 1) return names;  // perhaps the backend has heard the new one already
  // 16 characters are the name of the last sign-in and stay in front. Any other length is dropped,
  // and the new name stands alone.
  names = (names.size() == nameLength ? names + " " : "") + Crypto::ToHex(Crypto::Random(nameLength / 2));
  Write(File(saveNames), names);
  return names;
}

void PlayerCode::KeepNewSaveName(const std::string& names) {
  // Takes the last 16 characters, so `names` must be what SaveNames returned.
  Write(File(saveNames), names.substr(names.size() - nameLength));
}
