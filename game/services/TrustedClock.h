#pragma once
#include <ctime>

#include "engine/base/DateTime.h"

/// The time in UTC, as the machine knew it when it started. Who sets its clock while it runs moves nothing here.
namespace TrustedClock {

/// However often its clock is set; sleep counts.
int64_t SecondsSinceStart();
/// Scripts and tests have no real time: they begin on a fixed Monday at midnight, and time goes on with the frames.
DateTime UtcNow();
/// From here on the real one, or no longer.
void UseRealTime(bool isReal = true);
/// A backend knows better when it is more than a minute off. Nothing in scripts and tests.
void Correct(DateTime now);
/// A machine whose battery is empty begins years ago. Until it knows the time again, that goes on from here.
void GoOnFrom(DateTime lastPlayed);

inline std::time_t (*machine)(std::time_t*) = std::time;  // tests have another one

}  // namespace TrustedClock
