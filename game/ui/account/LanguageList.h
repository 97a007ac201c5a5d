#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"

/// A button that opens the list of languages.
class LanguageList : public Component {
  FIELDS(Component, btnLanguage, languages, languageOption)
  void OnStart() override;

  Ref<Button> btnLanguage;
  Ref<Object> languages;
  Template languageOption;
};
