/*
 * Works out what a battle pays, grants it through RewardController and returns a list of what was
 * granted. Kills are paid as they happen, by the stage's own rows, while stage, chapter and part
 * rewards each go through their table when they are called. The castle's looting raises food, the
 * player's stage bonus raises some of the rewards, and chance decides on the rows that have to
 * roll.
 */
#include "engine/base/Random.h"
#include "game/base/StaticUtilsMath.h"
#include "game/base/StringHelper.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Formula.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/StageConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/MissionController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/UserController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TreasureModel.h"

namespace {

// A rate of 30 pays for draws from 0 to 29; a rate of 0 never pays.
bool Rolls(int reward_rate) { return Chance().NextInt(0, 100) < reward_rate; }

double WithStageBonus(double value) {
  // Rounds last, after the bonus and after any looting that the caller has applied.
  return StringHelper::RoundWithoutTruncate(UserController::GetFinalStageRewardValue(value), false);
}

bool IsCollectedTreasure(const std::string& item_ref) {
  const auto& item = GetRow<ItemConfig>(item_ref);
  // Anything but a treasure may be paid again and again. A row whose treasure is already collected
  // is skipped by those who ask, with nothing in its place.
  return item.item_type == ItemType::treasure_item && GetPlayerModel<TreasureModel>().IsCollected(item.index_num);
}

/// Whether a row that pays for kills counts this one.
bool CountsKill(RewardConditionType condition, CharacterType character, UnitType size) {
  // These two go by the character type alone, whatever the size. Any other condition has to stand
  // for a size; one that gives undefined counts no kill.
  if (condition == RewardConditionType::monster_kill) return character == CharacterType::monster;
  if (condition == RewardConditionType::boss_kill) return character == CharacterType::boss;
  UnitType wanted = RewardConditionTypeExt::ToUnitType(condition);
  return wanted != UnitType::undefined && wanted == size;
}

/// Grants what a table's row promises, and lists it.
template <class Row>
void Grant(CombatRewards& rewards, const Row& row, double amount, int index, int location, RewardLocationType type) {
  // The player is granted the exact amount, while the list carries it as a whole number.
  RewardController::Reward(row.reward_item_ref, amount);
  rewards.push_back({.key = row.reward_item_ref,
                     .value = StaticUtils::ToWhole<int>(amount),
                     .locationType = type,
                     .rewardRate = row.reward_rate,
                     .partType = GameController::partType(),
                     .location = location,
                     .condition = row.reward_condition_type,
                     .condition_value = row.reward_condition_value,
                     .indexReward = index});
}

}  // namespace

double GameController::ApplyLootingBonus(const std::string& item_ref, double value) const {
  // Only food is looted; every other item keeps its value.
  if (CurrencyTypeExtension::ToCurrencyType(item_ref) != CurrencyType::food) return value;
  return Formula::GetFinalStatPlusPercentWithBase(GetStatTowerAlly().food_unit_looting.GetFinalValue(), value);
}

OrderedMap<std::string, double> GameController::OnMonsterKillReward(Enemy& enemy) {
  const CharacterType character = enemy.stat.charType;
  MissionController::UpdateProgress(MissionType::kill_monster, 1, false);
  if (CharacterTypeExt::IsBossType(character)) MissionController::UpdateProgress(MissionType::kill_boss, 1, false);
  MercenaryController::instance->UpdateProgress(MercenaryConditionType::kill_monster, 1);
  UpdateProgressAchievement(StageAchieveConditionType::stage_mon_kill_count, 1);
  if (character == CharacterType::boss) UpdateProgressAchievement(StageAchieveConditionType::stage_boss_kill_count, 1);

  const ItemConfigItem& item = *enemy.itemCfg;
  const UnitType size = GetRow<UnitEnemyConfig>(item.enemy_unit_detail_ref).unit_type;
  ++cacheMonsterCount[item.index_num];

  // All rows count a kind's kills together.
  OrderedMap<std::string, double> paid;
  int& kills = killsToReward_[item.index_num];
  for (const auto* row : stageCfg().GetValidRewards()) {
    // The roll comes first, and a kill that fails it isn't counted for this row. A row with rate
    // 50 and value 3 thus needs three kills with a lucky roll, about six in all.
    if (!Rolls(row->reward_rate) || !CountsKill(row->reward_condition_type, character, size)) continue;
    // With a single row of value 3, the first two counted kills pay nothing; the third pays and
    // sets the count back to 0.
    if (++kills != row->reward_condition_value) continue;
    kills = 0;
    double amount = WithStageBonus(ApplyLootingBonus(row->reward_item_ref, row->reward_item_value));
    RewardController::Reward(row->reward_item_ref, amount);
    paid[row->reward_item_ref] += amount;
  }
  // Saved once for the kill, after all rows, and not when nothing was paid.
  if (!paid.empty()) RewardController::Save();
  return paid;
}

