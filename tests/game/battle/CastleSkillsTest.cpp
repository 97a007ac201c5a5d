/*
 * Uses the skills of both castles on units that stand still and reads the outcome in health,
 * shields, places, sounds and counts of uses. Use hands the skill's name to AbilityController,
 * which keeps a running ability in its abilities until it is over; the battle has to run on for
 * effects that come later. Times are checked by running to just before and just after the expected
 * moment. The fixture enters a stage by itself, and a test that needs another one enters it before
 * touching any unit.
 */
#include "engine/test/SilentAudio.h"
#include "game/battle/flow/AbilityBase.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StatEnums.h"
#include "game/meta/StageController.h"
#include "game/state/BattleSkillModel.h"
#include "tests/game/battle/TestBattle.h"

namespace {

/// Both sides stand in the middle of the field and do nothing, so that only the castles' skills change them.
class CastleSkillsTest : public testing::Test {
 protected:
  CastleSkillsTest() { Enter(101001); }

  void Enter(int stage) {
    battle.Enter(stage);
    battle.game().SetGameSpeed(GameSpeedType::normal);
    battle.Melee(3);
    // Melee brings the units, so the orders to stand by have to follow it.
    AllyController::instance->StandbyAllies();
    MonsterController::instance->StandbyEnemies();
  }

  void Use(TeamType team, const std::string& skill) { AbilityController::instance->UsePower(team, skill); }
  std::vector<UnitBase*> Allies() { return AllyController::instance->GetAlliesAsBase(); }
  std::vector<UnitBase*> Enemies() { return MonsterController::instance->GetMonstersAsBase(); }
  // Sums what is missing to full health, so a list of one unit gives the loss of that unit.
  static double Lost(const std::vector<UnitBase*>& units) {
    double lost = 0;
    for (UnitBase* unit : units) lost += unit->stat.hpMax() - unit->stat.hp();
    return lost;
  }
  static void Place(const std::vector<UnitBase*>& units, float x) {
    for (UnitBase* unit : units) unit->SetCharPosition({x, 0});
  }
  // Counts just the part that a castle's skill gave; shieldDetail.shield() isn't limited to it.
  static double Shield(const UnitBase& unit) { return unit.stat.shieldDetail.GetShield(StatSourceType::tower_skill); }

  TestBattle battle;
};

}  // namespace

TEST_F(CastleSkillsTest, ArrowsFallOnThoseInReachAfterAWhile) {
  Place(Enemies(), 5);
  // One enemy stands apart at 15, out of the arrows' reach, while the others stay at 5.
  Enemies()[0]->SetCharPosition({15, 0});
  Use(TeamType::team, "battle_skill_arrow_01");
  // The arrows land between 2.4 and 2.6 seconds: nothing is lost before, and an amount equal to
  // the castle's attack power after.
  battle.RunSeconds(2.4);
  EXPECT_EQ(Lost(Enemies()), 0);
  battle.RunSeconds(0.2);
  const double damage = TowerController::instance->towerAlly->stat.atk_power.GetFinalValue();
  EXPECT_GT(damage, 0);
  for (size_t i = 0; i < 3; ++i) EXPECT_NEAR(Lost({Enemies()[i]}), i == 0 ? 0 : damage, 1e-9);
  EXPECT_EQ(Lost(Allies()), 0);
}

TEST_F(CastleSkillsTest, TheSwordTakesAShareOfHealthAndWaitsForTargets) {
  Place(Enemies(), 17);
  Use(TeamType::team, "battle_skill_sword_01");  // falls where the player looks
  battle.RunSeconds(1);
  EXPECT_EQ(Lost(Enemies()), 0);
  // The sword found nobody for a second and is still waiting. Once the enemies are put under the
  // camera it strikes and takes a fifth of health and defense_shield together, so 220 from a unit
  // with 1000 and 100.
  Place(Enemies(), CameraController::instance->Position().x);
  battle.RunSeconds(0.1);
  for (UnitBase* enemy : Enemies())
    EXPECT_NEAR(Lost({enemy}), (enemy->stat.hpMax() + enemy->stat.defense_shield.GetFinalValue()) * 0.2, 1e-9);
  EXPECT_TRUE(AbilityController::instance->abilities.empty());
}

