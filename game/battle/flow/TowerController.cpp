/*
 * Sets up the two castles of a stage and hands them out by team. A load empties the pool, then
 * spawns the player's castle at the origin and the enemy's at the stage's distance from it. Either
 * one gets its item name first, because the stats are looked up by it, then stats, skin and
 * InitBase. The stats are merged from the item's basic table, its growth axes and, where asked
 * for, the player's treasures. The tutorial's controller replaces just the item, the level and the
 * starting food, and the rest of the path stays the same.
 */
#include "game/battle/flow/TowerController.h"

#include "engine/base/Log.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/view/AbilitySkillTowerBase.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/TutorialCustomConfig.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/TutorialController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"

COMPONENT(TowerController);
COMPONENT(TutorialTowerController);

namespace {

/// Where tables end before a level does, the last band goes on.
const TowerBaseLevelConfigItem::Attribute& BandOf(const TowerBaseLevelConfigItem& growth, int level) {
  // With bands for levels 1 to 10 and 11 to 20, level 25 gets the second and level 0 the first.
  // The caller still reads the stats at the real level, not at the band's edge.
  if (const auto* band = growth.GetAttribute(level)) return *band;
  if (growth.attributes.empty()) throw Error("the castle's \"{}\" has no levels", growth.index_name);
  return level < growth.attributes.front().level_min ? growth.attributes.front() : growth.attributes.back();
}

/// Each chapter has its own looks; after five they begin again. At its end stands the house of the part's lord.
std::string EnemySkin() {
  const int32_t location = GameController::location();
  if (StageController::IsLastStageInChapter(GameController::partType(), location)) {
    if (GameController::partType() != PartType::mode_story) return "tower_enemy_boss";
    return fmt::format("tower_enemy_{}_boss", StageUtils::GetPart(location));
  }
  // Chapters must count from 1: chapter 1 gives "tower_enemy_02", chapter 2 "tower_enemy_01", and
  // chapter 6 is back at "tower_enemy_02".
  constexpr int looks[] = {2, 1, 3, 4, 5};
  return fmt::format("tower_enemy_{:02}", looks[(StageUtils::GetChapter(location) - 1) % 5]);
}

}  // namespace

std::string TowerController::IndexTower() const { return UpgradeController::GetCastle().index_name; }

TowerController::Stats TowerController::GetAllStat(const std::string& item_ref, int level,
                                                   bool applyTreasureStat) const {
  Stats stats;
  // The basic table and the growth axes must not share a stat type: the second one to bring it
  // throws instead of being summed.
  auto add = [&](const std::string& stat_ref, int at) {
    for (const auto& [type, value] : GetRow<StatDetailConfig>(stat_ref).GetStats(at))
      if (!stats.Add(type, value)) throw Error("the castle {} gets {} from two sources", item_ref, EnumName(type));
  };
  const auto& group = GetRow<ItemStatGroupConfig>(item_ref);
  add(group.stat_basic_ref, level);
  for (const std::string& growth_ref : group.level_growth_axis_refs) {
    if (growth_ref == NONE_STR) continue;
    // A level other than 0 holds for all axes alike; with 0 each axis has the level that the
    // player has upgraded it to.
    int at = level != 0 ? level : GetPlayerModel<TowerModel>().GetStat(growth_ref).levelRx.Get();
    add(BandOf(GetRow<TowerBaseLevelConfig>(growth_ref), at).stat_ref, at);
  }
  // Treasures come last and are summed, so they may raise a stat that a table has already set,
  // which the check above would refuse.
  if (applyTreasureStat)
    for (const auto& [type, value] : TreasureController::GetAllStatValue(TreasureApplyTargetType::tower))
      stats[type] += value;
  return stats;
}

double TowerController::StartFood() const {
  return GetConfig<ItemConfig>().GetConfig(CurrencyType::food)->start_amount;
}

void TowerController::LoadTower() {
  // The skill cells of the enemy castle come from this pool too, so they are cleared along with
  // the castles.
  pool->DespawnAll();
  LoadTowerAlly();
  LoadTowerEnemy();
}

void TowerController::LoadTowerAlly() {
  towerAlly = pool->Spawn<AllyTower>("ally_tower");
  TowerBase& castle = *towerAlly;
  castle.index_name = IndexTower();
  castle.object().SetPosition({});
  castle.stat.InitStat(TeamType::team, CharacterType::tower, GetAllStat(castle.index_name, Level(), true));
  castle.SetupSkeletonAnimation(UpgradeController::GetResourceTowerAlly());
  castle.InitBase(true);
  LoadAllySkillArrowRangeTip(castle);
  // Food goes into the stats, so InitStat has to come before it.
  castle.stat.AddFood(StartFood());
}

void TowerController::LoadAllySkillArrowRangeTip(TowerBase& tower) {
  const auto* arrows = AbilityController::instance->GetBattleSkill(SkillType::basic_range_attack);
  // Without a basic range skill there is no reach to show, and the arrow is left as it was.
  if (!arrows) return;
  const float range = tower.ReachOf(*arrows);
  float from = 0, to = 0;
  TargetQueries::GetDistancePos(arrows->range_direction_type, from, to, range);
  // The arrow is placed by its middle: a reach from 0 to 6 puts it at x = 3.
  tower.SetVisualRangeArrow(range, {(from + to) / 2, 0});
}

void TowerController::LoadTowerEnemy() {
  const StageConfigItem& stage = GameController::stageCfg();
  towerEnemy = pool->Spawn<EnemyTower>("enemy_tower");
  EnemyTower& castle = *towerEnemy;
  castle.index_name = stage.enemy_tower_item_ref;
  castle.isImmortal = !stage.CanTowerAttackable();
  castle.object().SetPosition({static_cast<float>(stage.enemy_ally_tower_distance), 0});
  // The stage's number serves as the level on all axes. It has to be above 0, since 0 would read
  // the player's own upgrades.
  castle.stat.InitStat(TeamType::enemy, CharacterType::tower,
                       GetAllStat(castle.index_name, stage.Stage(), enemyUsesTreasures));
  castle.SetupSkeletonAnimation(EnemySkin());
  castle.InitBase(enemyHealthBar);
  castle.SetupAbility(stage.enemy_tower_item_ref);
}

Ref<AbilitySkillTowerBase> TowerController::SpawnAbilitySkill(Object& parent) {
  auto cell = pool->Spawn<AbilitySkillTowerBase>("skill_tower");
  cell->object().SetParent(parent, true);
  return cell;
}

TowerBase* TowerController::TowerOf(TeamType team) const {
  if (team == TeamType::team) return towerAlly.Get();
  return team == TeamType::enemy ? towerEnemy.Get() : nullptr;
}

void TowerController::StopTower() {
  // The flag falls back to false in the castle's OnHide, so StopTower holds for one showing of it.
  if (towerAlly) towerAlly->isStop = true;
  if (towerEnemy) towerEnemy->isStop = true;
}

// Tutorial

std::string TutorialTowerController::IndexTower() const {
  return TutorialController::GetCustomTutorialConfig().tower_item_ref;
}
// Goes to GetAllStat as the level of all axes; a 0 in the config would mean the player's own
// upgrades.
int TutorialTowerController::Level() const { return TutorialController::GetCustomTutorialConfig().tower_level; }
double TutorialTowerController::StartFood() const {
  return TutorialController::GetCustomTutorialConfig().start_elixir_amount;
}
