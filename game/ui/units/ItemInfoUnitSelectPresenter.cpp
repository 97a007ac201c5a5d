/*
 * Ties a cell to the popup's shared selection: a press only writes it, and the cell sets its mark
 * when told of the change.
 */
#include "game/ui/units/ItemInfoUnitSelectPresenter.h"

#include "game/data/ItemConfig.h"
#include "game/ui/units/PopupInfoUnit.h"

COMPONENT(ItemInfoUnitSelectPresenter);

void ItemInfoUnitSelectPresenter::Setup(const ItemConfigItem& itemCfg) {
  ShowPortrait(itemCfg);
  localizedName->SetKey(itemCfg.name_text);
  imgBackground->color = PopupInfoUnit::ColorOf(itemCfg.rank);
  PopupInfoUnit::selectedRx.Subscribe(subs, [this, &itemCfg](const ItemConfigItem* selected) {
    // Null comes when the popup closes; the mark then stays as it was.
    if (selected) imgNotSelect->SetActive(selected != &itemCfg);
  });
  btnSelect->onClick.Subscribe(subs, [&itemCfg] { PopupInfoUnit::selectedRx = &itemCfg; });
}