TEST_F(CastleSkillsTest, ASwordsMarkLiesOnWhatItStrikes) {
  const float castle = TowerController::instance->towerEnemy->GetFootPosition().x;
  Use(TeamType::enemy, "battle_skill_enemy_spoon_45");  // strikes 8 units to the left of its castle
  const auto& shown = CombatVFXController::instance->object().Children();
  EXPECT_TRUE(std::any_of(shown.begin(), shown.end(), [&](const Object* mark) {
    // The stretch from 8 units left of the castle up to the castle has its middle at 4, where the
    // flat mark is centred.
    return std::abs(mark->WorldPosition().x - (castle - 4)) < 0.01f && mark->Scale().x > 6 * mark->Scale().y;
  }));
}

TEST_F(CastleSkillsTest, OnTheEndlessRoadTheSpoonLandsInItsMiddleAndStrikesAtBothGates) {
  battle.Enter(101001, PartType::mode_endless);
  battle.Melee(2);
  AllyController::instance->StandbyAllies();
  MonsterController::instance->StandbyEnemies();
  const float road = TowerController::instance->towerEnemy->GetFootPosition().x;
  // Taken once, so that the two checked at the end are the two that were placed at the gates.
  const std::vector<UnitBase*> allies = Allies();
  ASSERT_GE(allies.size(), 2);
  allies[0]->SetCharPosition({0, 0});
  allies[1]->SetCharPosition({road, 0});
  for (const auto& skill : TowerController::instance->towerEnemy->abilities)
    if (skill->cfg->skill_type == SkillType::super_range_attack) Use(TeamType::enemy, skill->cfg->index_name);
  const auto& shown = CombatVFXController::instance->object().Children();
  EXPECT_TRUE(std::any_of(shown.begin(), shown.end(), [&](const Object* mark) {
    // On a road of 40 the mark's middle may lie between 16 and 24.
    return std::abs(mark->WorldPosition().x - road / 2) < road / 10 && mark->Scale().x > 6 * mark->Scale().y;
  }));
  battle.RunSeconds(0.7);
  for (int i = 0; i < 2; ++i) EXPECT_GT(Lost({allies[i]}), 0.9 * allies[i]->stat.hpMax()) << i;
}

TEST_F(CastleSkillsTest, ATornadoCarriesMonstersHomeAndLetsGo) {
  Place(Enemies(), 5);
  Use(TeamType::team, "battle_skill_tornado_01");
  battle.RunSeconds(1);
  for (UnitBase* enemy : Enemies()) EXPECT_TRUE(enemy->hit.isCC());
  battle.RunSeconds(2);
  for (UnitBase* enemy : Enemies()) {
    // After three seconds each monster is at most 2 units short of its castle, and the hold on it
    // is gone.
    EXPECT_GT(enemy->GetCharPosition().x, GameController::stageCfg().enemy_ally_tower_distance - 2);
    EXPECT_FALSE(enemy->hit.isCC());
  }
  for (UnitBase* ally : Allies()) EXPECT_LT(ally->GetCharPosition().x, 11);
}

TEST_F(CastleSkillsTest, ATornadoLeavesNobodyBehindACastleInLongFramesEither) {
  battle.game().SetGameSpeed(GameSpeedType::very_fast);
  Use(TeamType::enemy, "battle_skill_enemy_draught_70");
  // Long frames at very_fast make big steps, and one without a bound would carry an ally past the
  // castle at 0. The place is checked after each frame, because a later one could hide it.
  for (int frame = 0; frame < 15; ++frame) {
    battle.world.Frame(0.1);
    for (UnitBase* ally : Allies()) EXPECT_GE(ally->GetCharPosition().x, 0);
  }
  EXPECT_TRUE(AbilityController::instance->abilities.empty());
}

TEST_F(CastleSkillsTest, AWhirlwindOfTheLastTryIsGone) {
  auto winds = [] { return AbilityController::instance->abilities.back()->object().GetBelow<Emitter>().size(); };
  Use(TeamType::team, "battle_skill_tornado_01");
  const size_t one = winds();
  // The first whirlwind has just begun here. If its emitters outlived the restart on a reused
  // object, the second count would be higher than the first.
  battle.game().RestartStage().Detach();
  battle.RunUntilLoaded();
  Use(TeamType::team, "battle_skill_tornado_01");
  EXPECT_EQ(winds(), one);
}

