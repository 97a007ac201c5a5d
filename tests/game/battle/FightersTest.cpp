/*
 * Sends units from the item tables into a cleared battlefield and lets the battle run, to show
 * that they reach and hurt their opponents, that bosses with a knockback skill keep fighting, and
 * that status effects act, wear off and have the expected strength. Each round clears the field,
 * places its units and only then lets time pass. The effect tests reuse the sending helpers: they
 * gather a mixed crowd, cast through one of its members and compare numbers read before and after.
 */
#include <set>

#include "game/battle/flow/TowerBase.h"
#include "game/battle/units/TargetQueries.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "tests/game/battle/TestField.h"

namespace {

/// Everybody whom the tables know, sent into an empty field.
struct FightersTest : TestField {
  static UnitBase& Send(TeamType team, const std::string& item, float x) {
    if (team == TeamType::team) return AllyController::instance->SpawnAlly({.item_index = item, .pos = {x, 0}});
    // Static, so that the pointer handed over below stays good for as long as a monster may hold
    // it.
    static const StageMonGroupConfigItem::GroupDetail withSkills{.enemy_boss_active_skill = "use"};
    return MonsterController::instance->SpawnMonster(
        {.item_index = item, .posTower = {x, 0}, .groupDetail = &withSkills});
  }
  /// One item for every kind of unit on that side.
  static std::vector<std::string> Kinds(TeamType team) {
    // NONE_STR counts as known from the start, so items without a unit on this side drop out. Of
    // several items that share one unit row only the first is taken.
    std::set<std::string> known{NONE_STR};
    std::vector<std::string> items;
    for (const ItemConfigItem& item : GetConfig<ItemConfig>())
      if (known.insert(team == TeamType::team ? item.ally_unit_detail_ref : item.enemy_unit_detail_ref).second)
        items.push_back(item.index_name);
    return items;
  }
  static std::string Opponent(TeamType team) {
    return team == TeamType::team ? "item_enemy_goblin_0101" : "item_unit_unitcard_human_sword_01";
  }
};

}  // namespace

TEST_F(FightersTest, EverybodyWalksUpToHisEnemyAndHurtsHim) {
  for (TeamType team : {TeamType::team, TeamType::enemy})
    for (const std::string& item : Kinds(team)) {
      ClearField();
      // The direction in which the attacker walks. An ally starts at 11 - 4 = 7 with his victim at
      // 15, a monster starts at 15 with the victim at 7: 8 apart either way.
      const float way = team == TeamType::team ? 1.0f : -1.0f;
      Send(team, item, 11 - way * 4);
      UnitBase& victim = Send(TeamTypeExtension::GetEnemyTeam(team), Opponent(team), 11 + way * 4);
      victim.SetLook({-way, 0});
      victim.StandBy();
      EXPECT_TRUE(battle.RunUntil([&] { return victim.stat.hp() < victim.stat.hpMax(); }, 30)) << item;
    }
}

namespace {

/// One item for each of the monsters who throw units back.
std::vector<std::string> WhoThrowBack() {
  std::set<std::string> known;
  std::vector<std::string> items;
  for (const auto& group : GetConfig<ItemSkillGroupConfig>()) {
    const auto* skill = GetConfig<UnitSkillConfig>().GetConfig(group.GetUnitActiveSkill());
    // Told apart by the skill's row: two monsters with the same knockback skill give one entry. A
    // group whose active skill has no row is passed over.
    if (skill && skill->skill_type == UnitSkillType::unit_active_knockback && known.insert(skill->index_name).second)
      items.push_back(group.item_ref);
  }
  return items;
}

}  // namespace

TEST_F(FightersTest, BossesWhoThrowBackFightFromTheirArrivalToTheirFall) {
  TowerBase& castle = *TowerController::instance->towerAlly;
  // The castle has to outlast the bosses, since its fall would end the battle. Its health is
  // filled up anew for each of them, so a loss seen at the end belongs to that boss.
  castle.stat.UpdateStat(StatType::stat_buff_hp_max, 1e12);
  const std::vector<std::string> bosses = WhoThrowBack();
  auto sturdy = [](UnitBase& unit) -> UnitBase& {
    unit.stat.UpdateStat(StatType::stat_buff_hp_max, 1e9);
    unit.stat.SetHP(1e9);
    return unit;
  };
  EXPECT_GE(bosses.size(), 7u);
  for (const std::string& item : bosses) {
    ClearField();
    UnitBase& boss = sturdy(Send(TeamType::enemy, item, 14));
    const UnitSkillConfigItem& blow = *boss.sk->GetBasicSkill()->cfg;
    double idle = 0, longest = 0;
    castle.stat.SetHP(1e12);
    ASSERT_FALSE(battle.game().IsOver());
    for (int i = 0; i < 4; ++i) sturdy(Send(TeamType::team, Opponent(TeamType::enemy), 1 + static_cast<float>(i)));
    for (int tenth = 0; tenth < 900; ++tenth) {
      if (tenth == 400) AllyController::instance->LoadAlly();   // only the castle is left
      if (tenth % 37 == 0) boss.hit.ccStun.CrowdControl(0.3f);  // may break off a cast
      battle.RunSeconds(0.1);
      // Waiting counts only when nothing excuses it: he isn't attacking, isn't held and can hit
      // somebody with his basic skill. One look at which that isn't so sets the sum back to 0, so
      // longest is a single unbroken stretch, and 2 seconds of it would be about twenty looks in a
      // row.
      const bool waits = boss.CurrentState() != &boss.states.attack && !boss.hit.isCC() &&
                         TargetQueries::CanHitEnemy(boss, blow, true);
      idle = waits ? idle + 0.1 : 0;
      longest = std::max(longest, idle);
    }
    EXPECT_LT(longest, 2) << item;
    EXPECT_GT(boss.sk->GetActiveSkill()->useCount, 1) << item;
    EXPECT_LT(castle.stat.hp(), 1e12) << item;
  }
}

