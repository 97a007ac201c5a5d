#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Fields.h"

/// Reads files below the content folder once: "templates/NAME.xml", "scenes/NAME.xml".
Template LoadTemplate(const std::string& name);
Template LoadSceneFile(const std::string& name);
/// For tests: from text in place of a file.
Template ParseTemplate(const std::string& text, const std::string& file = "text");
/// Forgets what was read, so that changed files are read again.
void ForgetTemplates();
/// The names of all of them, for the test that binds each.
std::vector<std::string> TemplateNames();
std::vector<std::string> SceneNames();

/// Makes the copy as the last child of `parent`: all its objects, then its fields, then OnCreate and OnShow. Throws
/// when a field finds nothing or nothing takes an attribute, naming file, object and field.
Object& Instantiate(const Template& pattern, Object& parent);
template <class T>
T& Instantiate(const Template& pattern, Object& parent) {
  Object& copy = Instantiate(pattern, parent);
  if (T* found = copy.Get<T>()) return *found;
  throw std::runtime_error(pattern->Where() + " has no " + ComponentClass::Of(typeid(T)).name);
}
/// Binds all fields of a copy without running any step, then throws it away. Throws as Instantiate does.
void CheckTemplate(const Template& pattern);

/// Components that a lower-case element puts on its object: <image> an Image. Attributes that the object itself doesn't
/// take go to them. Several modules may add to one element.
void RegisterElement(const std::string& tag, std::vector<std::string> components);
/// In the source file of a widget, behind COMPONENT: ELEMENT(image, Image);
#define ELEMENT(tag, ...) \
  [[maybe_unused]] static const bool element_##tag = (RegisterElement(#tag, Words(#__VA_ARGS__)), true)
