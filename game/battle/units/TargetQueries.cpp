/*
 * Finds whom a skill, a status effect or a castle's skill reaches, and where a unit should walk.
 * For unit skills and most status effects, Candidates picks the side and castle that the target
 * kind names and visits them in order of distance, while the caller's callback decides whom to
 * take and when to stop. Unit skills measure from the reference point of their config, status
 * effects from the caster. Castle skills go over the units of a side directly, within an interval
 * on the x axis. The results hold plain pointers to objects on the field, so they are for use at
 * once.
 */
#include "game/battle/units/TargetQueries.h"

#include <algorithm>
#include <limits>

#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/BattleField.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CameraController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/meta/SkillController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"

using std::vector;

namespace {

constexpr float anywhere = std::numeric_limits<float>::max();

TowerBase* Castle(TeamType team) { return TowerController::instance->TowerOf(team); }

// The zero vector when that side has no castle.
Vec2 CastleFoot(TeamType team) {
  TowerBase* castle = Castle(team);
  return castle ? castle->GetFootPosition() : Vec2{};
}

/// Those for whom a skill is meant, seen from a place.
class Candidates {
 public:
  Candidates(float x, ApplyTargetType type, bool ignoreNonTarget)
      : x_(x), side_(&BattleSide::Of(UnitsOf(type))), castle_(Castle(CastleOf(type))) {
    // From here on a castle that isn't null may be aimed at: a dead one is dropped in any case, an
    // immortal one only when the caller ignores what can't be targeted.
    if (castle_ && (!castle_->isAlive() || (ignoreNonTarget && castle_->IsImmortal()))) castle_ = nullptr;
    // Distances count along x alone.
    if (castle_) castleDistance_ = std::abs(castle_->GetFootPosition().x - x);
  }

  TowerBase* GetCastle() const { return castle_; }
  const BattleSide& Side() const { return *side_; }

  /// Calls f(object, distance) for those no further than `range`, from the nearest on, until it answers true.
  template <class F>
  void Visit(float range, F f) const {
    // Weaves the castle into the row of units, which the side must give from the nearest on. With
    // units at distances 2 and 9 and the castle at 5, f sees 2, the castle, then 9. At equal
    // distance the castle comes first.
    bool castleLeft = castle_ && castleDistance_ <= range, enough = false;
    side_->Visit(x_, range, [&](UnitBase& unit, float distance) {
      // Answering false goes on to the next unit. A castle that is due waits for the next unit
      // that counts, or for the end.
      if (!unit.isAlive() || unit.stat.charType == CharacterType::non_ally) return false;
      if (castleLeft && castleDistance_ <= distance) {
        castleLeft = false;
        enough = f(*castle_, castleDistance_);
      }
      // When the castle was already enough, f must not be called for the unit too.
      enough = enough || f(unit, distance);
      return enough;
    });
    // Reached when the castle stands behind the last unit that counts, or there was none.
    if (castleLeft && !enough) f(*castle_, castleDistance_);
  }

 private:
  static TeamType UnitsOf(ApplyTargetType type) {
    using enum ApplyTargetType;
    if (type == all_ally || type == all_ally_unit) return TeamType::team;
    return type == all_enemy || type == all_enemy_unit ? TeamType::enemy : TeamType::undefined;
  }
  // The two kinds that mean units alone get undefined here, though UnitsOf gives them a side.
  static TeamType CastleOf(ApplyTargetType type) {
    if (type == ApplyTargetType::all_ally) return TeamType::team;
    return type == ApplyTargetType::all_enemy ? TeamType::enemy : TeamType::undefined;
  }

  float x_;
  const BattleSide* side_;
  TowerBase* castle_;
  float castleDistance_ = 0;
};

/// Where the range of a skill begins that was used at `own`.
float ReferenceX(float own, const UnitSkillConfigItem& cfg, bool ignoreNonTarget) {
  TowerBase* enemyCastle = Castle(TeamType::enemy);
  switch (cfg.range_std_type) {
    case RangeStandardType::ally_tower:
      return CastleFoot(TeamType::team).x;
    case RangeStandardType::enemy_tower:
      // An immortal castle that is to be ignored gives no reference point either; the range then
      // begins at the user's own place.
      return enemyCastle && ignoreNonTarget && enemyCastle->IsImmortal() ? own : CastleFoot(TeamType::enemy).x;
    case RangeStandardType::camera:
      return CameraController::instance->Position().x;
    case RangeStandardType::map:
      return CastleFoot(TeamType::enemy).x - CastleFoot(TeamType::team).x;
    default:
      return own;
  }
}

Candidates For(const UnitSkillConfigItem& cfg, float x, bool ignoreNonTarget) {
  return {ReferenceX(x, cfg, ignoreNonTarget), cfg.apply_target, ignoreNonTarget};
}

}  // namespace

// ---- Skills of units

