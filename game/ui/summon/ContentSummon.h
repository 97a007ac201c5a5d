#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/ui/menu/RedDotPresenter.h"

/// The summon tab: a card for each offer, side by side, and the present of each summon level.
class ContentSummon : public Component {
  FIELDS(Component, parent, itemSummon, btnGetReward, redDotPresenter)
  void OnStart() override;

  Ref<Object> parent;
  Template itemSummon;
  Ref<Button> btnGetReward;
  Ref<RedDotPresenter> redDotPresenter;

 private:
  Task<> TakeReward();
};
