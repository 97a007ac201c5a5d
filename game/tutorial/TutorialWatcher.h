#pragma once
#include "engine/core/Component.h"
#include "game/data/TutorialConfig.h"

/// Carries the tutorial through a scene: opens the dialogue when there is something to say, and looks out for the event
/// that the current step waits for.
class TutorialWatcher : public Component {
 public:
  void OnStart() override;
  void OnUpdate() override;

 protected:
  using StepRow = TutorialConfigItem::Attribute;
  /// Lines can be said.
  virtual bool IsReady() const { return true; }
  /// Such a step waits for something here, and the game goes on.
  virtual bool CanCome(const StepRow& step) const = 0;
  virtual bool HasCome(const StepRow& step) const = 0;
  /// The length of this frame, for steps that let time pass.
  virtual float Delta() const = 0;

 private:
  double waited_ = 0;
};
