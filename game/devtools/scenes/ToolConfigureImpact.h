#pragma once
#include "engine/particle/Emitter.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/battle/view/ScriptableImpact.h"
#include "game/data/EffectAssets.h"

/// Plays the attack of a character again and again, beside it the effect that goes with it, and a flash when the blow
/// lands: how much of the attack has passed then? Usually as much as the effect takes.
class ToolConfigureImpact : public Component {
  FIELDS(Component, skeleton, emitterFx, objBlow, ipfResourceChar, btnLoad, btnSave, btnHome, toggleAutoSetImpact,
         sliderImpactValue, txtImpactValue, txtDurationAnimation, data, dataVfx, looks)
  void OnStart() override;
  void OnUpdate() override;

  Ref<SkeletonView> skeleton;
  Ref<Emitter> emitterFx;
  Ref<TextInput> ipfResourceChar;
  Ref<Object> objBlow;
  Ref<Button> btnLoad, btnSave, btnHome;
  Ref<Toggle> toggleAutoSetImpact;
  Ref<Slider> sliderImpactValue;
  Ref<Label> txtImpactValue, txtDurationAnimation;
  Asset<ScriptableImpact> data{"unit-impacts"};
  Asset<ScriptableCustomizeVFX> dataVfx{"unit-effects"};
  Asset<ScriptableEffectLooks> looks{"battle-effects"};

 private:
  void Load(const std::string& character);
  void Save();
  float Length() const { return skeleton->skeleton.Length("attack"); }
  /// Null when it has none of its own.
  const ScriptableEffectLooks::Look* EffectOf(const std::string& character) const;
  std::string character_;
  Subscriptions playing_;
};
