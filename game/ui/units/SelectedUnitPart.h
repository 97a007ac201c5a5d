#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

struct ItemConfigItem;

/// A part of the hero panel: shows the unit that is selected in the menu.
class SelectedUnitPart : public Component {
 public:
  void OnStart() override;

  static inline Event<> onRise;  // a tap has strengthened it

 protected:
  /// What it subscribes to for this unit goes into `selection`.
  virtual void Show(const ItemConfigItem& unit) = 0;
  static int SelectedUnit();

  Subscriptions selection;  // ends when another unit is selected
};
