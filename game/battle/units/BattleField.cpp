/*
 * Keeps each side's units sorted by x, so that a search near a place starts at the right spot.
 * Of() sorts again when the frame or the change counter differs from what it last saw; other calls
 * share that list, with the x values copied when it was sorted.
 */
#include "game/battle/units/BattleField.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/units/UnitBase.h"

namespace {

int changes = 0;

}  // namespace

void BattleSide::Changed() { ++changes; }

const BattleSide& BattleSide::Of(TeamType team) {
  struct Kept {
    BattleSide side;
    int64_t frame = -1;
    int change = -1;
  };
  static Kept sides[2], none;
  if (team != TeamType::team && team != TeamType::enemy) return none.side;
  Kept& kept = sides[team == TeamType::enemy];
  if (kept.frame != Clock::Frame() || kept.change != changes) {
    kept.frame = Clock::Frame();
    kept.change = changes;
    kept.side.Order(team);
  }
  return kept.side;
}

void BattleSide::Order(TeamType team) {
  std::vector<UnitBase*> living;
  if (team == TeamType::team) living = AllyController::instance->GetAlliesAsBase();
  if (team == TeamType::enemy) living = MonsterController::instance->GetMonstersAsBase();
  units_.clear();
  plainMonsters_ = 0;
  for (UnitBase* unit : living) {
    units_.push_back({unit->GetCharPosition().x, unit});
    plainMonsters_ += unit->stat.charType == CharacterType::monster;
  }
  std::sort(units_.begin(), units_.end(), [](const Unit& a, const Unit& b) {
    // The id settles equal x, so the order doesn't depend on the sort.
    return a.x != b.x ? a.x < b.x : a.unit->object().id < b.unit->object().id;
  });
}

// For units at 1, 4 and 9, x = 4 gives 1, and x = 10 gives 3, the end of the list.
size_t BattleSide::FirstFrom(float x) const {
  auto found =
      std::lower_bound(units_.begin(), units_.end(), x, [](const Unit& unit, float at) { return unit.x < at; });
  return static_cast<size_t>(found - units_.begin());
}
