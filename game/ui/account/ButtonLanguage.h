#pragma once
#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// One language of a list, grey unless the game speaks it. A click makes the whole game do so.
class ButtonLanguage : public Component {
  FIELDS(Component, btnLang, txtLang)
  void Setup(Language lang, const std::string& langStr);

  Ref<Button> btnLang;
  Ref<Label> txtLang;

 private:
  Task<> Choose(Language lang);
};
