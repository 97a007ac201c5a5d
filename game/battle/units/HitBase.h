#pragma once
#include "engine/core/Object.h"

/// A kind of crowd control that runs out in battle time.
class CrowdControlBase {
 public:
  static constexpr float UNLIMITED = 3.402823466e38f;

  virtual ~CrowdControlBase() = default;
  /// Each call makes it run out one time faster as long as it runs.
  void CrowdControl(float duration);
  virtual void Remove();
  /// Every frame, with battle time.
  void Step(float seconds);
  bool IsRunning() const { return timeRemaining > 0; }

  float timeRemaining = 0;

 private:
  int countdowns_ = 0;
};

/// Pushes away from whoever dealt it, or from where he was last seen.
class CCPush : public CrowdControlBase {
 public:
  /// `lastSeen` counts when the caster is gone already.
  void Setup(Ref<Object> caster, float wholeDistance, Vec2 lastSeen = {});
  void Remove() override;
  Vec2 From();
  float distance = 0;

 private:
  Ref<Object> caster_;
  Vec2 from_;
};

class CCKnockback : public CCPush {};

class CCFreeze : public CCPush {
 public:
  /// The push runs for `seconds` of frame time.
  void Setup(Ref<Object> caster, float wholeDistance, float seconds, Vec2 lastSeen = {});
  void Remove() override;
  void StepPush(float frameSeconds);
  float time = 0;  // of the push; below 0: over

 private:
  int pushes_ = 0;
};

class CCStun : public CrowdControlBase {};
class CCTornado : public CrowdControlBase {};
class CCElectric : public CrowdControlBase {};

/// What holds or pushes a unit or castle. Its owner steps it every frame.
class HitBase {
 public:
  bool isCC() const;
  void Reset();
  void Step(float battleSeconds, float frameSeconds);

  CCKnockback ccKnockback;
  CCTornado ccTornado;
  CCFreeze ccFreeze;
  CCStun ccStun;
  CCElectric ccElectric;
};
using UnitHitBase = HitBase;
using TowerHitBase = HitBase;
