#include "game/devtools/TypedNumber.h"

#include "game/app/BannerController.h"
#include "game/base/StaticUtilsConvert.h"

namespace {

template <class T>
std::optional<T> Read(const std::string& text) try {
  if constexpr (std::is_integral_v<T>)
    return StaticUtils::StringToInt(text);
  else
    return StaticUtils::StringToFloat(text);
} catch (const std::exception&) { return {}; }

}  // namespace

template <class T>
std::optional<T> TypedNumber(const TextInput& field, T least, T most) {
  const std::optional<T> value = Read<T>(field.Text());
  if (value && *value >= least && *value <= most) return value;
  const char* kind = std::is_integral_v<T> ? "whole number" : "number";
  BannerController::instance->ShowBanner(
      BannerType::bad, fmt::format("\"{}\" is no {} from {} to {}", field.Text(), kind, least, most), {}, false, false);
  return {};
}

template std::optional<int> TypedNumber(const TextInput&, int, int);
template std::optional<float> TypedNumber(const TextInput&, float, float);