ObjectDistanceData TargetQueries::GetNearestEnemy(const UnitBase& unit, const UnitSkillConfigItem& cfg,
                                                  bool ignoreNonTarget) {
  // The first one visited is the nearest, so the search stops there. The object stays null when
  // there is nobody.
  ObjectDistanceData nearest;
  For(cfg, unit.GetCharPosition().x, ignoreNonTarget).Visit(anywhere, [&](IObjectBase& one, float distance) {
    nearest = {&one, distance};
    return true;
  });
  return nearest;
}

// The nearest is searched without a limit and only then held against the range, whose edge still
// counts. The distance runs from the reference point of the config, which need not be the unit's
// place.
bool TargetQueries::CanHitEnemy(const UnitBase& unit, const UnitSkillConfigItem& cfg, bool ignoreNonTarget) {
  ObjectDistanceData nearest = GetNearestEnemy(unit, cfg, ignoreNonTarget);
  return nearest.objectBase && nearest.distance <= cfg.range_distance && cfg.apply_num > 0;
}

// Preferred types come first, even when others stand nearer; the rest is filled up with the
// nearest others. With room for 3 and one preferred target in range, the result is that one and
// then the two nearest others.
vector<ObjectAttackData> TargetQueries::GetEnemiesCanHit(Vec2 from, const UnitSkillConfigItem& cfg,
                                                         bool ignoreNonTarget, float range) {
  vector<ObjectAttackData> hit, others;
  // A negative number would turn into a huge one in the cast.
  auto most = static_cast<size_t>(std::max(0, cfg.apply_num));
  if (most == 0) return hit;
  const vector<CharacterType> preferred = PriorityAttackTypeExt::ToCharTypes(cfg.priorityAttackType);
  For(cfg, from.x, ignoreNonTarget).Visit(range, [&](IObjectBase& one, float distance) {
    bool isPreferred = std::ranges::count(preferred, one.GetStatBase().charType) > 0;
    vector<ObjectAttackData>& place = isPreferred ? hit : others;
    // Others are also kept up to the full number, since no preferred one may turn up.
    if (place.size() < most) place.push_back({&one, distance});
    // Only a full list of preferred ones can end the search early, for a later one still goes
    // before the others.
    return hit.size() == most;
  });
  for (size_t i = 0; i < others.size() && hit.size() < most; ++i) hit.push_back(others[i]);
  return hit;
}

Vec2 TargetQueries::GetEnemyNearestPosition(const UnitBase& unit, const UnitSkillConfigItem& cfg,
                                            bool ignoreNonTarget) {
  Candidates candidates = For(cfg, unit.GetCharPosition().x, ignoreNonTarget);
  // For the player's units the enemy castle steps back while the searched side counts plain
  // monsters. It is set as the target beforehand, and any unit that the visit finds replaces it.
  bool castleLast = unit.stat.teamType == TeamType::team && candidates.Side().PlainMonsters() > 0;
  const IObjectBase* target = castleLast ? candidates.GetCastle() : nullptr;
  candidates.Visit(anywhere, [&](IObjectBase& one, float) {
    if (castleLast && &one == candidates.GetCastle()) return false;
    target = &one;
    return true;
  });
  // With no target at all the unit gets its own place.
  return (target ? target : &unit)->GetPositionCharacter(CharacterPartType::foot);
}

bool TargetQueries::ShouldMoveNearTower(const UnitBase& unit, const UnitSkillConfigItem& cfg) {
  for (TeamType team : {TeamType::team, TeamType::enemy})
    if (!Castle(team) || !Castle(team)->isAlive()) return false;
  // True only when the skill may aim at a castle and has nobody within reach yet. Immortal castles
  // count here, as nothing is ignored.
  return For(cfg, unit.GetCharPosition().x, false).GetCastle() && !CanHitEnemy(unit, cfg, false);
}

Vec2 TargetQueries::GetPositionFromStandardType(const UnitSkillConfigItem& cfg, const UnitBase& caster) {
  switch (cfg.range_std_type) {
    case RangeStandardType::ally_tower:
      return CastleFoot(TeamType::team);
    case RangeStandardType::enemy_tower:
      return CastleFoot(TeamType::enemy);
    case RangeStandardType::camera:
      return CameraController::instance->Position();
    case RangeStandardType::map:
      return CastleFoot(TeamType::enemy) - CastleFoot(TeamType::team);
    case RangeStandardType::use_unit:
      return caster.GetCharPosition();
    default:
      return {};
  }
}

// Widens an interval whose ends the caller has set. From 10 to 10 with a range of 4, left gives 6
// to 10, right 10 to 14 and center 6 to 14; another direction leaves both ends alone.
void TargetQueries::GetDistancePos(RangeDirectionType direction, float& a_pos, float& b_pos, float finalRangeDistance) {
  if (direction == RangeDirectionType::left || direction == RangeDirectionType::center) a_pos -= finalRangeDistance;
  if (direction == RangeDirectionType::right || direction == RangeDirectionType::center) b_pos += finalRangeDistance;
}

