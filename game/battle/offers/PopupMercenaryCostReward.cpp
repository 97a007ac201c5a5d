/*
 * Shows what the stage's mercenary costs and takes the payment. OnStart fills in the icon, count
 * and price once; the button leads to Pay, which either spends the currency or shows an advert and
 * reports it as progress. MercenaryController must have a current mercenary when the popup opens,
 * since its config is read without a check.
 */
#include "game/battle/offers/PopupMercenaryCostReward.h"

#include "game/app/AssetManager.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/StageConfig.h"
#include "game/meta/AdManager.h"
#include "game/meta/UnitController.h"

COMPONENT(PopupMercenaryCostReward);

void PopupMercenaryCostReward::Open() { PopupManager::instance->OpenPopup<PopupMercenaryCostReward>().Detach(); }

void PopupMercenaryCostReward::OnStart() {
  BattlePopup::OnStart();
  auto mercenary = MercenaryController::instance;
  const auto& unit = GetRow<ItemConfig>(mercenary->GetCurrentMercenaryConfig()->item_unit_unitcard_ref);
  txtCardUsed->SetText(fmt::format("x{}", mercenary->TryGetMercenaryAttribute()->num_unitcard_used));
  imgIcon->SetPicture(
      AssetManager::instance->LoadSpriteUnitCard(UnitController::GetAttribute(unit.index_num).resource_icon));
  btnWatch->onClick.Subscribe(subs, [this] {
    // A click while the popup closes is ignored, so nobody pays twice.
    if (!IsClosing()) Pay();
  });
  const auto [item, price] = mercenary->GetPrice();
  // NONE_STR in place of an item means an advert: there is no amount to write and no reason to
  // grey the button.
  if (item == NONE_STR) {
    imgCost->Load("ui/advert");
    localizedCost->SetKey("uitext_common_watch_ad_to_get_reward_btn");
    return;
  }
  imgCost->SetPicture(AssetManager::instance->LoadSpriteCurrency(CurrencyTypeExtension::ToCurrencyType(item)));
  localizedCost->label().SetText(fmt::format("{}", price));
  btnWatch->object().Get<Image>()->grey = mercenary->WhyNotPay() ? 1 : 0;
}

void PopupMercenaryCostReward::Pay() {
  auto mercenary = MercenaryController::instance;
  if (!mercenary->IsWatchAdMission()) {
    // Refuse tells the player the reason; if Pay itself fails, the popup stays open.
    if (!Refuse(mercenary->WhyNotPay()) && mercenary->Pay()) ClosePopup();
    return;
  }
  AdManager::ShowRewarded(WatchAdsLocation::SpawnMercenary, {{GameController::stageCfg().summon_mercenary_ref, 1}},
                          {this, [this, mercenary](const std::string&) {
                             mercenary->UpdateProgress(MercenaryConditionType::watch_ad, 1);
                             ClosePopup();
                           }});
}
