#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/data/ConfigManager.h"
#include "game/data/UnitSkillConfig.h"
#include "tests/game/battle/TestBattle.h"

TEST(ShownEffectsTest, EverythingThatABattleAsksForHasALook) {
  TestPlayer player;
  Asset<ScriptableEffectLooks> looks("battle-effects");
  for (const auto& own : Asset<ScriptableCustomizeVFX>("unit-effects")->datas)
    for (const auto& entry : own.vfxTypes)
      EXPECT_TRUE(looks->Find(EnumName(entry.vfxType))) << own.resource_char << ": " << EnumName(entry.vfxType);
  for (VFXType type : {VFXType::hit_impact, VFXType::hit_impact_ally, VFXType::vfx_skeleton_blood,
                       VFXType::vfx_skeleton_tower_shield_air_enemy, VFXType::vfx_aura_boss, VFXType::vfx_boss_spawn})
    EXPECT_TRUE(looks->Find(EnumName(type))) << EnumName(type);
  for (const auto& skill : GetConfig<UnitSkillConfig>())
    if (skill.ContainVfx()) EXPECT_TRUE(looks->FindProjectile(skill.resource_vfx)) << skill.index_name;
}

TEST(ShownEffectsTest, WhatIsWornGoesWithItsGroup) {
  TestBattle battle;
  battle.Enter(101001);
  battle.Melee(1);
  UnitBase& unit = *MonsterController::instance->GetMonstersAsBase(true).front();
  Object& foot = unit.GetTransformCharacter(CharacterPartType::foot);
  const size_t before = foot.Children().size();
  auto worn = [&] {
    battle.RunSeconds(0.1);
    return foot.Children().size() - before;
  };

  Subscriptions group;
  const auto aura = VFXCategoryType::skill_aura;
  CombatVFXController::ShowAura("joan_paladin", aura, &foot, group);
  CombatVFXController::ShowAura("joan_paladin", aura, &foot, group);
  EXPECT_EQ(worn(), 1) << "each kind once";
  group.Clear();
  EXPECT_EQ(worn(), 0);

  CombatVFXController::ShowBossAura(unit);
  EXPECT_EQ(worn(), 1);
  unit.stat.TakeDamage(1e9);
  EXPECT_EQ(worn(), 0);
}
