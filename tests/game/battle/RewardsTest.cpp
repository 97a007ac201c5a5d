/*
 * Checks what a battle pays and which stars it earns, with configuration rows that the tests write
 * themselves. The fixture empties the rows of one stage, a test fills in the few it needs and then
 * wins, kills monsters or reports progress. Pay is mostly measured as the difference in the
 * player's gold, and the amounts are chosen so that the sum shows which rows paid. The last tests
 * measure time limits, which run in battle time and stop at the win.
 */
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/MonsterController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageConfig.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/TreasureModel.h"
#include "tests/game/battle/TestBattle.h"

using Condition = StageAchieveConditionType;
using Reward = RewardConditionType;

namespace {

/// Battles in the first stage, whose rows each test writes for itself.
class RewardsTest : public testing::Test {
 protected:
  RewardsTest() {
    entry.rewards = {};
    entry.stageAchieves = {};
    // Asking for 9 stars keeps the bonus out of the sums below.
    entry.stageAchievesBonus.achieve_additional_reward_star_count = 9;
    stage.rewards = {};
  }

  static constexpr int location = 101001;
  static constexpr const char* gold = "item_resource_gold";
  // The configuration hands out const rows. Writing through the cast changes the shared row
  // itself, which is why the battle sees it.
  template <class Row>
  static Row& Writable(const Row* row) {
    return const_cast<Row&>(*row);
  }

  /// What a win in an instant brings.
  int64_t Win() {
    // The gold is read after entering, so only what the win brings is counted.
    battle.Enter(location);
    int64_t before = Gold();
    battle.HitTower(TeamType::enemy);
    return Gold() - before;
  }
  static int64_t Gold() { return GetPlayerModel<CurrencyModel>().Get(CurrencyType::gold); }

  // Members are built in this order, so the battle stands before the rows are looked up.
  TestBattle battle;
  StageController::StageEntry& entry = Writable(StageController::GetChapterAttribute(PartType::mode_story, location));
  StageConfigItem& stage = Writable(StageController::GetStage(PartType::mode_story, location));
};

}  // namespace

