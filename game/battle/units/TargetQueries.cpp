#include "game/battle/units/TargetQueries.h"

#include <algorithm>

#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/BattleField.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CameraController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/meta/SkillController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"

using std::vector;

namespace {

TowerBase* Castle(TeamType team) {
  auto towers = TowerController::instance;
  if (!towers) return nullptr;
  if (team == TeamType::team) return towers->towerAlly.Get();
  return towers->towerEnemy.Get();
}

float CastleX(TeamType team) {
  TowerBase* castle = Castle(team);
  return castle ? castle->GetFootPosition().x : 0;
}

/// Which side a target means, and whether its castle counts too.
struct Targets {
  TeamType units = TeamType::undefined, castle = TeamType::undefined;
};

Targets TargetsOf(ApplyTargetType type) {
  switch (type) {
    case ApplyTargetType::all_ally:
      return {TeamType::team, TeamType::team};
    case ApplyTargetType::all_ally_unit:
      return {TeamType::team};
    case ApplyTargetType::all_enemy:
      return {TeamType::enemy, TeamType::enemy};
    case ApplyTargetType::all_enemy_unit:
      return {TeamType::enemy};
    default:
      return {};
  }
}

/// The castle that is a candidate, or null.
TowerBase* TargetCastle(ApplyTargetType type, bool ignoreNonTarget) {
  TeamType team = TargetsOf(type).castle;
  TowerBase* castle = team == TeamType::undefined ? nullptr : Castle(team);
  if (!castle || !castle->isAlive()) return nullptr;
  bool outOfReach = team == TeamType::enemy && castle->IsImmortal() && ignoreNonTarget;
  return outOfReach ? nullptr : castle;
}

bool IsTarget(const UnitBase& unit) { return unit.isAlive() && unit.stat.charType != CharacterType::non_ally; }

float ReferenceX(float own, const UnitSkillConfigItem& cfg, bool ignoreNonTarget) {
  switch (cfg.range_std_type) {
    case RangeStandardType::ally_tower:
      return CastleX(TeamType::team);
    case RangeStandardType::enemy_tower: {
      TowerBase* castle = Castle(TeamType::enemy);
      bool usable = castle && !(castle->IsImmortal() && ignoreNonTarget);
      return usable ? castle->GetFootPosition().x : own;
    }
    case RangeStandardType::camera:
      return CameraController::instance ? CameraController::instance->Position().x : own;
    case RangeStandardType::map:
      return CastleX(TeamType::enemy) - CastleX(TeamType::team);
    default:
      return own;
  }
}

/// Whoever came first counts as nearer at the same distance, so that battles repeat.
bool IsNearer(const ObjectDistanceData& a, const ObjectDistanceData& b) {
  return a.distance != b.distance ? a.distance < b.distance : a.objectBase->Obj().id < b.objectBase->Obj().id;
}

/// The castle and the side's units, the nearest first.
vector<ObjectDistanceData> Candidates(float x, ApplyTargetType type, bool ignoreNonTarget) {
  vector<ObjectDistanceData> found;
  if (TowerBase* castle = TargetCastle(type, ignoreNonTarget))
    found.push_back({castle, std::abs(castle->GetFootPosition().x - x)});
  for (auto& [at, unit] : BattleSide::Of(TargetsOf(type).units).Units())
    if (IsTarget(*unit)) found.push_back({unit, std::abs(unit->GetCharPosition().x - x)});
  std::sort(found.begin(), found.end(), IsNearer);
  return found;
}

}  // namespace

// ---- Skills of units

vector<ObjectDistanceData> UnitController::GetNearestEnemy(Vec2 targetPos, const UnitSkillConfigItem& cfg,
                                                           bool ignoreNonTarget) {
  return Candidates(ReferenceX(targetPos.x, cfg, ignoreNonTarget), cfg.apply_target, ignoreNonTarget);
}

vector<ObjectDistanceData> UnitController::GetNearestEnemy(const UnitBase& unit, const UnitSkillConfigItem& cfg,
                                                           bool ignoreNonTarget) {
  return GetNearestEnemy(unit.GetCharPosition(), cfg, ignoreNonTarget);
}

