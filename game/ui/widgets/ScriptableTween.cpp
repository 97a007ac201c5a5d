/*
 * Builds tweens for one object from settings that designers write. ScriptableSequenceTween::Run
 * walks through its steps and has DoTween turn each setting into a Movement, which joins the
 * changes of all goals that are set. The steps are strung together with their pauses, and a
 * callback at the end resets what the settings ask for. All steps are built before the first one
 * has moved anything, so positions are read once, at the start.
 */
#include "game/ui/widgets/ScriptableTween.h"

#include <algorithm>
#include <limits>

#include "engine/base/Random.h"
#include "engine/draw/Stage.h"
#include "engine/ui/Widgets.h"
#include "game/data/AssetJson.h"
#include "game/data/Match.h"

template <class T>
void from_json(const Json& json, TweenGoal<T>& goal) {
  // Tells a goal of zero from no goal at all: a fade to 0 hides the object, no fade leaves it
  // alone.
  goal.isSet = true;
  json.get_to(goal.value);
}
ASSET_FIELDS(ScriptableTween, duration, interval, ease, loop, loopType, scale, rotation, color, fade, fill, move,
             randomMove, returnMove)
ASSET_FIELDS(ScriptableSequenceTween::SequenceStepConfigs, tweens, delay)
ASSET(ScriptableSequenceTween, nameTween, sequenceStepConfigs, resetAll, resetPos)
ASSET(ScriptableEffects, effects)

const ScriptableSequenceTween& ScriptableEffects::GetSequence(const std::string& name) const {
  if (const auto* found = FirstWhere(effects, [&](const auto& one) { return one.nameTween == name; })) return *found;
  throw Error("the effects have no \"{}\"", name);
}

namespace {

/// Collects what moves together.
class Movement {
 public:
  Movement(Subscriptions& group, Object& object, const ScriptableTween& settings)
      : group_(group), object_(object), settings_(settings), all_(Tween::Sequence(group)) {}

  void Add(Tween tween) { all_.Join(tween.SetEase(settings_.ease).SetObject(object_)); }
  void Float(std::function<float()> get, std::function<void(float)> set, float to) {
    Add(Tween::Float(group_, std::move(get), std::move(set), to, settings_.duration));
  }
  void Colored(std::function<Color()> get, std::function<void(Color)> set, const Color& to) {
    Add(Tween::Colored(group_, std::move(get), std::move(set), to, settings_.duration));
  }
  // An empty sequence that merely pauses, joined to the rest: with a duration of 0.22 and an
  // interval of 1 the movement takes 1 second.
  void Wait(double seconds) { all_.Join(Tween::Sequence(group_).AppendPause(seconds)); }
  // The repeat is set on the whole, so that all goals turn round together.
  Tween Finish() { return all_.SetRepeat(settings_.loop, settings_.loopType).SetObject(object_); }

 private:
  Subscriptions& group_;
  Object& object_;
  const ScriptableTween& settings_;
  Tween all_;
};

void AddColor(Movement& movement, Object& object, const Color& to) {
  if (auto* image = object.Get<Image>())
    movement.Colored([image] { return image->color; }, [image](Color color) { image->color = color; }, to);
  if (auto* label = object.Get<Label>())
    movement.Colored([label] { return label->GetColor(); }, [label](Color color) { label->SetColor(color); }, to);
}

void AddFade(Movement& movement, Object& object, float to) {
  // A Tint covers the whole object, so the return keeps picture and text from fading a second
  // time. Without one, both fade by themselves.
  if (auto* tint = object.Get<Tint>())
    return movement.Float([tint] { return tint->color.a; }, [tint](float alpha) { tint->color.a = alpha; }, to);
  if (auto* image = object.Get<Image>())
    movement.Float([image] { return image->color.a; }, [image](float alpha) { image->SetAlpha(alpha); }, to);
  if (auto* label = object.Get<Label>())
    movement.Float([label] { return label->Alpha(); }, [label](float alpha) { label->SetAlpha(alpha); }, to);
}

Vec2 Way(const ScriptableTween& settings) {
  const Vec2 from = settings.move.value, to = settings.randomMove.value;
  if (!settings.randomMove.isSet) return from;
  // Drawn once for x and once for y, so the end lies anywhere in the rectangle between the two
  // goals. From 10 to 20 a draw of 0.25 gives 12.5.
  auto between = [](float a, float b) { return a + (b - a) * ShownChance().NextFloat(); };
  return {between(from.x, to.x), between(from.y, to.y)};
}

}  // namespace

Tween ScriptableTween::DoTween(Subscriptions& group, Object& object, Vec2 oldPos) const {
  Movement movement(group, object, *this);
  if (color.isSet) AddColor(movement, object, color.value);
  if (fade.isSet) AddFade(movement, object, fade.value);
  if (auto* image = object.Get<Image>(); image && fill.isSet)
    movement.Float([image] { return image->fill; }, [image](float share) { image->fill = share; }, fill.value);
  if (interval > 0) movement.Wait(interval);
  if (rotation.isSet)
    movement.Float([&object] { return object.WorldRotation(); },
                   [&object](float degrees) { object.SetWorldRotation(degrees); }, rotation.value);
  if (scale.isSet) movement.Add(TweenScale(object, scale.value, duration));
  // `returnMove` goes before `move`. The target is worked out here and not when the tween begins:
  // two steps that each move an object at (100, 50) by (0, 20) both end at (100, 70).
  if (move.isSet || returnMove)
    movement.Add(TweenPosition(object, returnMove ? oldPos : object.Position() + Way(*this), duration));
  return movement.Finish();
}

double ScriptableSequenceTween::TotalDuration() const {
  double seconds = 0;
  for (const SequenceStepConfigs& step : sequenceStepConfigs) {
    seconds += step.delay;
    // A loop of 0 counts as one round. Two tweens of 0.22 seconds and a delay of 0.5 make 0.94,
    // though they run side by side.
    for (const ScriptableTween& tween : step.tweens)
      seconds += tween.interval +
                 (tween.loop < 0 ? std::numeric_limits<double>::infinity() : tween.duration * std::max(tween.loop, 1));
  }
  return seconds;
}

Tween ScriptableSequenceTween::Run(Subscriptions& group, Object& object, Action<> whenFinish) const {
  const Vec2 start = object.Position();
  Tween sequence = Tween::Sequence(group);
  for (const SequenceStepConfigs& step : sequenceStepConfigs) {
    for (size_t i = 0; i < step.tweens.size(); ++i) {
      Tween tween = step.tweens[i].DoTween(group, object, start);
      // The first tween of a step begins after all that came before; the others start along with
      // it.
      i == 0 ? sequence.Append(tween) : sequence.Join(tween);
    }
    sequence.AppendPause(step.delay);
  }
  sequence.SetObject(object);
  // The flags are copied, so the callback doesn't need these settings to be alive. `whenFinish`
  // finds the object back in its place if `resetPos` is set, but the other values not yet rewound.
  sequence.OnEnd([sequence, start, whenFinish, &object, back = resetPos, rewind = resetAll]() mutable {
    if (back) object.SetPosition(start);
    whenFinish();
    if (rewind) sequence.Rewind();
  });
  return sequence;
}
