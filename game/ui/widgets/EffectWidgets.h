#pragma once
#include <string>
#include <vector>

#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"
#include "game/ui/widgets/ScriptableTween.h"

// Designers' movements that play by themselves. `objs` are the objects that move.

/// At every press of a button.
class MyButtonEffect : public Component {
  FIELDS(Component, btn, effect, open_type, objs)
  void OnStart() override;

  Ref<Button> btn;
  Asset<ScriptableEffects> effect;
  ButtonEffectType open_type = ButtonEffectType::balloon;
  std::vector<Ref<Object>> objs;
};

/// When it starts.
class MyPopupEffect : public Component {
  FIELDS(Component, effects, open_type, objs)
  void OnStart() override;

  Asset<ScriptableEffects> effects;
  PopupEffectType open_type = PopupEffectType::center_open;
  std::vector<Ref<Object>> objs;
};

/// When it starts, or each time it is shown.
class MyObjectEffect : public Component {
  FIELDS(Component, seq, objs, effectWhenEnableObj)
  void OnShow() override;
  void OnStart() override;

  Asset<ScriptableSequenceTween> seq;
  std::vector<Ref<Object>> objs;
  bool effectWhenEnableObj = false;

 private:
  void Play();
};

/// A wave runs through a text, beginning a second after it came into view.
class MyWaveTextEffect : public Component {
  FIELDS(Component, txtWave)
  void OnShow() override;
  void OnHide() override;

  static constexpr double TIME_WAIT = 1;
  Ref<Label> txtWave;

 private:
  void Lower(float by);
  Subscriptions disposable_;
  float lowered_ = 0;  // so that the text stays where it was
  std::string calm_;
};
