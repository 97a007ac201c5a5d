#pragma once
#include "engine/text/Label.h"
#include "engine/ui/Slider.h"
#include "game/battle/view/HealthBarController.h"

/// One bar: health with a pale one that follows it, the shield over it, and the element. It goes along with its anchor.
class HPBar : public Component {
  FIELDS(Component, slider, sliderHpGray, sliderDefense, sliderDefenseGray, parentDefense, imgElemental, txtHP, ours,
         theirs, rise)
  void OnUpdate() override;
  void Apply(const HealthBarController::Bar& bar);
  bool IsOfUnit() const { return !txtHP; }
  /// Back into the pool.
  void RemoveBar();

  Ref<Slider> slider, sliderHpGray;
  Maybe<Slider> sliderDefense, sliderDefenseGray;
  Maybe<Object> parentDefense;
  Maybe<Image> imgElemental;
  Picture ours, theirs;  // what fills it, by the side
  Maybe<Label> txtHP;    // of a castle: how much of how much
  float rise = 0;        // over its anchor, from which the numbers of hits rise too

 private:
  void ApplyBarHP(const HealthBarController::Bar& bar);
  void ApplyBarShield(const HealthBarController::Bar& bar);
  void Follow();

  Subscriptions binding_, grayHp_, grayDefense_;
  Ref<Object> target_;
  uint64_t targetId_ = 0;
  float remaining_ = 0;
};
