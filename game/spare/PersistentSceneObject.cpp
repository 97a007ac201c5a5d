/*
 * Moves its object from the scene to the root that lasts for the whole game.
 */
#include "game/spare/PersistentSceneObject.h"

#include "engine/core/World.h"

COMPONENT(PersistentSceneObject);

void PersistentSceneObject::OnStart() { object().SetParent(World::Root(Lifetime::game), true); }
