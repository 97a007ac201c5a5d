#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"

/// A tab whose picture and text show whether it is the chosen one.
class PictureTab : public Component {
 protected:
  FIELDS(Component, imgIcon, imgSelected, txtTab)
  void Show(bool isSelected, const Picture& icon);

  Ref<Image> imgIcon;
  Ref<Object> imgSelected;
  Ref<LocalizedText> txtTab;
  Asset<ScriptableColorStatus> stYellowGray{"tab-colors"};
};
