/*
 * Holds promotion rows, each a list of bands with a condition, a price, stats and looks. A row is
 * found by index_name or through PromotionsOf, and its methods then search the bands by condition
 * or by kind of upgrade. The answers are pointers into the row, so they last only as long as its
 * bands stay in place. Searches for a single band by unit level give null when nothing fits, while
 * GetAttributeByPromoLevel throws.
 */
#pragma once
#include "engine/base/OrderedMap.h"
#include "game/data/BaseConfig.h"
#include "game/data/StatEnums.h"

/// The promotions of a unit. A band belongs to a level of the unit or to a promotion.
struct UnitPromotionConfigItem {
  static constexpr int TOTAL_SHARE_REF = 2;

  struct PromotionAttribute {
    ConditionType condition_type = {};
    // What this number means depends on condition_type: a promotion for promotion_lv, a level of
    // the unit for unit_level. Compare it only after checking the type.
    int32_t condition_value = 0;
    UpgradeLevelType levelup_type = {};
    int32_t level_min = 0, level_max = 0;
    std::string levelup_item_ref = NONE_STR;
    double levelup_cost_init = 0, levelup_cost_add = 0;
    // A slot at NONE_STR counts as empty in IsShareUseAvailable.
    std::array<std::string, TOTAL_SHARE_REF> levelup_share_use_item_ref = Nones<TOTAL_SHARE_REF>();
    double levelup_share_use_cost_init = 0, levelup_share_use_cost_add = 0;
    std::string stat_ref = NONE_STR;
    std::string name_text = NONE_STR, tooltip_text = NONE_STR;
    std::string resource_icon = NONE_STR, resource_char = NONE_STR, resource_char_skin_type = NONE_STR;
    std::string unitpiece_item_ref = NONE_STR;
    COLUMNS(condition_type, condition_value, levelup_type, level_min, level_max, levelup_item_ref, levelup_cost_init,
            levelup_cost_add, levelup_share_use_item_ref, levelup_share_use_cost_init, levelup_share_use_cost_add,
            stat_ref, name_text, tooltip_text, resource_icon, resource_char, resource_char_skin_type,
            unitpiece_item_ref)

    double GetLevelCost(int32_t level) const;
    double GetLevelUpShare(int32_t level) const;
    bool IsShareUseAvailable() const;
  };
  using Bands = std::vector<const PromotionAttribute*>;

  std::string index_name;
  ContentType contentType = {};
  // The order matters: searches for one band take the first that fits, and statIndex counts in
  // this order.
  std::vector<PromotionAttribute> attributes;
  COLUMNS(index_name, contentType, attributes)

  int32_t MIN_LEVEL_PROMO_LEVEL_CONDITION() const;
  int32_t MAX_LEVEL_PROMO_LEVEL_CONDITION() const;
  int32_t MIN_LEVEL_PROMO_LEVEL_UPGRADE() const;
  // A level above the highest promotion counts as the maximum too: if the highest is 5, then 5 and
  // 6 are true and 4 is false. The bands are gone through anew at each call.
  bool IsMaxLevel(int32_t promoLevel) const { return promoLevel >= MAX_LEVEL_PROMO_LEVEL_CONDITION(); }
  const PromotionAttribute* GetAttributeUnlock() const;
  // The list is empty for a promotion without bands, so check that before asking for one by index.
  Bands GetAttributesByPromoLevel(int32_t promotion_level) const;
  const PromotionAttribute* GetAttributeByPromoLevel(int32_t promotion_level, int32_t statIndex) const;
  /// Every promotion from the lowest to the highest, those without bands included.
  OrderedMap<int32_t, Bands> GetAttributeFromDictionaryPromotion() const;
  Bands GetAttributes(ConditionType conditionType) const;
  const PromotionAttribute* GetAttributeByUnitLevel(int32_t unit_level) const;
  const PromotionAttribute* GetAttribute(UpgradeLevelType levelup_type, int32_t currentLevel) const;
};

class UnitPromotionConfig : public BaseConfig<UnitPromotionConfigItem> {
 public:
  const Item* GetConfig(const std::string& growth_index) const { return byName_(*this, growth_index); }
  std::vector<const Item*> GetConfigs(ContentType type) const;

 private:
  Finder<&Item::index_name> byName_;
};

/// Those of a unit, by the name of its card.
const UnitPromotionConfigItem& PromotionsOf(const std::string& card);
