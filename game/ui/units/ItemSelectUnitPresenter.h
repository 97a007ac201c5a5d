#pragma once
#include <vector>

#include "game/app/LocalizedText.h"
#include "game/meta/SummonController.h"
#include "game/ui/units/UnitPortrait.h"

/// One of several units that an offer can bring, of which the player chooses one.
class ItemSelectUnitPresenter : public UnitPortrait {
  FIELDS(UnitPortrait, btnSelect, localizedName, objNew, objSelecteds)
  using Entry = SummonController::Entry;
  /// A press makes `choice` the selected one; `selected` has to stay as long as the cell.
  void Setup(const ItemConfigItem& unit, Rx<const Entry*>& selected, const Entry& choice);

  Ref<Button> btnSelect;
  Ref<LocalizedText> localizedName;
  Ref<Object> objNew;  // on who would join
  std::vector<Ref<Object>> objSelecteds;
};
