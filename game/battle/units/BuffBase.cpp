/*
 * Carries the values of a shop option to those it reaches and takes them back at the end. Apply
 * writes the values for the current StatLevel and remembers new targets; OnBuffExpired clears the
 * clocks, then writes 0 under the keys of level 0. New targets, their deaths and the end are
 * passed on through Tell.
 */
#include "game/battle/units/BuffBase.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/Match.h"

namespace {

void Tell() {
  if (auto all = CombatBuffController::instance) all->NotifyBuff();
}

}  // namespace

bool ShopBuff::Covers(CharacterType type) const {
  const std::vector<CharacterType>* kinds = ApplyTargetTypeExtension::ToCharTypes(att->apply_target);
  return kinds && Contains(*kinds, type);
}

void ShopBuff::Apply(IObjectBase& target) {
  if (!IsBuffRunning()) return;
  bool isNew =
      std::none_of(targets_.begin(), targets_.end(), [&](const ObjectRef& one) { return one.Get() == &target; });
  if (isNew) {
    // Entries whose object is gone are dropped only when somebody new is reached.
    std::erase_if(targets_, [](const ObjectRef& one) { return !one; });
    targets_.emplace_back(&target);
    target.GetStatBase().hpRx.OnChange(target.baseDespawnDisposable(), [](double hp) {
      if (hp <= 0) Tell();
    });
  }
  for (auto& [type, value] : att->GetStats(StatLevel())) target.GetStatBase().UpdateStat(type, value);
  if (isNew) Tell();
}

std::vector<IObjectBase*> ShopBuff::Targets() const {
  std::vector<IObjectBase*> living;
  for (const ObjectRef& target : targets_)
    if (target && target->GetStatBase().hp() > 0) living.push_back(target.Get());
  return living;
}

void ShopBuff::OnBuffExpired() {
  BuffBase::OnBuffExpired();
  durationRx = 0;
  disposable.Clear();
  for (IObjectBase* target : Targets())
    for (auto& [type, value] : att->GetStats(0)) target->GetStatBase().UpdateStat(type, 0);
  Tell();
}

void CombatBuff::AddQuantity() {
  isBuyOnce = true;
  useCountRx += 1;
  buyCountRx += 1;
  ++lv;
}

bool CombatBuff::UsePower() {
  bool ran = IsBuffRunning();
  useCountRx -= 1;
  // Three bought and one used gives 3 - 2 - 1 = 0, the second use 3 - 1 - 1 = 1. A further
  // purchase raises both counts and leaves the result alone.
  stackBuffCountRx = buyCountRx.Get() - useCountRx.Get() - 1;  // the dearer, the stronger, also after an end
  isUse = true;
  durationRx += static_cast<float>(att->GetDurationTime(stackBuffCountRx.Get()));
  return !ran;
}

void CombatBuff::OnBuffExpired() {
  // isUse has to fall first, or IsBuffRunning would still be true when the base class tells of the
  // end.
  isUse = false;
  ShopBuff::OnBuffExpired();
  stackBuffCountRx = -1;
}

void CombatBuff::BeginAnew() {
  OnBuffExpired();
  buyCountRx = 0;
  lv = -1;
}

void BoosterBuff::Setup(float seconds) {
  durationRx = seconds;
  Interval(disposable, 1, [this] {
    durationRx -= 1;
    if (duration() <= 0) OnBuffExpired();
  });
}
