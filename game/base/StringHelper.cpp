/*
 * Formats numbers and times for display. Decimals are cut or rounded through Scaled, which makes
 * up for binary inexactness before trunc or round sees the value. Short forms take their letters
 * from a table that Suffixes builds on first use; apart from that table nothing is kept.
 */
#include "game/base/StringHelper.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Format.h"
#include "game/base/StaticUtilsMath.h"

namespace {

/// value x 10^digits. In binary 0.29 x 100 lies just below 29; what is that near to the next number counts as it.
double Scaled(double value, int digits) {
  double scaled = value * StaticUtils::Pow(10.0, digits);
  // The push goes away from zero, so negative values behave alike. From 2.5 million on the
  // relative part exceeds the fixed 1e-9, because doubles there lie further apart.
  return scaled + std::copysign(std::max(1e-9, std::abs(scaled) * 4e-16), scaled);
}
double CutTo(double value, int digits) { return std::trunc(Scaled(value, digits)) / StaticUtils::Pow(10.0, digits); }
double RoundTo(double value, int digits) { return std::round(Scaled(value, digits)) / StaticUtils::Pow(10.0, digits); }

double Within32Bits(double value) {
  using Limits = std::numeric_limits<int32_t>;
  return std::clamp<double>(value, Limits::min(), Limits::max());
}

struct Suffix {
  std::string text;
  double divisor;
};

/// K, M, G and so on, then all pairs of these letters.
const std::vector<Suffix>& Suffixes() {
  static const std::vector<Suffix> suffixes = [] {
    const std::string letters = "KMGTPEZYVROQX";
    std::vector<std::string> texts = {""};
    for (char letter : letters) texts.push_back({letter});
    for (char first : letters)
      for (char second : letters) texts.push_back({first, second});
    std::vector<Suffix> all;
    for (const std::string& text : texts)
      all.push_back({text, StaticUtils::Pow(10.0, 3 * static_cast<int>(all.size()))});
    return all;
  }();
  return suffixes;
}

}  // namespace

std::string StringHelper::FormatRoundPreciseValue(double value, const std::string& formatString, int roundInDigit,
                                                  bool transferInteger) {
  if (transferInteger && !StaticUtils::IsDecimalPoint(value)) return NumberText(Within32Bits(value));
  // For "0.00" this is 4 - 1 - 1 = 2. Cutting before formatting keeps digits from being rounded up
  // again: 2.678 with `roundInDigit` 2 and "0.0" becomes 2.68, then 2.6.
  int decimals = static_cast<int>(formatString.size() - formatString.find('.') - 1);
  return FormatNumber(CutTo(RoundTo(value, roundInDigit), decimals), formatString);
}

std::string StringHelper::Format(std::string format, const std::vector<std::string>& values) {
  for (size_t i = 0; i < values.size(); ++i) {
    std::string place = "{" + std::to_string(i) + "}";
    // The search goes on behind the inserted text; otherwise a value that contains its own
    // placeholder would be replaced without end.
    for (size_t at = 0; (at = format.find(place, at)) != std::string::npos; at += values[i].size())
      format.replace(at, place.size(), values[i]);
  }
  return format;
}

std::string StringHelper::FormatTime(int64_t totalSeconds, bool getHour, bool getMinutes, bool getSeconds,
                                     const std::string& splitBy) {
  std::string text;
  auto add = [&](int64_t part) { text += (text.empty() ? "" : splitBy) + FormatNumber(part, "00"); };
  if (getHour) {
    add(totalSeconds / 3600);
    totalSeconds %= 3600;
  }
  // A unit that isn't shown takes nothing away: 3725 with hours and seconds alone leaves 125 for
  // the seconds.
  if (getMinutes) {
    add(totalSeconds / 60);
    totalSeconds %= 60;
  }
  if (getSeconds) add(totalSeconds);
  return text;
}

std::string StringHelper::TimeSpanToString(int64_t seconds) {
  int64_t minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
  std::string text;
  // The totals decide which parts show and the remainders what they say, so a full day is "1D 0H
  // 0M 0S".
  if (days >= 1) text += fmt::format("{}D ", days);
  if (hours >= 1) text += fmt::format("{}H ", hours % 24);
  if (minutes >= 1) text += fmt::format("{}M ", minutes % 60);
  return text + fmt::format("{}S", seconds % 60);
}

double StringHelper::RoundWithoutTruncate(double value, bool transferInteger) {
  return transferInteger && !StaticUtils::IsDecimalPoint(value) ? Within32Bits(value) : std::round(value);
}

std::string StringHelper::AlphabetTruncateCustom(double value, double useSymbolIfHigherEqualValue,
                                                 bool morePreciseRoundValue, const std::string& customizeFormat) {
  // An infinite value would match the suffixes with infinite divisors and the division would give
  // no number, so it is held at the largest double.
  const double size = std::min(std::abs(value), std::numeric_limits<double>::max()), whole = std::nearbyint(size);
  const Suffix* suffix = &Suffixes().front();
  if (useSymbolIfHigherEqualValue != -1 && size >= useSymbolIfHigherEqualValue)
    for (const Suffix& next : Suffixes())
      if (size >= next.divisor * (1 - 1e-12)) suffix = &next;  // large powers of ten aren't exact
  // 999999 becomes 999.99 here and 999.9 below, so by default it reads as 999.9K and not as 1000K.
  double share = CutTo(whole / suffix->divisor, 2);
  if (useSymbolIfHigherEqualValue == 0) return NumberText(share) + suffix->text;
  if (whole >= useSymbolIfHigherEqualValue && morePreciseRoundValue)
    return FormatNumber(CutTo(share, 1), customizeFormat.empty() ? "0" : customizeFormat) + suffix->text;
  return FormatNumber(share, "#,0") + suffix->text;
}

// The remainder is 5 just when nothing follows the first decimal: 2.55 gives 5.5 and stays.
double StringHelper::RoundDigit5(double value) { return std::fmod(value * 10, 10) == 5 ? std::floor(value) : value; }
