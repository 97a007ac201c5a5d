#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"

struct ShopConfigItem;

/// What the tab "Free" says of its goods: their name, and as their mileage how much it is. The rest is as in the shop.
class ItemAdsShop : public Component {
  FIELDS(Component, txtName, txtAmount)
  void Setup(const ShopConfigItem& cfg);

  Ref<LocalizedText> txtName;
  Ref<Label> txtAmount;
};
