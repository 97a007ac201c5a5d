/*
 * Holds enum members to fixed integers and to the text EnumName gives them, then reads text back
 * with EnumFromName. One table sets each actual value and name beside the expected ones, and one
 * loop compares them.
 */
#include <gtest/gtest.h>

#include "game/data/EffectEnums.h"
#include "game/data/Enums.h"
#include "game/data/StatEnums.h"

TEST(Enums, NumbersAndNamesFitWhatSavesAndAddressesHold) {
  struct {
    int value;
    std::string name, expected;
    int number;
  } cases[] = {
      {int(StatType::stat_cheat), EnumName(StatType::stat_cheat), "stat_cheat", -2},
      {int(StatType::stat_unit_max_hp_def_sum_defence_per), "", "", 250},
      {int(ContentType::mode_endless), EnumName(ContentType::mode_endless), "mode_endless", 28},
      {int(PartType::mode_endless), EnumName(PartType::mode_endless), "mode_endless", 32},
      {int(ServerAPIResponseStatus::banned_user), EnumName(ServerAPIResponseStatus::banned_user), "banned_user", -11},
      {int(VFXType::tower_range_spawn_cannon), "", "", 5008},
      {int(Language::Hindi), EnumName(Language::Hindi), "Hindi", 42},
      // Two names share this number: the first enters text keys.
      {int(FilterType::count), EnumName(FilterType::count), "available", 15},
  };
  // Rows with two empty names check the number alone.
  for (const auto& c : cases) {
    EXPECT_EQ(c.value, c.number);
    EXPECT_EQ(c.name, c.expected);
  }
  // The second name of a shared number is still understood when read.
  EXPECT_EQ(EnumFromName<FilterType>("count"), FilterType::available);
  // The member is fire, so a capital letter is enough to find nothing.
  EXPECT_EQ(EnumFromName<ElementalType>("Fire"), std::nullopt);
}
