/*
 * Puts a shop row's name and its mileage, as amount, into two texts.
 */
#include "game/ui/shop/ItemAdsShop.h"

#include "engine/base/Format.h"
#include "game/data/ShopConfig.h"

COMPONENT(ItemAdsShop);

void ItemAdsShop::Setup(const ShopConfigItem& cfg) {
  txtName->SetKey(cfg.name_text);
  txtAmount->SetText(FormatNumber(cfg.mileage, "N0"));
}
