#pragma once
#include "game/app/LocalizedText.h"
#include "game/ui/units/UnitPortrait.h"

/// A unit of an offer in PopupInfoUnit, which a press selects.
class ItemInfoUnitSelectPresenter : public UnitPortrait {
  FIELDS(UnitPortrait, btnSelect, imgBackground, localizedName, imgNotSelect)
  /// The row has to stay as long as the cell.
  void Setup(const ItemConfigItem& itemCfg);

  Ref<Button> btnSelect;
  Ref<Image> imgBackground;  // in the colour of its rank
  Ref<LocalizedText> localizedName;
  Ref<Object> imgNotSelect;  // over all but the selected one
};
