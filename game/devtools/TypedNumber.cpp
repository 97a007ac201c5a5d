/*
 * Turns typed text into an int or a float within inclusive limits. TypedNumber reads the field,
 * leaves parsing and the range check to NumberFrom, and on an empty result tells the developer
 * what was refused. The templates are defined here, so other sources can link only against the
 * instantiations at the end.
 */
#include "game/devtools/TypedNumber.h"

#include <algorithm>

#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/Tell.h"

/// In many languages a comma stands before the decimals. Nobody groups the digits of a size or a delay.
static std::string WithPoint(std::string text) {
  std::ranges::replace(text, ',', '.');
  return text;
}

template <class T>
std::optional<T> NumberFrom(const std::string& text, T least, T most) try {
  T value;
  if constexpr (std::is_integral_v<T>)
    value = StaticUtils::StringToInt(text);
  else
    value = StaticUtils::StringToFloat(WithPoint(text));
  // Both limits are allowed values. A NaN would fail both comparisons and be refused.
  return value >= least && value <= most ? std::optional(value) : std::nullopt;
} catch (const std::exception&) {
  // An exception from the conversion ends as the same empty result as a number outside the limits.
  return {};
}

template <class T>
std::optional<T> TypedNumber(const TextInput& field, T least, T most) {
  const std::optional<T> value = NumberFrom(field.Text(), least, most);
  if (value) return value;
  const char* kind = std::is_integral_v<T> ? "whole number" : "number";
  // With both limits left at their defaults, the message names no range.
  const bool isAny = least == std::numeric_limits<T>::lowest() && most == std::numeric_limits<T>::max();
  TellRefused(fmt::format("\"{}\" is no {}", field.Text(), kind) +
              (isAny ? "" : fmt::format(" from {} to {}", least, most)));
  return {};
}

template std::optional<int> TypedNumber(const TextInput&, int, int);
template std::optional<float> TypedNumber(const TextInput&, float, float);
template std::optional<int> NumberFrom(const std::string&, int, int);
template std::optional<float> NumberFrom(const std::string&, float, float);
