#pragma once
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/menu/RedDotPresenter.h"

/// Calls and shop as the inner tabs of one. The menu has a tab for each of them instead.
class ContentSummonShopTab : public Component {
  FIELDS(Component, multiTabPresenter, redDotSummonTabPresenter, redDotShopTabPresenter)
  void OnStart() override;

  Ref<MultiTabPresenter> multiTabPresenter;
  Ref<RedDotPresenter> redDotSummonTabPresenter, redDotShopTabPresenter;
};
