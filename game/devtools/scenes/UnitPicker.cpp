#include "game/devtools/scenes/UnitPicker.h"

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
  selectedIndexRx = indexes_[(now + places + count) % count];
}

void UnitPicker::OnStart() {
  selectedIndexRx.Subscribe(subs, [this](const std::string& index) { txtSelectedIndex->SetText(index); });
  std::set<std::string> shown;
  for (const ItemConfigItem* item : GetConfig<ItemConfig>().GetConfigs(ItemType::unitcard)) {
    if (!shown.insert(GetResourceChar(item->index_name)).second) continue;
    indexes_.push_back(item->index_name);
    auto& cell = Instantiate<ItemUnitPick>(templateUnit, *parentUnit);
    cell.imgIcon->SetPicture(LoadItemIcon(item->index_name));
    selectedIndexRx.Subscribe(cell.subs, [&cell, item](const std::string& index) {
      cell.imgSelected->object().SetActive(index == item->index_name);
    });
    cell.btnPick->onClick.Subscribe(cell.subs, [this, item] { selectedIndexRx = item->index_name; });
  }
}