vector<ObjectAttackData> UnitController::GetEnemiesCanHit(const UnitSkillConfigItem& cfg,
                                                          vector<ObjectDistanceData>& enemiesNear, float range) {
  vector<CharacterType> preferred = PriorityAttackTypeExt::ToCharTypes(cfg.priorityAttackType);
  auto isPreferred = [&](const ObjectDistanceData& one) {
    return std::find(preferred.begin(), preferred.end(), one.objectBase->GetStatBase().charType) != preferred.end();
  };
  std::erase_if(enemiesNear, [&](auto& one) { return one.distance > range; });
  std::sort(enemiesNear.begin(), enemiesNear.end(), [&](auto& a, auto& b) {
    bool first = isPreferred(a);
    return first != isPreferred(b) ? first : IsNearer(a, b);
  });
  vector<ObjectAttackData> hit;
  for (const ObjectDistanceData& one : enemiesNear) {
    if (static_cast<int>(hit.size()) >= cfg.apply_num) break;
    hit.push_back({one.objectBase, one.distance});
  }
  return hit;
}

bool UnitController::HasEnemy(const UnitSkillConfigItem& cfg, bool ignoreNonTarget) {
  if (TargetCastle(cfg.apply_target, ignoreNonTarget)) return true;
  return BattleSide::Of(TargetsOf(cfg.apply_target).units).FindFrom(0, [](UnitBase& unit, float) {
    return IsTarget(unit);
  });
}

bool UnitController::CanHitAny(Vec2 from, const UnitSkillConfigItem& cfg, bool ignoreNonTarget) {
  if (cfg.apply_num < 1) return false;
  float x = ReferenceX(from.x, cfg, ignoreNonTarget);
  TowerBase* castle = TargetCastle(cfg.apply_target, ignoreNonTarget);
  if (castle && std::abs(castle->GetFootPosition().x - x) <= cfg.range_distance) return true;
  bool hit = false;
  BattleSide::Of(TargetsOf(cfg.apply_target).units).FindFrom(x, [&](UnitBase& unit, float distance) {
    hit = distance <= cfg.range_distance && IsTarget(unit);
    return hit || distance > cfg.range_distance;
  });
  return hit;
}

Vec2 UnitController::GetEnemyNearestPosition(const UnitBase& unit, const UnitSkillConfigItem& cfg,
                                             bool ignoreNonTarget) {
  float x = ReferenceX(unit.GetCharPosition().x, cfg, ignoreNonTarget);
  const BattleSide& side = BattleSide::Of(TargetsOf(cfg.apply_target).units);
  UnitBase* nearest = side.FindFrom(x, [](UnitBase& one, float) { return IsTarget(one); });
  TowerBase* castle = TargetCastle(cfg.apply_target, ignoreNonTarget);
  if (!castle) return (nearest ? *nearest : unit).GetPositionCharacter(CharacterPartType::foot);
  if (!nearest) return castle->GetFootPosition();
  // Our units turn to the monsters first, even when the castle is nearer.
  bool monstersFirst = unit.stat.teamType == TeamType::team && side.PlainMonsters() > 0;
  bool castleNearer = std::abs(castle->GetFootPosition().x - x) <= std::abs(nearest->GetCharPosition().x - x);
  if (castleNearer && !monstersFirst) return castle->GetFootPosition();
  return nearest->GetPositionCharacter(CharacterPartType::foot);
}

bool UnitController::ShouldMoveNearTower(const UnitBase& unit, const UnitSkillConfigItem& cfg) {
  auto towers = TowerController::instance;
  if (!towers || !towers->AnyTowerAlive() || !TargetCastle(cfg.apply_target, false)) return false;
  bool bothStand =
      towers->towerAlly && towers->towerAlly->isAlive() && towers->towerEnemy && towers->towerEnemy->isAlive();
  return bothStand && !CanHitAny(unit.GetCharPosition(), cfg, false);
}

bool UnitController::CannotTargetTower(const UnitBase& caster, const UnitSkillConfigItem& cfg) {
  using enum ApplyTargetType;
  bool atEnemies =
      cfg.apply_target == all_enemy_unit || cfg.apply_target == all_enemy || cfg.apply_target == all_enemy_boss_unit;
  if (caster.stat.teamType != TeamType::team || !atEnemies) return false;
  return BattleSide::Of(TargetsOf(cfg.apply_target).units).FindFrom(0, [](UnitBase& unit, float) {
    return unit.isAlive() && CharacterTypeExt::IsMonsterType(unit.stat.charType);
  });
}

