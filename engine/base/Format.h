#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"

// Numbers and dates as texts.

/// The shortest text that reads back: "0.1", "1500". Never "-0", never an exponent. The same in every country, for
/// files and for the logs.
std::string NumberText(double value);
std::string NumberText(float value);

/// What stands between the digits of a number.
struct NumberMarks {
  std::string point = ".", group = ",";
  int higherGroup = 3;  // digits of each group above the thousands
};
/// The marks that FormatNumber writes from then on.
void UseNumberMarks(NumberMarks marks);

/// For players. By a pattern: 0 is a digit, # one that may be missing, a comma between them groups thousands ("#,0",
/// "0.0", "0.##", "00"); or "N0", "F1", "D2" for short. Halves go away from zero, as the number reads in decimals.
std::string FormatNumber(double value, std::string_view pattern);
std::string FormatNumber(float value, std::string_view pattern);
std::string FormatNumber(int64_t value, std::string_view pattern);
inline std::string FormatNumber(int value, std::string_view pattern) { return FormatNumber(int64_t{value}, pattern); }

/// yyyy, MM, dd, HH or hh, mm and ss; a backslash keeps the next sign as it is: "mm\:ss".
std::string FormatDate(DateTime date, std::string_view pattern);

/// Fills the places of a text: {0}, {1:0.0}. `parameter` gets a place's number and pattern. {{ stands for one brace.
/// A full stop behind a place whose parameter ends with one ("5 min.") isn't written twice. Throws when a brace is left
/// open or no number stands in it.
std::string FormatText(std::string_view text,
                       const std::function<std::string(size_t index, std::string_view pattern)>& parameter);
