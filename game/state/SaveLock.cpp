/*
 * Holds an exclusive flock on a file beside the folder; its descriptor stays open in a static map,
 * so the lock lasts until the process ends.
 */
#include "game/state/SaveLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>

namespace fs = std::filesystem;

bool LockSaves(const fs::path& folder) {
  static std::map<fs::path, int> locks;
  int& lock = locks.try_emplace(folder, -1).first->second;
  struct stat state{};
  if (lock >= 0 && fstat(lock, &state) == 0 && state.st_nlink > 0) return true;  // a deleted one keeps nobody out
  if (lock >= 0) close(lock);
  lock = open((folder.string() + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  // Where no lock file can be opened the game goes on without one, and -1 stays in the map, so the
  // next call tries again.
  if (lock < 0 || flock(lock, LOCK_EX | LOCK_NB) == 0) return true;
  const bool isTaken = errno == EWOULDBLOCK;  // some file systems know no locks
  close(std::exchange(lock, -1));
  return !isTaken;
}
