#pragma once
#include <string>

#include "engine/core/Task.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/battle/units/IObjectBase.h"
#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/EffectEnums.h"

/// A castle: it can be targeted and hit like any unit, and its fall ends the battle.
class TowerBase : public Component, public IObjectBase {
  FIELDS(Component, skel, parentTint, hpBarTransform, bodyTransform, footTransform, towerBattleSkillTransform,
         objExplosion, mainVisualRange, top, middle)
  void OnUpdate() override;
  void OnHide() override { isStop = false; }

  /// For a battle, once it has its stats.
  virtual void InitBase(bool displayHPBar);
  void SetupSkeletonAnimation(const std::string& skin);
  void SetAnimation(AnimationType type, bool loop, float timeScale);
  /// Its end, with the camera on it, until the dust has settled. `shakeInterval`: between the blows that bring it down.
  Task<> ShowFall(double shakeInterval);
  /// What is shown where a bullet hits it.
  VFXType GetHitVFXType() const;

  bool isAlive() const { return isAliveRx.Get(); }
  /// How far its basic skill reaches.
  float ReachOf(const BattleSkillLevelConfigItem& skill) const;
  Vec2 GetFootPosition() const { return footTransform->WorldPosition(); }

  /// The arrow on the ground that says how far the basic skill reaches.
  void DisplayVisualRangeArrow(bool status) { mainVisualRange->SetActive(status); }
  void SetVisualRangeArrow(float size, Vec2 position);

  // As a target
  Object& GetTransformCharacter(CharacterPartType type) const override;
  Vec2 GetPositionCharacter(CharacterPartType type) const override;
  float GetVfxSize() const override { return 1; }
  Object& Obj() const override { return object(); }
  StatBase& GetStatBase() override { return stat; }
  HitBase& GetHitBase() override { return hit; }
  const std::string& GetResourceChar() const override { return index_name; }
  const std::string& index_item() const override { return index_name; }
  float ObjectFlipValue() const override { return stat.teamType == TeamType::team ? 1.0f : -1.0f; }
  bool IsImmortal() const override { return isImmortal; }
  Subscriptions& baseDespawnDisposable() override { return showing; }
  void Tint() override;

  TowerStatBase stat;
  TowerHitBase hit;
  std::string index_name;   // of its item
  bool isImmortal = false;  // some stages don't allow to attack the enemy's
  bool isStop = false;      // the battle is over
  Rx<bool> isAliveRx{true};

  Ref<SkeletonView> skel;
  Ref<Object> parentTint;  // shakes when it is hit
  Ref<Object> hpBarTransform, bodyTransform, footTransform, towerBattleSkillTransform;
  Ref<Object> objExplosion;
  Ref<Object> mainVisualRange, top, middle;  // the arrow's root, head and shaft

 protected:
  virtual void OnTowerDestroyed() = 0;

 private:
  void ShowExplosion(bool status);
  Subscriptions flash_;
};

/// The player's castle. Its fall loses the battle.
class AllyTower : public TowerBase {
 public:
  void InitBase(bool displayHPBar) override;

 private:
  void OnTowerDestroyed() override;
};
