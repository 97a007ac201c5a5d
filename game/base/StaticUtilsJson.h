#pragma once
#include <string>

#include "engine/base/Json.h"

/// Small things around JSON.
namespace StaticUtils {

template <class T>
std::string JsonSerializeToFriendlyText(const T& obj) {
  return Json(obj).dump(2);
}
inline std::string FormatJson(const std::string& json) { return Json::parse(json).dump(2); }
/// A list that the text sets holds its elements alone afterwards, not the old ones too.
template <class T>
void JsonPopulateAndClear(const std::string& json, T& target) {
  Json::parse(json).get_to(target);
}
template <class T>
T CastJsonValue(const Json& jsonValue) {
  return jsonValue.get<T>();
}

}  // namespace StaticUtils
