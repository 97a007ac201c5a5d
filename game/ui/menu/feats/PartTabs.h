#pragma once
#include "engine/core/Observable.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/ui/menu/RedDotPresenter.h"

/// A part of the story, with its stars.
class ItemPartAchievementPresenter : public Component {
  FIELDS(Component, btnSelect, txtTitle, txtStarCollected, imgLock, imgSelected, redDotPresenter)
  /// Sets `chosen` when it is pressed.
  void Setup(int part, Rx<int>& chosen);

  Ref<Button> btnSelect;
  Ref<LocalizedText> txtTitle;
  Ref<Label> txtStarCollected;
  Ref<Object> imgLock, imgSelected;
  Ref<RedDotPresenter> redDotPresenter;
};

/// A tab for each part of the story. Every showing begins with the part that the map shows.
class PartTabs : public Component {
  FIELDS(Component, itemPartAchievementPresenter, showsChests)
  void OnShow() override;
  void OnStart() override;

  Rx<int> partIndexRx;

  Template itemPartAchievementPresenter;
  bool showsChests = false;  // the badges tell of the stages' chests, otherwise of the chapters' rewards
};
