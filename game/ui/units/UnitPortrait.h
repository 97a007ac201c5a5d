#pragma once
#include "engine/ui/Widgets.h"

struct ItemConfigItem;

/// Who a unit is, in the frame of its rank.
class UnitPortrait : public Component {
  FIELDS(Component, imgBoard, imgUnit, imgOutlineRarity, imgElement, imgClass)
  void ShowPortrait(const ItemConfigItem& unit);

  Ref<Image> imgBoard, imgUnit, imgElement, imgClass;
  Maybe<Image> imgOutlineRarity;  // over the corners of a large portrait
};
