#pragma once
#include "engine/core/Fields.h"

/// What a scene holds for developers alone: without --developer it isn't made.
class ForDevelopers : public Component {
  FIELDS(Component, part)
  void OnCreate() override;
  Template part;
};
