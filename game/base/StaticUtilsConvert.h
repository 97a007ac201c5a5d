#pragma once
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"

/// Texts and values, the same in every language. What doesn't parse or doesn't fit throws.
namespace StaticUtils {

/// "True" or "False" in any letter case. Here and below blanks around don't matter.
bool StringToBool(std::string_view text);
int32_t StringToInt(std::string_view text);
int64_t StringToLong(std::string_view text);
uint64_t StringToULong(std::string_view text);
/// A comma separates thousands: "1,5" is 15.
float StringToFloat(std::string_view text);
double StringToDouble(std::string_view text);
inline double StringToDecimal(std::string_view text) { return StringToDouble(text); }

/// With 7 and 15 significant digits, the last digits of some values are lost: 0.25, 1E+07, 1.5E-05.
std::string FloatToString(float value);
std::string DoubleToString(double value);

constexpr bool IsDigitCharacter(char16_t c) { return c >= '0' && c <= '9'; }
constexpr bool IsLowercaseAlphabetCharacter(char16_t c) { return c >= 'a' && c <= 'z'; }
constexpr bool IsUppercaseAlphabetCharacter(char16_t c) { return c >= 'A' && c <= 'Z'; }
constexpr bool IsAlphabetCharacter(char16_t c) {
  return IsLowercaseAlphabetCharacter(c) || IsUppercaseAlphabetCharacter(c);
}

/// Nothing, or blanks alone.
bool IsBlank(std::string_view text);
/// The parts between the separators, empty ones too: there is always one more than separators.
std::vector<std::string> Split(std::string_view text, char separator);

/// "1.5kb" is 1536.
uint64_t StringToBytes(std::string_view text);
/// For players: "1.5 KB", in German "1,5 KB".
std::string BytesToString(uint64_t bytes);

/// UTF-8 to 16-bit characters, a broken sequence becoming U+FFFD, and back; half a surrogate pair throws.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);

/// Each 16-bit character, or byte, XOR that of the key, which repeats. Twice with the same key gives back the original.
std::string XorString(std::string_view text, std::string_view key);
std::string XorByteArray(std::string_view bytes, std::string_view key);

/// Whether or not a member has that number.
template <class E>
E IntToEnum(int32_t number) {
  return static_cast<E>(number);
}
/// A member's name in its letter case, or a number.
int32_t StringToEnumNumber(const EnumType& type, std::string_view text);
template <NamedEnum E>
E StringToEnum(std::string_view text) {
  return IntToEnum<E>(StringToEnumNumber(enumType<E>, text));
}

}  // namespace StaticUtils

namespace SystemExtensions {

/// The member after `value`, by number; negative ones come last, and after them the first again.
template <NamedEnum E>
E Next(E value) {
  std::set<unsigned> numbers;
  for (const EnumMember& member : EnumMembers<E>()) numbers.insert(static_cast<unsigned>(member.value));
  auto found = numbers.find(static_cast<unsigned>(value));
  if (found == numbers.end() || ++found == numbers.end()) found = numbers.begin();
  return static_cast<E>(*found);
}

}  // namespace SystemExtensions
