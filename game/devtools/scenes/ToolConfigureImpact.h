#pragma once
#include "engine/particle/Emitter.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/data/EffectAssets.h"

/// Plays the attack of a character again and again, and beside it the effect that goes with it: how much of the attack
/// does that take?
class ToolConfigureImpact : public Component {
  FIELDS(Component, skeleton, emitterFx, ipfResourceChar, btnLoad, btnHome, toggleAutoSetImpact, sliderImpactValue,
         txtImpactValue, txtDurationAnimation, dataVfx, looks)
  void OnStart() override;

  Ref<SkeletonView> skeleton;
  Ref<Emitter> emitterFx;
  Ref<TextInput> ipfResourceChar;
  Ref<Button> btnLoad, btnHome;
  Ref<Toggle> toggleAutoSetImpact;
  Ref<Slider> sliderImpactValue;
  Ref<Label> txtImpactValue, txtDurationAnimation;
  Asset<ScriptableCustomizeVFX> dataVfx{"unit-effects"};
  Asset<ScriptableEffectLooks> looks{"battle-effects"};

 private:
  void Load(const std::string& character);
  /// Null when it has none of its own.
  const ScriptableEffectLooks::Look* EffectOf(const std::string& character) const;
  Subscriptions playing_;
};
