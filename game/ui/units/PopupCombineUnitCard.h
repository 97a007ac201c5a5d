#pragma once
#include "game/app/LocalizedText.h"
#include "game/app/PopupManager.h"
#include "game/meta/PieceExchange.h"
#include "game/ui/widgets/MyButtonCost.h"
#include "game/ui/widgets/MySlideQuantity.h"

/// Swaps pieces that one unit, or the castle, has no more use for.
class PopupCombineUnitCard : public BasePopup {
  FIELDS(BasePopup, localizedDesc, txtExchange, txtToExchange, imgExchange, imgToExchange, buttonCost, slideQuantity)
  void Setup(const std::string& indexTower);
  void Setup(const ItemConfigItem& unitCfgItem);

  Ref<LocalizedText> localizedDesc;
  Ref<Label> txtExchange, txtToExchange;
  Ref<Image> imgExchange, imgToExchange;
  Ref<MyButtonCost> buttonCost;
  Ref<MySlideQuantity> slideQuantity;

 private:
  void Setup(const PieceExchange& exchange, const std::string& descriptionKey);
};

/// For a unit's card, or a stat of the castle by its name.
template <class Owner>
Task<> OpenPieceExchange(Owner owner) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupCombineUnitCard>();
  popup->Setup(owner);
}
