/*
 * Finds the share of an attack that has passed when its blow lands. Load plays the attack in a
 * loop with the matching effect beside it and can propose a share on the slider; OnUpdate turns
 * that share into a moment and flashes objBlow then, and Save stores it as the first blow.
 * character_ stays empty until a Load gets through, which keeps the flash off.
 */
#include "game/devtools/scenes/ToolConfigureImpact.h"

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/Tell.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/devtools/scenes/Authoring.h"

COMPONENT(ToolConfigureImpact);

static const DeveloperTool impacts("Lengths of attacks", DeveloperTool::menu, [] { LoadScene("tool-impacts"); });

void ToolConfigureImpact::OnStart() {
  auto show = [this] { txtImpactValue->SetText(StaticUtils::FloatToString(sliderImpactValue->Value())); };
  sliderImpactValue->onChange.Subscribe(subs, show);
  show();
  btnLoad->onClick.Subscribe(subs, [this] { Load(ipfResourceChar->Text()); });
  btnSave->SetInteractable(false);  // until somebody is there
  btnSave->onClick.Subscribe(subs, [this] { SaveAloud([this] { Save(); }); });
  btnHome->onClick.Subscribe(subs, [] { LoadScene("4-menu"); });
}

void ToolConfigureImpact::OnUpdate() {
  constexpr float seen = 0.1f;
  // The slider holds a share, not seconds: 0.4 of an attack of 1.5 gives 0.6, so the flash is on
  // from 0.6 until just before 0.7.
  const float since = skeleton->Time() - sliderImpactValue->Value() * Length();
  objBlow->SetActive(!character_.empty() && since >= 0 && since < seen);
}

void ToolConfigureImpact::Load(const std::string& character) {
  // Refused before anything is changed, so the last character goes on playing.
  if (!Skeleton::Exists(character)) return TellRefused(fmt::format("There is no character \"{}\"", character));
  playing_.Clear();
  emitterFx->Clear();
  character_ = character;
  skeleton->SetSkeleton(Skeleton::Load(character));
  skeleton->Play("attack", true);
  const float length = Length();
  txtDurationAnimation->SetText("Animation Duration : " + StaticUtils::FloatToString(length));
  btnSave->SetInteractable(length > 0);
  // length divides below and times the repetition, so an attack without length ends here.
  if (length <= 0) return;

  const auto* look = EffectOf(character);
  const std::vector<float>& blows = data->GetValue(character);
  // The effect's own length goes before a stored blow: 0.6 in an attack of 1.5 proposes 0.4. With
  // the toggle off, the slider keeps its place.
  if (toggleAutoSetImpact->isOn && (look || !blows.empty()))
    sliderImpactValue->SetValue(look ? look->effect.Length() / length : blows[0]);
  if (!look) return;
  emitterFx->effect = look->effect;
  emitterFx->color = look->tint;
  emitterFx->Play();
  Interval(playing_, length, [this] { emitterFx->Play(); });
}

/// Further blows, which aren't shown here, stay.
void ToolConfigureImpact::Save() {
  std::vector<float>& blows = data->GetData(character_).values;
  if (blows.empty()) blows.resize(1);
  blows[0] = sliderImpactValue->Value();
  data->Save("unit-impacts", character_);
}

const ScriptableEffectLooks::Look* ToolConfigureImpact::EffectOf(const std::string& character) const {
  // The order matters: the first of these moments with an effect of its own decides, and later
  // ones aren't tried, whatever looks finds for it.
  for (VFXCategoryType moment :
       {VFXCategoryType::slash_hit, VFXCategoryType::burst_impact, VFXCategoryType::hit_impact})
    if (const auto* own = dataVfx->Find(character, moment)) return looks->Find(EnumName(own->vfxType));
  return nullptr;
}
