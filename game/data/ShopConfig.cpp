/*
 * Picks rows out of the shop table by category, limit, purchase kind and output flag. The results
 * are pointers to the table's own rows, so they must not outlive them. GetDicIAPProduct builds on
 * the list of rows flagged for output, so products on other rows are not gathered.
 */
#include "game/data/ShopConfig.h"

#include <algorithm>

#include "game/data/ShopEnums.h"

using Items = std::vector<const ShopConfigItem*>;

Items ShopConfig::GetConfigs(ShopSubCategoryType categoryType, Flag dataType) const {
  Items found;  // equal ones stay as in the table
  // Each match is inserted behind those with an equal or smaller order: orders 2, 1, 2 become 1,
  // 2, 2 with the earlier 2 in front. A lower_bound would turn equal ones around.
  for (const Item& item : *this)
    if (item.subcategory_type == categoryType && item.output_csv_data == dataType)
      found.insert(std::ranges::upper_bound(found, item.subcategory_order, {}, &Item::subcategory_order), &item);
  return found;
}

OrderedMap<std::string, ProductType> ShopConfig::GetDicIAPProduct() const {
  OrderedMap<std::string, ProductType> products;
  // The test for cash comes first because purchase_price is a product's name only there; two free
  // rows priced "0" must not count as a repeated product.
  for (const Item* item : GetConfigs())
    if (item->purchase_item == ShopPurchaseType::cash && !products.Add(item->productId(), item->product_type))
      throw Error("the shop sells the product \"{}\" twice", item->productId());
  return products;
}

Items ShopConfig::GetConfigs(Flag output) const {
  return Where([&](const Item& item) { return item.output_csv_data == output; });
}
Items ShopConfig::GetConfigs(ShopCategoryType categoryType, Flag output) const {
  return Where([&](const Item& item) { return item.category_type == categoryType && item.output_csv_data == output; });
}
Items ShopConfig::GetConfigs(ShopBuyLimitType limitType, Flag output) const {
  return Where([&](const Item& item) { return item.buy_limit_type == limitType && item.output_csv_data == output; });
}
Items ShopConfig::GetFreeItems(Flag output) const {
  return Where(
      [&](const Item& item) { return item.purchase_item == ShopPurchaseType::free && item.output_csv_data == output; });
}
