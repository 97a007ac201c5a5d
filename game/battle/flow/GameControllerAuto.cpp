/*
 * Plays for the player, once a frame while the battle runs: it sends units and mercenaries,
 * upgrades the capacity and fires the castle's basic range skill. OnAutoBattle takes a picture of
 * the field in Front, decides whether to save food for a boss, and otherwise picks a random unit
 * of the deck. Sending and the skill have switches of their own, and nothing happens once the
 * enemy's castle has fallen.
 */
#include "game/base/StaticUtilsRandom.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/UnitController.h"

namespace {

// Compares distances from the start, not directions. With castles at x 0 and 20 the middle is 10:
// at 12 an ally has gone 12 and passed it, while an enemy has gone only 8 and has not.
bool AnyUnitPassedMiles(Vec2 startPos, Vec2 endPos, Vec2 currentPos) {
  return Distance(currentPos, startPos) >= Distance(endPos, startPos);
}

/// Who stands where between the castles.
struct Front {
  Vec2 ally = TowerController::instance->towerAlly->GetFootPosition();
  Vec2 enemy = TowerController::instance->towerEnemy->GetFootPosition();
  // Ways and no places: they are taken for one from the player's castle, which stands at the origin.
  Vec2 center = (enemy - ally) / 2;
  Vec2 centerEnemy = (center - enemy) / 2;
  std::vector<UnitBase*> allies = AllyController::instance->GetAlliesAsBase();

  bool AnyAllyPassed(Vec2 place) const { return AnyPassed(allies, ally, place); }
  bool AnyEnemyPassed(Vec2 place) const {
    return AnyPassed(MonsterController::instance->GetMonstersAsBase(), enemy, place);
  }

 private:
  static bool AnyPassed(const std::vector<UnitBase*>& units, Vec2 from, Vec2 place) {
    return std::any_of(units.begin(), units.end(),
                       [&](UnitBase* unit) { return AnyUnitPassedMiles(from, place, unit->GetCharPosition()); });
  }
};

void Produce(const Front& front, int index_num) {
  const auto* item = GetConfig<ItemConfig>().GetConfig(index_num);
  auto& allies = *AllyController::instance;
  // Asked before CostAlly, so a unit that can't be sent costs no food.
  if (!allies.CanSpawnAlly(item)) return;
  allies.CostAlly(*item);
  allies.SpawnAlly({.item_index = item->index_name, .pos = front.ally});
}

/// A boss is met with one of the two dearest units of the deck. Until one is there, all wait for the dearest.
bool SavesForBoss(const Front& front, int dearest) {
  auto& allies = *AllyController::instance;
  if (!dearest || !front.AnyAllyPassed(front.center)) return false;
  double storage = GameController::instance->GetStatTowerAlly().food_storage.GetFinalValue();
  return MonsterController::instance->ContainMonster(CharacterType::boss) && !allies.ContainAllyHigherCost(storage, 2);
}

/// The dearest that the storage can ever pay, at the castle's price; 0 without one.
int DearestUnit(const std::vector<int>& deck) {
  double storage = GameController::instance->GetStatTowerAlly().food_storage.GetFinalValue(), dearest = -1;
  int found = 0;
  for (int unit : deck) {
    double cost = UnitController::GetBaseFoodCost(unit);
    double price = AllyController::instance->GetProductionCost(GetRow<ItemConfig>(unit));
    // Ranked by base cost, but barred by the castle's price. With a storage of 100, base costs 50,
    // 120, 50, 80 and prices 45, 110, 45, 75, the first 50 is taken, 120 is too dear, the second
    // 50 is no improvement, and 80 wins. Starting from -1 lets a unit that costs 0 count.
    if (cost <= dearest || price > storage) continue;
    dearest = cost;
    found = unit;
  }
  return found;
}

}  // namespace

void GameController::OnAutoBattle() {
  const bool sendsUnits = isAutoBattleRx.Get();
  const auto& towers = *TowerController::instance;
  if ((!sendsUnits && !isAutoSkillRx.Get()) || !towers.towerEnemy || !towers.towerEnemy->isAlive()) return;

  const Front front;
  bool needsStorage = false;  // before anybody can be paid
  if (sendsUnits) {
    std::vector<int> deck = DeckGameController::instance->GetUnitCanSpawn();
    const int dearest = DearestUnit(deck);
    // The deck offers units, but the storage can't hold the price of one. An empty deck asks for
    // no upgrade.
    needsStorage = !dearest && !deck.empty();
    if (SavesForBoss(front, dearest)) {
      // The dearest unit's price fits the storage, so a full pot can pay it. The return below
      // makes mercenaries, upgrades and the skill wait as well.
      if (GetStatTowerAlly().IsCapacityFull()) Produce(front, dearest);
      return;
    }
    int chosen = IListExtentions::RandomElement(deck);
    // A castle that shoots far lets nobody reach the middle; then a full pot sends them.
    if (chosen && (front.AnyEnemyPassed(front.center) || front.AnyAllyPassed(front.center) ||
                   GetStatTowerAlly().IsCapacityFull()))
      Produce(front, chosen);
    auto& mercenary = *MercenaryController::instance;
    if (mercenary.CanSpawnMercenary()) mercenary.SpawnMercenary();
  }

  auto& skills = *AbilityController::instance;
  const bool pushes =
      (front.allies.size() == 1 && front.AnyAllyPassed(front.center)) || front.AnyAllyPassed(front.centerEnemy);
  if ((pushes || needsStorage) && skills.CanUpgradeCapacity()) skills.UpgradeCapacity();

  const auto* arrows = skills.GetBattleSkill(SkillType::basic_range_attack);
  // The search for enemies comes last, so it runs only when the castle has the skill and can use
  // it.
  if (isAutoSkillRx.Get() && arrows && skills.CanUseSkill(arrows->index_name) &&
      !TargetQueries::EnemyInRange(*arrows, front.ally.x, towers.towerAlly->ReachOf(*arrows)).empty())
    skills.UsePower(TeamType::team, arrows->index_name);
}
