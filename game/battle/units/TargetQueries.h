#pragma once
#include <functional>
#include <vector>

#include "game/battle/units/IObjectBase.h"
#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "game/data/UnitSkillStatusEffectConfig.h"

class Ally;
class TowerBase;
class UnitBase;

// Who can be aimed at, and who is hit. Distances are horizontal. `all_enemy...` are the monsters and `all_ally...` the
// player's side, whoever asks. `ignoreNonTarget` leaves out an enemy castle that can't be harmed. Results are for use
// at once.

namespace UnitController {

/// Every candidate of the skill, the nearest first.
std::vector<ObjectDistanceData> GetNearestEnemy(Vec2 targetPos, const UnitSkillConfigItem& cfg, bool ignoreNonTarget);
std::vector<ObjectDistanceData> GetNearestEnemy(const UnitBase& unit, const UnitSkillConfigItem& cfg,
                                                bool ignoreNonTarget);
/// Those within `range`, the preferred kinds first, no more than the skill hits. Sorts `enemiesNear`.
std::vector<ObjectAttackData> GetEnemiesCanHit(const UnitSkillConfigItem& cfg,
                                               std::vector<ObjectDistanceData>& enemiesNear, float range);
/// Where the unit aims or walks; its own place without a candidate.
Vec2 GetEnemyNearestPosition(const UnitBase& unit, const UnitSkillConfigItem& cfg, bool ignoreNonTarget);

// The same questions without a list, for those who ask every frame.
bool HasEnemy(const UnitSkillConfigItem& cfg, bool ignoreNonTarget);
bool CanHitAny(Vec2 from, const UnitSkillConfigItem& cfg, bool ignoreNonTarget);
/// The only thing left is a castle that is out of reach: go there.
bool ShouldMoveNearTower(const UnitBase& unit, const UnitSkillConfigItem& cfg);

/// A player's unit leaves the castle alone while monsters stand.
bool CannotTargetTower(const UnitBase& caster, const UnitSkillConfigItem& cfg);
Vec2 GetPositionFromStandardType(const UnitSkillConfigItem& cfg, const UnitBase& caster);
void GetDistancePos(RangeDirectionType direction, float& a_pos, float& b_pos, float finalRangeDistance);

using StatusEffect = UnitSkillStatusEffectConfigItem;
std::vector<ObjectDistanceData> GetNearestBuffUnits(UnitBase& unit, const StatusEffect::Attribute& att,
                                                    bool ignoreNonTarget);
/// Of all its attributes; one may stand there twice.
std::vector<ObjectDistanceData> GetTargetsBuff(const StatusEffect& seCfg, UnitBase& casterBase);
/// Chooses the targets of each attribute and applies it.
void ManualBuff(const StatusEffect& seCfg, UnitBase& casterBase, bool canAttack, bool firstCaster);

/// Whether the unit knows an active skill at its level.
bool CanUseSkill(const UnitBase& ally);
int GetUnitLevel(const std::string& index_name);

}  // namespace UnitController

namespace SkillController {

/// For a castle's skill, measured from `fromX`; castles are never among them. `customSkRange` -1 is the row's own
/// range.
std::vector<ObjectDistanceData> EnemyInRange(const BattleSkillLevelConfigItem& cfg, float fromX,
                                             float customSkRange = -1);

}  // namespace SkillController
