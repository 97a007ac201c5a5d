#pragma once
#include "game/app/BasePopup.h"
#include "game/ui/menu/treasures/ContentTreasurePresenter.h"

/// The treasures, from their first set on.
class PopupTreasure : public BasePopup {
  FIELDS(BasePopup, contentTreasure)
  void OnCreate() override;
  void OnStart() override;

  Ref<ContentTreasurePresenter> contentTreasure;
};
