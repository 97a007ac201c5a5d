/*
 * Keeps, for each registered C++ type, a table of its fields, properties and functions, stored as
 * type-erased functions over a void pointer and std::any values, so that they can be reached by a
 * string. MembersOf fills a table through chained Field, Property and Function calls. The free
 * helpers then look the table up by the typeid of the target and run the stored function on it, so
 * a member has to be registered before it is used by name. Values must hold the exact registered
 * type: std::any_cast converts nothing and throws std::bad_any_cast on a mismatch.
 */
#pragma once
#include <any>
#include <exception>
#include <functional>
#include <map>
#include <string>
#include <tuple>
#include <typeindex>
#include <vector>

#include "engine/base/Log.h"

/// Errors, and members that are reached by their name.
namespace StaticUtils {

/// As it was first thrown.
[[noreturn]] inline void RethrowException(std::exception_ptr e) { std::rethrow_exception(std::move(e)); }
/// "exception 1=... exception 2=..."
std::string AggregateExceptionToString(const std::vector<std::exception_ptr>& aggE);

/// What a class lets others reach by name: MembersOf<Garden>("Garden").Field("seeds", &Garden::seeds);
struct TypeMembers {
  struct FieldEntry {
    std::string name;
    // Points to a typeid object, which lives as long as the program, so nobody owns it.
    const std::type_info* type;
    std::vector<std::string> marks;
    std::function<std::any(void* target)> get;
    std::function<void(void* target, const std::any& val)> set;
  };
  struct PropertyEntry {
    std::string name;
    std::function<std::any(void* target)> get;
    std::function<void(void* target, const std::any& val)> set;
  };
  struct FunctionEntry {
    std::string name;
    bool isStatic;
    std::vector<std::type_index> parameters;
    std::function<std::any(void* target, const std::vector<std::any>& parameters)> call;
  };
  std::string name;
  std::vector<FieldEntry> fields;
  std::vector<PropertyEntry> properties;
  std::vector<FunctionEntry> functions;

  /// These throw when there is no such member.
  const FieldEntry& FindField(const std::string& fieldName) const;
  const PropertyEntry& FindProperty(const std::string& propertyName) const;
  /// `target` is null for a static function.
  std::any CallFunction(void* target, const std::string& funcName, const std::vector<std::any>& parameters) const;

  // V comes from the member pointer, so the recorded type and both casts follow the field's
  // declaration. A call appends an entry even when the name is there already.
  template <class T, class V>
  TypeMembers& Field(const std::string& fieldName, V T::* field, std::vector<std::string> marks = {}) {
    fields.push_back(
        {fieldName, &typeid(V), std::move(marks),
         [field](void* target) { return std::any(static_cast<T*>(target)->*field); },
         [field](void* target, const std::any& val) { static_cast<T*>(target)->*field = std::any_cast<V>(val); }});
    return *this;
  }
  // The getter has to be const, and the setter has to return void and take one argument; other
  // signatures don't match.
  template <class T, class V, class A>
  TypeMembers& Property(const std::string& propertyName, V (T::*get)() const, void (T::*set)(A)) {
    properties.push_back({propertyName, [get](void* target) { return std::any((static_cast<T*>(target)->*get)()); },
                          [set](void* target, const std::any& val) {
                            (static_cast<T*>(target)->*set)(std::any_cast<std::decay_t<A>>(val));
                          }});
    return *this;
  }
  template <class T, class R, class... A>
  TypeMembers& Function(const std::string& funcName, R (T::*function)(A...)) {
    return Add<A...>(funcName, false,
                     [function](void* target, auto&&... a) { return (static_cast<T*>(target)->*function)(a...); });
  }
  template <class R, class... A>
  TypeMembers& Function(const std::string& funcName, R (*function)(A...)) {
    // The target is taken and ignored, so that static functions have the same call shape as member
    // functions.
    return Add<A...>(funcName, true, [function](void*, auto&&... a) { return function(a...); });
  }

  static TypeMembers& Of(const std::type_info& type);
  static const TypeMembers& Named(const std::string& typeName);

 private:
  // Wraps a function of known parameter types into one that takes a vector of std::any. The
  // wrapper doesn't look at the size of the vector, so its caller has to pass at least as many
  // values as there are parameters.
  template <class... A, class F>
  TypeMembers& Add(const std::string& funcName, bool isStatic, F function) {
    auto call = [function](void* target, const std::vector<std::any>& parameters) {
      // For the parameters (int, const std::string&) i is 0, 1: parameters[0] is cast to int and
      // parameters[1] to std::string. These are copies, so a function that changes a reference
      // parameter doesn't change the caller's value.
      return [&]<size_t... i>(std::index_sequence<i...>) -> std::any {
        auto run = [&] { return function(target, std::any_cast<std::decay_t<A>>(parameters[i])...); };
        // A std::any can't hold void, so such a function is run and an empty std::any is returned.
        if constexpr (std::is_void_v<decltype(run())>)
          return run(), std::any();
        else
          return run();
      }(std::index_sequence_for<A...>());
    };
    // Decayed like the casts above: a const std::string& parameter is listed as std::string.
    functions.push_back({funcName, isStatic, {typeid(std::decay_t<A>)...}, call});
    return *this;
  }
};

template <class T>
TypeMembers& MembersOf(const std::string& name) {
  TypeMembers& members = TypeMembers::Of(typeid(T));
  members.name = name;
  return members;
}

inline const TypeMembers& GetType(const std::string& typeName) { return TypeMembers::Named(typeName); }
inline std::any CallStaticFunction(const TypeMembers& type, const std::string& funcName,
                                   const std::vector<std::any>& parameters = {}) {
  return type.CallFunction(nullptr, funcName, parameters);
}
template <class T>
std::any CallInstanceFunction(T& target, const std::string& funcName, const std::vector<std::any>& parameters = {}) {
  return TypeMembers::Of(typeid(target)).CallFunction(&target, funcName, parameters);
}
template <class T>
void SetProperty(T& target, const std::string& name, const std::any& val) {
  TypeMembers::Of(typeid(target)).FindProperty(name).set(&target, val);
}
// V has to be exactly the getter's type without const or reference; an int property can't be read
// as a float.
template <class V, class T>
V GetProperty(T& target, const std::string& name) {
  return std::any_cast<V>(TypeMembers::Of(typeid(target)).FindProperty(name).get(&target));
}
// For a std::string field `val` has to hold a std::string; a bare literal is stored as const char*
// and makes the cast throw.
template <class T>
void SetField(T& target, const std::string& name, const std::any& val) {
  TypeMembers::Of(typeid(target)).FindField(name).set(&target, val);
}
template <class V, class T>
V GetField(T& target, const std::string& name) {
  return std::any_cast<V>(TypeMembers::Of(typeid(target)).FindField(name).get(&target));
}
inline const std::type_info& GetFieldType(const TypeMembers& type, const std::string& fieldName) {
  return *type.FindField(fieldName).type;
}
/// Those with that mark, as they were declared.
std::vector<std::string> ListFieldName(const TypeMembers& type, const std::string& mark);

}  // namespace StaticUtils
