#pragma once
#include <array>
#include <memory>
#include <string>

#include "engine/core/Task.h"
#include "engine/draw/Stage.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Image.h"
#include "game/app/FSM.h"
#include "game/battle/units/IObjectBase.h"
#include "game/battle/units/UnitSkillBase.h"
#include "game/battle/units/UnitStates.h"
#include "game/battle/view/ScriptableImpact.h"
#include "game/data/EffectEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/ScriptableAssets.h"

/// A fighter on the field, of either side. The object is used again for one after the other, so each set-up sets all of
/// it. Units hang at the world's origin: their object's position is their place in the world.
class UnitBase : public FSM, public IObjectBase {
  FIELDS(FSM, scaleSkeleton, skeleton, shadowPlayer, aboveHPTransform, hpBarTransform, headTransform, footTransform,
         bodyTransform, frontTransform, backTransform, dataHitAnimationFrame, dynamicSize, impacts)
  void OnCreate() override;
  void OnUpdate() override;
  void OnHide() override { Stop(); }

  // ---- A new life, in this order, after the stats and before the first state
  /// Sets `sk` and fills it.
  virtual void InitSkill(int level, const UnitSkillBase::Rows& skills) = 0;
  virtual void Initialize(bool costLimit);
  void InitVisual(const ItemConfigItem& cfg, Vec2 baseCollision);
  void SetSkeletonAsset(const std::string& newResourceChar, const std::string& newSkin);
  /// Onto something that stands at its place.
  void Raise(float height);

  // ---- What it does next
  void Idle() { ChangeState(states.idle); }
  void Move() { ChangeState(states.move); }
  void Die() { ChangeState(states.die); }
  // These two come at the end of a battle, to all: the fallen stay down.
  void StandBy() {
    if (isAlive()) ChangeState(states.standBy);
  }
  void Retreat() {
    if (isAlive()) ChangeState(states.retreat);
  }
  void ReturnHome() { ChangeState(states.returnHome); }
  void KeepGate() { ChangeState(states.gateKeeper); }
  void Attack(AttackState::Plan plan);

  // ---- Its look
  /// With its shadow, and all that it wears.
  void ShowSkeleton(bool isShown);
  /// The parts on which effects hang.
  std::array<Maybe<Object>, 4> WornOn() const {
    return {aboveHPTransform, headTransform, bodyTransform, footTransform};
  }
  /// In frame time, unless its state says otherwise. Stays in its last pose when it isn't looped.
  void SetAnimation(AnimationType type, bool loop, float timeScale);
  void SetHitAnimation();
  /// Seconds; 0 when it has no such animation.
  float GetDuration(AnimationType type) const { return skeleton->skeleton.Length(EnumName(type)); }
  /// In the units of its skeleton.
  Vec2 GetBonePosition(CharacterPartType part) const;
  Vec2 GetBonePositionWorldSpace(CharacterPartType part) const;
  bool isFlip() const { return flipXRx.Get(); }
  void SetLook(Vec2 way) {
    if (way.x != 0) flipXRx = way.x < 0;
  }
  /// Lower ones stand in front.
  void UpdateLayer();
  void DoFade() { fadeTime_ = 0; }

  // ---- Its life
  bool isAlive() const { return isAliveRx.Get(); }
  /// Leaves the field that much later. The kinds take it off their side's list.
  virtual Task<> DestroyCharacter(int milliseconds);

  Vec2 GetCharPosition() const { return object().Position(); }
  void SetCharPosition(Vec2 position) { object().SetPosition(position); }

  // ---- What others see of it
  Object& GetTransformCharacter(CharacterPartType type) const override;
  Vec2 GetPositionCharacter(CharacterPartType type) const override;
  float GetVfxSize() const override { return dynamicSize->GetSize(resource_char); }
  Object& Obj() const override { return object(); }
  StatBase& GetStatBase() override { return stat; }
  HitBase& GetHitBase() override { return hit; }
  const std::string& GetResourceChar() const override { return resource_char; }
  const std::string& index_item() const override { return itemCfg->index_name; }
  float ObjectFlipValue() const override { return isFlip() ? -1.0f : 1.0f; }
  UnitSkillBase* unitSk() override { return sk; }
  Subscriptions& baseDespawnDisposable() override { return showing; }
  void Tint() override { flashTime_ = std::max(flashTime_, 0.0f); }

  Ref<Object> scaleSkeleton;  // its size and the way it looks
  Ref<SkeletonView> skeleton;
  Maybe<Image> shadowPlayer;
  Maybe<Object> aboveHPTransform, hpBarTransform, headTransform, footTransform, bodyTransform, frontTransform,
      backTransform;
  Asset<ScriptableSkeletonPart> dataPart{"unit-anchors"};
  Asset<ScriptableAnimationFrame> dataHitAnimationFrame{"unit-hit-poses"};
  Asset<ScriptableDynamicSize> dynamicSize{"unit-effect-sizes"};
  Asset<ScriptableImpact> impacts{"unit-impacts"};
  Asset<ScriptableUnitFlip> scriptableSkeletonUnitFlip{"unit-flips"};

  UnitStatBase stat;
  UnitHitBase hit;
  UnitSkillBase* sk = nullptr;
  MachineStateType stateType = MachineStateType::idle;
  const ItemConfigItem* itemCfg = nullptr;
  std::string resource_char, skin_name;
  MoveType moveType = {};
  Vec2 collisionSize;
  int lv = 0;
  bool isBoss = false;
  float timeAliveSinceSpawn = 0;  // battle time
  int file = -1;                  // in which it walks, from the viewer to the far edge of the road, for life
  Rx<bool> flipXRx, isAliveRx{true};
  UnitStates states{*this};

 private:
  Maybe<Object> Anchor(CharacterPartType type) const;
  void PlaceAnchors();
  void OnHealth();
  void OnDeath();
  void Flash(float seconds);
  void Fade(float seconds);

  static constexpr float none = -1;
  float flashTime_ = none, fadeTime_ = none;  // frame time since they began
  Vec2 drawnHigher_;
  Ref<Sorting> sorting_;
};
