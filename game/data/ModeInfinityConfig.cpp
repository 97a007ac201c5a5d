/*
 * Gathers the cards of one type by filtering the table.
 */
#include "game/data/ModeInfinityConfig.h"

std::vector<const ModeInfinityConfigItem*> ModeInfinityConfig::GetConfigs(InfinityCardType card_type) const {
  return Where([&](const Item& item) { return item.infinity_card_type == card_type; });
}
