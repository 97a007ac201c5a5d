/*
 * Checks the functions that translate one enum into another, into item names or into text for
 * players. Most cases sit at the edges of a mapping: names that look alike but belong apart,
 * members without a counterpart, and text that almost matches. What has no counterpart usually
 * becomes undefined or none, though one conversion throws.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/data/CombatTypeExtensions.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/EffectEnums.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"

TEST(TypeExtensions, StatsKnowTheirGroups) {
  using namespace GroupStatTypeExtension;
  using S = StatType;
  using G = GroupStatType;
  // Names alone don't tell the group: the skill version of the defence stat has one and the unit
  // version doesn't. Numbered variants such as _05 still belong to theirs.
  for (auto [stat, group] : {std::pair(S::stat_skill_max_hp_def_sum_defence_per, G::defence_absolute),
                             {S::stat_unit_max_hp_def_sum_defence_per, G::undefined},
                             {S::stat_basic_skill_cooldown_time, G::undefined},
                             {S::stat_basic_skill_cooldown_time_dec_per, G::skill_cooldown_time},
                             {S::stat_tower_unit_production_cost_dec_per_05, G::production_cost},
                             {S::stat_skill_unit_hp_recovery_per, G::hp_recovery},
                             {S::stat_buff_shop_clear_reward_inc_per_01, G::clear_reward_inc},
                             {S::stat_basic_clear_gold_reward_inc_per, G::undefined},
                             {S::stat_buff_burn_resist_per, G::burn_resist_rate},
                             {S::stat_unit_atk_dmg_inc_per_03, G::attack_power},
                             {S::stat_cheat, G::undefined}})
    EXPECT_EQ(ToGroupStatType(stat), group) << EnumName(stat);

  // The checks return true or false, which add up as 1 or 0 over the whole enum. A new stat in
  // either kind changes these totals, so they have to be updated along with it.
  int increase = 0, decrease = 0;
  for (const EnumMember& member : EnumMembers<S>()) {
    increase += IsFromGroupInc(static_cast<S>(member.value));
    decrease += IsFromGroupDec(static_cast<S>(member.value));
  }
  EXPECT_EQ(increase, 70);
  EXPECT_EQ(decrease, 55);
}

TEST(TypeExtensions, StatsAreWrittenAsPlayersReadThem) {
  using namespace GroupStatTypeExtension;
  // Whole numbers have no decimals. Others get one, even when it is a zero as in "21.0", while a
  // percentage may keep two.
  EXPECT_EQ(FormatStringStat(GroupStatType::crit_rate, 5, {.checkPercentGroup = true}), "5%");
  EXPECT_EQ(FormatStringStat(GroupStatType::crit_rate, 5.25, {.checkPercentGroup = true}), "5.25%");
  EXPECT_EQ(FormatStringStat(GroupStatType::hp_max, 20.46), "20.5");
  EXPECT_EQ(FormatStringStat(GroupStatType::hp_max, 20.96), "21.0");
  EXPECT_EQ(FormatStringStat(GroupStatType::hp_max, 1170519.04), "1170519.0");
  // 1250.25 is exact in binary and so a true tie. It goes up, where rounding half to even would
  // give 1250.2.
  EXPECT_EQ(FormatStringStat(GroupStatType::hp_max, 1250.25), "1250.3");
  // In doubles the product is slightly more than 110. It must count as whole, or the text would be
  // "110.0".
  EXPECT_EQ(FormatStringStat(GroupStatType::hp_max, 100 * 1.1), "110") << "the noise behind it is nobody's business";
  EXPECT_EQ(FormatStringStat(GroupStatType::hp_max, 120, {.customizeUnit = " HP"}), "120 HP");
}

TEST(TypeExtensions, CurrenciesAndTheirItemsFindEachOther) {
  // Currencies run from 0 without gaps, with count behind the last one, so this covers each of
  // them in both directions.
  for (int32_t i = 0; i < static_cast<int32_t>(CurrencyType::count); ++i) {
    auto type = static_cast<CurrencyType>(i);
    EXPECT_EQ(CurrencyTypeExtension::ToCurrencyType(CurrencyTypeExtension::ToItemIndex(type)), type);
  }
  EXPECT_EQ(CurrencyTypeExtension::ToItemIndex(CurrencyType::star_piece_legend), "item_resource_star_promotion_03");
  EXPECT_EQ(CurrencyTypeExtension::ToItemIndex(CurrencyType::count), "");
  // The text has to match exactly; a space at the end is not trimmed.
  EXPECT_EQ(CurrencyTypeExtension::ToCurrencyType("item_resource_gold "), CurrencyType::undefined);
}

TEST(TypeExtensions, NamesThatDifferAreMappedByHand) {
  EXPECT_EQ(ContentIndexExt::ToNotificationType(ContentIndex::endless_mode_open), NotificationType::endless_mode_open);
  EXPECT_EQ(ContentIndexExt::ToNotificationType(ContentIndex::game_review_popup_open), NotificationType::undefined);
  // Part 7 has a member of its own and part 8 does not.
  EXPECT_EQ(ContentIndexExt::ToContentIndexPart(7), ContentIndex::story_mode_open_part_7);
  EXPECT_EQ(ContentIndexExt::ToContentIndexPart(8), ContentIndex::undefined);
  // The enum says endless where the text key says infinite, so the key can't be built from the
  // member's name.
  EXPECT_EQ(PushNotificationTypeExt::GetLocalizeKeyTitle(PushNotificationType::endless_mode_season_end),
            "key_title_notification_infinite_mode_season_end");
  EXPECT_EQ(ResetTypeExtension::ToShopBuyLimitType(ResetType::annual), ShopBuyLimitType::annual);
  EXPECT_EQ(ResetTypeExtension::ToShopBuyLimitType(ResetType::minute), ShopBuyLimitType::none);
  // The fastest speed leads back to normal, which makes the speeds a cycle.
  EXPECT_EQ(SpeedTypeExtension::NextSpeed(GameSpeedType::very_fast), GameSpeedType::normal);
  // The category depends on both effect and team, and not every effect has one.
  EXPECT_EQ(SkillStatusEffectTypeExt::ToCategoryType(SkillStatusEffectType::knockback, TeamType::team),
            VFXCategoryType::undefined);
  EXPECT_EQ(SkillStatusEffectTypeExt::ToCategoryType(SkillStatusEffectType::shield, TeamType::enemy),
            VFXCategoryType::skill_unit_enemy_active_shield);
  EXPECT_TRUE(ElementalTypeExt::IsSuperior(ElementalType::water, ElementalType::fire));
  EXPECT_FALSE(ElementalTypeExt::IsInferior(ElementalType::light, ElementalType::dark));
  // Here an undefined team is an error and gets no fallback.
  EXPECT_THROW(DamageLineExtension::ToDamageLineType(TeamType::undefined), std::exception);
}
