/*
 * Shows one character of a tutorial line as a picture, a skeleton or both, lit as the line asks.
 * Setup starts the action and may set a countdown, which OnUpdate runs down before it begins the
 * idle loop.
 */
#include "game/tutorial/DialogueCharacterItem.h"

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/data/GuideEnums.h"
#include "game/data/Match.h"

COMPONENT(DialogueCharacterItem);

void DialogueCharacterItem::Setup(const TutorialScriptConfigItem::CharacterScript& data) {
  // Ends the countdown of an earlier line, which would otherwise run on after the early return
  // below.
  untilIdle_ = 0;
  object().SetActive(true);
  constexpr float shade = 0.5f;
  const float light = data.script_light_type == TutorialScriptLightType::dark ? shade : 1;
  imgIcon->object().SetActive(data.IsStaticCharacter());
  imgIcon->color = {light, light, light, 1};
  if (data.IsStaticCharacter()) imgIcon->SetPicture(scriptableAssetTexture->GetSpriteUse(data.script_fix_resource));

  const AnimationType action = data.script_char_action_type;
  skelGraphic->object().SetActive(data.IsDynamicCharacter());
  if (!data.IsDynamicCharacter() || action == AnimationType::none) return;
  skelGraphic->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(data.script_char_resource),
                           data.script_char_skin_type);
  // The two defaults differ: a light type that is neither dark nor light leaves the picture at 1
  // but shades the skeleton to 0.5.
  const float lightOnHim = data.script_light_type == TutorialScriptLightType::light ? 1 : shade;
  skelGraphic->color = {lightOnHim, lightOnHim, lightOnHim, 1};
  skelGraphic->object().SetScale(scriptableSizeUnitCharacter->GetScale(data.script_char_resource));
  skelGraphic->Play(EnumName(action), action == AnimationType::idle);
  // Idle already loops, and die must not be followed by it.
  if (!IsOneOf(action, {AnimationType::die, AnimationType::idle}))
    untilIdle_ = skelGraphic->skeleton.Length(EnumName(action));
}

void DialogueCharacterItem::OnUpdate() {
  if (untilIdle_ <= 0) return;
  untilIdle_ -= Clock::Delta();
  if (untilIdle_ <= 0) skelGraphic->Play("idle", true);
}
