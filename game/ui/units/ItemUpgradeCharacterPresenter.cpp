/*
 * Fills a card and keeps it in step with the pieces, the ownership, the upgrades and the
 * selection, each through its own subscription. The click handler is set once and reads unit_ at
 * the press, so it fits whichever unit the card was given last.
 */
#include "game/ui/units/ItemUpgradeCharacterPresenter.h"

#include "game/data/ItemConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/UnitPromotion.h"

COMPONENT(ItemUpgradeCharacterPresenter);

void ItemUpgradeCharacterPresenter::OnStart() {
  btnSelect->onClick.Subscribe(subs, [this] { MenuController::instance->selectedUpgradeIndexNumRx = unit_; });
}

void ItemUpgradeCharacterPresenter::SetData(const ItemConfigItem& unit, double foodBuff) {
  // Comes before the subscriptions, whose handlers read it instead of taking the unit along.
  unit_ = unit.index_num;
  card->Show(unit, foodBuff);
  objFXSuperLegend->SetActive(unit.rank == RankType::superlegend);
  auto flags = UnitPromotion::StarFlags(unit);
  flags.push_back(RedDotController::instance->GetUpgrade(unit_));
  flags.push_back(RedDotController::instance->GetUnitPromo(unit_));
  redDotUpgradePresenter->Set(std::move(flags));

  UnitController::GetCanUnlockRx(unit_).Subscribe(showing, [this] { ShowHiring(unit_); });
  GetPlayerModel<UnitModel>().GetUnitGrowth(unit_).amountRx.Subscribe(showing, [this] { ShowWhetherOwned(); });
  // Only the marks change here; whether the red dot shows is left to the flags above.
  UnitController::GetCanUpgradeRx(unit_).Subscribe(showing, [this](bool can) {
    for (Ref<Object> mark : objsUpgradable) mark->SetActive(can);
  });
  MenuController::instance->selectedUpgradeIndexNumRx.Subscribe(showing, [this](int selected) {
    imgSelect->SetActive(selected == unit_);
    object().SetScale(selected == unit_ ? 1.03f : 1.f);
  });
}

void ItemUpgradeCharacterPresenter::ShowWhetherOwned() {
  const bool isOwned = UnitController::IsUnitUnlock(unit_);
  for (Ref<Image> part : {card->imgUnit, card->imgBannerLevel}) part->grey = isOwned ? 0.f : 1.f;
  objLock->SetActive(!isOwned);
}

void ItemUpgradeCharacterPresenter::ShowHiring(int unit) {
  int total = UnitController::GetTotalPieceCost(unit);
  // Counts from what is missing, not from what the player owns: a total of 50 with 20 missing
  // gives 30/50 and a bar filled to 0.6.
  int held = total - UnitController::GetRemainingPieceToUpgrade(unit).missing;
  // A price of no pieces counts as a full bar, which also avoids a division by zero.
  imgLockFilled->fill = total > 0 ? static_cast<float>(held) / static_cast<float>(total) : 1;
  txtUnlockProgress->SetText(fmt::format("{}/{}", held, total));
  objUnlockReady->SetActive(UnitController::CanUnlock(unit));
}
