/*
 * Runs the shared tutorial watch in the menu, where CanCome holds no step back and HasCome
 * decides.
 */
#pragma once
#include "game/tutorial/TutorialWatcher.h"

/// The tutorial in the menu.
class TutorialMenuController : public TutorialWatcher {
 public:
  void OnStart() override;

 protected:
  bool IsReady() const override;
  bool CanCome(const StepRow&) const override { return true; }
  bool HasCome(const StepRow& step) const override;
  float Delta() const override;
};