namespace {

/// Three of each side on one spot, hurt and idle, and what can be seen of them.
struct EffectsTest : FightersTest {
  // Even places hold monsters and odd ones allies; Cast and the tests pick units[0] or units[1] by
  // that rule. Half health leaves room for healing as well as for harm, and it is worked out after
  // the maximum was raised.
  void Gather() {
    ClearField();
    units.clear();
    for (int i = 0; i < 6; ++i) {
      TeamType team = i % 2 ? TeamType::team : TeamType::enemy;
      units.push_back(&Send(team, Opponent(TeamTypeExtension::GetEnemyTeam(team)), 10));
      units.back()->stat.UpdateStat(StatType::stat_unit_hp_max, 1e5);  // a clone fights
      units.back()->stat.SetHP(units.back()->stat.hpMax() / 2);
      units.back()->StandBy();
    }
  }
  static bool IsMonsters(const std::string& effect) { return effect.find("_enemy_") != std::string::npos; }
  // The name decides who casts: with "_enemy_" in it the index is !true = 0, a monster, otherwise
  // it is 1, an ally.
  void Cast(const UnitSkillStatusEffectConfigItem& effect) {
    TargetQueries::ManualBuff(effect, *units[!IsMonsters(effect.index)], true, true);
  }
  /// What an effect may change for a while: of each unit, and how many there are.
  std::vector<double> Look() const {
    std::vector<double> seen{static_cast<double>(AllyController::instance->GetAllies().size() +
                                                 MonsterController::instance->GetMonsters().size())};
    for (UnitBase* unit : units)
      for (double value : {unit->stat.atk_power.GetFinalValue(), unit->stat.atk_spd.GetFinalValue(),
                           unit->stat.mov_spd.GetFinalValue(), unit->stat.hp_recovery.GetFinalValue(),
                           unit->stat.shieldDetail.GetShield(StatSourceType::unit_skill), unit->hit.isCC() ? 1.0 : 0.0})
        seen.push_back(value);
    return seen;
  }
  // Kept apart from Look, which must come back to its old values, while harm and healing remain
  // when an effect is over.
  double Health() const {
    double sum = 0;
    for (UnitBase* unit : units) sum += unit->stat.hp() + unit->stat.shieldDetail.GetShield(StatSourceType::stat_add);
    return sum;
  }
  std::vector<UnitBase*> units;
};

}  // namespace

TEST_F(EffectsTest, EachChangesTheFightForItsTime) {
  for (const auto& effect : GetConfig<UnitSkillStatusEffectConfig>()) {
    Gather();
    const auto before = Look();
    const double health = Health();
    bool changed = false;
    for (int tries = 0; tries < 100 && !changed; ++tries) {  // some come by chance
      Cast(effect);
      // Read straight after the cast, before a short effect can end. Health is compared only after
      // 1.1 seconds, so that what works bit by bit has time to show.
      changed = Look() != before;
      battle.RunSeconds(1.1);
      changed = changed || Health() != health;
    }
    EXPECT_TRUE(changed) << effect.index;
    float longest = 0;
    for (const auto& one : effect.attributes) longest = std::max(longest, one.duration_time);
    battle.RunSeconds(longest + 1);
    EXPECT_EQ(Look(), before) << effect.index << " stays";
  }
}

TEST_F(EffectsTest, ItsStrengthIsThatOfItsRow) {
  struct Case {
    const char* effect;  // status_effect_...
    TeamType reaches;
    double (*measure)(UnitBase&);
    double expected;  // share of what it was before
    double after = 0;
  };
  auto speed = [](UnitBase& unit) { return unit.stat.mov_spd.GetFinalValue(); };
  auto attack = [](UnitBase& unit) { return unit.stat.atk_power.GetFinalValue(); };
  auto health = [](UnitBase& unit) { return unit.stat.hp(); };
  auto all = [](UnitBase& unit) {
    return unit.stat.hpMax() + unit.stat.shieldDetail.GetShield(StatSourceType::unit_skill);
  };
  // The healing row in numbers: of a maximum of 100 there are 50 left, a quarter adds 25, and 75 /
  // 50 = 1.5.
  const Case cases[] = {
      {"skill_level_enemy_basic_mage_01", TeamType::team, speed, 0.85},
      {"active_odin_cavalry_melee", TeamType::enemy, attack, 0.7},
      {"active_joan_paladin", TeamType::team, attack, 1.15},
      {"active_hashashin_assassin", TeamType::team, health, 0.5},
      {"active_venus_fairy", TeamType::team, health, 1.5, 1},  // a quarter of the most, of which half was left
      {"skill_level_enemy_active_auntie_hive_01", TeamType::enemy, all, 1.15},
  };
  for (const Case& one : cases) {
    Gather();
    UnitBase& unit = *units[one.reaches == TeamType::team];
    const double before = one.measure(unit);
    Cast(GetRow<UnitSkillStatusEffectConfig>(std::string("status_effect_") + one.effect));
    if (one.after > 0) battle.RunSeconds(one.after);
    EXPECT_NEAR(one.measure(unit) / before, one.expected, 0.01) << one.effect;
  }
}
