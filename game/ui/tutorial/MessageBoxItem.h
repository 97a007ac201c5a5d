#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"
#include "game/data/TutorialScriptConfig.h"

/// A text of the tutorial beside the widget that it is about, with a frame around that and a finger on it.
class MessageBoxItem : public Component {
  FIELDS(Component, rtBox, rtMouse, imgFinger, tfBoxFx, btnHighlight, localizedTitle, localizedDescription)
  void OnStart() override;

  /// `target` is the widget's place on the canvas. Neither text nor finger leaves the screen.
  void Show(const Rect& target, const TutorialScriptConfigItem::Attribute& line);

  Ref<Object> rtBox;
  Ref<Object> rtMouse, imgFinger;  // its tip, and the picture that moves there
  Asset<ScriptableAssetTexture> tutorialAssetTexture{"tutorial-icons"};
  Ref<Object> tfBoxFx;
  Ref<Button> btnHighlight;  // takes the place of the widget where the player only has to look
  Ref<LocalizedText> localizedTitle, localizedDescription;

 private:
  Rect PlaceFinger(const Rect& target);
  void PlaceBox(const Rect& target, Vec2 direction);
  const TutorialScriptConfigItem::Attribute* shown_ = nullptr;
};
