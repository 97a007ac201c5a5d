/*
 * Puts goblins and allies at chosen places and checks whom TargetQueries picks, in what order, and
 * when a castle counts as a target. The table runs through one shared body that compares the
 * places of those hit. The single tests then change the field step by step, letting a frame run
 * after a death or a move before they ask again.
 */
#include "game/battle/units/TargetQueries.h"
#include "tests/game/battle/TestField.h"

using enum ApplyTargetType;

namespace {

// The castle's real place is known once the field exists, so At() puts it in then. No case can use
// -1 as an ordinary place.
constexpr float castle = -1;  // stands for the enemy's

struct Query {
  const char* what;
  std::vector<float> goblins;  // places; the last one is a boss
  float from;
  ApplyTargetType target;
  PriorityAttackType priority;
  int apply_num;
  float range;
  std::vector<float> hit;  // places, in order
};

// The parameter comes from a separate interface, so TEST_P and TEST_F can share this fixture;
// GetParam() belongs in the former. The base TestField is built before the members, so the
// controller is there when the castle is looked up.
struct TargetQueriesTest : TestField, testing::WithParamInterface<Query> {
  TowerBase& enemyCastle = *TowerController::instance->TowerOf(TeamType::enemy);
  float At(float place) const { return place == castle ? enemyCastle.GetFootPosition().x : place; }
  static UnitSkillConfigItem Row(ApplyTargetType target, float range) {
    UnitSkillConfigItem row;
    row.apply_target = target;
    row.apply_num = 1;
    row.range_distance = range;
    return row;
  }
};

}  // namespace

TEST_P(TargetQueriesTest, FindsWhomTheSkillHits) {
  const Query& query = GetParam();
  for (float x : query.goblins) Dummy(Goblin(x)).stat.charType = CharacterType::monster;
  // Relies on new monsters being appended, so that back() is the last place of the list. The check
  // for an empty list is needed because back() has no meaning there.
  if (!query.goblins.empty()) MonsterController::instance->monsters.back()->stat.charType = CharacterType::boss;
  Dummy(Ally(3));
  UnitSkillConfigItem row = Row(query.target, 0);
  row.priorityAttackType = query.priority;
  row.apply_num = query.apply_num;
  std::vector<float> hit, expected;
  // The reach is passed by itself; the row's own range is 0 here and must not narrow the result.
  for (auto& one : TargetQueries::GetEnemiesCanHit({At(query.from), 0}, row, true, query.range))
    hit.push_back(one.objectBase->Obj().Position().x);
  for (float place : query.hit) expected.push_back(At(place));
  EXPECT_EQ(hit, expected) << query.what;
}

using Priority = PriorityAttackType;
// From 5 the goblins at 6, 7 and 9 are 1, 2 and 4 away, so two targets are 6 and 7. Priority goes
// before distance: the boss at 8 comes before 6, and units come before a castle at distance 0. The
// names are plain indices, since test names don't allow spaces.
INSTANTIATE_TEST_SUITE_P(
    Cases, TargetQueriesTest,
    testing::Values(
        Query{"the nearest", {6, 9, 7, 20}, 5, all_enemy, Priority::unit, 2, 9, {6, 7}},
        Query{"those in reach alone", {6, 10, 7, 20}, 5, all_enemy, Priority::unit, 5, 3, {6, 7}},
        Query{"nobody", {6, 20}, 5, all_enemy, Priority::unit, 0, 9, {}},
        Query{"bosses first", {6, 7, 8}, 5, all_enemy, Priority::unit_boss, 2, 9, {8, 6}},
        Query{"units before a nearer castle", {14, 15}, castle, all_enemy, Priority::unit, 3, 20, {15, 14, castle}},
        Query{"the castle first", {14, 15}, 15, all_enemy, Priority::tower, 2, 20, {castle, 15}},
        Query{"units alone", {14, 15}, castle, all_enemy_unit, Priority::tower, 3, 20, {15, 14}},
        Query{"the player's side", {4, 5}, 4, all_ally, Priority::unit, 3, 5, {3, 0}}),
    [](auto& one) { return fmt::format("{}", one.index); });

TEST_F(TargetQueriesTest, ThePlayersUnitsLeaveTheCastleForTheLast) {
  UnitSkillConfigItem row = Row(all_enemy, 2);
  float castleX = At(castle);
  // One step from the castle, yet the goblin at 5 is aimed at as soon as it is there, though it is
  // far outside the row's range of 2.
  UnitBase& ally = Dummy(Ally(castleX - 1));
  auto aim = [&] { return TargetQueries::GetEnemyNearestPosition(ally, row, true).x; };
  EXPECT_NEAR(aim(), castleX, 0.01);
  UnitBase& goblin = Dummy(Goblin(5));
  EXPECT_NEAR(aim(), 5, 0.5);
  goblin.stat.SetHP(0);
  battle.world.RunFrames(1);
  EXPECT_NEAR(aim(), castleX, 0.01);
}

TEST_F(TargetQueriesTest, ACastleThatCantBeHarmedIsWalkedToButNotMeant) {
  enemyCastle.isImmortal = true;
  UnitSkillConfigItem row = Row(all_enemy, 2);
  UnitBase& ally = Dummy(Ally(5));
  // With true, a castle that can't be harmed is left out and nobody remains; with false it is
  // found as a place to walk to.
  EXPECT_EQ(TargetQueries::GetNearestEnemy(ally, row, true).objectBase, nullptr);
  EXPECT_EQ(TargetQueries::GetNearestEnemy(ally, row, false).objectBase, &enemyCastle);
  EXPECT_TRUE(TargetQueries::ShouldMoveNearTower(ally, row));
  UnitBase& goblin = Dummy(Goblin(6));
  EXPECT_FALSE(TargetQueries::ShouldMoveNearTower(ally, row));
  // At 6 the goblin was one step away and kept the ally from walking on. At 15 it is 10 away,
  // beyond the range of 2, so the castle draws the ally again.
  goblin.SetCharPosition({15, 0});
  battle.world.RunFrames(1);
  EXPECT_TRUE(TargetQueries::ShouldMoveNearTower(ally, row));
}

TEST_F(TargetQueriesTest, SkillsOfCastlesReachToTheirSide) {
  // Around 10 with a reach of 2 the limits count as inside: 8 and 12 are reached, 12.1 is not. The
  // one at 10 belongs to both sides, so left and right find two each.
  for (float x : {8.0f, 10.0f, 12.0f, 12.1f}) Dummy(Goblin(x));
  BattleSkillLevelConfigItem row;
  row.apply_target = all_enemy_unit;
  const std::pair<RangeDirectionType, size_t> cases[] = {{RangeDirectionType::center, 3},
                                                         {RangeDirectionType::left, 2},
                                                         {RangeDirectionType::right, 2},
                                                         {RangeDirectionType::none, 1}};
  for (auto& [direction, reached] : cases) {
    row.range_direction_type = direction;
    EXPECT_EQ(TargetQueries::EnemyInRange(row, 10, 2).size(), reached) << EnumName(direction);
  }
}
