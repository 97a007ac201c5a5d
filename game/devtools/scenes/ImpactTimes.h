#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/ui/widgets/DropDown.h"

/// When the blows of one movement land, as shares of its length: one of them at a time is worked on.
class ImpactTimes : public Component {
  FIELDS(Component, DDTimeImpact, sldRatioImpacTime, txtRatioValue, btnAddImpact, btnRemoveImpact, btnAttack, animation)
  void OnStart() override;
  void SetTimes(std::vector<float> times);
  const std::vector<float>& Times() const { return times_; }
  Event<> onEdit;

  Ref<DropDown> DDTimeImpact;
  Ref<Slider> sldRatioImpacTime;
  Ref<Label> txtRatioValue;
  Ref<Button> btnAddImpact, btnRemoveImpact;
  Ref<Button> btnAttack;  // plays the movement, and a flash for each blow
  std::string animation;

 private:
  void UpdateImpactOptions();
  void ShowChosen();
  Task<> Attack();

  std::vector<float> times_;
  Rx<int> chosenRx_;
};
