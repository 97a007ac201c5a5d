#include "game/devtools/scenes/ToolConfigureImpact.h"

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/Tell.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(ToolConfigureImpact);

static const DeveloperTool impacts("Lengths of attacks", DeveloperTool::menu, [] { LoadScene("tool-impacts"); });

void ToolConfigureImpact::OnStart() {
  auto show = [this] { txtImpactValue->SetText(StaticUtils::FloatToString(sliderImpactValue->Value())); };
  sliderImpactValue->onChange.Subscribe(subs, show);
  show();
  btnLoad->onClick.Subscribe(subs, [this] { Load(ipfResourceChar->Text()); });
  btnHome->onClick.Subscribe(subs, [] { LoadScene("4-menu"); });
}

void ToolConfigureImpact::Load(const std::string& character) {
  if (!Skeleton::Exists(character)) return TellRefused(fmt::format("There is no character \"{}\"", character));
  playing_.Clear();
  emitterFx->Clear();
  skeleton->SetSkeleton(Skeleton::Load(character));
  skeleton->Play("attack", true);
  const float length = skeleton->skeleton.Length("attack");
  txtDurationAnimation->SetText("Animation Duration : " + StaticUtils::FloatToString(length));

  const auto* look = EffectOf(character);
  if (!look || length <= 0) return;
  emitterFx->effect = look->effect;
  emitterFx->color = look->tint;
  emitterFx->Play();
  Interval(playing_, length, [this] { emitterFx->Play(); });
  if (toggleAutoSetImpact->isOn) sliderImpactValue->SetValue(look->effect.Length() / length);
}

const ScriptableEffectLooks::Look* ToolConfigureImpact::EffectOf(const std::string& character) const {
  for (VFXCategoryType moment :
       {VFXCategoryType::slash_hit, VFXCategoryType::burst_impact, VFXCategoryType::hit_impact})
    if (const auto* own = dataVfx->Find(character, moment)) return looks->Find(EnumName(own->vfxType));
  return nullptr;
}