// Each amount has a digit of its own.
TEST_F(RewardsTest, AWinPaysWhatItsRowsPromise) {
  // The 100 is the chance: a row with 100 pays for sure, one with 0 never.
  auto row = [](Reward condition, int value, int amount) {
    return StageChapterConfigItem::RewardAttribute{condition, value, gold, amount, 100};
  };
  entry.rewards[0] = row(Reward::first_clear, 0, 1);
  entry.rewards[1] = {Reward::stage_clear, 0, gold, 100'000'000, 0};  // never
  entry.rewards[2] = row(Reward::reward_num, 0, 10);
  entry.rewards[3] = row(Reward::stage_clear, 0, 100);                         // again as a second helping
  entry.rewards[4] = row(Reward::stage_star_collected_stack, 1, 1000);         // and this one
  entry.rewards[5] = row(Reward::stage_star_collected_stack, 3, 100'000'000);  // no
  entry.stageAchieves[1] = {Condition::stage_clear_stage, 0, gold, 10'000};
  entry.stageAchieves[2] = {Condition::stage_mon_kill_count, 5, gold, 100'000'000};  // nobody was killed
  stage.rewards[0] = {Reward::first_clear, 0, gold, 100'000, 100};
  stage.rewards[1] = {Reward::stage_clear, 0, gold, 1'000'000, 100};  // and this one
  // 1 + 10 + 2 * 100 + 2 * 1000 + 10'000 + 100'000 + 2 * 1'000'000: the rows for a clear and for
  // the collected star pay twice. The second win brings just these doubled parts.
  EXPECT_EQ(Win(), 2'112'211);
  EXPECT_EQ(Win(), 2'002'200) << "what is given once was given";
}

TEST_F(RewardsTest, TheLastStageOfAPartPaysThePartsReward) {
  auto tickets = [] { return GetPlayerModel<CurrencyModel>().Get(CurrencyType::unitcard_select_ticket_legend); };
  constexpr int last = 105010;
  StageController::SetLocation(PartType::mode_story, last);
  // These are totals, not gains, so the second 1 means that the second win added nothing.
  for (int64_t expected : {1, 1}) {
    battle.Enter(last);
    battle.HitTower(TeamType::enemy);
    EXPECT_EQ(tickets(), expected) << "once";
  }
}

TEST_F(RewardsTest, ATreasureIsFoundOnce) {
  const auto* treasure = GetConfig<ItemConfig>().GetConfigs(ItemType::treasure_item).at(0);
  stage.rewards[0] = {Reward::stage_clear, 0, treasure->index_name, 1, 100};
  stage.rewards[1] = {Reward::stage_clear, 0, gold, 7, 100};
  // 7 and again 7 as the second helping; finding the treasure once more adds no gold.
  EXPECT_EQ(Win(), 14);
  EXPECT_EQ(Win(), 14);
  EXPECT_EQ(GetPlayerModel<TreasureModel>().listItemTreasure.size(), 1);
}

TEST_F(RewardsTest, EveryThirdMonsterPaysFoodAndMore) {
  stage.rewards[0] = {Reward::monster_kill, 3, gold, 10, 100};
  stage.rewards[1] = {Reward::boss_kill, 1, gold, 1000, 100};
  stage.rewards[2] = {Reward::monster_kill, 1, gold, 1'000'000, 0};  // never
  battle.Enter(location);
  battle.Melee(7);
  const int64_t before = Gold();
  // The third and the sixth of the 7 pay 10 each, and the seventh is left over. None of them
  // counts as a boss, so the 1000 stay out.
  for (UnitBase* enemy : MonsterController::instance->GetMonstersAsBase()) {
    enemy->stat.TakeDamage(1e9);
    battle.game().OnMonsterKillReward(static_cast<Enemy&>(*enemy));
  }
  EXPECT_EQ(Gold() - before, 20);
}

TEST_F(RewardsTest, StarsAskForMoreOrForLess) {
  struct Case {
    Condition condition;
    bool at2, at3, at4;  // when 3 are asked for
  };
  // Exactly 3 passes both for less and for more. stage_battle_use_count behaves as an upper limit,
  // stage_clear_reward_rate passes at each of these counts and stage_clear_wave at none.
  const Case cases[] = {{Condition::stage_use_food_less, true, true, false},
                        {Condition::stage_use_food_higher, false, true, true},
                        {Condition::stage_product_unit_less, true, true, false},
                        {Condition::stage_product_unit_higher, false, true, true},
                        {Condition::stage_mon_kill_count, false, true, true},
                        {Condition::stage_boss_kill_count, false, true, true},
                        {Condition::stage_battle_use_count, true, true, false},
                        {Condition::elixir_skill_upgrade, false, true, true},
                        {Condition::stage_clear_reward_rate, true, true, true},
                        {Condition::stage_clear_wave, false, false, false}};
  for (const Case& each : cases) {
    entry.stageAchieves[1] = {each.condition, 3};
    battle.Enter(location);
    auto& game = battle.game();
    auto passesWith = [&](int more) {
      game.UpdateProgressAchievement(each.condition, more);
      return game.IsAchievementPass(1);
    };
    // Progress adds up to 2, then 3, then 4, so the order of these lines matters.
    EXPECT_EQ(passesWith(2), each.at2) << EnumName(each.condition);
    EXPECT_EQ(passesWith(1), each.at3) << EnumName(each.condition);
    EXPECT_EQ(passesWith(1), each.at4) << EnumName(each.condition);
  }
}

TEST_F(RewardsTest, ATimeLimitCountsBattleTime) {
  entry.stageAchieves[0] = {Condition::stage_time_limit, 30};
  battle.Enter(location);
  auto& game = battle.game();
  game.SetGameSpeed(GameSpeedType::very_fast);
  // At this speed 9.5 seconds stay within the 30 and 10.5 go beyond, so the battle runs about
  // three times as fast. The 5 seconds of the pause would break the limit if they counted.
  battle.RunSeconds(9.5);
  Subscriptions popup;
  game.Pause(popup);
  battle.RunSeconds(5);
  popup.Clear();
  EXPECT_TRUE(game.IsAchievementPass(0));
  battle.RunSeconds(1);
  EXPECT_FALSE(game.IsAchievementPass(0));
}

// The stars are counted again on the result's screen, and nobody knows how long the castle takes to fall.
TEST_F(RewardsTest, AWinStopsTheTimeLimitButNotTheClock) {
  entry.stageAchieves[0] = {Condition::stage_time_limit, 2};
  battle.Enter(location);
  battle.RunSeconds(1);
  battle.HitTower(TeamType::enemy);
  battle.RunSeconds(1.5);
  // Won after 1 second of the 2 allowed; the clock has gone on to about 2.5.
  EXPECT_GT(battle.game().timeStart, 2);
  EXPECT_TRUE(battle.game().IsAchievementPass(0));
}
