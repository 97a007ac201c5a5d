#include "engine/draw/PixelCache.h"

#include <zlib.h>

#include <algorithm>
#include <atomic>
#include <optional>

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace fs = std::filesystem;

namespace {

fs::path folder;
uintmax_t mostBytes = 0;
std::atomic<int64_t> room = 0;  // bytes that may come before somebody looks again how many there are

/// When this program was built: another one may draw the same text in another way.
int64_t Version() {
  std::error_code ignored;
  static const int64_t built = fs::last_write_time("/proc/self/exe", ignored).time_since_epoch().count();
  return built;
}

/// Nothing when there are none, or when they aren't whole: the sum at the end of the file tells.
std::optional<Pixels> Read(const fs::path& path, int width, int height) {
  const auto packed = Files::Read(path);
  if (!packed) return std::nullopt;
  Pixels pixels{width, height, std::vector<uint32_t>(static_cast<size_t>(width) * static_cast<size_t>(height))};
  uLongf length = pixels.data.size() * sizeof(uint32_t);
  const uLongf whole = length;
  const int state = uncompress(reinterpret_cast<Bytef*>(pixels.data.data()), &length,
                               reinterpret_cast<const Bytef*>(packed->data()), packed->size());
  if (state != Z_OK || length != whole) return std::nullopt;
  std::error_code ignored;
  fs::last_write_time(path, fs::file_time_type::clock::now(), ignored);  // in use, where that can be written down
  return pixels;
}

/// The longest unused ones go, and some more, so that this needn't be done for each that comes.
void MakeRoom() {
  struct Kept {
    fs::path path;
    uintmax_t size;
    fs::file_time_type used;
  };
  std::vector<Kept> all;
  uintmax_t bytes = 0;
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    all.push_back({entry.path(), entry.file_size(), entry.last_write_time()});
    bytes += all.back().size;
  }
  std::ranges::sort(all, {}, &Kept::used);
  if (bytes > mostBytes)
    for (size_t i = 0; bytes > mostBytes / 10 * 9; bytes -= all[i++].size) fs::remove(all[i].path);
  room = static_cast<int64_t>(mostBytes - bytes);
}

void Write(const fs::path& path, const Pixels& pixels) {
  fs::create_directories(folder);
  if (fs::space(folder).available < mostBytes) return;  // the last of a disk is for the saves
  const uLong length = pixels.data.size() * sizeof(uint32_t);
  std::string packed(compressBound(length), '\0');
  uLongf packedLength = packed.size();
  if (compress2(reinterpret_cast<Bytef*>(packed.data()), &packedLength,
                reinterpret_cast<const Bytef*>(pixels.data.data()), length, Z_BEST_SPEED) != Z_OK)
    return;
  Files::Write(path, {packed.data(), packedLength});
  if ((room -= static_cast<int64_t>(packedLength)) < 0) MakeRoom();
}

}  // namespace

void PixelCache::SetFolder(fs::path path, uintmax_t most) { folder = std::move(path), mostBytes = most, room = 0; }

Pixels PixelCache::Get(const std::string& text, int width, int height, const std::function<Pixels()>& make) {
  if (folder.empty()) return make();
  const std::string recipe = fmt::format("{} {}x{} {}", Version(), width, height, text);
  const fs::path path = folder / Crypto::ToHex(Crypto::Sha256(recipe));
  // A full disk, a folder that isn't ours, a file that another game has just removed: none of them matters.
  try {
    if (auto kept = Read(path, width, height)) return *std::move(kept);
  } catch (const std::exception&) {
  }
  Pixels pixels = make();
  try {
    Write(path, pixels);
  } catch (const std::exception&) {
  }
  return pixels;
}