CombatRewards GameController::OnStageReward(int location, bool first_clear) {
  std::vector<RewardConditionType> earned{RewardConditionType::stage_clear};
  if (first_clear) earned.insert(earned.begin(), RewardConditionType::first_clear);
  CombatRewards rewards;
  int index = -1;
  for (const auto* row : stageCfg().GetRewards(earned)) {
    // Counts skipped rows too, so the number stays the row's place in the list: after a collected
    // treasure at 0 the next row is still 1.
    ++index;
    if (IsCollectedTreasure(row->reward_item_ref)) continue;
    double amount = WithStageBonus(ApplyLootingBonus(row->reward_item_ref, row->reward_item_value));
    Grant(rewards, *row, amount, index, location, RewardLocationType::stage_reward);
  }
  return rewards;
}

void GameController::AddChapterRewards(CombatRewards& rewards, int location, bool isFirstClear,
                                       RewardLocationType type) {
  // In the second helping after an advert, rows for first_clear and reward_num pay nothing.
  const bool again = RewardLocationTypeExt::IsAdReward(type);
  auto earns = [&](const StageController::RewardStage& reward) {
    const auto& row = *reward.rewardAtt;
    switch (row.reward_condition_type) {
      case RewardConditionType::first_clear:
        return isFirstClear && !again;
      case RewardConditionType::reward_num:
        return !again && !StageController::IsStageSpecialRewardClaimed(partType(), location, reward.index);
      case RewardConditionType::stage_clear:
        return true;
      case RewardConditionType::stage_star_collected_stack:
        // Has to match exactly: a row for 3 stars pays at a total of 3, not at 2 or 4.
        return StageController::GetTotalStarCollectedInStage(partType(), location) == row.reward_condition_value;
      default:
        return false;
    }
  };
  for (const auto& reward : StageController::GetBattleRewards(partType(), location)) {
    const auto& row = *reward.rewardAtt;
    // A row that fails its roll isn't claimed either, so a reward_num row stays open for a later
    // win.
    if (!earns(reward) || !Rolls(row.reward_rate) || IsCollectedTreasure(row.reward_item_ref)) continue;
    // Special rewards get the looting bonus and no rounding here; the others get the stage bonus
    // and no looting.
    double amount = RewardConditionTypeExt::IsSpecialReward(row.reward_condition_type)
                        ? ApplyLootingBonus(row.reward_item_ref, row.reward_item_value)
                        : WithStageBonus(row.reward_item_value);
    Grant(rewards, row, amount, reward.index, location, type);
    StageController::ClaimStageSpecialReward(partType(), location, reward);
  }
}

CombatRewards GameController::OnChapterReward(int location, int /*nextLocation*/, bool isFirstClear) {
  CombatRewards rewards;
  AddChapterRewards(rewards, location, isFirstClear, RewardLocationType::chapter_reward);
  return rewards;
}

CombatRewards GameController::OnPartReward(int location, int nextLocation, bool isFirstClear) {
  CombatRewards rewards;
  // Pays only for a first clear that leads out of a part: the next location has to lie in another
  // one.
  if (!isFirstClear || StageUtils::GetPart(location) == StageUtils::GetPart(nextLocation)) return rewards;
  int index = -1;
  for (const auto& row : StageController::GetPartAttribute(partType(), location)->rewards) {
    ++index;
    if (row.reward_condition_type != RewardConditionType::first_clear || !Rolls(row.reward_rate)) continue;
    // The looting bonus applies here, the stage bonus doesn't.
    Grant(rewards, row, ApplyLootingBonus(row.reward_item_ref, row.reward_item_value), index, location,
          RewardLocationType::part_reward);
  }
  return rewards;
}
