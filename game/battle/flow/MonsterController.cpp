/*
 * Turns spawn requests into fighting enemies and keeps the list of those on the field.
 * SpawnMonster gathers the config rows behind an item, sets up a pooled Enemy step by step and
 * puts it into `monsters`; RemoveEnemy and LoadMonster take units out again. Whoever changes that
 * list calls BattleSide::Changed right after. OnUpdate first thins out crowds and then hands the
 * living and the dead to StandInRanks. Orders walk the same list, so they reach the dead who are
 * still in it too.
 */
#include "game/battle/flow/MonsterController.h"

#include <map>

#include "engine/base/Random.h"
#include "game/base/StaticUtilsMath.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/units/BattleField.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/Ranks.h"
#include "game/battle/view/UnitSkillIcon.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/UnitEnemyConfig.h"

COMPONENT(MonsterController);

void MonsterController::OnUpdate() {
  HideCrowds();
  std::vector<UnitBase*> all;
  for (const Ref<Enemy>& enemy : monsters) all.push_back(enemy.Get());
  StandInRanks(std::move(all), GameController::BattleDelta());
}

// The list is emptied before the pool takes its objects back, so `monsters` holds no unit that has
// been despawned.
void MonsterController::LoadMonster() {
  monsters.clear();
  BattleSide::Changed();
  pool->DespawnAll();
}

namespace {

/// Monsters grow with the stages of a chapter, and with the waves of the endless mode.
int Level() {
  // Read once for each spawn: a monster that is already out keeps the stats it came with when more
  // waves are cleared.
  if (GameController::partType() == PartType::mode_endless) return WaveController::instance->waveClear();
  return GameController::stageCfg().Stage();
}

// An element set on the spawn itself wins. Without a wave's detail there is nothing to fall back
// on, so the result may stay undefined.
ElementalType ElementOf(const MonsterSpawn& spawn, CharacterType type) {
  if (spawn.customizeElementalType != ElementalType::undefined || !spawn.groupDetail)
    return spawn.customizeElementalType;
  return CharacterTypeExt::IsBossType(type) ? spawn.groupDetail->enemy_boss_elemental
                                            : spawn.groupDetail->enemy_monster_elemental;
}

}  // namespace

// The item leads to all other rows: its enemy_unit_detail_ref to the unit, its index_name to
// skills and stats. They are used as references without a check, so an item needs all of them.
Enemy& MonsterController::SpawnMonster(const MonsterSpawn& spawn) {
  const auto& item = GetRow<ItemConfig>(spawn.item_index);
  const auto& row = GetRow<UnitEnemyConfig>(item.enemy_unit_detail_ref);
  const auto& skills = GetRow<ItemSkillGroupConfig>(item.index_name);
  const auto& stats = GetRow<StatDetailConfig>(GetRow<ItemStatGroupConfig>(item.index_name).stat_basic_ref);
  // Shifts the height alone, so units from one spawn point don't all stand on one line: at y = 2
  // they appear between 1.85 and 2.05.
  Vec2 beside{0, Chance().NextFloat(-0.15f, 0.05f)};

  // A pooled enemy may have lived before, so these fields are written at each spawn, isBoss also
  // when it is false.
  Enemy& enemy = *pool->Spawn<Enemy>("enemy");
  enemy.itemCfg = &item;
  enemy.resource_char = row.resource_char;
  enemy.moveType = row.move_type;
  enemy.isBoss = row.character_type == CharacterType::boss;
  // Has to come before SetSkeletonAsset, which takes the skin's name from the element stored here.
  enemy.stat.InitStat(row.attack_type, TeamType::enemy, row.character_type, ElementOf(spawn, row.character_type),
                      stats.GetStats(Level()));
  const auto& skillRows = GetConfig<UnitSkillConfig>();
  // The active skill needs a wave that allows it. Otherwise its place in the list is kept with a
  // null.
  bool usesActive = spawn.groupDetail && spawn.groupDetail->isBossUseSkill();
  enemy.InitSkill(0, {skillRows.GetConfig(skills.GetUnitBasicSkill()),
                      usesActive ? skillRows.GetConfig(skills.GetUnitActiveSkill()) : nullptr});
  enemy.SetCharPosition(spawn.posTower + beside);
  enemy.Initialize(false);
  enemy.InitVisual(item, GetConfig<GeneralConfig>().GetCollisionSize(row.unit_type));
  // Monsters wear their element's colours, bosses always their own.
  enemy.SetSkeletonAsset(row.resource_char, CharacterTypeExt::IsBossType(row.character_type)
                                                ? "default"
                                                : EnumName(enemy.stat.elementalType));
  enemy.SetupIconSkill();
  enemy.SetupVisualSkill();
  monsters.push_back(&enemy);
  BattleSide::Changed();
  enemy.Idle();

  // Raised after the setup and after the enemy has joined `monsters`, so a listener gets a
  // finished unit that it can also find there.
  OnEventMonsterSpawn.Raise(enemy, item.index_name);
  if (spawn.applyVfxSpawn)
    CombatVFXController::ShowParticle(
        {.vfxType = VFXType::vfx_spawn_monster, .pos = enemy.GetCharPosition(), .size = enemy.GetVfxSize()});
  if (enemy.isBoss) CombatVFXController::ShowBossAura(enemy);
  return enemy;
}

