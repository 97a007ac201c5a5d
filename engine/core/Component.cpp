/*
 * Keeps the registry of component classes by name and carries out the shared part of making a
 * component. Memory notes the block it allocates, the constructor runs in it, and Made closes the
 * note and sets the class. In between, BeingMade can tell from a member's address which component
 * it belongs to. Caught errors are turned into log lines here too.
 */
#include "engine/core/Component.h"

#include <map>
#include <typeindex>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/core/Object.h"

namespace {

struct Making {
  char* memory = nullptr;
  size_t size = 0;
} making;

// Built on first use, because COMPONENT lines register during static initialisation, in no fixed
// order between source files. Map entries don't move, so pointers to them stay valid as more are
// added.
std::map<std::string, ComponentClass>& Classes() {
  static std::map<std::string, ComponentClass> classes;
  return classes;
}

}  // namespace

Component::Component() = default;
Component::~Component() = default;

Component* Component::BeingMade(const void* member) {
  auto* at = static_cast<const char*>(member);
  bool inside = making.memory && at >= making.memory && at < making.memory + making.size;
  // The cast relies on the Component base lying at the very start of the block.
  return inside ? reinterpret_cast<Component*>(making.memory) : nullptr;
}

void ReportError(const Component* component, const char* where) {
  std::string what = "an unknown error";
  try {
    // Rethrows the error being handled to learn its type, so this may be called only from inside a
    // catch block.
    throw;
  } catch (const std::exception& error) {
    what = error.what();
  } catch (...) {
  }
  if (!component) return LogError("in {}: {}", where, what);
  LogError("in {} of {} ({}): {}", where, component->Class().name, component->object().Path(), what);
}

void* ComponentClass::Memory(size_t size) {
  making = {static_cast<char*>(::operator new(size)), size};
  return making.memory;
}

Component* ComponentClass::Made(const ComponentClass& entry, Component* component) {
  making = {};
  // Set after the constructor has run, so Class() can't be used inside one.
  component->class_ = &entry;
  return component;
}

const ComponentClass* ComponentClass::Register(ComponentClass entry) {
  auto [place, isNew] = Classes().try_emplace(entry.name, entry);
  if (!isNew) throw Error("two components are called {}", entry.name);
  return &place->second;
}

const ComponentClass* ComponentClass::Find(const std::string& name) {
  auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : &found->second;
}

const ComponentClass& ComponentClass::Of(const std::type_info& type) {
  static std::map<std::type_index, const ComponentClass*> byType;
  // A new type gets a null entry, which the search fills. If nothing is found it stays null and is
  // searched for again next time.
  const ComponentClass*& found = byType[type];
  for (auto& [name, entry] : Classes())
    if (!found && *entry.type == type) found = &entry;
  if (!found) throw Error("no COMPONENT line for {}", TypeName(type));
  return *found;
}

const std::vector<const ComponentClass*>& ComponentClass::All() {
  static std::vector<const ComponentClass*> all;
  // Classes are only ever added, so comparing sizes is enough to notice a change.
  if (all.size() != Classes().size()) {
    all.clear();
    for (auto& [name, entry] : Classes()) all.push_back(&entry);
  }
  return all;
}
