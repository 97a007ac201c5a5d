#pragma once
#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// One language of a list. A click makes the whole game speak it.
class ButtonLanguage : public Component {
  FIELDS(Component, btnLang, txtLang, mark)
  void Setup(Language lang, const std::string& langStr);

  Ref<Button> btnLang;
  Ref<Label> txtLang;
  Ref<Object> mark;  // shown while the game speaks it

 private:
  Task<> Choose(Language lang);
};
