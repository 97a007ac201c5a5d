/*
 * Compares the stats that units and the castle fight with to those the stat controller computes
 * for their screens. Player progress is handed out before the battle is entered: treasures in both
 * tests, for units also boosters, levels and promotions. Then the stats of both sides are matched
 * group by group, with a tolerance relative to the value shown.
 */
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StatController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/battle/TestField.h"

namespace {

void GiveAllTreasures() {
  // Walks the sets, their tiers and the slots of each tier, and rewards one of every item found.
  for (const auto& set : GetConfig<TreasureBuffConfig>())
    for (const auto& tier : set.buffAttributes)
      for (const auto& slot : tier.items) RewardController::Reward(slot.item_ref, 1);
}

}  // namespace

// What the unit's screen promises is what fights: its level, its promotions, all treasures and boosters count in both.
TEST(UnitStats, AreThoseOfItsScreen) {
  TestBattle battle;
  auto& units = GetPlayerModel<UnitModel>();
  GiveAllTreasures();
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop)) {
    auto& booster = GetPlayerModel<BuffModel>().GetBuff(row->index_num);
    // A free use is granted first. The purchase has to succeed, or the comparison would quietly
    // run without this booster.
    booster.freeUseRx = 1;
    EXPECT_TRUE(BuffController::BuyBooster(row->index_num, booster.groupIndexRx.Get()));
  }
  const auto cards = GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard);
  for (const ItemConfigItem* card : cards) {
    // Cards that name no ally unit have nothing to spawn, so both loops leave them out.
    if (card->ally_unit_detail_ref == NONE_STR) continue;
    units.GetUnitGrowth(card->index_num).levelRx = 25;
    units.GetUnitGrowth(card->index_num).AddLevelBreak(10);
    units.GetUnitPromotion(card->index_num).promoLevelRx = 2;
  }
  battle.Enter(101001);
  for (const ItemConfigItem* card : cards) {
    if (card->ally_unit_detail_ref == NONE_STR) continue;
    UnitBase& unit = AllyController::instance->SpawnAlly({.item_index = card->index_name, .pos = {3, 0}});
    // Groups for which the fighting unit has no parameter are passed over. The tolerance is a
    // millionth of the value shown: 0.002 for 2000, and none at all for 0.
    for (const auto& [group, shown] : StatController::GetAllStat(
             *card, TreasureApplyTargetType::unit, {ApplyTargetType::all_ally_unit, ApplyTargetType::all_ally}))
      if (StatParam* fights = unit.stat.GetStatParam(group))
        EXPECT_NEAR(fights->GetFinalValue(), shown.GetFinalValue(), 1e-6 * std::abs(shown.GetFinalValue()))
            << card->index_name << ": " << EnumName(group);
  }
}

TEST(CastleStats, AreThoseOfItsScreen) {
  TestBattle battle;
  GiveAllTreasures();
  battle.Enter(101001);
  int compared = 0;
  for (const EnumMember& member : EnumMembers<GroupStatType>()) {
    const auto group = static_cast<GroupStatType>(member.value);
    const StatParam* fights = battle.game().GetStatTowerAlly().GetStatParam(group);
    // The castle has parameters for some groups only, the others can't be compared.
    if (!fights) continue;
    const double shown = StatController::GetParamTower(group).GetFinalValue();
    EXPECT_NEAR(fights->GetFinalValue(), shown, 1e-6 * std::abs(shown)) << member.name;
    ++compared;
  }
  // Keeps the test from passing when nearly every group was skipped.
  EXPECT_GT(compared, 5);
}
