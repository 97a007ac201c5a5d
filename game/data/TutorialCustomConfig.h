/*
 * Holds the rows that describe a tutorial's battle, found by index_id. The place is kept as text
 * and parsed into a StagePoint at each call, and the deck has a fixed number of slots, whether
 * they are used or not.
 */
#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/GuideEnums.h"
#include "game/data/StagePoint.h"

/// A battle that a tutorial sets up.
struct TutorialCustomConfigItem {
  static constexpr int TOTAL_DECK_COUNT = 10;

  struct DeckAttribute {
    // A slot left as it is keeps NONE_STR, so a search of the decks for NONE_STR gives the first
    // such slot.
    std::string deck_unit_id = NONE_STR;
    int32_t deck_unit_lv = 0;
    COLUMNS(deck_unit_id, deck_unit_lv)
  };

  std::string index_id;
  TutorialType tutorialType = {};
  std::string location = "0,0,0";
  int32_t start_elixir_amount = 0;
  int32_t boss_appear_knockback_distance = 0;
  std::string tower_item_ref = NONE_STR;
  int32_t tower_level = 1;
  std::array<DeckAttribute, TOTAL_DECK_COUNT> decks;
  COLUMNS(index_id, tutorialType, location, start_elixir_amount, boss_appear_knockback_distance, tower_item_ref,
          tower_level, decks)

  const DeckAttribute* GetAttribute(const std::string& item_ref) const;
  StagePoint location_integer() const { return StagePoint::Parse(location); }
};

class TutorialCustomConfig : public BaseConfig<TutorialCustomConfigItem> {
 public:
  const Item* GetConfig(const std::string& index) const { return byId_(*this, index); }

 private:
  Finder<&Item::index_id> byId_;
};
