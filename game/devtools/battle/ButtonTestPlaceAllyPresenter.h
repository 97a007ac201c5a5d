#pragma once
#include "engine/ui/Widgets.h"

/// Lets the developer place a swordsman, whatever the deck holds, at the usual price.
class ButtonTestPlaceAllyPresenter : public Component {
  FIELDS(Component, btnPlaceAlly)
  void OnStart() override;
  Ref<Button> btnPlaceAlly;
};
