#include "game/state/SaveFolder.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/state/SaveLock.h"

namespace fs = std::filesystem;

namespace {

const char *const older = ".old", *const damaged = ".damaged";

fs::path With(fs::path path, const char* ending) { return path += ending; }

/// Cleaning up never stops anybody.
void RemoveAll(const fs::path& path) {
  std::error_code problem;
  fs::remove_all(path, problem);
  if (problem) LogWarning("can't remove {}: {}", path.string(), problem.message());
}

/// The system brings by itself to the disk what is older than half a minute.
bool IsSettled(const fs::path& file) {
  constexpr std::chrono::minutes enough{2};
  std::error_code problem;
  const fs::file_time_type written = fs::last_write_time(file, problem);
  return !problem && fs::file_time_type::clock::now() - written > enough;
}

}  // namespace

SaveFolder::SaveFolder(fs::path folder) : folder_(std::move(folder)) {
  if (!LockSaves(folder_)) return;
  // The new files were complete before the old folder went.
  if (!fs::exists(folder_) && fs::exists(Incoming())) fs::rename(Incoming(), folder_);
  for (const fs::path& rest : {Incoming(), Cleared(), Gathering()}) RemoveAll(rest);
  if (fs::is_symlink(Moving())) RemoveAll(Moving());  // somebody else's, which would move files in from anywhere
  try {
    FinishMoving();
  } catch (const std::exception& error) {
    LogWarning("the last save can't be finished: {}", error.what());
  }
}

void SaveFolder::Write(const std::string& name, std::string_view bytes) {
  KeepOlder(name);
  Files::Write(folder_ / name, bytes);
  unflushed_.insert(name);
}

void SaveFolder::Write(const Contents& files) {
  try {
    for (const auto& [name, bytes] : files) Files::Write(Gathering() / name, bytes);
  } catch (...) {
    std::error_code ignored;  // the disk may be full
    for (const auto& [name, bytes] : files) fs::remove(Gathering() / name, ignored);
    throw;
  }
  FinishMoving();  // of a save that failed halfway
  fs::rename(Gathering(), Moving());
  FinishMoving();
}

void SaveFolder::FinishMoving() {
  if (!fs::exists(Moving())) return;
  std::vector<std::string> names;
  for (const auto& entry : fs::directory_iterator(Moving())) names.push_back(entry.path().filename());
  for (const std::string& name : names) {
    KeepOlder(name);
    fs::rename(Moving() / name, folder_ / name);
    unflushed_.insert(name);
  }
  fs::remove(Moving());
}

void SaveFolder::Remove(const std::string& name) {
  for (const char* ending : {"", older}) RemoveAll(With(folder_ / name, ending));
  unflushed_.erase(name);
}

/// Only a file that the disk surely has is worth keeping: of two that were written shortly before a power cut, both may
/// be gone.
void SaveFolder::KeepOlder(const std::string& name) {
  fs::path file = folder_ / name, next = With(file, ".next");
  if ((unflushed_.contains(name) && !IsSettled(file)) || !fs::exists(file)) return;
  std::error_code problem;
  fs::remove(next, problem);
  fs::create_hard_link(file, next, problem);
  if (problem) fs::copy_file(file, next);  // not every file system has links
  fs::rename(next, With(file, older));
}

void SaveFolder::Flush() {
  if (unflushed_.empty()) return;
  for (const std::string& name : unflushed_) {
    const fs::path file = folder_ / name, copy = With(file, older);
    Files::Flush(file);
    if (!fs::exists(copy)) Files::Write(copy, *Files::Read(file));  // one that was written only once needs it, too
  }
  Files::Flush(folder_);
  unflushed_.clear();
}

SaveFolder::Found SaveFolder::Read(const std::string& name, const std::function<bool(const std::string&)>& read) {
  Found found = Found::nothing;
  std::exception_ptr problem;
  for (const char* ending : {"", older}) {
    const fs::path file = With(folder_ / name, ending);
    std::optional<std::string> bytes;
    try {
      bytes = Files::Read(file);
    } catch (const std::exception& error) {
      LogError("a save file can't be read: {}", error.what());
      problem = std::current_exception();
      continue;
    }
    if (!bytes) continue;
    if (read(*bytes)) {
      if (problem) PutAside(folder_ / name);  // else it would take the older one's place at the next save
      return *ending ? Found::older : Found::newest;
    }
    PutAside(file);
    found = Found::damaged;
  }
  if (problem) std::rethrow_exception(problem);
  return found;
}

void SaveFolder::PutAside(const fs::path& file) {
  fs::path aside = With(file, damaged);
  for (int number = 2; fs::exists(aside); ++number) aside = With(file, fmt::format("{}{}", damaged, number).c_str());
  std::error_code problem;
  fs::rename(file, aside, problem);
  if (problem) LogWarning("can't put {} aside: {}", file.string(), problem.message());
}

void SaveFolder::ReplaceAll(const Contents& files) {
  try {
    for (const auto& [name, bytes] : files) Files::Write(Incoming() / name, bytes);
    for (const auto& [name, bytes] : files) Files::Flush(Incoming() / name);
    Files::Flush(Incoming());
  } catch (...) {
    RemoveAll(Incoming());
    throw;
  }
  RemoveAll(Replaced());
  if (fs::exists(folder_)) fs::rename(folder_, Replaced());
  fs::rename(Incoming(), folder_);
  Files::Flush(folder_.parent_path());
  unflushed_.clear();
}

void SaveFolder::Clear() {
  if (fs::exists(folder_)) fs::rename(folder_, Cleared());  // all at once, whatever happens next
  for (const fs::path& folder : {Cleared(), Replaced(), Incoming()}) RemoveAll(folder);
  unflushed_.clear();
}
