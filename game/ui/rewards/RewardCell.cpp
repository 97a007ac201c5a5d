/*
 * Fills a cell with an item's icon and amount, and frames it by rank if the item has a unit rank.
 * ShowIcon returns the config row, or null for an unknown item, whose icon stays hidden.
 */
#include "game/ui/rewards/RewardCell.h"

#include <utility>

#include "engine/core/Tween.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(RewardCell);

void RewardCell::Show(const std::string& item, int64_t amount) {
  ShowIcon(item);
  txtAmount->SetText(fmt::format("{}", amount));
}

const ItemConfigItem* RewardCell::ShowIcon(const std::string& item) {
  imgIcon->object().SetActive(false);
  imgIconFull->object().SetActive(false);
  const ItemConfigItem* row = GetConfig<ItemConfig>().GetConfig(item);
  const bool isFull = row && FillsFrame(row->item_type);
  Image& shown = isFull ? *imgIconFull : *imgIcon;
  shown.SetPicture(LoadItemIcon(item));
  shown.object().SetActive(row != nullptr);
  if (Image* frame = object().Get<Image>()) {
    // The cell's own frame comes back first, so a reused cell doesn't keep an old rank's frame or
    // save it as its own.
    if (ownFrame_) frame->SetPicture(*std::exchange(ownFrame_, {}));
    if (row && RankTypeExtensions::IsUnitRank(row->rank)) {
      ownFrame_ = frame->picture;
      frame->Load("ui/cell-" + EnumName(row->rank));
    }
  }
  return row;
}

void PopIn(Object& cell, int place) {
  constexpr double between = 0.08;
  // Cells appear in a row: place 3 starts after 0.24 seconds, place 0 at once.
  TweenScale(cell, {1, 1}, 0.28).From(Vec2{}).SetEase(Ease::outBack).SetDelay(between * place);
}
