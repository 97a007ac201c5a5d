/*
 * Shows one reward and, if it is among the given units, a button that opens them all.
 */
#include "game/ui/shop/ItemShopRewardPresenter.h"

#include <algorithm>

#include "game/data/ItemConfig.h"
#include "game/ui/units/PopupInfoUnit.h"

COMPONENT(ItemShopRewardPresenter);

void ItemShopRewardPresenter::Setup(const std::string& item, int64_t amount,
                                    const std::vector<const ItemConfigItem*>& units) {
  Show(item, amount);
  const bool isUnit =
      std::any_of(units.begin(), units.end(), [&](const auto* unit) { return unit->index_name == item; });
  btnSelect->object().SetActive(isUnit);
  // The list is copied into the handler, because the caller's vector is gone by the time of a
  // press.
  if (isUnit) btnSelect->onClick.Subscribe(subs, [units] { OpenInfoUnit(units).Detach(); });
}
