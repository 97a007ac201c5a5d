#pragma once
#include <string>
#include <vector>

#include "game/ui/rewards/RewardCell.h"

/// A part of what goods of the shop bring. Units can be looked at before they are bought.
class ItemShopRewardPresenter : public RewardCell {
  FIELDS(RewardCell, btnSelect)
  /// `units`: all that the goods bring, which are shown together.
  void Setup(const std::string& item, int64_t amount, const std::vector<const ItemConfigItem*>& units);

  Ref<Button> btnSelect;
};
