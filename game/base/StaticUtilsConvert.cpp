/*
 * Turns texts into numbers, booleans and byte counts and back, and changes encodings, without
 * keeping state. The number readers trim the text and hand it to Parse, which demands that the
 * whole rest be a number and quotes the untouched text in its errors. Reals lose their commas in
 * ParseReal first. The XOR functions work on bytes for ASCII and go through UTF-16 otherwise.
 */
#include "game/base/StaticUtilsConvert.h"

#include <unicode/ustring.h>

#include <array>
#include <charconv>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {

std::string_view Trimmed(std::string_view text) {
  // The length is given because a plain literal would end before its zero character, and zeros
  // have to count as blanks too.
  constexpr std::string_view blanks(" \t\n\v\f\r\0", 7);
  size_t first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

/// The whole of `digits`, which is `text` without what people may write around or inside a number.
template <class T>
T Parse(std::string_view digits, std::string_view text, const char* kind) {
  // from_chars takes no leading plus, so one is removed. In "+-5" it stays, which makes the parse
  // fail instead of reading -5.
  if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
  T value{};
  auto [end, problem] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
  if (problem == std::errc::result_out_of_range) throw Error("\"{}\" doesn't fit into {}", text, kind);
  // Stopping before the end means leftovers, as in "12a". A minus before an unsigned type fails
  // here too, since from_chars doesn't accept it there.
  if (problem != std::errc() || end != digits.data() + digits.size()) throw Error("\"{}\" is no {}", text, kind);
  return value;
}

template <class T>
T ParseReal(std::string_view text) {
  std::string digits(Trimmed(text));
  std::erase(digits, ',');
  return Parse<T>(digits, text, "number");
}

template <class T>
std::string RealToString(T value, int digits) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  // Comparing with 0 also catches negative zero, which would otherwise print as "-0".
  return value == 0 ? "0" : fmt::format("{:.{}G}", value, digits);
}

}  // namespace

bool StaticUtils::StringToBool(std::string_view text) {
  std::string word(Trimmed(text));
  for (char& c : word)
    if (IsUppercaseAlphabetCharacter(c)) c = static_cast<char>(c - 'A' + 'a');
  if (word != "true" && word != "false") throw Error("\"{}\" is neither True nor False", text);
  return word == "true";
}

int32_t StaticUtils::StringToInt(std::string_view text) { return Parse<int32_t>(Trimmed(text), text, "whole number"); }
int64_t StaticUtils::StringToLong(std::string_view text) { return Parse<int64_t>(Trimmed(text), text, "whole number"); }
uint64_t StaticUtils::StringToULong(std::string_view text) {
  return Parse<uint64_t>(Trimmed(text), text, "whole number");
}
int32_t StaticUtils::StringToEnumNumber(const EnumType& type, std::string_view text) {
  // Blank text passes as a number, so StringToInt throws for it and no name is looked up.
  bool isNumber = Trimmed(text).find_first_not_of("+-0123456789") == std::string_view::npos;
  return isNumber ? StringToInt(text) : RequireEnumNumber(type, text);
}
float StaticUtils::StringToFloat(std::string_view text) { return ParseReal<float>(text); }
double StaticUtils::StringToDouble(std::string_view text) { return ParseReal<double>(text); }

std::string StaticUtils::FloatToString(float value) { return RealToString(value, 7); }
std::string StaticUtils::DoubleToString(double value) { return RealToString(value, 15); }

bool StaticUtils::IsBlank(std::string_view text) { return Trimmed(text).empty(); }

std::vector<std::string> StaticUtils::Split(std::string_view text, char separator) {
  // Starting with one empty part makes empty text give one part, and "a,,b" give "a", "" and "b".
  std::vector<std::string> parts(1);
  for (char c : text) {
    if (c == separator)
      parts.emplace_back();
    else
      parts.back() += c;
  }
  return parts;
}

