/*
 * Describes one shop row and the table that finds such rows. Single rows are looked up through the
 * Finder members, lists are gathered by the methods that take a Flag. The flag defaults to output,
 * so callers of the lists see other rows only when they ask for them. Text columns such as
 * buy_stage stay as text and are interpreted when a method asks.
 */
#pragma once
#include "engine/base/OrderedMap.h"
#include "game/data/BaseConfig.h"
#include "game/data/ShopEnums.h"
#include "game/data/StagePoint.h"

/// Something that the shop sells.
struct ShopConfigItem {
  int32_t index_num = 0;
  // Empty braces give an enum column the value 0 until something is read into it.
  ShopIndex index_name = {};
  ProductType product_type = {};
  ShopCategoryType category_type = {};
  ShopSubCategoryType subcategory_type = {};
  // Sorts the rows within a subcategory, smallest first; equal numbers keep the table's order.
  int32_t subcategory_order = 0;
  ShopSellingType selling_type = {};
  ShopTagType tag_type = {};
  int32_t buy_time = 0;  // minutes of play before it can be bought
  // Kept as text; buy_stage_detail parses it.
  std::string buy_stage = NONE_STR;
  ShopBuyLimitType buy_limit_type = {};
  int32_t buy_limit_count = 0;
  ShopPurchaseType purchase_item = {};
  int32_t purchase_waiting_time = 0;  // minutes until a used purchase is back
  std::string purchase_price = "0";   // or the product's name in the store
  int64_t mileage = 0;
  ShopPaidType paid_type = {};
  std::string item_index_ref = NONE_STR;
  int32_t item_count = 0;
  std::string name_text = NONE_STR, tooltip_text = NONE_STR, resource_image = NONE_STR;
  // The list methods and the look-up by ShopIndex compare this. Look-ups by number, product or
  // item ignore it and can return a row with any flag.
  OutputDataType output_csv_data = OutputDataType::output;
  // Names every field above, in the order of declaration; keep both in step when adding one.
  COLUMNS(index_num, index_name, product_type, category_type, subcategory_type, subcategory_order, selling_type,
          tag_type, buy_time, buy_stage, buy_limit_type, buy_limit_count, purchase_item, purchase_waiting_time,
          purchase_price, mileage, paid_type, item_index_ref, item_count, name_text, tooltip_text, resource_image,
          output_csv_data)

  const std::string& productId() const { return purchase_price; }
  bool isAdPurchase() const { return purchase_item == ShopPurchaseType::ad; }
  // Parses the text anew on each call, as does buy_stage_location, so keep the result when it is
  // needed repeatedly.
  StagePoint buy_stage_detail() const { return StagePoint::Parse(buy_stage); }
  int32_t buy_stage_location() const { return buy_stage_detail().Location(); }
};

class ShopConfig : public BaseConfig<ShopConfigItem> {
 public:
  using Flag = OutputDataType;

  /// In the order in which they are shown.
  std::vector<const Item*> GetConfigs(ShopSubCategoryType categoryType, Flag dataType = Flag::output) const;
  /// What the store has to know. Throws when two entries sell the same product.
  OrderedMap<std::string, ProductType> GetDicIAPProduct() const;
  const Item* GetConfig(int32_t index_num) const { return byNumber_(*this, index_num); }
  const Item* GetConfig(ShopIndex index, Flag outputDataType = Flag::output) const {
    return byName_(*this, index, outputDataType);
  }
  // Compares with purchase_price whatever the purchase_item is, so pass a store product's name: a
  // plain price such as "0" would match rows of other kinds.
  const Item* GetConfig(const std::string& productId) const { return byProduct_(*this, productId); }
  const Item* GetConfigWithItemRef(const std::string& item_index_ref) const { return byItem_(*this, item_index_ref); }
  std::vector<const Item*> GetConfigs(Flag output = Flag::output) const;
  std::vector<const Item*> GetConfigs(ShopCategoryType categoryType, Flag output = Flag::output) const;
  std::vector<const Item*> GetConfigs(ShopBuyLimitType limitType, Flag output = Flag::output) const;
  std::vector<const Item*> GetFreeItems(Flag output = Flag::output) const;

 private:
  Finder<&Item::index_num> byNumber_;
  // The flag is part of the key, so one ShopIndex may stand in the table once for each flag value
  // and still be told apart.
  Finder<&Item::index_name, &Item::output_csv_data> byName_;
  Finder<&Item::purchase_price> byProduct_;
  Finder<&Item::item_index_ref> byItem_;
};
