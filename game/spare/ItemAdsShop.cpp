/*
 * Writes a shop row's name_text and mileage into two labels.
 */
#include "game/spare/ItemAdsShop.h"

#include "game/data/ShopConfig.h"

COMPONENT(ItemAdsShop);

void ItemAdsShop::Setup(const ShopConfigItem& cfg) {
  txtName->SetText(cfg.name_text);
  txtAmount->SetText(fmt::format("{}", cfg.mileage));
}
