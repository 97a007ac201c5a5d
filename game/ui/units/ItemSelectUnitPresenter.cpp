/*
 * Fills the cell and marks it by comparing addresses, so `selected` has to hold the very Entry
 * passed as `choice`, not an equal copy.
 */
#include "game/ui/units/ItemSelectUnitPresenter.h"

#include "game/data/ItemConfig.h"

COMPONENT(ItemSelectUnitPresenter);

void ItemSelectUnitPresenter::Setup(const ItemConfigItem& unit, Rx<const Entry*>& selected, const Entry& choice) {
  ShowPortrait(unit);
  localizedName->SetKey(unit.name_text);
  btnSelect->onClick.Subscribe(subs, [&selected, &choice] { selected = &choice; });
  selected.Subscribe(subs, [this, &choice](const Entry* now) {
    for (Ref<Object> mark : objSelecteds) mark->SetActive(now == &choice);
  });
}