bool TargetQueries::CanUseSkill(const UnitBase& ally) {
  const auto* group = GetConfig<ItemSkillGroupConfig>().GetConfig(ally.itemCfg->index_name);
  // A unit without a skill group is treated like one whose group names no skill, and the unlocking
  // is then not asked for.
  const std::string& skill = group ? group->GetUnitActiveSkill() : NONE_STR;
  return skill != NONE_STR && SkillController::IsSkillUnitUnlocked(skill, ally.lv);
}

int TargetQueries::GetUnitLevel(const std::string& index_name) {
  const ItemConfigItem* item = GetConfig<ItemConfig>().GetConfig(index_name);
  // Level 0 stands for a name that the config doesn't know.
  return item ? GetPlayerModel<UnitModel>().GetUnitGrowth(item->index_num).Level() : 0;
}

// ---- Status effects

namespace {

using StatusEffect = TargetQueries::StatusEffect;

/// Of the nearest that the attribute may reach, those in range. Nobody takes the place of one who is too far away.
vector<ObjectDistanceData> TargetsOf(const StatusEffect::Attribute& att, UnitBase& caster) {
  // The number must be at least 1, because the search below ends when the count is exactly equal
  // to it.
  if (att.buff_range_std_type == BuffRangeStandardType::none || att.buff_apply_num < 1) return {};
  bool ownRange = att.buff_condition_type == ConditionType::use_unit_range;
  // Under this condition the condition's value is the range, and the attribute's own range
  // distance isn't read.
  float range = ownRange ? att.buff_condition_value : att.buff_range_distance;
  if (att.buff_apply_target == ApplyTargetType::use_unit)
    return range > 0 ? vector<ObjectDistanceData>{{&caster, 0}} : vector<ObjectDistanceData>{};
  vector<ObjectDistanceData> found;
  Candidates(caster.GetCharPosition().x, att.buff_apply_target, true).Visit(range, [&](auto& one, float distance) {
    // Visit includes the edge of the range, but a target exactly on it is left out here.
    if (distance < range) found.push_back({&one, distance});
    return static_cast<int>(found.size()) == att.buff_apply_num;
  });
  return found;
}

}  // namespace

// Null when the skill has no status effect; the two methods below take a reference, so the caller
// checks first.
const StatusEffect* TargetQueries::GetStatusEffect(const UnitSkillConfigItem& cfg) {
  return cfg.ContainStatusEffect() ? GetConfig<UnitSkillStatusEffectConfig>().GetConfig(cfg.status_effect_ref)
                                   : nullptr;
}

// One who is reached by several attributes appears once for each of them.
vector<ObjectDistanceData> TargetQueries::GetTargetsBuff(const StatusEffect& seCfg, UnitBase& casterBase) {
  vector<ObjectDistanceData> all;
  for (const StatusEffect::Attribute& att : seCfg.attributes) {
    vector<ObjectDistanceData> targets = TargetsOf(att, casterBase);
    all.insert(all.end(), targets.begin(), targets.end());
  }
  return all;
}

void TargetQueries::ManualBuff(const StatusEffect& seCfg, UnitBase& casterBase, bool canAttack, bool firstCaster) {
  for (const StatusEffect::Attribute& att : seCfg.attributes) {
    if (att.buff_condition_type == ConditionType::use_unit_attack && !canAttack) return;
    // Targets are sought for each attribute by itself, since the controller needs to know which
    // attribute applies to whom.
    vector<ObjectDistanceData> targets = TargetsOf(att, casterBase);
    if (!targets.empty())
      CombatBuffController::instance->Buff(casterBase.sk->level, att, casterBase, targets, firstCaster);
  }
}

// ---- Skills of castles

vector<ObjectDistanceData> TargetQueries::EnemyInRange(const BattleSkillLevelConfigItem& cfg, float fromX,
                                                       float customSkRange) {
  TeamType side = cfg.apply_target == ApplyTargetType::all_ally_unit    ? TeamType::team
                  : cfg.apply_target == ApplyTargetType::all_enemy_unit ? TeamType::enemy
                                                                        : TeamType::undefined;
  // -1 means that the caller sets no range of his own; any other value, 0 too, replaces the one in
  // the config.
  float range = customSkRange == -1 ? static_cast<float>(cfg.range_distance) : customSkRange;
  float from = fromX, to = fromX;
  TargetQueries::GetDistancePos(cfg.range_direction_type, from, to, range);
  vector<ObjectDistanceData> found;
  // Takes every living unit in the interval, both ends included, in the order of the side's list
  // and not by distance. From 10 to the right with a range of 4, a unit at 13 is found with
  // distance 3. Castles are never among them.
  for (auto& [x, unit] : BattleSide::Of(side).Units())
    if (unit->isAlive() && x >= from && x <= to) found.push_back({unit, std::abs(x - fromX)});
  return found;
}
