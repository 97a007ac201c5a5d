#pragma once
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"

/// Beside a label in a battle: which stage is being played.
class TextLocation : public Component {
 public:
  void OnStart() override;
};

/// Beside a label: another colour every second.
class TextRandomColorPresenter : public Component {
  FIELDS(Component, sColor)
  void OnStart() override;

  Asset<ScriptableColor> sColor;
};
