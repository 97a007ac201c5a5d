#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// Numbers and times as screens show them.
namespace StringHelper {

/// Rounded to `roundInDigit` decimals, then cut to those of `formatString` ("0.00"). With `transferInteger` a whole
/// number has no decimals at all.
std::string FormatRoundPreciseValue(double value, const std::string& formatString, int roundInDigit,
                                    bool transferInteger);
/// With one decimal where it isn't whole: how food and seconds read.
inline std::string ToTenth(double value) { return FormatRoundPreciseValue(value, "0.0", 1, true); }
/// Replaces {0}, {1} and so on, one after the other.
std::string Format(std::string format, const std::vector<std::string>& values);
/// "01:02:05". Without hours the minutes count on: "62:05".
std::string FormatTime(int64_t totalSeconds, bool getHour = true, bool getMinutes = true, bool getSeconds = true,
                       const std::string& splitBy = ":");
/// "1D 2H 0M 0S", "1M 30S".
std::string TimeSpanToString(int64_t seconds);
/// To a whole number, halves away from zero. With `transferInteger` one that is whole already is held within 32 bits.
double RoundWithoutTruncate(double value, bool transferInteger);
/// 999, 1.5K, 2.3M: cut, never rounded up, and without its sign. Below `useSymbolIfHigherEqualValue` there is no
/// suffix; -1: always, 0: with all the decimals that there are.
std::string AlphabetTruncateCustom(double value, double useSymbolIfHigherEqualValue = 1000,
                                   bool morePreciseRoundValue = true, const std::string& customizeFormat = "0.0");
/// 2.5 is 2; anything but a half stays.
double RoundDigit5(double value);

}  // namespace StringHelper
