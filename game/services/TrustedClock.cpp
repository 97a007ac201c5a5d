/*
 * Tells the time as the moment the machine started plus the seconds since then, so that setting
 * its clock in between changes nothing. `UseRealTime` finds that moment, in the kept file or from
 * the machine's clock, and `UtcNow` adds to it; `Correct` and `GoOnFrom` move it.
 */
#include "game/services/TrustedClock.h"

#include <cstdlib>
#include <fstream>
#include <optional>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/core/Clock.h"

namespace {

constexpr int64_t monday = 1767571200;  // 5 January 2026
constexpr int64_t oldest = 1735689600;  // 1 January 2025: nobody has played before
// Empty while time is scripted; `UtcNow` then counts from `monday`.
std::optional<int64_t> machineStarted;  // seconds since 1970
bool isLost = false;                    // the machine doesn't know the time

std::string ThisStart() {
  std::string id;
  // If it can't be read the id stays empty, which `UseRealTime` never accepts as a match.
  std::ifstream("/proc/sys/kernel/random/boot_id") >> id;
  return id;
}

void Remember(const std::string& thisStart, int64_t seconds) {
  // Set before writing, so a failed write costs only later runs the time.
  machineStarted = seconds;
  isLost = false;
  try {
    Files::Write(Files::Data() / "clock", fmt::format("{} {}\n", thisStart, seconds));
  } catch (const std::exception& error) {
    LogWarning("the time can't be kept: {}", error.what());
  }
}

}  // namespace

int64_t TrustedClock::SecondsSinceStart() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return now.tv_sec;
}

DateTime TrustedClock::UtcNow() {
  // Once the machine's clock is plausible again, the start is worked out anew.
  if (isLost && machine(nullptr) >= oldest) UseRealTime();
  if (machineStarted) return DateTime::Unix(*machineStarted + SecondsSinceStart());
  return DateTime::Unix(monday + static_cast<int64_t>(Clock::Now()));
}

/// The first run of the game since the machine started takes the time from its clock; all later ones go on from there.
void TrustedClock::UseRealTime(bool isReal) {
  machineStarted.reset();
  isLost = false;
  if (!isReal) return;
  const std::string thisStart = ThisStart();
  std::string knownStart;
  int64_t seconds = 0;
  std::ifstream(Files::Data() / "clock") >> knownStart >> seconds;
  machineStarted = seconds;
  if (!thisStart.empty() && knownStart == thisStart) return;
  const int64_t now = machine(nullptr);
  if (now >= oldest) return Remember(thisStart, now - SecondsSinceStart());
  // Not written to the file, so a later run doesn't take over a wrong time.
  machineStarted = now - SecondsSinceStart();
  isLost = true;
}

void TrustedClock::Correct(DateTime now) {
  if (machineStarted && std::abs(now - UtcNow()) > 60) Remember(ThisStart(), now.unixSeconds - SecondsSinceStart());
}

void TrustedClock::GoOnFrom(DateTime lastPlayed) {
  // Moves forward only, and `isLost` stays set so that `UtcNow` keeps looking for the real time.
  if (isLost && lastPlayed > UtcNow()) machineStarted = lastPlayed.unixSeconds - SecondsSinceStart();
}
