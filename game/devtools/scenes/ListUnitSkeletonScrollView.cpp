/*
 * Lists the unit cards that have details for one side and whose index_name holds the typed text. A
 * press writes the name into selectedIndexRx of SkeletonBoneSystem, which loads the card. Cells
 * find their card by index in cards_, so Show renews the cards and the count together.
 */
#include "game/devtools/scenes/ListUnitSkeletonScrollView.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/devtools/scenes/SkeletonBoneSystem.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ItemUnitSkeleton);
COMPONENT(ListUnitSkeletonScrollView);

void ItemUnitSkeleton::Setup(const ItemConfigItem& card) {
  SkeletonBoneSystem& stage = *SkeletonBoneSystem::instance;
  txtName->SetText(card.index_name);
  imgIcon->SetPicture(LoadItemIcon(card.index_name));
  // During a run over all characters the card whose turn it is carries the mark; otherwise turn is
  // empty and the picked one does.
  Combine(stage.selectedIndexRx, stage.selectedAutoIndexRx)
      .Subscribe(showing, [this, &card](const std::string& picked, const std::string& turn) {
        selected->SetActive(card.index_name == (turn.empty() ? picked : turn));
      });
  btn->onClick.Subscribe(showing, [&card] { SkeletonBoneSystem::instance->selectedIndexRx = card.index_name; });
}

void ListUnitSkeletonScrollView::OnStart() {
  fieldFind->onChange.Subscribe(subs, [this](const std::string& part) { Show(part); });
  Show("");
}

void ListUnitSkeletonScrollView::Show(const std::string& part) {
  cards_.clear();
  for (const ItemConfigItem* card : GetConfig<ItemConfig>().GetConfigs(ItemType::unitcard)) {
    const std::string& ref = teamType == TeamType::team ? card->ally_unit_detail_ref : card->enemy_unit_detail_ref;
    // NONE_STR means that the card has no details for this side.
    if (ref != NONE_STR && card->index_name.find(part) != std::string::npos) cards_.push_back(card);
  }
  list->SetCount(static_cast<int>(cards_.size()),
                 [this](Object& cell, int index) { cell.Get<ItemUnitSkeleton>()->Setup(*cards_[index]); });
}