// Must not be called from inside a loop over `monsters`: the erase moves the entries behind this
// one and spoils the loop's iterators. GetMonsters gives a copy to walk instead.
void MonsterController::RemoveEnemy(Enemy& enemy) {
  std::erase(monsters, &enemy);
  BattleSide::Changed();
  ObjectPool::Despawn(enemy.object());
}

// The icon hangs on the world canvas and not on an enemy, so it doesn't follow one by itself.
Ref<UnitSkillIcon> MonsterController::SpawnUnitSkillIcon() {
  auto icon = pool->Spawn<UnitSkillIcon>("enemy_skill_icon");
  icon->object().SetParent(CameraController::instance->GetCanvasWorld());
  return icon;
}

// Who is there

std::vector<Enemy*> MonsterController::GetMonsters(bool isAlive) const {
  std::vector<Enemy*> found;
  for (const Ref<Enemy>& enemy : monsters)
    if (enemy->isAlive() == isAlive) found.push_back(enemy.Get());
  return found;
}

std::vector<UnitBase*> MonsterController::GetMonstersAsBase(bool isAlive) const {
  // A vector of Enemy pointers doesn't convert to one of UnitBase pointers, so they are copied one
  // by one.
  std::vector<Enemy*> found = GetMonsters(isAlive);
  return {found.begin(), found.end()};
}

bool MonsterController::ContainMonster(CharacterType charType) const {
  return std::any_of(monsters.begin(), monsters.end(), [&](auto& enemy) { return enemy->stat.charType == charType; });
}

// Orders

void MonsterController::StandbyEnemies() {
  for (const Ref<Enemy>& enemy : monsters) enemy->StandBy();
}
void MonsterController::RetreatEnemies() {
  for (const Ref<Enemy>& enemy : monsters) enemy->Retreat();
}

void MonsterController::SetSpeed(float factor) {
  for (const Ref<Enemy>& enemy : monsters)
    for (UnitSkillBaseData& skill : enemy->sk->skills) skill.cooldown->Follow(factor);
}

// Crowds

/// Of those of a kind that fight on one spot only some are drawn; all of them fight.
void MonsterController::HideCrowds() {
  std::map<std::string_view, int> shown;
  // Counts the living by kind; the dead add 0. The keys are views into the enemies' own strings,
  // which must not change while this map is in use.
  for (const Ref<Enemy>& enemy : monsters) shown[enemy->resource_char] += enemy->isAlive();
  for (size_t i = 0; i < monsters.size(); ++i) {
    Enemy& enemy = *monsters[i];
    // A reference, so each unit that gets hidden lowers the count for the rest of its kind in this
    // same pass.
    int& ofKind = shown[enemy.resource_char];
    bool mayHide = enemy.isAlive() && enemy.stateType == MachineStateType::attack && ofKind >= MINIMUM_SHOW_EACH_TYPE;
    // Looks just at those who came later. If two on one spot could each point to the other, both
    // would vanish; this way the newest of a spot stays drawn.
    bool isHidden =
        mayHide && std::any_of(monsters.begin() + static_cast<std::ptrdiff_t>(i) + 1, monsters.end(),
                               [&](const Ref<Enemy>& other) {
                                 return other->isAlive() && other->resource_char == enemy.resource_char &&
                                        StaticUtils::IsPointInsideOval(enemy.GetCharPosition(), enemy.collisionSize,
                                                                       other->GetCharPosition());
                               });
    ofKind -= isHidden;
    // Switches only on a change. Whoever stops attacking or dies can't be hidden any more, so the
    // skeleton comes back here and a fall can be seen.
    if (enemy.isSkeletonActive == isHidden) enemy.ShowSkeleton(!isHidden);
  }
}
