/*
 * Turns numbers and dates into text by patterns, and fills the numbered places of a text. For a
 * number, the value becomes decimal digits with the position of their point, the pattern becomes
 * counts and surrounding signs, and Write rounds the first by the second and joins them. The marks
 * between digits are shared state: UseNumberMarks replaces them for later FormatNumber calls,
 * while NumberText doesn't look at them. FormatText only finds the places; what stands in them
 * comes from the caller's function.
 */
#include "engine/base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Log.h"

namespace {

/// 0.DIGITS times ten to the power of `point`.
struct Decimal {
  bool negative = false;
  std::string digits;
  int point = 0;

  /// With so many digits as a number of that kind holds for sure: what lies behind them is noise.
  template <class T>
  static Decimal Of(T value, int precision) {
    char text[64];
    char* end = std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific, precision - 1).ptr;
    char* exponent = std::find(text, end, 'e');
    // 1234.5 at 15 digits is written "1.23450000000000e+03"; dropping the point leaves the digits
    // "123450000000000".
    Decimal decimal{value < 0, text[0] + std::string(text + 2, exponent)};
    // from_chars takes no plus sign, so it is skipped. The exponent counts from behind the first
    // digit but `point` from before it, hence one more: 3 becomes 4.
    std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, decimal.point);
    ++decimal.point;
    return decimal;
  }
  static Decimal Of(int64_t value) {
    std::string text = std::to_string(value);
    // The sign is cut from the text instead of negating the value, which would overflow for the
    // smallest int64_t.
    Decimal decimal{value < 0, text.substr(value < 0 ? 1 : 0)};
    decimal.point = static_cast<int>(decimal.digits.size());
    return decimal;
  }

  char At(int place) const {  // 0 is the first digit
    // Places outside the digits read as zero, which gives Write its padding on both sides.
    return place >= 0 && place < static_cast<int>(digits.size()) ? digits[static_cast<size_t>(place)] : '0';
  }

  void Round(int decimals) {
    // How many digits stay. It is negative when even the first digit lies too far behind the point
    // to matter; then nothing is rounded up and no digit is left.
    int keep = point + decimals;
    if (keep >= static_cast<int>(digits.size())) return;
    bool up = keep >= 0 && At(keep) >= '5';
    digits.resize(static_cast<size_t>(std::max(keep, 0)));
    if (!up) return;
    // The carry runs leftwards through nines. 0.996 to two decimals keeps "99", which turns into
    // "00"; the 1 put in front and the moved point make it 1.00.
    for (size_t i = digits.size(); i-- > 0;) {
      if (++digits[i] <= '9') return;
      digits[i] = '0';
    }
    digits.insert(0, "1");
    ++point;
  }
};

/// What a pattern asks for.
struct Pattern {
  std::string before, after;  // signs around the digits
  int whole = 0;              // digits before the point at least
  // `decimals` are written in any case; those from there up to `most` only when they aren't
  // trailing zeros.
  int decimals = 0, most = 0;
  bool grouped = false;

  explicit Pattern(std::string_view text) {
    if (ReadShort(text)) return;
    bool behindPoint = false, begun = false;
    for (char c : text) {
      if (c == '0' || c == '#') {
        begun = true;
        if (behindPoint) {
          ++most;
          // The last 0 behind the point decides: "0.0##" asks for at least one decimal and at most
          // three.
          if (c == '0') decimals = most;
        } else if (c == '0' || whole > 0) {
          // A # ahead of the first 0 asks for nothing, so "#,0" needs one digit.
          ++whole;
        }
      } else if (c == '.' && !behindPoint) {
        behindPoint = true;
      } else if (c == ',' && begun && !behindPoint) {
        // A comma before the first digit or behind the point isn't for grouping and is kept as a
        // plain sign.
        grouped = true;
      } else {
        (begun ? after : before) += c;
      }
    }
  }

 private:
  bool ReadShort(std::string_view text) {
    int digits = 0;
    const char* end = text.data() + text.size();
    // All behind the letter must be a number; otherwise the text is read sign by sign as a long
    // pattern.
    if (text.size() < 2 || std::from_chars(text.data() + 1, end, digits).ptr != end) return false;
    switch (text[0]) {
      case 'D':
        whole = digits;
        return true;
      case 'N':
        grouped = true;
        [[fallthrough]];
      case 'F':
        whole = 1;
        decimals = most = digits;
        return true;
      default:
        return false;
    }
  }
};

NumberMarks marks;

/// Whether a group ends where so many digits are left before the point.
bool IsGroupEnd(int left) { return left == 3 || (left > 3 && (left - 3) % marks.higherGroup == 0); }