TEST_F(CastleSkillsTest, AShieldEndsWithItsTimeOrItsUse) {
  UnitBase& first = *Allies()[0];
  UnitBase& second = *Allies()[1];
  Use(TeamType::team, "battle_skill_shield_01");
  // A quarter of health and defense_shield together: 275 for a unit with 1000 and 100.
  const double shield = (first.stat.hpMax() + first.stat.defense_shield.GetFinalValue()) * 0.25;
  EXPECT_NEAR(Shield(first), shield, 1e-9);
  // One more than the whole shield, from whatever source, so that nothing of it is left.
  second.stat.TakeDamage(second.stat.shieldDetail.shield() + 1);
  EXPECT_EQ(Shield(second), 0);
  auto lids = [](const UnitBase& unit) {
    return unit.GetTransformCharacter(CharacterPartType::foot).GetBelow<Emitter>().size();
  };
  EXPECT_EQ(lids(second), 0u);
  {
    Subscriptions pause;
    battle.game().Pause(pause);
    // Twice as long as the shield holds, yet a pause takes nothing from its time; it ends between
    // 9.9 and 10.1 seconds of battle.
    battle.RunSeconds(20);
  }
  battle.RunSeconds(9.9);
  EXPECT_GT(Shield(first), 0);
  EXPECT_EQ(lids(first), 1u) << "it is seen as long as it holds";
  battle.RunSeconds(0.2);
  EXPECT_EQ(Shield(first), 0);
  EXPECT_EQ(lids(first), 0u);
  // The end of the time must not take from the second unit a shield it has already lost.
  EXPECT_EQ(Shield(second), 0);
}

TEST_F(CastleSkillsTest, MoreRoomForFoodCostsFood) {
  auto& skills = *AbilityController::instance;
  auto& castle = battle.game().GetStatTowerAlly();
  castle.SetFood(0);
  EXPECT_FALSE(skills.CanUpgradeCapacity());
  castle.SetFood(castle.food_storage.GetFinalValue());
  const double food = castle.food_capacity(), room = castle.food_storage.GetFinalValue();
  const double price = skills.GetBattleSkill(SkillType::food_storage)->GetLevelCost(0);
  ASSERT_TRUE(skills.CanUpgradeCapacity());
  skills.UpgradeCapacity();
  EXPECT_EQ(castle.food_capacity(), food - price);
  EXPECT_GT(castle.food_storage.GetFinalValue(), room);
  EXPECT_EQ(skills.lvCapacityRx.Get(), 1);
}

TEST_F(CastleSkillsTest, AreHeardByTheirUseOrTheirButton) {
  StageController::SetLocation(PartType::mode_story, 201001);
  Enter(101001);
  SilentAudio audio;
  auto sounds = [](auto&& act) {
    Mix_HaltChannel(-1);  // or one that ends meanwhile would count
    act();
    // With -1 SDL_mixer counts all channels that are playing, so this is the number of sounds that
    // act began.
    return Mix_Playing(-1);
  };
  const std::tuple<TeamType, const char*, int> uses[] = {{TeamType::team, "battle_skill_arrow_01", 1},
                                                         {TeamType::team, "battle_skill_shield_01", 1},
                                                         {TeamType::enemy, "battle_skill_enemy_icicles_22", 1},
                                                         {TeamType::enemy, "battle_skill_enemy_spoon_40", 0},
                                                         {TeamType::enemy, "battle_skill_enemy_draught_70", 0}};
  for (auto [team, skill, expected] : uses) EXPECT_EQ(sounds([&] { Use(team, skill); }), expected) << skill;
  // Ends the waiting, so that a tap really uses the skill.
  for (const auto& skill : AbilityController::instance->allySkillAbilities) skill->cooldown.End();
  for (const char* button : {"btnAbility[1]", "btnAbility[2]"})  // the sword, the whisk
    EXPECT_EQ(sounds([&] { battle.world.Play(fmt::format("tap {}", button)); }), 1) << button;
}

