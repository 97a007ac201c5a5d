/*
 * Binds pooled bars to the observables of units and castles, with at most one bar for each anchor.
 * ShowBar finds or spawns the bar by the anchor's id and Apply subscribes it to health and shield.
 * OnUpdate then lets it follow the anchor until its time is up or the anchor has gone. RemoveBar
 * takes it out of cacheHpBars_ before it goes back to the pool, so that the next ShowBar spawns
 * one instead of using a despawned bar.
 */
#include "game/battle/view/HealthBarController.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "game/app/LocalizedText.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/HPBar.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(HealthBarController);
COMPONENT(HPBar);

void HealthBarController::ShowBar(const Bar& wanted) {
  if (!instance || !wanted.target) return;
  // The lookup itself makes an empty entry for a new id. When nothing is spawned it stays null,
  // and a later call may fill it.
  Ref<HPBar>& bar = instance->cacheHpBars_[wanted.target->id];
  if (!bar) {
    // Without time to show there is no new bar. One that is already there still takes the change,
    // and goes at its next update.
    if (wanted.duration_display <= 0) return;
    bar = instance->pool->Spawn<HPBar>(EnumName(wanted.type));
  }
  bar->Apply(wanted);
}

void HealthBarController::ResetData() {
  if (!instance) return;
  instance->cacheHpBars_.clear();
  instance->pool->DespawnAll();
}

void HPBar::Apply(const HealthBarController::Bar& bar) {
  target_ = bar.target;
  // Kept beside the reference, because RemoveBar needs the key when the anchor itself no longer
  // exists.
  targetId_ = bar.target->id;
  remaining_ = bar.duration_display;
  // A bar in use still listens to its earlier sources. They must go before the two calls below add
  // to the same group.
  binding_.Clear();
  slider->fill->SetPicture(bar.teamType == TeamType::team ? ours : theirs);
  ApplyBarHP(bar);
  ApplyBarShield(bar);
  if (imgElemental) ShowElementIcon(*imgElemental, bar.elementalType);
  Follow();
}

namespace {

/// The pale bar behind comes after.
void DoSliderValue(Subscriptions& group, Ref<Slider> gray, double to, double seconds) {
  // The run before ends here and the new one starts from where the pale bar stands. From 80 to 50,
  // half of the time shows 65.
  group.Clear();
  float from = gray->Value(), end = static_cast<float>(to);
  Animate(group, seconds, Ease::linear, [=](float share) { gray->SetValueSilently(from + (end - from) * share); });
}

/// What is left counts in whole points.
std::string HealthText(double hp, double most) {
  constexpr double roundingError = 1e-6;  // a whole castle lacks nothing
  const bool isWhole = std::abs(most - std::round(most)) < roundingError;
  // Health is cut, not rounded: 0.9 reads as 0. The small addition keeps 99.9999999 from reading
  // as 99.
  return fmt::format("{}/{}", static_cast<int64_t>(hp + roundingError), FormatNumber(most, isWhole ? "0" : "0.0"));
}

}  // namespace

void HPBar::ApplyBarHP(const HealthBarController::Bar& bar) {
  Combine(bar.hpRx, bar.hpMaxRx).Subscribe(binding_, [this](double hp, double most) {
    slider->SetRange(0, static_cast<float>(most));
    sliderHpGray->SetRange(0, static_cast<float>(most));
    slider->SetValueSilently(static_cast<float>(hp));
    DoSliderValue(grayHp_, sliderHpGray, hp, 0.22);
    if (txtHP) WriteText(*txtHP, [hp, most] { return HealthText(hp, most); });
  });
}

void HPBar::ApplyBarShield(const HealthBarController::Bar& bar) {
  if (!parentDefense) return;
  parentDefense->SetActive(false);
  if (!bar.shieldRx || !bar.max_shieldRx) return;
  Combine(bar.shieldRx, bar.max_shieldRx).Subscribe(binding_, [this](double shield, double most) {
    parentDefense->SetActive(shield != 0);
    // A shield may be larger than its maximum. 150 of 100 then gives a range of 150 and a full
    // bar, while 50 of 100 fills half.
    auto full = static_cast<float>(std::max(shield, most));
    sliderDefense->SetRange(0, full);
    sliderDefenseGray->SetRange(0, full);
    sliderDefense->SetValueSilently(static_cast<float>(shield));
    DoSliderValue(grayDefense_, sliderDefenseGray, shield, 0.1);
  });
}

void HPBar::OnUpdate() {
  // From ALWAYS a frame's time is too small to change the float, so such a bar doesn't run out.
  remaining_ -= Clock::Delta();
  if (remaining_ <= 0 || !target_)
    RemoveBar();
  else
    Follow();
}

void HPBar::Follow() {
  const Vec2 place = target_->WorldPosition() + Vec2{0, rise};
  // The bar of a castle takes its place from the camera's InSight instead of standing exactly over
  // the anchor.
  object().SetWorldPosition(IsOfUnit() ? place : CameraController::instance->InSight(place, place.x));
}

void HPBar::RemoveBar() {
  binding_.Clear();
  if (auto all = HealthBarController::instance) all->cacheHpBars_.erase(targetId_);
  ObjectPool::Despawn(object());
}
