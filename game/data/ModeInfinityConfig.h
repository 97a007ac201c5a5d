/*
 * Describes the cards of the infinite mode and finds one by its name or several by their type. The
 * value of a condition stays text in the row and is parsed only when a caller asks for it as a
 * stage.
 */
#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/StagePoint.h"

/// A card that the infinite mode offers between waves.
struct ModeInfinityConfigItem {
  std::string index_name;
  InfinityCardType infinity_card_type = {};
  int32_t acquired_quantity = 0;
  InfinityConditionType condition_type = {};
  std::string condition_value = NONE_STR;
  // Only -1 lifts the limit; 0 is a limit like other numbers, so ask isGetLimitUsable() before
  // comparing.
  int32_t max_get_limit = -1;  // none
  std::string infinity_card_item_ref = NONE_STR, infinity_card_skill_ref = NONE_STR;
  std::string name_text = NONE_STR, info_text_01 = NONE_STR, info_text_02 = NONE_STR;
  COLUMNS(index_name, infinity_card_type, acquired_quantity, condition_type, condition_value, max_get_limit,
          infinity_card_item_ref, infinity_card_skill_ref, name_text, info_text_01, info_text_02)

  bool isGetLimitUsable() const { return max_get_limit != -1; }
  // Parses the text on each call, and fits only cards whose condition_value names a stage.
  StagePoint ConditionValueToLocation() const { return StagePoint::Parse(condition_value); }
};

class ModeInfinityConfig : public BaseConfig<ModeInfinityConfigItem> {
 public:
  std::vector<const Item*> GetConfigs(InfinityCardType card_type) const;
  const Item* GetConfig(const std::string& index) const { return byName_(*this, index); }

 private:
  Finder<&Item::index_name> byName_;
};