TEST_F(CastleSkillsTest, OnlyThePlayerPays) {
  auto usesOf = [](const char* skill) {
    return GetPlayerModel<BattleSkillModel>().GetSkillAttribute(skill).useAmount();
  };
  auto uses = [&] { return usesOf("battle_skill_sword_01"); };
  const int before = uses(), arrows = usesOf("battle_skill_arrow_01");
  Enter(103001);
  Place(Allies(), 17);
  for (const char* skill : {"battle_skill_enemy_icicles_22", "battle_skill_enemy_spoon_40"}) {
    // Losses add up from skill to skill, so each has to be compared with the state just before it.
    const double lost = Lost(Allies());
    Use(TeamType::enemy, skill);
    battle.RunSeconds(2.7);
    EXPECT_GT(Lost(Allies()), lost) << skill;
  }
  Use(TeamType::enemy, "battle_skill_enemy_lids_40");
  for (UnitBase* enemy : Enemies()) EXPECT_GT(Shield(*enemy), 0);
  EXPECT_EQ(uses(), before);
  Use(TeamType::team, "battle_skill_sword_01");
  EXPECT_EQ(uses(), before - 1);
  Use(TeamType::team, "battle_skill_arrow_01");
  EXPECT_EQ(usesOf("battle_skill_arrow_01"), arrows - 1) << "counted, though nothing limits it";
}

TEST_F(CastleSkillsTest, ABuffChangesAStatForItsTime) {
  // A row made for this test, added to the shared config so that UsePower finds it by its name.
  // The target type means the player's units even when the enemy's castle is the one that uses the
  // skill: it strengthens them by 50 percent for 5 seconds.
  BattleSkillLevelConfigItem row{.index_name = "cheer", .skill_type = SkillType::buff};
  row.apply_target = ApplyTargetType::all_ally_unit;
  row.duration_time = 5;
  row.stat_type = StatType::stat_skill_atk_dmg_inc_per;
  row.stat_init = 50;
  const_cast<BattleSkillLevelConfig&>(GetConfig<BattleSkillLevelConfig>()).Add(row);
  UnitBase& ally = *Allies()[0];
  const double before = ally.stat.atk_power.GetFinalValue();
  Use(TeamType::enemy, "cheer");
  EXPECT_NEAR(ally.stat.atk_power.GetFinalValue(), before * 1.5, 1e-9);
  battle.RunSeconds(5.1);
  EXPECT_NEAR(ally.stat.atk_power.GetFinalValue(), before, 1e-9);
}

TEST_F(CastleSkillsTest, LimitedSkillsRunOutAndCool) {
  StageController::SetLocation(PartType::mode_story, 201001);
  Enter(101001);
  WaveController::instance->StopWave();
  auto& skills = *AbilityController::instance;
  const std::string sword = "battle_skill_sword_01";
  int used = 0;
  // Asked once a second for 200 seconds. The twenty askings from 0 to 19 must fail, and after two
  // uses the limit of the battle holds although the player owns more.
  for (int second = 0; second < 200; ++second) {
    if (skills.CanUseSkill(sword)) Use(TeamType::team, sword), ++used;
    if (second == 19) EXPECT_EQ(used, 0) << "the first use has to wait too";
    battle.RunSeconds(1);
  }
  EXPECT_EQ(used, 2);
  EXPECT_GT(skills.GetSkill(sword)->useCountRx.Get(), 0) << "others are left for the next battle";
  battle.world.Play("tap btnAbility[1]\nwait 0.3\nexpect ItemBanner No more in this battle.");
}

TEST_F(CastleSkillsTest, TheEnemyCastleUsesItsSkillsByItself) {
  Enter(103010);
  WaveController::instance->StopWave();
  // Health enough to outlive minutes of the castle's attacks.
  for (UnitBase* ally : Allies()) ally->stat.UpdateStat(StatType::stat_cheat, 1e9), ally->stat.SetHP(1e9);
  EnemyTower& castle = *TowerController::instance->towerEnemy;
  auto uses = [&](SkillType type) {
    int used = 0;
    // The limit less what is left gives the uses so far; a type the castle doesn't have gives 0.
    for (auto& skill : castle.abilities)
      if (skill->cfg->skill_type == type) used = skill->cfg->use_battle_limit - skill->useCountRx.Get();
    return used;
  };
  battle.RunSeconds(90);
  EXPECT_EQ(uses(SkillType::basic_range_attack), 0) << "nobody is in reach";
  EXPECT_EQ(uses(SkillType::defence), 2);
  // The attack was held back just for want of someone in reach, so it now comes within a tenth of
  // a second.
  Place(Allies(), 17);
  battle.RunSeconds(0.1);
  EXPECT_EQ(uses(SkillType::basic_range_attack), 1);
  battle.RunSeconds(60);
  EXPECT_EQ(uses(SkillType::basic_range_attack), 4);
  // isStop holds the castle back: another minute brings no further attack.
  castle.isStop = true;
  battle.RunSeconds(60);
  EXPECT_EQ(uses(SkillType::basic_range_attack), 4);
}
