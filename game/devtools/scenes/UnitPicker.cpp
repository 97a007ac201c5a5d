/*
 * Lets somebody pick a unit card, and tells the character behind it. OnStart collects the cards in
 * indexes_, and Show narrows them to shown_ for the list. A press on a cell or a Step sets
 * selectedIndexRx, which the cells and the scenes around the picker listen to.
 */
#include "game/devtools/scenes/UnitPicker.h"

#include <algorithm>
#include <set>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/UnitController.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(UnitPicker);
COMPONENT(ItemUnitPick);

const std::string& UnitPicker::GetResourceChar(const std::string& itemIndex) {
  const auto& item = GetRow<ItemConfig>(itemIndex);
  return item.enemy_unit_detail_ref != NONE_STR ? GetRow<UnitEnemyConfig>(item.enemy_unit_detail_ref).resource_char
                                                : UnitController::GetAttribute(item.index_num).resource_char;
}

void UnitPicker::Step(int places) {
  const auto count = std::ssize(indexes_), now = std::ranges::find(indexes_, selectedIndexRx.Get()) - indexes_.begin();
  // Goes round at both ends, through all of indexes_ and not just the cards found. count is added
  // because % keeps the sign: with 5 cards, -1 from place 0 gives (0 - 1 + 5) % 5 = 4. That holds
  // for steps down to -count, in a list that isn't empty.
  selectedIndexRx = indexes_[(now + places + count) % count];
}

void UnitPicker::OnStart() {
  selectedIndexRx.Subscribe(subs, [this](const std::string& index) { txtSelectedIndex->SetText(index); });
  std::set<std::string> characters;
  // With isOfCharacters the first card of each character stays; for later ones insert reports a
  // known character, and they are passed over.
  for (const ItemConfigItem* item : GetConfig<ItemConfig>().GetConfigs(ItemType::unitcard))
    if (!isOfCharacters || characters.insert(GetResourceChar(item->index_name)).second)
      indexes_.push_back(item->index_name);
  fieldFind->onChange.Subscribe(subs, [this](const std::string& part) { Show(part); });
  Show("");
}

void UnitPicker::Show(const std::string& part) {
  shown_.clear();
  std::ranges::copy_if(indexes_, std::back_inserter(shown_),
                       [&](const std::string& index) { return index.find(part) != std::string::npos; });
  list->SetCount(static_cast<int>(shown_.size()),
                 [this](Object& cell, int place) { cell.Get<ItemUnitPick>()->Setup(*this, shown_[place]); });
}

void ItemUnitPick::Setup(UnitPicker& picker, const std::string& index) {
  imgIcon->SetPicture(LoadItemIcon(index));
  // Each cell listens for itself, so the mark also moves when Step or another cell changes the
  // choice.
  picker.selectedIndexRx.Subscribe(
      showing, [this, index](const std::string& now) { imgSelected->object().SetActive(now == index); });
  btnPick->onClick.Subscribe(showing, [&picker, index] { picker.selectedIndexRx = index; });
}
