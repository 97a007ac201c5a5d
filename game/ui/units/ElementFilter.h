#pragma once
#include <vector>

#include "engine/core/RxList.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// Buttons that narrow a list of units to some elements. Without a chosen one all units stay in it.
class ElementFilter : public Component {
  FIELDS(Component, btnElements, btnAll)
  /// `chosen` lives at least as long as this.
  void Setup(RxList<ElementalType>& chosen);

  std::vector<Ref<Button>> btnElements;  // fire, wind, water
  Ref<Button> btnAll;                    // chooses them all, or none
};
