#pragma once
#include <unordered_map>

#include "game/data/BaseConfig.h"

/// Whatever can be owned, earned or paid with. Its `index_name` is the item reference of all tables and saves.
struct ItemConfigItem {
  static constexpr int GROWTH_AXIS_TOTAL = 8;

  int32_t index_num = 0;
  std::string index_utf;  // short, for the decks in leaderboards
  std::string index_name;
  ItemType item_type = {};
  ContentType content_type = {};
  SubContentType subcontent_type = {};
  int32_t unit_img_size = 100;  // percent
  RankType rank = {};
  int32_t start_amount = 0, amount_max = 0;
  int64_t gallery_reward_gem = 0, gallery_reward_gold = 0;
  std::string ally_unit_detail_ref = NONE_STR, enemy_unit_detail_ref = NONE_STR;
  std::string short_cut_ref = NONE_STR;
  ShortcutType shortcutType = ShortcutType::none;
  std::string shortcutValue = NONE_STR;
  std::string name_text = NONE_STR, tooltip_text = NONE_STR, resource_icon = NONE_STR;
  OutputDataType output_csv_data = OutputDataType::output;
  COLUMNS(index_num, index_utf, index_name, item_type, content_type, subcontent_type, unit_img_size, rank, start_amount,
          amount_max, gallery_reward_gem, gallery_reward_gold, ally_unit_detail_ref, enemy_unit_detail_ref,
          short_cut_ref, shortcutType, shortcutValue, name_text, tooltip_text, resource_icon, output_csv_data)
};

/// A row that was found once by its name or number comes back for both from then on, whatever flag is asked for.
class ItemConfig : public BaseConfig<ItemConfigItem> {
 public:
  using Flag = OutputDataType;

  const Item* GetConfig(CurrencyType type) const;
  const Item* GetConfig(const std::string& index_name, Flag data_type = Flag::output) const;
  const Item* GetConfig(int32_t index_num, Flag data_type = Flag::output) const;
  const Item* GetConfigByUtfCode(const std::string& utf_code, Flag data_type = Flag::output) const {
    return byCode_(*this, utf_code, data_type);
  }
  std::vector<const Item*> GetConfigs(ContentType content_type, ItemType item_type,
                                      Flag data_type = Flag::output) const;
  std::vector<const Item*> GetConfigs(ItemType item_type, Flag data_type = Flag::output) const;
  /// The ranks of the player's items of that type, lowest first.
  std::vector<RankType> GetRankTypes(ItemType itemType, Flag data_type = Flag::output) const;
  std::vector<const Item*> GetConfigWithRanks(ItemType itemType, RankType rankType,
                                              Flag data_type = Flag::output) const;

 private:
  void OnFilling() override;
  const Item* Remember(const Item* found) const;

  Finder<&Item::index_name> byNameAlone_;
  Finder<&Item::index_name, &Item::output_csv_data> byName_;
  Finder<&Item::index_num, &Item::output_csv_data> byNumber_;
  Finder<&Item::index_utf, &Item::output_csv_data> byCode_;
  mutable std::unordered_map<std::string_view, const Item*> cacheItemConfigByIndex_;
  mutable std::unordered_map<int32_t, const Item*> cacheItemConfigByIndexNum_;
};
