/*
 * Checks the text keys that LocalizedHelper makes from enum members, and those it looks up in the
 * shop table. The first test compares a list of built keys with what they should be and sets up no
 * tables. The second puts two rows into a TestTables and searches them by purchase price.
 */
#include <gtest/gtest.h>

#include "game/app/LocalizedHelper.h"
#include "game/data/GuideEnums.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "tests/game/TestTables.h"

using namespace LocalizedHelper;

TEST(LocalizedHelper, BuildsKeysFromNames) {
  // Many of these keys aren't simply a prefix and the member's name. Gold is named for a resource
  // but not for a unit piece, light becomes normal, and a requirement by count has no key at all.
  // A number without a member, such as 42, comes back as its digits.
  const std::pair<std::string, std::string> cases[] = {
      {GetKeyNotEnoughResource(ItemType::resource, CurrencyType::gold), "uitext_not_enough_resource_gold"},
      {GetKeyNotEnoughResource(ItemType::unitpiece, CurrencyType::gold), "uitext_not_enough_unitpiece"},
      {GetKeyTitlePartMode(PartType::mode_story, 2), "name_text_part_mode_story_2"},
      {GetKeyGrowthPassRequirementType(GrowthPassRequirementType::count), ""},
      {GetKeyElementalEndlessMode(ElementalType::light), "uitext_endless_mode_elemental_normal"},
      {GetKeyDescriptionEndlessMode(ElementalType::fire), "uitext_endless_mode_elemental_select_fire_info"},
      {GetKeyFilterType(static_cast<FilterType>(15)), "uitext_filter_type_available"},
      {GetKeyTreasureRequired(RankType::rare), "name_text_rare_required_treasure"},
      {GetKeyDifficultyMode(3), "uitext_common_hard"},
      {GetShopTag(ShopTagType::shop_event), "uitext_shop_sale_common"},
      {GetKeySubTabGameTip(GameTipSubTabType::main), "main"},
      {GetKeySubTabGameTip(GameTipSubTabType::unit_stat), "uitext_game_tip_unit_tab_04"},
      {GetKeySubTabGameTip(GameTipSubTabType::tower_upgrade), "uitext_game_tip_tower_tab_01"},
      {GetKeySubTabGameTip(GameTipSubTabType::endless_monster_boss), "uitext_game_tip_endless_mode_tab_03"},
      {GetKeySubTabGameTip(static_cast<GameTipSubTabType>(42)), "42"},
  };
  // A mismatch doesn't end the loop, so one run reports every wrong key.
  for (auto& [built, expected] : cases) EXPECT_EQ(built, expected);
}

TEST(LocalizedHelper, NamesSubscriptionsAlone) {
  TestTables tables;
  tables.Add(ShopConfigItem{.product_type = ProductType::subscription, .purchase_price = "monthly", .name_text = "n"});
  // This row has no product type set, so its name must not be found although the price matches.
  tables.Add(ShopConfigItem{.purchase_price = "chest", .name_text = "c"});
  EXPECT_EQ(GetKeyNameSubscriptionPayment("monthly"), "n");
  EXPECT_EQ(GetKeyNameSubscriptionPayment("chest"), "");
  // A price that no row has gives an empty key and doesn't throw.
  EXPECT_EQ(GetKeyDesSubscriptionPayment("gone"), "");
}
