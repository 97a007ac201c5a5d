#include "game/base/SceneSingleton.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "engine/base/Log.h"

void RefuseSecondInstance(const std::type_info& type) {
  std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                   std::free);
  std::string simple = name ? name.get() : type.name();
  throw Error("there are more than 1 instance of type {}", simple.substr(simple.rfind(':') + 1));
}
