#pragma once
#include <optional>
#include <string>

/// Who has this code is this player, on every computer. It is letters and digits in groups of four, and its last group
/// tells a slip of the pen from another player's code.
namespace PlayerCode {

std::string New();
/// The same one each time, and another one on each computer.
std::string OfDevice();
/// As `New` writes it, or nothing when it can't be one. Small letters, blanks and look-alikes are forgiven.
std::optional<std::string> Read(const std::string& typed);
/// What others may know: nobody finds the code from it.
std::string ToUserId(const std::string& code);

// This computer remembers the player whom it signed in, for the backend in use alone.
std::optional<std::string> Known();
void Keep(const std::string& code);
void Forget();

/// A name for this computer, or rather for its folder of saves.
std::string Device();
/// Names for the saves in it: that of the last sign-in and, behind a blank, a new one for the next. So a copy of the
/// folder that was left behind isn't taken for the one that has saved last.
std::string SaveNames();
/// The backend has heard the new one of them.
void KeepNewSaveName(const std::string& names);

}  // namespace PlayerCode
