/*
 * Follows the menu's selected stat and hands an index that has a config row to the derived class's
 * Show, after dropping what the previous selection had subscribed to.
 */
#include "game/ui/castle/SelectedTowerPart.h"

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/ui/shell/MenuController.h"

const std::string& SelectedTowerPart::SelectedStat() {
  return MenuController::instance->selectedStatTowerIndexRx.Get();
}

void SelectedTowerPart::OnStart() {
  MenuController::instance->selectedStatTowerIndexRx.Subscribe(subs, [this](const std::string& index_tower) {
    // Cleared before the config check, so an index without a row ends the old stat's subscriptions
    // too, although Show isn't called for it.
    selection.Clear();
    if (GetConfig<TowerBaseLevelConfig>().GetConfig(index_tower)) Show(index_tower);
  });
}

void ShowTowerLevel(LocalizedText& label, const std::string& index_tower) {
  if (UpgradeController::IsTowerMaxLevel(index_tower)) return label.SetKey(LocalizedHelper::MAX);
  label.SetKeyAndParameters("uitext_common_lv", {GetPlayerModel<TowerModel>().GetStat(index_tower).levelRx.Get()});
}
