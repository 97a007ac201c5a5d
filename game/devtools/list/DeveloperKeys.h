#pragma once
#include "engine/core/Component.h"

/// The keys of developers and of scripts. It is only made for them.
class DeveloperKeys : public Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;
};
