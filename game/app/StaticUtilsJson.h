#pragma once
#include <string>

#include "engine/base/Enum.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

/// Enumerations by the names of their members; a number is read too.
template <NamedEnum E>
struct nlohmann::adl_serializer<E> {
  template <class Any>
  static void to_json(Any& json, E value) {
    json = EnumName(value);
  }
  template <class Any>
  static void from_json(const Any& json, E& value) {
    if (json.is_number()) {
      value = static_cast<E>(json.template get<int>());
    } else if (auto member = EnumFromName<E>(json.template get<std::string>())) {
      value = *member;
    } else {
      throw Error("{} has no member {}", EnumInfo<E>::name, json.dump());
    }
  }
};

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
