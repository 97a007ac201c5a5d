#pragma once
#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/ForEach.h"
#include "engine/core/Object.h"

/// Reads a plain value from the text of an attribute; throws when it isn't one. A type of one's own becomes a field
/// by an overload beside it.
void ReadField(const std::string& text, bool& value);
void ReadField(const std::string& text, int& value);
void ReadField(const std::string& text, float& value);
void ReadField(const std::string& text, double& value);
void ReadField(const std::string& text, std::string& value);
void ReadField(const std::string& text, Vec2& value);   // "10 20", or one number for both
void ReadField(const std::string& text, Color& value);  // "#ffb92e", "#ffb92e80", a name of the palette
/// The words between blanks.
std::vector<std::string> Words(const std::string& text);

template <NamedEnum E>
void ReadField(const std::string& text, E& value) {
  value = RequireEnum<E>(text);
}
template <class T>
  requires(!std::is_class_v<T> || std::is_same_v<T, std::string> || std::is_same_v<T, Vec2> || std::is_same_v<T, Color>)
void ReadField(const std::string& text, std::vector<T>& values) {
  values.clear();
  for (const std::string& word : Words(text)) ReadField(word, values.emplace_back());
}

/// An element of a scene or template file. What <use> places is already in it.
struct Element : Counted {
  std::string tag;
  std::vector<std::pair<std::string, std::string>> attributes;
  std::vector<Keep<const Element>> children;
  std::string file;
  int line = 0;

  const std::string* Attribute(std::string_view name) const;
  /// "templates/ui/card.xml:12 <image>"
  std::string Where() const;
};

/// A piece of a scene or template file, to make copies of. As a field: the element of that name, kept as a pattern.
class Template {
 public:
  Template() = default;
  explicit Template(Keep<const Element> element) : element_(std::move(element)) {}
  explicit operator bool() const { return static_cast<bool>(element_); }
  const Element& operator*() const { return *element_; }
  const Element* operator->() const { return element_.Get(); }

 private:
  Keep<const Element> element_;
};

/// A field that may find nothing: Maybe<Button>, Maybe<Template>.
template <class T>
class Maybe : public Ref<T> {
 public:
  using Ref<T>::Ref;
  Maybe(Ref<T> other = {}) : Ref<T>(other) {}
};
template <>
class Maybe<Template> : public Template {
 public:
  using Template::Template;
};

/// What a component declares with FIELDS, told one by one.
class FieldVisitor {
 public:
  enum class Kind { value, object, objects, pattern, record, records };

  /// One field, without its type.
  struct Field {
    const char* name;
    Kind kind;
    bool optional = false;
    std::function<void(const std::string&)> read = nullptr;  // value
    std::function<bool(Object&)> bind = nullptr;             // object(s): false when it lacks the component
    std::function<void(Template)> keep = nullptr;            // pattern
    std::function<void(FieldVisitor&)> visit = nullptr;      // record(s): of a new one each time for a list
  };

  virtual ~FieldVisitor() = default;
  virtual void Visit(const Field& field) = 0;

  template <class T>
  void operator()(const char* name, T& value) {
    VisitAs(name, value);
  }

 private:
  template <class T>
  static bool Bind(Object& object, Ref<T>& ref) {
    if constexpr (std::is_same_v<T, Object>)
      ref = &object;
    else
      ref = object.Get<T>();
    return static_cast<bool>(ref);
  }
  template <class T>
  void VisitAs(const char* name, Ref<T>& ref) {
    Visit({.name = name, .kind = Kind::object, .bind = [&ref](Object& object) { return Bind(object, ref); }});
  }
  template <class T>
  void VisitAs(const char* name, Maybe<T>& ref) {
    Visit({.name = name, .kind = Kind::object, .optional = true, .bind = [&ref](Object& object) {
             return Bind<T>(object, ref);
           }});
  }
  template <class T>
  void VisitAs(const char* name, std::vector<Ref<T>>& refs) {
    Visit({.name = name, .kind = Kind::objects, .optional = true, .bind = [&refs](Object& object) {
             return Bind(object, refs.emplace_back());
           }});
  }
  void VisitAs(const char* name, Template& pattern) {
    Visit({.name = name, .kind = Kind::pattern, .keep = [&pattern](Template found) { pattern = std::move(found); }});
  }
  void VisitAs(const char* name, Maybe<Template>& pattern) {
    Visit({.name = name, .kind = Kind::pattern, .optional = true, .keep = [&pattern](Template found) {
             static_cast<Template&>(pattern) = std::move(found);
           }});
  }
  template <class T>
    requires requires(T& record, FieldVisitor& visitor) { record.VisitFields(visitor); }
  void VisitAs(const char* name, T& record) {
    Visit({.name = name, .kind = Kind::record, .optional = true, .visit = [&record](FieldVisitor& visitor) {
             record.VisitFields(visitor);
           }});
  }
  template <class T>
    requires requires(T& record, FieldVisitor& visitor) { record.VisitFields(visitor); }
  void VisitAs(const char* name, std::vector<T>& records) {
    Visit({.name = name, .kind = Kind::records, .optional = true, .visit = [&records](FieldVisitor& visitor) {
             records.emplace_back().VisitFields(visitor);
           }});
  }
  template <class T>
    requires requires(const std::string& text, T& value) { ReadField(text, value); }
  void VisitAs(const char* name, T& value) {
    Visit({.name = name, .kind = Kind::value, .optional = true, .read = [&value](const std::string& text) {
             ReadField(text, value);
           }});
  }
};

#define VISIT_FIELD(field) visitor(#field, field);
/// First in a component's class: names the fields that scenes and templates fill. What follows is public.
#define FIELDS(Base, ...)                            \
 public:                                             \
  void VisitFields(FieldVisitor& visitor) override { \
    Base::VisitFields(visitor);                      \
    FOR_EACH(VISIT_FIELD, __VA_ARGS__)               \
  }
/// The same for a record, which is no component.
#define RECORD_FIELDS(...) \
  void VisitFields(FieldVisitor& visitor) { FOR_EACH(VISIT_FIELD, __VA_ARGS__) }
