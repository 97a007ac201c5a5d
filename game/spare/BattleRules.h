#pragma once
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/OrderedMap.h"
#include "game/battle/flow/CombatReward.h"
#include "game/data/EffectEnums.h"

class TowerBase;
class UnitBase;
class UnitSkillBase;
struct UnitSkillConfigItem;

/// What a battle could answer and do, too, and nothing in it asks for.
namespace BattleRules {

// Orders to all of a side who live.
void IdleAllies();
void MoveAllies();
void RetreatAllies();
void IdleEnemies();
void MoveEnemies();

/// The height at which the first of its enemies walks whom none of the team's units faces; at random without one.
Vec2 GetQualityUnitPosition(TeamType teamType);
/// Monsters stand between one of the player's units and the castle that its skill is meant for.
bool CannotTargetTower(const UnitBase& caster, const UnitSkillConfigItem& cfg);
bool AnyTowerAlive();

/// The length of the movement that runs now, times his attack speed.
float GetDurationAnimation(const UnitBase& unit);
/// Seconds; 0 when the castle has no such animation.
float GetDuration(const TowerBase& tower, AnimationType type);
/// The one that comes next. One that the unit doesn't have changes nothing.
void SetCurrentSkill(UnitSkillBase& skills, const UnitSkillConfigItem& sk);

/// How many of each item.
OrderedMap<std::string, int> ToDictionaryReward(const CombatRewards& rewards);

}  // namespace BattleRules
