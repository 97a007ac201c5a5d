/*
 * Keeps one table of members per C++ type and looks fields, properties and functions up by name at
 * run time. The tables live in one map for the whole program: Of fills it and Named searches it.
 * Lookups that find nothing throw. Apart from that, exceptions and marked fields are turned into
 * text.
 */
#include "game/spare/StaticUtilsReflection.h"

#include <algorithm>

namespace {

// Built on first use, so it is ready even for callers that run during static initialisation. Map
// entries don't move when others are added, so references handed out stay valid.
std::map<std::type_index, StaticUtils::TypeMembers>& All() {
  static std::map<std::type_index, StaticUtils::TypeMembers> all;
  return all;
}

std::string MessageOf(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& known) {
    return known.what();
  } catch (...) {
    return "unknown";
  }
}

}  // namespace

// Two errors "a" and "b" give "exception 1=a exception 2=b"; an empty list gives an empty text.
std::string StaticUtils::AggregateExceptionToString(const std::vector<std::exception_ptr>& aggE) {
  std::string text;
  for (size_t i = 0; i < aggE.size(); ++i)
    text += fmt::format("{}exception {}={}", i == 0 ? "" : " ", i + 1, MessageOf(aggE[i]));
  return text;
}

// The first request for a type creates its empty entry, so this never reports a type as unknown.
StaticUtils::TypeMembers& StaticUtils::TypeMembers::Of(const std::type_info& type) { return All()[type]; }

const StaticUtils::TypeMembers& StaticUtils::TypeMembers::Named(const std::string& typeName) {
  for (auto& [type, members] : All())
    if (members.name == typeName) return members;
  throw Error("there is no type {}", typeName);
}

const StaticUtils::TypeMembers::FieldEntry& StaticUtils::TypeMembers::FindField(const std::string& fieldName) const {
  for (const FieldEntry& field : fields)
    if (field.name == fieldName) return field;
  throw Error("{} has no field {}", name, fieldName);
}

const StaticUtils::TypeMembers::PropertyEntry& StaticUtils::TypeMembers::FindProperty(
    const std::string& propertyName) const {
  for (const PropertyEntry& property : properties)
    if (property.name == propertyName) return property;
  throw Error("{} has no property {}", name, propertyName);
}

std::any StaticUtils::TypeMembers::CallFunction(void* target, const std::string& funcName,
                                                const std::vector<std::any>& parameters) const {
  for (const FunctionEntry& function : functions) {
    // Types must be identical, as std::any converts nothing: an int doesn't fit a double. A
    // different number of values doesn't fit either.
    bool fits = std::equal(parameters.begin(), parameters.end(), function.parameters.begin(), function.parameters.end(),
                           [](const std::any& value, std::type_index type) { return type == value.type(); });
    // A null target selects static functions only, any other target only member functions. The
    // first match wins.
    if (function.name == funcName && function.isStatic == !target && fits) return function.call(target, parameters);
  }
  throw Error("{} has no function {} for these {} values", name, funcName, parameters.size());
}

std::vector<std::string> StaticUtils::ListFieldName(const TypeMembers& type, const std::string& mark) {
  std::vector<std::string> names;
  for (const TypeMembers::FieldEntry& field : type.fields)
    if (std::find(field.marks.begin(), field.marks.end(), mark) != field.marks.end()) names.push_back(field.name);
  return names;
}
