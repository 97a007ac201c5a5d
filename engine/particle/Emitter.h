#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/draw/Painter.h"

/// What an emitter does: data from content/effects/NAME.json, read once and shared.
class Effect {
 public:
  struct Data;

  Effect() = default;
  /// Throws when there is none, or when something is wrong in it.
  static Effect Load(const std::string& name);
  static std::vector<std::string> Names();

  explicit operator bool() const { return data_ != nullptr; }
  /// Seconds until the last particle has gone; endless ones count without what goes on for ever.
  float Length() const;
  const std::shared_ptr<const Data>& GetData() const { return data_; }

 private:
  std::shared_ptr<const Data> data_;
};
void ReadField(const std::string& name, Effect& effect);

/// Sends out particles. They stay where they are in the world while the emitter moves, so one emitter serves all hits
/// of its kind. Showing its object plays it, hiding it takes everything away; chance comes from what is only seen.
class Emitter : public Component {
  FIELDS(Component, effect, sizeFactor, speed, color, playsWhenShown)
  void OnCreate() override;
  void OnShow() override;
  void OnHide() override;
  void OnDestroy() override;
  void OnDraw(Painter& painter) override;

  /// From its start, at the object's place.
  void Play();
  /// Sends nothing more; those on their way go on.
  void Stop();
  /// None is left, nor a trail.
  void Clear();
  bool IsAlive() const;
  /// The whole effect, that many times, from a place of its own and that much faster than the emitter.
  void Emit(int count, Vec2 worldPosition, float size = 1, float playback = 1);
  /// Steps all emitters.
  static void StepAll(float seconds);

  Effect effect;
  float sizeFactor = 1;  // object units for each unit of the effect
  float speed = 1;
  Color color;
  bool playsWhenShown = true;  // off: only what Emit and Play send

 private:
  struct State;
  struct Run;
  void Step(float seconds);
  void Send(const Run& run, size_t layer, int index, int count);
  void DrawTrail(Painter& painter, const Transform& fromWorld) const;
  std::shared_ptr<State> state_;
};
