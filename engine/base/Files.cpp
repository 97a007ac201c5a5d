/*
 * Reads and writes whole files, and keeps the paths of the content and data folders that the rest
 * builds on. Write and Append share WriteTo, which also picks who may read a new file. Write goes
 * through a neighbouring file and a rename, Append straight to the end of the file. Failures of
 * the system are thrown as errors with its own text.
 */
#include "engine/base/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fstream>
#include <sstream>

#include "engine/base/Log.h"

namespace fs = std::filesystem;

namespace {

fs::path contentFolder = "content", dataFolder = "data";

/// A file descriptor that closes itself.
struct Descriptor {
  int number;
  ~Descriptor() {
    if (number >= 0) close(number);
  }
};

// Takes its reason from errno, so it belongs right behind the call that failed.
[[noreturn]] void Fail(const char* what, const fs::path& path) {
  throw Error("{} {}: {}", what, path.string(), std::strerror(errno));
}

/// What the game is shipped with is for every user of the machine, all else for the player alone.
mode_t ReadersOf(const fs::path& path) {
  // With the folder "content", "content/a.txt" becomes "a.txt" and gets 0644, "data/a.txt" becomes
  // "../data/a.txt" and gets 0600. It is empty when only one of the two is absolute, which counts
  // as outside. The mode matters only when the file is made.
  const fs::path inContent = path.lexically_relative(contentFolder);
  return inContent.empty() || *inContent.begin() == ".." ? 0600 : 0644;
}

/// `how`: O_TRUNC for a new file, O_APPEND to go on at its end. Links aren't followed: in a folder that somebody sent
/// they could lead to any file of the player's.
void WriteTo(const fs::path& path, std::string_view bytes, int how) {
  Descriptor file{open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | O_NOFOLLOW | how, ReadersOf(path))};
  if (file.number < 0) Fail("can't write", path);
  // The system may take only a part of the bytes, or be interrupted by a signal before it takes
  // one: the loop goes on with what is left.
  while (!bytes.empty()) {
    ssize_t written = write(file.number, bytes.data(), bytes.size());
    if (written < 0 && errno != EINTR) Fail("can't write", path);
    if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
  }
}

}  // namespace

void Files::SetFolders(fs::path content, fs::path data) {
  contentFolder = std::move(content);
  dataFolder = std::move(data);
}
const fs::path& Files::Content() { return contentFolder; }
const fs::path& Files::Data() { return dataFolder; }

fs::path Files::Below(const fs::path& folder, const std::string& name) {
  // Normalised before the check, so that "a/../../b" shows itself as "../b" and is refused, while
  // "a/../b" is just "b".
  fs::path path = fs::path(name).lexically_normal();
  if (name.empty() || path.is_absolute() || *path.begin() == ".." || name.find('\0') != std::string::npos)
    throw Error("\"{}\" is no name of a file in {}", name, folder.string());
  return folder / path;
}

std::optional<std::string> Files::Read(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) {
    if (fs::exists(path)) Fail("can't read", path);
    return std::nullopt;
  }
  // An empty file sets a failure only on this stream, not on `file`, and so gives an empty text.
  std::ostringstream bytes;
  bytes << file.rdbuf();
  if (file.bad()) Fail("can't read", path);
  return std::move(bytes).str();
}

std::string Files::ReadContent(const std::string& name) {
  fs::path path = Below(contentFolder, name);
  if (auto bytes = Read(path)) return *std::move(bytes);
  throw Error("there is no {}", path.string());
}

void Files::Write(const fs::path& path, std::string_view bytes, bool flush) {
  if (path.has_parent_path()) fs::create_directories(path.parent_path());
  // In the same folder, because a rename can't reach into another file system. What a crash left
  // there is overwritten.
  fs::path neighbour = path;
  neighbour += ".new";
  try {
    WriteTo(neighbour, bytes, O_TRUNC);
    // Before the rename, or after a power cut the name could lead to a file whose bytes never
    // reached the disk.
    if (flush) Flush(neighbour);
    if (std::rename(neighbour.c_str(), path.c_str()) != 0) Fail("can't replace", path);
  } catch (...) {
    std::remove(neighbour.c_str());  // half a file, on a disk that may be full
    throw;
  }
  // The rename itself lives in the folder, which needs a flush of its own. If this throws, the new
  // file is already in place.
  if (flush) Flush(path.has_parent_path() ? path.parent_path() : ".");
}

void Files::Append(const fs::path& path, std::string_view bytes) {
  if (path.has_parent_path()) fs::create_directories(path.parent_path());
  WriteTo(path, bytes, O_APPEND);
}

void Files::Flush(const fs::path& path) {
  // Opened for reading, since a folder can't be opened for writing; fsync works all the same.
  Descriptor opened{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
  if (opened.number < 0 || fsync(opened.number) != 0) Fail("can't write", path);
}

std::vector<std::string> Files::ContentNames(const std::string& folder, const std::string& ending) {
  std::vector<std::string> names;
  fs::path root = contentFolder / folder;
  if (!fs::exists(root)) return names;
  for (const auto& entry : fs::recursive_directory_iterator(root)) {
    std::string name = entry.path().lexically_relative(root).generic_string();
    if (entry.is_regular_file() && name.ends_with(ending)) names.push_back(name.substr(0, name.size() - ending.size()));
  }
  // The directory iterator promises no order.
  std::sort(names.begin(), names.end());
  return names;
}
