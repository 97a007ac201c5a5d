#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/battle/result/ItemCard.h"
#include "game/data/ModeInfinityConfig.h"

/// The cards of the infinite mode: the player takes one from each page, and the popup goes with the last page.
class PopupCardSelection : public BasePopup {
  FIELDS(BasePopup, parentCard, card)
  void OnStart() override;

  Ref<Object> parentCard;
  Template card;

 private:
  void ShowPage();
  Task<> Pick(Ref<ItemCard> chosen, const ModeInfinityConfigItem* row);
};
