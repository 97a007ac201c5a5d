#include "game/ui/units/ItemUpgradeCharacterPresenter.h"

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/UnitPromotion.h"

COMPONENT(ItemUpgradeCharacterPresenter);

void ItemUpgradeCharacterPresenter::OnStart() {
  btnSelect->onClick.Subscribe(subs, [this] { MenuController::instance->selectedUpgradeIndexNumRx = unit_; });
}

void ItemUpgradeCharacterPresenter::SetData(const ItemConfigItem& unit, double foodBuff) {
  unit_ = unit.index_num;
  shown_.Clear();
  ShowUnit(unit);
  auto& units = GetPlayerModel<UnitModel>();
  UnitController::GetCanUnlockRx(unit_).Subscribe(shown_, [this] { ShowHiring(unit_); });
  const auto& growth = units.GetUnitGrowth(unit_);
  Combine(growth.levelRx, growth.amountRx).Subscribe(shown_, [this, &unit, foodBuff] { ShowLevel(unit, foodBuff); });
  UnitController::GetCanUpgradeRx(unit_).Subscribe(shown_, [this](bool can) {
    for (Ref<Object> mark : objsUpgradable) mark->SetActive(can);
  });
  units.GetUnitPromotion(unit_).promoLevelRx.Subscribe(shown_, [this](int promotion) {
    for (int i = 0; i < static_cast<int>(stars.size()); ++i)
      stars[static_cast<size_t>(i)]->object().SetActive(i < promotion);
  });
  MenuController::instance->selectedUpgradeIndexNumRx.Subscribe(shown_, [this](int selected) {
    imgSelect->SetActive(selected == unit_);
    object().SetScale(selected == unit_ ? 1.03f : 1.f);
  });
}

void ItemUpgradeCharacterPresenter::ShowUnit(const ItemConfigItem& unit) {
  auto& assets = *AssetManager::instance;
  btnSelect->object().Get<Image>()->SetPicture(assets.LoadSpriteFrameBoardRarityUnit(unit.rank));
  const auto& ally = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  imgElement->object().SetActive(ally.elemental_type != ElementalType::none);
  if (ally.elemental_type != ElementalType::none)
    imgElement->SetPicture(assets.LoadSpriteIconElement(ally.elemental_type));
  imgClass->SetPicture(assets.LoadSpriteClassIcon(ally.class_type));
  auto flags = UnitPromotion::StarFlags(unit);
  flags.push_back(RedDotController::instance->GetUpgrade(unit_));
  flags.push_back(RedDotController::instance->GetUnitPromo(unit_));
  redDotUpgradePresenter->Set(std::move(flags));
}

void ItemUpgradeCharacterPresenter::ShowLevel(const ItemConfigItem& unit, double foodBuff) {
  const bool isOwned = UnitController::IsUnitUnlock(unit_);
  imgUnitIcon->SetPicture(
      AssetManager::instance->LoadSpriteUnitCard(UnitController::GetAttribute(unit_).resource_icon));
  imgUnitIcon->grey = isOwned ? 0.f : 1.f;
  if (UnitController::IsUnitMaxLevel(unit_))
    localizedLevel->SetKey(LocalizedHelper::MAX);
  else
    localizedLevel->SetKeyAndParameters("uitext_common_lv", {GetPlayerModel<UnitModel>().GetUnitGrowth(unit_).Level()});
  txtCost->SetText(
      StringHelper::FormatRoundPreciseValue(UnitController::GetFoodCost(unit.index_name, foodBuff), "0.0", 1, true));
  localizedLevel->object().SetActive(isOwned);
  objCost->SetActive(isOwned);
  objLock->SetActive(!isOwned);
}

void ItemUpgradeCharacterPresenter::ShowHiring(int unit) {
  int total = UnitController::GetTotalPieceCost(unit);
  int held = total - UnitController::GetRemainingPieceToUpgrade(unit).missing;
  imgLockFilled->fill = total > 0 ? static_cast<float>(held) / static_cast<float>(total) : 1;
  txtUnlockProgress->SetText(fmt::format("{}/{}", held, total));
  objUnlockReady->SetActive(UnitController::CanUnlock(unit));
}
