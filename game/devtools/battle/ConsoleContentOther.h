#pragma once
#include "engine/ui/Widgets.h"

/// The console's general page: how fast the battle runs, and how far an endless one has come.
class ConsoleContentOther : public Component {
  FIELDS(Component, sliderGameSpeed, txtGameSpeed, objEndlessWave, inputFieldEndlessWave, btnApplyEndlessWave)
  void OnStart() override;
  void ApplyGameSpeed();
  void ApplyEndlessMode();

  Ref<Slider> sliderGameSpeed;
  Ref<Label> txtGameSpeed;
  Ref<Object> objEndlessWave;
  Ref<TextInput> inputFieldEndlessWave;
  Ref<Button> btnApplyEndlessWave;
};
