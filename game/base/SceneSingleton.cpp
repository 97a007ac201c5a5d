/*
 * Throws an error naming the type that has more than one instance.
 */
#include "game/base/SceneSingleton.h"

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

void RefuseSecondInstance(const std::type_info& type) {
  throw Error("there are more than 1 instance of type {}", TypeName(type));
}
