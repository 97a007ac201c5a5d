/*
 * Shows an item's icon and amount, with the bare key as its name.
 */
#include "game/spare/ItemStageReward.h"

#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ItemStageReward);

void ItemStageReward::Setup(const std::string& key, int64_t val) {
  imageReward->SetPicture(LoadItemIcon(key));
  txtReward->SetText(fmt::format("{}", val));
  txtName->SetText(key);
}
