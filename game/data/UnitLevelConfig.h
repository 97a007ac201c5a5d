#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/StatEnums.h"

/// How a unit rises: bands of levels, each with its price, its stats and its looks.
struct UnitLevelConfigItem {
  static constexpr int TOTAL_SHARE_REF = 2;

  struct Attribute {
    UpgradeLevelType levelup_type = {};
    int32_t level_min = 0, level_max = 0;
    std::string levelup_item_ref = NONE_STR;
    double levelup_cost_init = 0, levelup_cost_add = 0;
    std::array<std::string, TOTAL_SHARE_REF> levelup_share_use_item_ref = Nones<TOTAL_SHARE_REF>();
    double levelup_share_use_cost_init = 0, levelup_share_use_cost_add = 0;
    std::string stat_ref = NONE_STR;
    std::string name_text = NONE_STR, tooltip_text = NONE_STR;
    std::string resource_icon = NONE_STR, resource_char = NONE_STR, resource_char_skin_type = NONE_STR;
    std::string unitpiece_item_ref = NONE_STR;
    COLUMNS(levelup_type, level_min, level_max, levelup_item_ref, levelup_cost_init, levelup_cost_add,
            levelup_share_use_item_ref, levelup_share_use_cost_init, levelup_share_use_cost_add, stat_ref, name_text,
            tooltip_text, resource_icon, resource_char, resource_char_skin_type, unitpiece_item_ref)

    double GetLevelCost(int32_t level) const;
    double GetLevelUpShare(int32_t level) const;
  };

  std::string index_name;
  ContentType contentType = {};
  std::vector<Attribute> attributes;
  COLUMNS(index_name, contentType, attributes)

  const std::string& unit_piece_item_ref() const { return attributes.at(0).unitpiece_item_ref; }
  int32_t MIN_LEVEL() const;
  int32_t MIN_LEVEL_UNLOCK_UNIT() const;
  int32_t MAX_LEVEL() const;
  int32_t MAX_LEVEL_BREAK() const;
  /// The first band of that kind that holds the level.
  const Attribute* GetAttribute(UpgradeLevelType type, int32_t level) const;
  /// The first band of any other kind that holds the level.
  const Attribute* GetAttribute(int32_t level, UpgradeLevelType ignoreType) const;
};

class UnitLevelConfig : public BaseConfig<UnitLevelConfigItem> {
 public:
  const Item* GetConfig(const std::string& growth_index) const { return byName_(*this, growth_index); }
  std::vector<const Item*> GetConfigs(ContentType type) const;

 private:
  Finder<&Item::index_name> byName_;
};

/// How a unit rises, by the name of its card.
const UnitLevelConfigItem& LevelsOf(const std::string& card);
