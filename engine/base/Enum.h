#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Log.h"

/// Names enter addresses, text keys and files, so every enumeration that is named there lists its members.
struct EnumMember {
  std::string_view name;
  int value;
};

/// What readers of any enumeration need of it.
struct EnumType {
  std::string_view name, file;          // `file`: where it gets its members
  std::span<const EnumMember> members;  // in the order of their declaration
};

/// The same, member by member. Specialised beside each enumeration (see ENUM_MEMBERS).
template <class E>
struct EnumInfo;

template <class E>
concept NamedEnum = requires { EnumInfo<E>::members; };

template <NamedEnum E>
inline constexpr EnumType enumType{EnumInfo<E>::name, EnumInfo<E>::file, EnumInfo<E>::members};
template <NamedEnum E>
constexpr std::span<const EnumMember> EnumMembers() {
  return EnumInfo<E>::members;
}

/// Nothing when no member is called so. Where two members share a number, each of their names finds it.
inline std::optional<int> EnumNumber(const EnumType& type, std::string_view name) {
  for (const EnumMember& member : type.members)
    if (member.name == name) return member.value;
  return std::nullopt;
}
template <NamedEnum E>
std::optional<E> EnumFromName(std::string_view name) {
  if (auto number = EnumNumber(enumType<E>, name)) return static_cast<E>(*number);
  return std::nullopt;
}

/// Throws when no member is called so: `Ease has no member "soft" (engine/core/Ease.h)`.
inline int RequireEnumNumber(const EnumType& type, std::string_view name) {
  if (auto number = EnumNumber(type, name)) return *number;
  throw Error("{} has no member \"{}\" ({})", type.name, name, type.file);
}
template <NamedEnum E>
E RequireEnum(std::string_view name) {
  return static_cast<E>(RequireEnumNumber(enumType<E>, name));
}

/// The first member of that number; a number without a member prints as digits.
inline std::string EnumName(const EnumType& type, int number) {
  for (const EnumMember& member : type.members)
    if (member.value == number) return std::string(member.name);
  return std::to_string(number);
}
template <NamedEnum E>
std::string EnumName(E value) {
  return EnumName(enumType<E>, static_cast<int>(value));
}

#define ENUM_MEMBER_1(E, m) EnumMember{#m, static_cast<int>(E::m)},
/// Behind the declaration of an enumeration: ENUM_MEMBERS(AnimType, none, scale, fullscreen)
#define ENUM_MEMBERS(E, ...)                                                                \
  template <>                                                                               \
  struct EnumInfo<E> {                                                                      \
    static constexpr EnumMember members[] = {FOR_EACH_WITH(ENUM_MEMBER_1, E, __VA_ARGS__)}; \
    static constexpr std::string_view name = #E, file = __FILE__;                           \
  };

#include "engine/base/ForEach.h"