std::string Write(Decimal number, std::string_view patternText) {
  Pattern pattern(patternText);
  number.Round(pattern.most);
  std::string text;
  // A zero has no digits of its own before the point, so the pattern alone decides how many are
  // shown.
  if (number.digits.find_first_not_of('0') == std::string::npos) number.point = 0;
  // A pattern may ask for more digits than there are: 5 by "00" has point 1 and whole 2, so places
  // -1 and 0 are read and give "05".
  int whole = std::max(number.point, pattern.whole);
  for (int i = 0; i < whole; ++i) {
    text += number.At(number.point - whole + i);
    int left = whole - 1 - i;
    // With higherGroup 2, 1234567 gets marks where 5 and 3 digits are left: "12,34,567".
    if (pattern.grouped && IsGroupEnd(left)) text += marks.group;
  }
  std::string decimals;
  // 1.5 by "0.0##" first gives "500", which is then cut back to "5".
  for (int i = 0; i < pattern.most; ++i) decimals += number.At(number.point + i);
  while (static_cast<int>(decimals.size()) > pattern.decimals && decimals.back() == '0') decimals.pop_back();
  if (!decimals.empty()) text += marks.point + decimals;
  // Judged after rounding, so that -0.004 by "0.00" shows "0.00" without a minus.
  bool isZero = text.find_first_of("123456789") == std::string::npos;
  return (number.negative && !isZero ? "-" : "") + pattern.before + text + pattern.after;
}

template <class T>
std::string Shortest(T value) {
  if (value == 0) return "0";
  // Without an exponent the largest double takes 309 digits, and the smallest takes 324 decimals.
  char text[400];
  return {text, std::to_chars(text, std::end(text), value, std::chars_format::fixed).ptr};
}

}  // namespace

void UseNumberMarks(NumberMarks newMarks) { marks = std::move(newMarks); }

std::string NumberText(double value) { return Shortest(value); }
std::string NumberText(float value) { return Shortest(value); }

std::string FormatNumber(double value, std::string_view pattern) {
  // Fifteen digits hide the binary remainder: 1.005 is stored slightly below that, yet rounds to
  // 1.01 by "0.00". Infinity and NaN have no digits to round and skip the pattern.
  return std::isfinite(value) ? Write(Decimal::Of(value, 15), pattern) : NumberText(value);
}
std::string FormatNumber(float value, std::string_view pattern) {
  return std::isfinite(value) ? Write(Decimal::Of(value, 7), pattern) : NumberText(value);
}
std::string FormatNumber(int64_t value, std::string_view pattern) { return Write(Decimal::Of(value), pattern); }

std::string FormatDate(DateTime date, std::string_view pattern) {
  DateParts parts = date.Parts();
  std::string text;
  for (size_t i = 0; i < pattern.size();) {
    char c = pattern[i];
    // A run of the same letter is one part, and its length is the least width: "d" gives 5 where
    // "dd" gives 05, but "yy" doesn't shorten a year of four digits.
    size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
    int value = c == 'y'   ? parts.year
                : c == 'M' ? parts.month
                : c == 'd' ? parts.day
                : c == 'H' ? parts.hour
                : c == 'h' ? parts.hour
                : c == 'm' ? parts.minute
                : c == 's' ? parts.second
                           : -1;
    if (value >= 0) {
      text += fmt::format("{:0{}}", value, end - i);
      i = end;
    } else {
      // A backslash at the very end has nothing to protect and is written itself.
      if (c == '\\' && i + 1 < pattern.size()) ++i;
      text += pattern[i++];
    }
  }
  return text;
}

std::string FormatText(std::string_view text,
                       const std::function<std::string(size_t index, std::string_view pattern)>& parameter) {
  std::string filled;
  for (size_t at = 0; at < text.size();) {
    char c = text[at];
    if (c != '{' && c != '}') {
      const bool isSecondStop = c == '.' && at > 0 && text[at - 1] == '}' && filled.ends_with('.');
      if (!isSecondStop) filled += c;
      ++at;
      continue;
    }
    // Tested before a place is looked for, so "{{0}}" comes out as "{0}" and asks for no
    // parameter.
    if (at + 1 < text.size() && text[at + 1] == c) {
      filled += c;
      at += 2;
      continue;
    }
    size_t end = text.find('}', at);
    if (c == '}' || end == std::string_view::npos) throw Error("a brace is left open in \"{}\"", text);
    // "{1:0.0}" yields the index 1 and the pattern "0.0". The first closing brace ends the place,
    // so a pattern can't contain one.
    std::string_view place = text.substr(at + 1, end - at - 1);
    size_t index = 0;
    const char* stop = place.data() + place.size();
    auto [rest, error] = std::from_chars(place.data(), stop, index);
    if (error != std::errc() || (rest != stop && *rest != ':')) throw Error("\"{}\" has no number in its braces", text);
    // Whether the index exists is for the function to judge. Its answer isn't scanned again, so
    // braces in it stay as they are.
    filled += parameter(index, rest == stop ? "" : std::string_view(rest + 1, static_cast<size_t>(stop - rest - 1)));
    at = end + 1;
  }
  return filled;
}
