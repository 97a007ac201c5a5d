#pragma once
#include <vector>

#include "engine/core/Observable.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

/// The first screen after the start.
class MenuController : public SceneSingleton<MenuController> {
  FIELDS(SceneSingleton, btnStart, btnLanguage, txtLanguage, languages, languageOption, lockedTabs)
  void OnStart() override;

  // Where the story's map opens after a battle, and what it shows: set by the battle.
  static inline PartType returnPartType = PartType::undefined;  // undefined: nowhere in particular
  static inline int returnPartIndex = 0, returnChapterIndex = 0;
  static inline Rx<int> nextLocationStoryModeRx;   // opened by the last win; 0: none
  static inline int locationClearedStoryMode = 0;  // last won; 0: none

  Ref<Button> btnStart, btnLanguage;
  Ref<Label> txtLanguage;
  Ref<Object> languages;  // opens below the button
  Template languageOption;
  std::vector<Ref<Button>> lockedTabs;

 private:
  void ListLanguages();
};
