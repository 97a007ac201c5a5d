/*
 * Counts down the crowd control that holds or pushes a unit or castle. HitBase holds one effect of
 * each kind and passes every step on to all of them: battle time runs down the effects, frame time
 * runs down the push of a freeze. An effect runs while its remaining time is above 0, and Remove
 * brings it back to rest.
 */
#include "game/battle/units/HitBase.h"

#include <array>

void CrowdControlBase::CrowdControl(float duration) {
  timeRemaining = duration;
  ++countdowns_;
}

void CrowdControlBase::Remove() {
  countdowns_ = 0;
  timeRemaining = 0;
}

// Set to 3 seconds and then to 2, it has 2 left and two countdowns, so a step of 0.5 takes off 1.
void CrowdControlBase::Step(float seconds) {
  if (countdowns_ == 0) return;
  timeRemaining -= static_cast<float>(countdowns_) * seconds;
  // Remove is virtual, so a push also loses its distance here and a freeze its push time.
  if (timeRemaining <= 0) Remove();
}

void CCPush::Setup(Ref<Object> caster, float wholeDistance, Vec2 lastSeen) {
  caster_ = caster;
  from_ = lastSeen;
  distance = wholeDistance;
  From();
}

void CCPush::Remove() {
  CrowdControlBase::Remove();
  distance = 0;
}

// Notes the caster's place while he exists, so the last one asked for remains once he is gone.
Vec2 CCPush::From() {
  if (caster_) from_ = caster_->Position();
  return from_;
}

void CCFreeze::Setup(Ref<Object> caster, float wholeDistance, float seconds, Vec2 lastSeen) {
  CCPush::Setup(caster, wholeDistance, lastSeen);
  time = seconds;
  ++pushes_;
}

void CCFreeze::Remove() {
  CCPush::Remove();
  pushes_ = 0;
  time = 0;
}

void CCFreeze::StepPush(float frameSeconds) {
  time -= static_cast<float>(pushes_) * frameSeconds;
  if (time < 0) pushes_ = 0;
}

bool HitBase::isCC() const {
  return ccKnockback.IsRunning() || ccTornado.IsRunning() || ccFreeze.IsRunning() || ccStun.IsRunning() ||
         ccElectric.IsRunning() || ccFreeze.time > 0;
}

void HitBase::Reset() {
  for (CrowdControlBase* one :
       std::array<CrowdControlBase*, 5>{&ccKnockback, &ccTornado, &ccFreeze, &ccStun, &ccElectric})
    one->Remove();
}

void HitBase::Step(float battleSeconds, float frameSeconds) {
  for (CrowdControlBase* one :
       std::array<CrowdControlBase*, 5>{&ccKnockback, &ccTornado, &ccFreeze, &ccStun, &ccElectric})
    one->Step(battleSeconds);
  ccFreeze.StepPush(frameSeconds);
}
