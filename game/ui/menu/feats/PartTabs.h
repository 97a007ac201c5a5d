#pragma once
#include "engine/core/Template.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/menu/feats/ItemPartTitle.h"

/// A part as a tab, with what waits there.
class ItemPartAchievementPresenter : public ItemPartTitle {
  FIELDS(ItemPartTitle, imgLock, imgSelected, redDotPresenter)
  void Setup(const StagePartConfigItem& cfg, Rx<int>& chosen);

  Asset<ScriptableColorStatus> scriptableColorStatus{"open-colors"};  // of its title
  Ref<Object> imgLock, imgSelected;
  Ref<RedDotPresenter> redDotPresenter;
};

/// A tab for each open part of the story. Every showing begins with the part that the map shows; that of the chests
/// with the first one, and then where the player left it.
class PartTabs : public Component {
  FIELDS(Component, itemPartAchievementPresenter, showsChests)
  void OnShow() override;
  void OnStart() override;

  Rx<int> partIndexRx;

  Template itemPartAchievementPresenter;
  bool showsChests = false;  // the badges tell of the stages' chests, otherwise of the chapters' rewards
};