Vec2 UnitController::GetPositionFromStandardType(const UnitSkillConfigItem& cfg, const UnitBase& caster) {
  auto foot = [](TeamType team) { return Castle(team) ? Castle(team)->GetFootPosition() : Vec2{}; };
  switch (cfg.range_std_type) {
    case RangeStandardType::ally_tower:
      return foot(TeamType::team);
    case RangeStandardType::enemy_tower:
      return foot(TeamType::enemy);
    case RangeStandardType::camera:
      return CameraController::instance ? CameraController::instance->Position() : Vec2{};
    case RangeStandardType::map:
      return foot(TeamType::enemy) - foot(TeamType::team);
    case RangeStandardType::use_unit:
      return caster.GetCharPosition();
    default:
      return {};
  }
}

void UnitController::GetDistancePos(RangeDirectionType direction, float& a_pos, float& b_pos,
                                    float finalRangeDistance) {
  if (direction == RangeDirectionType::left || direction == RangeDirectionType::center) a_pos -= finalRangeDistance;
  if (direction == RangeDirectionType::right || direction == RangeDirectionType::center) b_pos += finalRangeDistance;
}

// ---- Status effects

vector<ObjectDistanceData> UnitController::GetNearestBuffUnits(UnitBase& unit, const StatusEffect::Attribute& att,
                                                               bool ignoreNonTarget) {
  if (att.buff_range_std_type == BuffRangeStandardType::none) return {};
  if (att.buff_apply_target == ApplyTargetType::use_unit) return {{&unit, 0}};
  return Candidates(unit.GetCharPosition().x, att.buff_apply_target, ignoreNonTarget);
}

namespace {

vector<ObjectDistanceData> TargetsOfEffect(const UnitController::StatusEffect::Attribute& att, UnitBase& caster) {
  float range =
      att.buff_condition_type == ConditionType::use_unit_range ? att.buff_condition_value : att.buff_range_distance;
  vector<ObjectDistanceData> found = UnitController::GetNearestBuffUnits(caster, att, true);
  found.resize(std::min(found.size(), static_cast<size_t>(std::max(0, att.buff_apply_num))));
  std::erase_if(found, [&](auto& one) { return one.distance >= range; });
  return found;
}

}  // namespace

vector<ObjectDistanceData> UnitController::GetTargetsBuff(const StatusEffect& seCfg, UnitBase& casterBase) {
  vector<ObjectDistanceData> all;
  for (const StatusEffect::Attribute& att : seCfg.attributes) {
    vector<ObjectDistanceData> found = TargetsOfEffect(att, casterBase);
    all.insert(all.end(), found.begin(), found.end());
  }
  return all;
}

void UnitController::ManualBuff(const StatusEffect& seCfg, UnitBase& casterBase, bool canAttack, bool firstCaster) {
  for (const StatusEffect::Attribute& att : seCfg.attributes) {
    if (att.buff_condition_type == ConditionType::use_unit_attack && !canAttack) return;
    vector<ObjectDistanceData> targets = TargetsOfEffect(att, casterBase);
    if (!targets.empty() && CombatBuffController::instance)
      CombatBuffController::instance->Buff(casterBase.sk->level, att, casterBase, targets, firstCaster);
  }
}

bool UnitController::CanUseSkill(const UnitBase& ally) {
  const auto* group = GetConfig<ItemSkillGroupConfig>().GetConfig(ally.itemCfg->index_name);
  const std::string& skill = group ? group->GetUnitActiveSkill() : NONE_STR;
  return skill != NONE_STR && SkillController::IsSkillUnitUnlocked(skill, ally.lv);
}

int UnitController::GetUnitLevel(const std::string& index_name) {
  const ItemConfigItem* item = GetConfig<ItemConfig>().GetConfig(index_name);
  return item ? GetPlayerModel<UnitModel>().GetUnitGrowth(item->index_num).Level() : 0;
}

// ---- Skills of castles

vector<ObjectDistanceData> SkillController::EnemyInRange(const BattleSkillLevelConfigItem& cfg, float fromX,
                                                         float customSkRange) {
  TeamType side = cfg.apply_target == ApplyTargetType::all_ally_unit    ? TeamType::team
                  : cfg.apply_target == ApplyTargetType::all_enemy_unit ? TeamType::enemy
                                                                        : TeamType::undefined;
  float range = customSkRange == -1 ? static_cast<float>(cfg.range_distance) : customSkRange;
  float from = fromX, to = fromX;
  UnitController::GetDistancePos(cfg.range_direction_type, from, to, range);
  vector<ObjectDistanceData> found;
  for (auto& [at, unit] : BattleSide::Of(side).Units()) {
    float x = unit->GetCharPosition().x;
    if (unit->isAlive() && x >= from && x <= to) found.push_back({unit, std::abs(x - fromX)});
  }
  return found;
}
