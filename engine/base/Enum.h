#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>

/// Names enter addresses, text keys and files, so every enumeration that is named there lists its members.
struct EnumMember {
  std::string_view name;
  int value;
};

/// The members in the order of their declaration. Specialised beside each enumeration (see ENUM_MEMBERS).
template <class E>
struct EnumInfo;

template <class E>
concept NamedEnum = requires { EnumInfo<E>::members; };

template <NamedEnum E>
constexpr std::span<const EnumMember> EnumMembers() {
  return EnumInfo<E>::members;
}

/// Nothing when no member is called so. Where two members share a number, each of their names finds it.
inline std::optional<int> EnumNumber(std::span<const EnumMember> members, std::string_view name) {
  for (const EnumMember& member : members)
    if (member.name == name) return member.value;
  return std::nullopt;
}
template <NamedEnum E>
std::optional<E> EnumFromName(std::string_view name) {
  if (auto number = EnumNumber(EnumMembers<E>(), name)) return static_cast<E>(*number);
  return std::nullopt;
}

/// The first member of that number; a number without a member prints as digits.
inline std::string EnumName(std::span<const EnumMember> members, int number) {
  for (const EnumMember& member : members)
    if (member.value == number) return std::string(member.name);
  return std::to_string(number);
}
template <NamedEnum E>
std::string EnumName(E value) {
  return EnumName(EnumMembers<E>(), static_cast<int>(value));
}

#define ENUM_MEMBER_1(E, m) EnumMember{#m, static_cast<int>(E::m)},
/// Behind the declaration of an enumeration: ENUM_MEMBERS(AnimType, none, scale, fullscreen)
#define ENUM_MEMBERS(E, ...)                                                                \
  template <>                                                                               \
  struct EnumInfo<E> {                                                                      \
    static constexpr EnumMember members[] = {FOR_EACH_WITH(ENUM_MEMBER_1, E, __VA_ARGS__)}; \
    static constexpr std::string_view name = #E;                                            \
  };

#include "engine/base/ForEach.h"
