/*
 * Defines groups of buffs, where each buff names a stat, the treasures that feed it and a gallery
 * reward. A group answers for its own buffs only, the config for those of all groups. Most lookups
 * give pointers into the table, null or an empty list when nothing fits.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// A group of treasures, each of which strengthens castle or units for good.
struct TreasureBuffConfigItem {
  static constexpr int STAT_TOTAL = 10;

  struct ItemAttribute {
    std::string item_ref = NONE_STR;
    float item_stat_value = 0;
    COLUMNS(item_ref, item_stat_value)
  };
  struct BuffAttribute {
    // These belong to each buff, so buffs of one group may differ in them.
    int32_t part = 0, chapter = 0, page = 0;
    NumberType numberType = NumberType::percent;
    RankType rankType = {};
    int32_t buff_index_num = 0;
    TreasureApplyTargetType applyTargetType = {};
    std::string stat_ref = NONE_STR;
    // The array always has its full size; a place that no treasure fills keeps NONE_STR and the
    // value 0.
    std::array<ItemAttribute, STAT_TOTAL> items;
    std::string gallery_reward_item_ref = NONE_STR;
    int64_t gallery_reward_item_value = 0;
    std::string name_text = NONE_STR, tooltip_text = NONE_STR, resource_icon = NONE_STR;
    COLUMNS(part, chapter, page, numberType, rankType, buff_index_num, applyTargetType, stat_ref, items,
            gallery_reward_item_ref, gallery_reward_item_value, name_text, tooltip_text, resource_icon)
  };

  std::string index_name;
  std::vector<BuffAttribute> buffAttributes;
  COLUMNS(index_name, buffAttributes)

  const BuffAttribute* GetAttribute(int32_t indexBuff) const;
  const BuffAttribute* GetAttribute(const std::string& item_ref) const;
};

class TreasureBuffConfig : public BaseConfig<TreasureBuffConfigItem> {
 public:
  using Buff = Item::BuffAttribute;

  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }
  // The number is a page here but a buff index in GetAttribute below. Both are plain integers, so
  // the compiler does not notice a mix-up.
  const Item* GetConfig(int32_t page) const;
  const Buff* GetAttribute(int32_t indexBuff) const;
  const Buff* GetAttribute(int32_t page, RankType rankType) const;
  const Buff* GetAttribute(RankType rankType) const;
  std::vector<const Buff*> GetAttributes(int32_t page) const;
  /// The first buff of all when that chapter has none.
  const Buff& GetBuffAttribute(int32_t part, int32_t chapter) const;
  // Empty when the chapter has no buffs, without the fallback of GetBuffAttribute.
  std::vector<const Buff*> GetBuffAttributes(int32_t part, int32_t chapter) const;
  // Each call walks the whole table again, so keep the result when looping over pages.
  int32_t MAX_PAGE() const { return Pages().second; }
  int32_t MIN_PAGE() const { return Pages().first; }

 private:
  // Of all rows, in the order of the table.
  template <class Test>
  std::vector<const Buff*> Buffs(Test test) const;
  template <class Test>
  const Buff* First(Test test) const;
  std::pair<int32_t, int32_t> Pages() const;

  Finder<&Item::index_name> byName_;
};