uint64_t StaticUtils::StringToBytes(std::string_view text) {
  // `digits` ends the leading number and `letters` starts the trailing unit; what lies between,
  // like the space in "2 MB", is skipped.
  size_t digits = 0, letters = text.size();
  while (digits < text.size() && (IsDigitCharacter(text[digits]) || text[digits] == '.')) ++digits;
  while (letters > 0 && IsAlphabetCharacter(text[letters - 1])) --letters;
  float number = StringToFloat(text.substr(0, digits));
  std::string unit(text.substr(letters));
  for (char& c : unit) c = static_cast<char>(c | 0x20);
  float factor = 1;
  for (const char* known : {"b", "kb", "mb", "gb"}) {
    // Casting a float of 2^64 or more to uint64_t is undefined, so this throws first. For "2mb"
    // the factor has grown to 1048576, which gives 2097152.
    if (unit == known && number * factor >= 0x1p64f) throw Error("{} are too many bytes", text);
    if (unit == known) return static_cast<uint64_t>(number * factor);
    factor *= 1024;
  }
  throw Error("unit {} is invalid for bytes", text.substr(letters));
}

std::string StaticUtils::BytesToString(uint64_t bytes) {
  if (bytes < 1024) return fmt::format("{} B", bytes);
  auto size = static_cast<double>(bytes) / 1024;
  const char* unit = "KB";
  // 1572864 bytes are 1536 KB, then 1.5 MB, where the loop stops. GB is the last unit, so larger
  // sizes just get larger numbers.
  for (const char* next : {"MB", "GB"}) {
    if (size < 1024) break;
    size /= 1024;
    unit = next;
  }
  return FormatNumber(size, "0.##") + " " + unit;
}

std::u16string StaticUtils::ToUtf16(std::string_view text) {
  // One unit per byte is enough: only four-byte sequences need two. A buffer filled to the end is
  // a warning to ICU, not a failure.
  std::u16string units(text.size(), u'\0');
  int32_t length = 0;
  UErrorCode problem = U_ZERO_ERROR;
  u_strFromUTF8WithSub(units.data(), static_cast<int32_t>(units.size()), &length, text.data(),
                       static_cast<int32_t>(text.size()), 0xFFFD, nullptr, &problem);
  if (U_FAILURE(problem)) throw Error("a text of {} bytes can't be read: {}", text.size(), u_errorName(problem));
  units.resize(static_cast<size_t>(length));
  return units;
}

std::string StaticUtils::ToUtf8(std::u16string_view text) {
  // A unit needs at most three bytes; a surrogate pair takes four for its two units.
  std::string bytes(text.size() * 3, '\0');
  int32_t length = 0;
  UErrorCode problem = U_ZERO_ERROR;
  u_strToUTF8(bytes.data(), static_cast<int32_t>(bytes.size()), &length, text.data(), static_cast<int32_t>(text.size()),
              &problem);
  if (U_FAILURE(problem)) throw Error("a text can't be written: {}", u_errorName(problem));
  bytes.resize(static_cast<size_t>(length));
  return bytes;
}

std::string StaticUtils::XorString(std::string_view text, std::string_view key) {
  auto isAscii = [](char c) { return static_cast<signed char>(c) >= 0; };
  // In ASCII a byte is a character, and the XOR of two values below 128 stays below 128, so bytes
  // give the same result as the way through UTF-16.
  if (std::ranges::all_of(text, isAscii) && std::ranges::all_of(key, isAscii)) return XorByteArray(text, key);
  std::u16string units = ToUtf16(text), keyUnits = ToUtf16(key);
  for (size_t i = 0; i < units.size(); ++i) units[i] ^= keyUnits[i % keyUnits.size()];
  return ToUtf8(units);
}

std::string StaticUtils::XorByteArray(std::string_view bytes, std::string_view key) {
  std::string masked(bytes);
  for (size_t i = 0, k = 0; i < masked.size(); ++i) {
    masked[i] = static_cast<char>(masked[i] ^ key[k]);
    if (++k == key.size()) k = 0;
  }
  return masked;
}
