#pragma once
#include "game/tutorial/TutorialWatcher.h"

/// The tutorial in a battle, its result included. It ends when that is won or left; whoever loses and tries again hears
/// the rest.
class TutorialBattleController : public TutorialWatcher {
 public:
  void OnStart() override;
  void OnUpdate() override;

 protected:
  bool IsReady() const override;
  bool CanCome(const StepRow& step) const override;
  bool HasCome(const StepRow& step) const override;
  float Delta() const override;

 private:
  bool isLoaded_ = false;
  bool isHit_ = false;      // the player's castle, since the last frame
  bool isWaiting_ = false;  // until nothing else is open; the battle is held
  Subscriptions stage_, wait_;
};
