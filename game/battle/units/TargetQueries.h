#pragma once
#include <vector>

#include "game/battle/units/IObjectBase.h"
#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "game/data/UnitSkillStatusEffectConfig.h"

class UnitBase;

// Who can be aimed at, and who is hit. Distances are horizontal. `all_enemy...` are the monsters and `all_ally...` the
// player's side, whoever asks. `ignoreNonTarget` leaves out an enemy castle that can't be harmed. Results are for use
// at once.

namespace TargetQueries {

/// The nearest one that the skill may be meant for; nobody when there is none.
ObjectDistanceData GetNearestEnemy(const UnitBase& unit, const UnitSkillConfigItem& cfg, bool ignoreNonTarget);
/// Whether that one is in reach.
bool CanHitEnemy(const UnitBase& unit, const UnitSkillConfigItem& cfg, bool ignoreNonTarget);
/// Those around a place whom the skill hits: the kinds that it prefers first, then the nearest.
std::vector<ObjectAttackData> GetEnemiesCanHit(Vec2 from, const UnitSkillConfigItem& cfg, bool ignoreNonTarget,
                                               float range);
/// Where the unit aims or walks; its own place without anybody. The player's units leave the castle for the last.
Vec2 GetEnemyNearestPosition(const UnitBase& unit, const UnitSkillConfigItem& cfg, bool ignoreNonTarget);
/// Nothing is left but a castle out of reach: go there.
bool ShouldMoveNearTower(const UnitBase& unit, const UnitSkillConfigItem& cfg);

/// From where the skill's range counts.
Vec2 GetPositionFromStandardType(const UnitSkillConfigItem& cfg, const UnitBase& caster);
/// Widens what lies between `a_pos` and `b_pos`.
void GetDistancePos(RangeDirectionType direction, float& a_pos, float& b_pos, float finalRangeDistance);

using StatusEffect = UnitSkillStatusEffectConfigItem;
/// Null when the skill leaves nothing on anybody.
const StatusEffect* GetStatusEffect(const UnitSkillConfigItem& cfg);
/// Whom its attributes would reach; whoever several of them reach comes several times.
std::vector<ObjectDistanceData> GetTargetsBuff(const StatusEffect& seCfg, UnitBase& casterBase);
/// Chooses the targets of each attribute and applies it. `canAttack`: there is somebody whom the skill hits.
void ManualBuff(const StatusEffect& seCfg, UnitBase& casterBase, bool canAttack, bool firstCaster);

/// Whether the unit knows an active skill at its level.
bool CanUseSkill(const UnitBase& ally);
int GetUnitLevel(const std::string& index_name);

/// For a castle's skill, measured from `fromX`; castles are never among them. `customSkRange` -1 is the row's own
/// range.
std::vector<ObjectDistanceData> EnemyInRange(const BattleSkillLevelConfigItem& cfg, float fromX,
                                             float customSkRange = -1);

}  // namespace TargetQueries
