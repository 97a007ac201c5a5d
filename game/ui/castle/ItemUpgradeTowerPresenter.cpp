/*
 * Keeps a cell of the grid in step with one stat: its level, its lock, whether it can be improved
 * and whether it is selected. A tap writes the name into MenuController's selection, and the cells
 * learn of it from there, so the one selected before clears its own mark.
 */
#include "game/ui/castle/ItemUpgradeTowerPresenter.h"

#include "engine/base/Format.h"
#include "game/app/AssetManager.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/ui/castle/SelectedTowerPart.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ItemUpgradeTowerPresenter);

void ItemUpgradeTowerPresenter::OnStart() {
  // Reads the name at the moment of the tap, so this one handler also serves a cell that has been
  // given another stat.
  btnItem->onClick.Subscribe(subs, [this] { MenuController::instance->selectedStatTowerIndexRx = index_tower_; });
}

void ItemUpgradeTowerPresenter::SetData(const std::string& index_tower) {
  // Comes first because ShowLevel and the selection's handler read it.
  index_tower_ = index_tower;
  redDotUpgradePresenter->Set(RedDotController::instance->GetUpgrade(index_tower));
  const auto& stat = GetPlayerModel<TowerModel>().GetStat(index_tower);
  stat.levelRx.Subscribe(showing, [this] { ShowLevel(); });
  stat.unlockedRx.Subscribe(showing, [this](bool isUnlocked) {
    for (Ref<Object> part : gsLockObj) UIGrayscale::Apply(*part, isUnlocked ? 0.f : 1.f);
    lockParent->SetActive(!isUnlocked);
  });
  UpgradeController::GetCanUpgradeTowerRx(index_tower).Subscribe(showing, [this](bool can) {
    for (Ref<Object> mark : objsUpgradeable) mark->SetActive(can);
  });
  MenuController::instance->selectedStatTowerIndexRx.Subscribe(showing, [this](const std::string& selected) {
    objSelected->SetActive(selected == index_tower_);
    object().SetScale(selected == index_tower_ ? 1.03f : 1.f);
  });
}

void ItemUpgradeTowerPresenter::ShowLevel() {
  // Fetched again at each change of level, since the name, the icon and the cost's item are all
  // taken from it.
  const auto& band = UpgradeController::GetAttribute(index_tower_);
  const int level = GetPlayerModel<TowerModel>().GetStat(index_tower_).levelRx.Get();
  localizedName->SetKey(band.name_text);
  ShowTowerLevel(*localizedLevel, index_tower_);
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteTowerIcon(band.resource_icon));
  imgBannerLevel->SetPicture(AssetManager::instance->LoadSpriteBannerLevel(level));
  imgCostResource->SetPicture(LoadItemIcon(band.levelup_item_ref));
  // The cost is looked up by the level that he has now, not by the one he would get.
  txtAmount->SetText(NumberText(band.GetLevelCost(level)));
  for (Ref<Object> part : objsCost) part->SetActive(!UpgradeController::IsTowerMaxLevel(index_tower_));
}
