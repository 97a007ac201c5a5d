#pragma once
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/draw/Painter.h"

/// What an emitter does: data from content/effects/NAME.json, shared.
struct EmitterData;

/// Sends out particles. They stay where they are in the world while the emitter moves, so one emitter serves all hits
/// of its kind. Showing its object plays it; chance comes from what is only seen.
class Emitter : public Component {
  FIELDS(Component, effect, sizeFactor, speed)
  void OnCreate() override;
  void OnShow() override;
  void OnHide() override;
  void OnDraw(Painter& painter) override;
  void Play();
  void Stop();   // those on their way go on
  void Clear();  // none is left, nor a trail
  bool IsAlive() const;
  void Emit(int count, Vec2 worldPosition, float size = 1);
  static void StepAll(float seconds);

  std::string effect;
  float sizeFactor = 1;
  float speed = 1;

 private:
  struct State;
  std::shared_ptr<State> state_;
};
