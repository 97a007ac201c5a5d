/*
 * Fills the grid of improvements with those that fit the chosen filter, and opens the details of
 * the selected one. A new filter rebuilds the list of names, and the grid then asks for its cells
 * by position in that list.
 */
#include "game/ui/castle/ContentUpgradeTower.h"

#include <algorithm>

#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/ui/castle/ItemUpgradeTowerPresenter.h"
#include "game/ui/castle/PopupTowerStatDetail.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ContentUpgradeTower);

namespace {

Task<> OpenPopupTowerStatDetail() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupTowerStatDetail>();
  // Read once the popup is there, so it shows what is selected at that moment.
  popup->Setup(MenuController::instance->selectedStatTowerIndexRx.Get());
}

}  // namespace

void ContentUpgradeTower::OnStart() {
  MenuController::instance->towerFilterTypeRx.Subscribe(subs, [this](FilterType type) { UpdateAdapterTower(type); });
  for (Ref<Button> button : {btnStatDetail, btnStatDetailWithIcon})
    button->onClick.Subscribe(subs, [] { OpenPopupTowerStatDetail().Detach(); });
}

void ContentUpgradeTower::UpdateAdapterTower(FilterType type) {
  const auto types = FilterTypeExtension::ToContentType(type);
  // Kept as a member because the grid's callback looks names up in it. The order is that of the
  // config's rows.
  stats_.clear();
  for (const auto& row : GetConfig<TowerBaseLevelConfig>())
    if (std::count(types.begin(), types.end(), row.content_type) > 0) stats_.push_back(row.index_name);
  adapterUpgradeTower->SetCount(static_cast<int>(stats_.size()), [this](Object& cell, int index) {
    cell.Get<ItemUpgradeTowerPresenter>()->SetData(stats_[static_cast<size_t>(index)]);
  });
}
