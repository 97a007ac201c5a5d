#pragma once
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/data/ScriptableAssets.h"
#include "game/data/TutorialScriptConfig.h"

/// Someone who speaks in the tutorial, or listens: a picture, a character that moves, or both.
class DialogueCharacterItem : public Component {
  FIELDS(Component, imgIcon, skelGraphic, scriptableSizeUnitCharacter)
  void OnUpdate() override;

  void Setup(const TutorialScriptConfigItem::CharacterScript& data);
  /// Who speaks stands a little larger.
  void UpdateScale(bool speaks) { object().SetScale(speaks ? 1.f : 0.9f); }

  Ref<Image> imgIcon;
  Asset<ScriptableAssetTexture> scriptableAssetTexture{"tutorial-icons"};  // what it shows
  Ref<SkeletonView> skelGraphic;
  Asset<ScriptableSizeUnitCharacter> scriptableSizeUnitCharacter;

 private:
  float untilIdle_ = 0;  // seconds; 0 when it stays as it is
};
