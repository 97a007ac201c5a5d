/*
 * Gives orders to whole sides of a battle and answers questions about units, towers and rewards.
 * Each order and each search asks the controllers for their present list through Allies or
 * Enemies, so those controllers must exist by then; nothing is kept here between calls. The other
 * functions work on what they are given, apart from AnyTowerAlive, which asks TowerController for
 * both castles.
 */
#include "game/spare/BattleRules.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/CombatTypeExtensions.h"

namespace {

std::vector<UnitBase*> Allies() { return AllyController::instance->GetAlliesAsBase(); }
std::vector<UnitBase*> Enemies() { return MonsterController::instance->GetMonstersAsBase(); }

}  // namespace

void BattleRules::IdleAllies() {
  for (UnitBase* ally : Allies()) ally->Idle();
}
void BattleRules::MoveAllies() {
  for (UnitBase* ally : Allies()) ally->Move();
}
void BattleRules::RetreatAllies() {
  for (UnitBase* ally : Allies()) ally->Retreat();
}
void BattleRules::IdleEnemies() {
  for (UnitBase* enemy : Enemies()) enemy->Idle();
}
void BattleRules::MoveEnemies() {
  for (UnitBase* enemy : Enemies()) enemy->Move();
}

Vec2 BattleRules::GetQualityUnitPosition(TeamType teamType) {
  const bool isPlayer = teamType == TeamType::team;
  const std::vector<UnitBase*> own = isPlayer ? Allies() : Enemies(), others = isPlayer ? Enemies() : Allies();
  for (const UnitBase* other : others) {
    // Heights are compared exactly: with opponents at 0.2 and 0.4 and an own unit at 0.2, the
    // result is {0, 0.4}.
    const float height = other->GetCharPosition().y;
    if (std::ranges::none_of(own, [&](const UnitBase* unit) { return unit->GetCharPosition().y == height; }))
      return {0, height};
  }
  constexpr Vec2 RANGE_DOOR_Y_LIMIT{-0.5f, 0.5f};
  // Reached when there are no opponents or each has a unit at its height.
  return {0, Chance().NextFloat(RANGE_DOOR_Y_LIMIT.x, RANGE_DOOR_Y_LIMIT.y)};
}

bool BattleRules::CannotTargetTower(const UnitBase& caster, const UnitSkillConfigItem& cfg) {
  const bool isForEnemies =
      cfg.apply_target == ApplyTargetType::all_enemy || cfg.apply_target == ApplyTargetType::all_enemy_unit;
  // Casters of the other side and skills for other targets get false at once, without a look at
  // the enemies.
  return caster.stat.teamType == TeamType::team && isForEnemies &&
         std::ranges::any_of(
             Enemies(), [](const UnitBase* enemy) { return CharacterTypeExt::IsMonsterType(enemy->stat.charType); });
}

bool BattleRules::AnyTowerAlive() {
  return std::ranges::any_of(std::array{TeamType::team, TeamType::enemy}, [](TeamType team) {
    const TowerBase* tower = TowerController::instance->TowerOf(team);
    // A side without a tower counts as having none alive.
    return tower && tower->isAlive();
  });
}

float BattleRules::GetDurationAnimation(const UnitBase& unit) {
  // A length of 0.8 at a speed of 1.5 gives 1.2.
  return unit.skeleton->skeleton.Length(unit.skeleton->Current()) *
         static_cast<float>(unit.stat.atk_spd.GetFinalValue());
}

float BattleRules::GetDuration(const TowerBase& tower, AnimationType type) {
  return tower.skel->skeleton.Length(EnumName(type));
}

void BattleRules::SetCurrentSkill(UnitSkillBase& skills, const UnitSkillConfigItem& sk) {
  if (UnitSkillBaseData* skill = skills.GetSkill(sk.index_name)) skills.current_skill = skill;
}

OrderedMap<std::string, int> BattleRules::ToDictionaryReward(const CombatRewards& rewards) {
  OrderedMap<std::string, int> amounts;
  // A new key starts at 0, so entries with the same key add up: 50 and 30 of one item give 80.
  for (const CombatRewardImprove& reward : rewards) amounts[reward.key] += reward.value;
  return amounts;
}
