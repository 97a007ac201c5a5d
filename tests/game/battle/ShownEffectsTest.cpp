/*
 * Plays whole battles and checks what appears on the stage: effects, damage numbers, health bars,
 * projectiles, camera framing, banners and the developers' viewers. Nearly all the tests enter
 * stage 101001, bring about a situation through the controllers, let battle time run and then
 * count or measure shown objects found by name. The controllers are reached through their static
 * `instance`, so a battle has to be entered before they are used. What lives longer than a battle,
 * such as asset contents, the window size and the viewers' switches, is reset at the end of the
 * test that changes it.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "engine/app/Script.h"
#include "engine/draw/Stage.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/units/BulletController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/battle/view/HealthBarController.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/UnitSkillConfig.h"
#include "game/devtools/viewers/BuffViewerController.h"
#include "game/devtools/viewers/CollisionViewerController.h"
#include "game/devtools/viewers/RewardViewerController.h"
#include "game/devtools/viewers/StatViewerController.h"
#include "tests/game/battle/TestBattle.h"

// Gathers the wanted names from the units' own effects, a fixed list and the skills' projectiles,
// and looks them up in one asset. EXPECT lets the loops go on, so one run reports every missing
// look together with its unit or skill.
TEST(ShownEffectsTest, EverythingThatABattleAsksForHasALook) {
  TestPlayer player;
  Asset<ScriptableEffectLooks> looks("battle-effects");
  for (const auto& own : Asset<ScriptableCustomizeVFX>("unit-effects")->datas)
    for (const auto& entry : own.vfxTypes)
      EXPECT_TRUE(looks->Find(EnumName(entry.vfxType))) << own.resource_char << ": " << EnumName(entry.vfxType);
  for (VFXType type : {VFXType::hit_impact, VFXType::hit_impact_ally, VFXType::vfx_skeleton_blood,
                       VFXType::vfx_skeleton_tower_shield_air_enemy, VFXType::vfx_aura_boss, VFXType::vfx_boss_spawn})
    EXPECT_TRUE(looks->Find(EnumName(type))) << EnumName(type);
  // Projectiles are found by the skill's resource name, not by the name of an enum member as
  // above.
  for (const auto& skill : GetConfig<UnitSkillConfig>())
    if (skill.ContainVfx()) EXPECT_TRUE(looks->FindProjectile(skill.resource_vfx)) << skill.index_name;
}

TEST(ShownEffectsTest, WhatIsWornGoesWithItsGroup) {
  TestBattle battle;
  battle.Enter(101001);
  battle.Melee(1);
  UnitBase& unit = *MonsterController::instance->GetMonstersAsBase().front();
  Object& foot = unit.GetTransformCharacter(CharacterPartType::foot);
  // The foot may have children already; they are subtracted so that worn() counts what the test
  // adds.
  const size_t before = foot.Children().size();
  // Lets a tenth of a second pass first, so that additions and removals have taken effect. The
  // difference is unsigned: if the foot lost one of its earlier children, it would wrap round to a
  // huge number and not become -1.
  auto worn = [&] {
    battle.RunSeconds(0.1);
    return foot.Children().size() - before;
  };

  Subscriptions group;
  const auto aura = VFXCategoryType::se_buff;
  // Asked for twice with the same name, category, foot and group, the aura must still add one
  // child, not two.
  CombatVFXController::ShowAura("joan_paladin", aura, &foot, group);
  CombatVFXController::ShowAura("joan_paladin", aura, &foot, group);
  EXPECT_EQ(worn(), 1) << "each kind once";
  group.Clear();
  EXPECT_EQ(worn(), 0);

  constexpr int headwind = 202;
  CombatBuffController::instance->GetCacheCombatBuff(headwind).AddQuantity();
  CombatBuffController::instance->Buff(GetRow<BuffShopConfig>(headwind)).Detach();
  // Neither the buff nor this aura is given `group`, so clearing it would not take them off. It is
  // the fall of the unit below that has to do so.
  CombatVFXController::ShowBossAura(unit);
  EXPECT_EQ(worn(), 2);
  unit.stat.TakeDamage(1e9);
  EXPECT_EQ(worn(), 0) << "he has fallen, and lies there";
}

// Shoots one bullet at a time and measures how far its two companions stand above and below it:
// level at the start, more than half a unit apart from it after a second, gone after two.
TEST(ShownEffectsTest, WhatFliesBesideAMagicBulletFansOut) {
  TestBattle battle;
  battle.Enter(101001);
  battle.game().SetGameSpeed(GameSpeedType::normal);
  WaveController::instance->StopWave();
  UnitBase& wisp =
      MonsterController::instance->SpawnMonster({.item_index = "item_enemy_wispling_0204", .posTower = {12, 0}});
  TowerBase& castle = *TowerController::instance->towerAlly;
  auto shoot = [&] { BulletController::instance->SpawnBullet(castle, wisp, {10, 1}, *wisp.sk->GetBasicSkill()->cfg); };
  // Of the upper one and the lower one over the shot itself.
  auto places = [] {
    // The order matters to the matchers below: the upper companion comes first with a positive
    // offset, the lower one second with a negative offset.
    std::vector<float> above;
    // at(0) throws when no projectile is shown, and with several in the air it would measure
    // against the first. The shots are therefore fired one after another.
    const float level = FindShown("VFXProjectile/image").at(0)->WorldPosition().y;
    for (const Object* one : FindShown("VFXProjectile/anglerObjects")) above.push_back(one->WorldPosition().y - level);
    return above;
  };
  wisp.StandBy();
  for (int shot = 0; shot < 2; ++shot) {  // the second one takes up the first one's object
    shoot();
    // In the second round this also proves that a reused object starts level again and does not
    // keep the spread of its last flight.
    EXPECT_THAT(places(), testing::ElementsAre(testing::FloatNear(0, 0.01f), testing::FloatNear(0, 0.01f)));
    battle.RunSeconds(1);
    EXPECT_THAT(places(), testing::ElementsAre(testing::Gt(0.5f), testing::Lt(-0.5f)));
    battle.RunSeconds(1);
    EXPECT_TRUE(FindShown("VFXProjectile/anglerObjects").empty());
  }
}

namespace {

size_t Shown(const std::string& name) { return FindShown(name).size(); }

/// Emitters that still have something in the air, castles' smoke and the weather aside.
size_t BusyEffects() {
  // An emitter that has finished can still hang below the controller's object, so being alive
  // decides and not being there.
  std::vector<Emitter*> all = CombatVFXController::instance->object().GetBelow<Emitter>();
  return std::count_if(all.begin(), all.end(), [](const Emitter* emitter) { return emitter->IsAlive(); });
}

}  // namespace

// Repeats a large fight three times on the same battle, so that anything one round fails to give
// back shows up in the counts of the next.
TEST(ShownEffectsTest, NothingOutlivesItsShowing) {
  TestBattle battle;
  battle.Enter(101001);
  WaveController::instance->StopWave();
  auto leave = [] {
    for (UnitBase* unit : MonsterController::instance->GetMonstersAsBase()) unit->stat.TakeDamage(1e9);
    for (UnitBase* unit : AllyController::instance->GetAllies()) unit->stat.TakeDamage(1e9);
  };
  // More than the limits of numbers and effects allow at once, again and again.
  for (int round = 0; round < 3; ++round) {
    battle.Melee(30);
    // Waits until the numbers have reached their limit and a bar beyond the castles' two is shown.
    // Without this the zeros below would prove nothing, hence ASSERT.
    ASSERT_TRUE(battle.RunUntil(
        [] { return Shown("DamageLine") == DamageLineController::MAXIMUM_LINE && Shown("HPBar") > 2; }));
    EXPECT_GT(BusyEffects(), 0u);
    leave();
    // A bar raised by the last blow stays for the fixed duration; the extra second covers its
    // removal and the ends of the effects.
    battle.RunSeconds(HealthBarController::FIXED_DURATION_DISPLAY + 1);
    EXPECT_EQ(Shown("DamageLine"), 0u);
    EXPECT_EQ(Shown("HPBar"), 2u) << "those of the castles";
    EXPECT_EQ(BusyEffects(), 0u);
  }
}

TEST(ShownEffectsTest, NumbersAreToldToATenthWhatIsLeftInWholePoints) {
  TestBattle battle;
  battle.Enter(101001);
  WaveController::instance->StopWave();
  auto castle = [&](double hp, double most) {
    HealthBarController::ShowBar({.type = HealthBarType::tower,
                                  .target = &TowerController::instance->towerAlly->object(),
                                  .hpRx = Constant(hp),
                                  .hpMaxRx = Constant(most),
                                  .duration_display = HealthBarController::ALWAYS});
    // Takes the last bar found, which is the one just asked for, as the castles may show bars
    // already.
    return FindShown("HPBar/txtHP").back()->Get<Label>()->Text();
  };
  // What is left is cut, not rounded: 1234.7 is told as 1234. The maximum keeps its tenth if it
  // has one, as the next line shows.
  EXPECT_EQ(castle(1234.7, 1500), "1234/1500");
  EXPECT_EQ(castle(1234.7, 1500.5), "1234/1500.5");
  // Plain cutting would make 299 of 299.999999999, so a tiny shortfall from sums has to be
  // forgiven before the cut.
  EXPECT_EQ(castle(300 - 1e-9, 300), "300/300") << "a whole one, after some sums";
  // 1125.25 is exact in binary and lies halfway between two tenths. It must go up to 1125.3,
  // whereas printf's "%.1f" rounds such a half to the even digit and gives 1125.2.
  for (auto [damage, told] : {std::pair(125.0, "125"), {12.5, "12.5"}, {1125.25, "1125.3"}}) {
    DamageLineController::Show({5, 1}, DamageLineType::white_line, damage);
    EXPECT_EQ(FindShown("DamageLine/txtLine").back()->Get<Label>()->Text(), told);
  }
}

// In a crowd the skeleton is drawn beside the place where the unit stands. The test compares that
// shift with the aura's shift from the foot; both must agree sideways.
TEST(ShownEffectsTest, WhatIsWornInACrowdStandsWhereItsWearerIsDrawn) {
  TestBattle battle;
  battle.Enter(101001);
  WaveController::instance->StopWave();
  battle.Melee(20);
  battle.RunSeconds(0.5);
  Subscriptions group;
  auto wear = [&](UnitBase& unit) {
    Object& foot = unit.GetTransformCharacter(CharacterPartType::foot);
    CombatVFXController::ShowAura("joan_paladin", VFXCategoryType::se_buff, &foot, group);
    // Relies on the aura being the last child of the foot.
    const Vec2 way = foot.Children().back()->WorldPosition() - foot.WorldPosition();
    const Vec2 drawn = unit.skeleton->object().WorldPosition() - unit.scaleSkeleton->WorldPosition();
    EXPECT_NEAR(way.x, drawn.x, 0.01f);
    return std::abs(way.x);
  };
  float farthest = 0;
  for (int second = 0; second < 3; ++second) {
    // Measured three times, a second apart, as the shifts may change while the crowd moves.
    for (UnitBase* unit : AllyController::instance->GetAlliesAsBase()) farthest = std::max(farthest, wear(*unit));
    battle.RunSeconds(1);
  }
  // If nobody were shifted, the comparisons above would hold with zeros. This makes sure that at
  // least one unit was drawn more than one unit of length aside.
  EXPECT_GT(farthest, 1) << "many stand behind each other";
}

TEST(ShownEffectsTest, WhoFightsAheadIsNotSeenBehindThoseWhoShoot) {
  TestBattle battle;
  battle.Enter(101001);
  WaveController::instance->StopWave();
  TowerStatBase& castle = TowerController::instance->towerEnemy->stat;
  auto storm = [&](const char* unit) {
    for (int i = 0; i < 8; ++i) AllyController::instance->SpawnAlly({.item_index = unit, .pos = {8, 0}});
    for (int i = 0; i < 80; ++i) {
      // Health is filled up before every step, so that the enemy's castle does not fall during the
      // eight seconds (80 steps of 0.1) and end the battle.
      castle.SetHP(castle.hp_max.GetFinalValue());
      battle.RunSeconds(0.1);
    }
  };
  // The archers have to come first: the comparison below takes the first eight allies in the list
  // for them and the rest for the swordsmen.
  storm("item_unit_unitcard_elf_archer_01");
  storm("item_unit_unitcard_human_sword_01");
  auto drawn = [](const UnitBase* unit) { return unit->skeleton->object().WorldPosition().x; };
  const std::vector<UnitBase*> all = AllyController::instance->GetAlliesAsBase();
  // Compares with the archer drawn farthest to the right, so that each swordsman has to be in
  // front of the whole group. The drawn place is used, not the one the unit stands on.
  const float shooting =
      drawn(*std::max_element(all.begin(), all.begin() + 8, [&](auto* a, auto* b) { return drawn(a) < drawn(b); }));
  for (size_t i = 8; i < all.size(); ++i) EXPECT_GT(drawn(all[i]), shooting);
}

TEST(ShownEffectsTest, NothingHangsInTheAirWhileTheNextFloorIsChosen) {
  TestBattle battle;
  battle.Enter(101001, PartType::mode_infinite);
  battle.picks.Clear();
  battle.Melee(1);
  UnitBase& archer = AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_elf_archer_01"});
  // This condition also acts: whenever it is asked, each monster shoots at the archer and then
  // falls. So there are shots on their way up to the moment when the wave is cleared, which is
  // what the test needs.
  auto isClear = [&] {
    for (UnitBase* monster : MonsterController::instance->GetMonstersAsBase()) {
      BulletController::instance->SpawnBullet(*monster, archer, {}, *archer.sk->GetBasicSkill()->cfg);
      monster->stat.TakeDamage(1e9);
    }
    return WaveController::instance->waveClear() > 1;
  };
  ASSERT_TRUE(battle.RunUntil(isClear, 200));
  ASSERT_TRUE(battle.RunUntil([] { return Shown("PopupCardSelection") > 0; }));
  // Checked while the choice of cards is open, when nothing of the last shots may be left.
  EXPECT_EQ(BusyEffects(), 0u);
}

TEST(ShownEffectsTest, TheHigherOneLiesInFrontWhicheverCameFirst) {
  TestBattle battle;
  battle.Enter(101001);
  WaveController::instance->StopWave();
  auto& effects = *CombatVFXController::instance;
  auto show = [](VFXType type, float z) { CombatVFXController::ShowParticle({.vfxType = type, .z = z}); };
  // Shown in the order 1, -1, 0, which is neither rising nor falling, so the expected order -1, 0,
  // 1 can't come from the order of the calls.
  show(VFXType::vfx_captain_blow, 1);
  show(VFXType::hit_explosion, -1);
  show(VFXType::vfx_captain_stomp, 0);
  // Emitters are met in the order of the tree, which stands here for back to front. Shared
  // pointers compare by address, so an emitter matches a look if both hold the same data object.
  std::vector<std::shared_ptr<const Effect::Data>> fromBehind;
  for (const Emitter* emitter : effects.object().GetBelow<Emitter>())
    if (emitter->IsAlive()) fromBehind.push_back(emitter->effect.GetData());
  auto look = [&](VFXType type) { return effects.looks->Find(EnumName(type))->effect.GetData(); };
  EXPECT_THAT(fromBehind, testing::ElementsAre(look(VFXType::hit_explosion), look(VFXType::vfx_captain_stomp),
                                               look(VFXType::vfx_captain_blow)));
}

TEST(ShownEffectsTest, AFastBattleHurriesBlowsAndNoExplosions) {
  TestBattle battle;
  battle.Enter(101001);
  WaveController::instance->StopWave();
  battle.game().SetGameSpeed(GameSpeedType::very_fast);
  auto& effects = *CombatVFXController::instance;
  auto look = [&](VFXType type) { return effects.looks->Find(EnumName(type))->effect; };
  auto isSeen = [&](VFXType type) {
    std::vector<Emitter*> all = effects.object().GetBelow<Emitter>();
    return std::any_of(all.begin(), all.end(), [&](const Emitter* emitter) {
      return emitter->IsAlive() && emitter->effect.GetData() == look(type).GetData();
    });
  };
  // Leaves `hurries` at its default, unlike the blow below; that flag is the difference the test
  // is about.
  CombatVFXController::ShowParticle({.vfxType = VFXType::hit_explosion});
  CombatVFXController::ShowParticle({.vfxType = VFXType::vfx_skeleton_hit_tower_01, .hurries = true});
  // At this speed a hurrying effect has to be over after a third of its length; 0.05 seconds are
  // allowed on top.
  battle.RunSeconds(look(VFXType::vfx_skeleton_hit_tower_01).Length() / 3 + 0.05);
  EXPECT_FALSE(isSeen(VFXType::vfx_skeleton_hit_tower_01));
  // By now more than a third of the explosion's length has passed in all, so it would be gone if
  // it hurried too.
  battle.RunSeconds(look(VFXType::hit_explosion).Length() / 3);
  EXPECT_TRUE(isSeen(VFXType::hit_explosion));
}

TEST(ShownEffectsTest, NoMoreOfAKindFliesThanItsLimit) {
  Asset<ScriptableVFXOvercap> caps("effect-caps");
  // The limits are lowered before the battle exists, so that it is set up with them. The change is
  // made in the loaded asset itself and not in a copy of the test's own.
  for (auto& cap : caps->dataProjectiles) cap.maxCapacity = 2;
  TestBattle battle;
  battle.Enter(101001);
  WaveController::instance->StopWave();
  battle.Melee(40);
  size_t most = 0;
  for (int i = 0; i < 100; ++i) {
    battle.RunSeconds(0.1);
    most = std::max(most, Shown("VFXProjectile/image"));
  }
  // Equality says two things: the limit was reached in the ten seconds of sampling, and no sample
  // exceeded it.
  EXPECT_EQ(most, 2u);
  // Drops the changed limits, so that later tests load the asset anew.
  ForgetAssets();
}

TEST(BattleDisplayTest, TheRoadStandsAboveTheButtonsAndBothCastlesStayInReach) {
  TestBattle battle;
  battle.Enter(101001);
  battle.RunSeconds(2);  // the display has come
  auto& camera = *CameraController::instance;
  auto& towers = *TowerController::instance;
  // Canvas coordinates have their origin in the middle, so a point is in view while it lies less
  // than half the width to either side.
  auto sees = [&](float x) { return std::abs(camera.MainCamera().ToCanvas({x, 0}).x) < Stage::CanvasSize().x / 2; };
  for (auto [width, height] : {std::pair(1920, 1080), std::pair(1024, 768), std::pair(2560, 1080)}) {
    Stage::SetWindowSize(width, height);
    for (ZoomType zoom : {ZoomType::normal, ZoomType::closer}) {
      camera.SetZoom(zoom);
      battle.RunSeconds(0.5);
      // The first two are canvas heights taken up at the bottom and at the top, the others heights
      // in the world. On a canvas 1080 high the edge is 540, so the road must lie above 196 - 540
      // = -344 and the roofs below 540 - 142 = 398.
      constexpr float strip = 196, upperRow = 142, lowerEdgeOfTheRoad = -1.24f, roofs = 5.4f;
      const float edge = Stage::CanvasSize().y / 2;
      EXPECT_GT(camera.MainCamera().ToCanvas({0, lowerEdgeOfTheRoad}).y, strip - edge) << width;
      EXPECT_LT(camera.MainCamera().ToCanvas({0, roofs}).y, edge - upperRow) << width;
      for (float x : {towers.towerAlly->GetFootPosition().x, towers.towerEnemy->GetFootPosition().x}) {
        camera.SetCameraPosition({x, 0});
        battle.RunSeconds(0.1);
        // Asks whether the castle is in view and not whether it is in the middle, which leaves
        // room for limits on the camera's path.
        EXPECT_TRUE(sees(x)) << width << ", " << EnumName(zoom);
      }
      constexpr float ofThoseWhoComeOut = 2.5f;
      // The loop ended with the enemy's castle, so the camera still stands there.
      EXPECT_TRUE(sees(towers.towerEnemy->GetFootPosition().x + ofThoseWhoComeOut)) << width;
    }
  }
  Stage::SetWindowSize(1920, 1080);
}

TEST(BattleDisplayTest, ABannerPassesUnlessItIsTakenAway) {
  TestBattle battle;
  battle.Enter(101001);
  UIMainGameplay& display = *UIMainGameplay::instance;
  bool isOver = false;
  // The running coroutine reaches its captures through this lambda object, which is why it is a
  // named local and not a temporary.
  auto call = [&]() -> Task<> {
    isOver = false;
    co_await display.ShowBanner("text_max_common", {}, true);
    isOver = true;
  };
  call().Detach();
  ASSERT_TRUE(battle.RunUntil([] { return Shown("startBanner") > 0; }));
  // The two waits, 1.9 and 0.2 seconds, enclose the banner's end about two seconds after it was
  // first seen.
  battle.RunSeconds(1.9);
  EXPECT_EQ(Shown("startBanner"), 1u);
  battle.RunSeconds(0.2);
  EXPECT_TRUE(isOver);

  call().Detach();
  battle.RunSeconds(0.5);
  EXPECT_EQ(Shown("imgBanner"), 1u);
  // Taking the banner away must also finish the task that waits for it; otherwise its caller would
  // never go on.
  display.DisableBanner();
  battle.RunSeconds(0.1);
  EXPECT_TRUE(isOver);
  EXPECT_EQ(Shown("imgBanner") + Shown("startBanner"), 0u);
}

// With the player's castle hit, the pause button is still shown, but tapping it must open no
// popup.
TEST(BattleDisplayTest, StaysWhenACastleHasFallen) {
  TestBattle battle;
  battle.Enter(101001);
  battle.HitTower(TeamType::team);
  battle.RunSeconds(0.1);
  EXPECT_EQ(Shown("btnPause"), 1u);
  battle.world.Play("tap btnPause\nwait 0.5");
  EXPECT_EQ(Shown("PopupPause"), 0u);
}

TEST(ShownEffectsTest, WhatDevelopersSeeGoesWithTheFighter) {
  Rx<bool>* switches[] = {&BuffViewerController::isBuffViewerRx, &CollisionViewerController::isCollisionViewRx,
                          &RewardViewerController::isRewardViewedRx, &StatViewerController::isStatViewRx};
  // Switched on before the battle is made. They are static, so they are switched off again at the
  // end.
  for (auto* each : switches) *each = true;
  TestBattle battle;
  // Subscribed before Enter, which loads the stage and so brings the viewers in.
  GameController::OnEventLoadStage.Subscribe(
      battle.picks, [&] { Instantiate(LoadTemplate("devtools/viewers/all"), battle.world.Root()); });
  battle.Enter(101001);
  WaveController::instance->StopWave();
  MonsterController::instance->LoadMonster();
  battle.RunSeconds(0.1);
  // The castles have such views too; counted before the goblin comes, they leave its own four to
  // be told apart.
  const size_t ofCastles = Shown("ItemStatView");
  UnitBase& goblin =
      MonsterController::instance->SpawnMonster({.item_index = "item_enemy_goblin_0101", .posTower = {10, 0}});
  battle.RunSeconds(0.1);
  EXPECT_EQ(Shown("ItemStatView"), ofCastles + 4);
  EXPECT_EQ(Shown("ItemCollisionRecognition"), 1u);
  goblin.stat.TakeDamage(1e9);
  battle.RunSeconds(0.1);
  EXPECT_EQ(Shown("ItemStatView"), ofCastles);
  EXPECT_EQ(Shown("ItemCollisionRecognition"), 0u);
  EXPECT_EQ(Shown("ItemRewardView"), 1u) << "stays where it fell";
  for (auto* each : switches) *each = false;
}

// Numbers, bars, effects and the fallen must run out during a pause. The fallen one is still shown
// after 0.9 seconds and has to be gone once the bars' fixed duration has passed as well.
TEST(ShownEffectsTest, APauseHoldsWhoWalksButNotTheFallenNorWhatFlashes) {
  TestBattle battle;
  battle.Enter(101001);
  battle.Melee(5);
  ASSERT_TRUE(battle.RunUntil([] { return Shown("DamageLine") > 0 && Shown("HPBar") > 2 && BusyEffects() > 0; }));
  UnitBase& fallen = *MonsterController::instance->GetMonstersAsBase().front();
  fallen.stat.TakeDamage(1e9);
  Subscriptions pause;
  // The pause is tied to this local group, which is kept to the end of the test so that it covers
  // both waits.
  battle.game().Pause(pause);
  battle.RunSeconds(0.9);
  EXPECT_TRUE(fallen.object().IsShown());
  battle.RunSeconds(HealthBarController::FIXED_DURATION_DISPLAY);
  EXPECT_EQ(Shown("DamageLine"), 0u);
  EXPECT_EQ(Shown("HPBar"), 2u) << "those of the castles";
  EXPECT_EQ(BusyEffects(), 0u);
  EXPECT_FALSE(fallen.object().IsShown());
}
