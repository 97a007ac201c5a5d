#pragma once
#include "engine/core/Component.h"

/// On an object of a scene that stays when the scene changes. It ends when the game begins anew.
class PersistentSceneObject : public Component {
 public:
  void OnStart() override;
};
