#pragma once
#include <vector>

#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/app/SceneSingleton.h"

/// The first screen after the start.
class MenuController : public SceneSingleton<MenuController> {
  FIELDS(SceneSingleton, btnStart, btnLanguage, lockedTabs)
  void OnStart() override;

  Ref<Button> btnStart, btnLanguage;
  std::vector<Ref<Button>> lockedTabs;

 private:
  Task<> NextLanguage();
};
