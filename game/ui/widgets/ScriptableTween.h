#pragma once
#include <string>
#include <vector>

#include "engine/core/Action.h"
#include "engine/core/Tween.h"
#include "game/data/DesignerAsset.h"

// Small movements of the interface as designers write them, in content/assets/tweens.

/// Where a value goes; without one it stays as it is.
template <class T>
struct TweenGoal {
  bool isSet = false;
  T value{};
};

/// A movement of one object: all that has a goal changes at the same time.
struct ScriptableTween {
  double duration = 0.22;  // seconds
  double interval = 0;     // how long it takes at least: what follows waits
  Ease ease = Ease::outQuad;
  int loop = 1;  // how often in all; -1: for ever
  Repeat loopType = Repeat::backAndForth;
  TweenGoal<Vec2> scale;
  TweenGoal<float> rotation;   // degrees, in the world
  TweenGoal<Color> color;      // of its picture and text
  TweenGoal<float> fade;       // their alpha; with a Tint that of the whole object
  TweenGoal<float> fill;       // of its picture
  TweenGoal<Vec2> move;        // from where it is when the movement is built, in its parent, which may still grow
  TweenGoal<Vec2> randomMove;  // with it the way lies anywhere between `move` and this
  bool returnMove = false;     // back to `oldPos`

  Tween DoTween(Subscriptions& group, Object& object, Vec2 oldPos) const;
};

/// Movements one after another. Those of a step go together, and a pause follows.
struct ScriptableSequenceTween {
  struct SequenceStepConfigs {
    std::vector<ScriptableTween> tweens;
    double delay = 0;
  };
  std::string nameTween;
  std::vector<SequenceStepConfigs> sequenceStepConfigs;
  bool resetAll = false;  // at the end every value goes back to what it was
  bool resetPos = false;  // at the end the object goes back to where it was

  static ScriptableSequenceTween Read(const std::string& address);
  /// Seconds, as if the movements of a step came one after another, too. Endless for one that goes on for ever.
  double TotalDuration() const;
  /// Ends with the group or the object; `whenFinish` runs only at its own end.
  Tween Run(Subscriptions& group, Object& object, Action<> whenFinish = {}) const;
};

/// Sequences by name.
struct ScriptableEffects {
  std::vector<ScriptableSequenceTween> effects;

  static ScriptableEffects Read(const std::string& address);
  /// Throws when there is none of that name.
  const ScriptableSequenceTween& GetSequence(const std::string& name) const;
  template <NamedEnum E>
  const ScriptableSequenceTween& GetSequence(E type) const {
    return GetSequence(EnumName(type));
  }
};
