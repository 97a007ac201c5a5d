#pragma once
#include "engine/ui/Widgets.h"

struct ShopConfigItem;

/// Goods of the shop in one cell: how they are called in the table, and how much mileage they bring. The shop shows
/// cards instead.
class ItemAdsShop : public Component {
  FIELDS(Component, txtName, txtAmount)
  void Setup(const ShopConfigItem& cfg);

  Ref<Label> txtName, txtAmount;
};
