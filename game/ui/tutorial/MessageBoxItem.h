#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/TutorialScriptConfig.h"

/// A text of the tutorial beside the widget that it is about, with a frame around that and a finger on it.
class MessageBoxItem : public Component {
  FIELDS(Component, rtBox, parentOutputIcon, rtMouse, tfBoxFx, btnHighlight, localizedTitle, localizedDescription)
  void OnStart() override;

  /// In the middle of its parent, which has that size. The text stays on the screen.
  void Setup(Vec2 targetSize, Vec2 offset, const TutorialScriptConfigItem::Attribute& line);

  Ref<Object> rtBox;
  Ref<Object> parentOutputIcon, rtMouse;
  Ref<Object> tfBoxFx;
  Ref<Button> btnHighlight;  // takes the place of the widget where the player only has to look
  Ref<LocalizedText> localizedTitle, localizedDescription;
};
