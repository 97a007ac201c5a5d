#pragma once
#include "game/ui/units/UnitCard.h"

/// A unit of the player, to be put into his deck. The picked one leads to its own panel. The grid uses it again for
/// other units: the last SetData counts.
class OwnedItemDeck : public Component {
  FIELDS(Component, btnSelect, card, objEquipped, objSelected, objPicked, objFXSuperLegend, btnInfo)
  void OnStart() override;
  /// `foodBuff`: what the castle saves, in per cent.
  void SetData(const ItemConfigItem& unit, double foodBuff);

  Ref<Button> btnSelect;
  Ref<UnitCard> card;
  Ref<Object> objEquipped;  // in the deck
  Ref<Object> objSelected, objPicked, objFXSuperLegend;
  Ref<Button> btnInfo;

 private:
  void ShowMarks();
  void GotoUnit() const;
  int index_num_ = 0;
};
