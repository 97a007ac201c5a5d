#include "game/battle/offers/PopupMercenaryCostReward.h"

#include "engine/base/Format.h"
#include "game/app/AssetManager.h"
#include "game/app/BannerController.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/StageConfig.h"
#include "game/meta/AdManager.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/UnitController.h"

COMPONENT(PopupMercenaryCostReward);

namespace {

using Condition = MercenaryConditionType;

CurrencyType CurrencyOf(Condition type) { return type == Condition::gem ? CurrencyType::gem : CurrencyType::gold; }

}  // namespace

void PopupMercenaryCostReward::Open() { PopupManager::instance->OpenPopup<PopupMercenaryCostReward>().Detach(); }

void PopupMercenaryCostReward::OnCreate() {
  if (GameController::instance) GameController::instance->Pause(subs);
}

void PopupMercenaryCostReward::OnStart() {
  BasePopup::OnStart();
  auto mercenary = MercenaryController::instance;
  mission_ = *mercenary->TryGetMercenaryAttribute();
  const auto& unit = GetRow<ItemConfig>(mercenary->GetCurrentMercenaryConfig()->item_unit_unitcard_ref);
  txtCardUsed->SetText(fmt::format("×{}", mission_.num_unitcard_used));
  imgIcon->SetPicture(
      AssetManager::instance->LoadSpriteUnitCard(UnitController::GetAttribute(unit.index_num).resource_icon));
  btnWatch->onClick.Subscribe(subs, [this] {
    if (!IsClosing()) Pay();
  });
  if (mission_.condition_type == Condition::watch_ad) {
    imgCost->Load("ui/advert");
    txtCost->SetKey("uitext_offer_free");
    return;
  }
  const CurrencyType currency = CurrencyOf(mission_.condition_type);
  const auto price = static_cast<int64_t>(mission_.condition_value);
  imgCost->SetPicture(AssetManager::instance->LoadSpriteCurrency(currency));
  txtCost->label().SetText(FormatNumber(price, "N0"));
  bool can = ItemController::IsEnoughItem(CurrencyTypeExtension::ToItemIndex(currency), price);
  btnWatch->object().Get<Image>()->grey = can ? 0 : 1;
}

void PopupMercenaryCostReward::Pay() {
  if (mission_.condition_type == Condition::watch_ad) {
    AdManager::ShowRewarded(WatchAdsLocation::SpawnMercenary, {{GameController::stageCfg().summon_mercenary_ref, 1}},
                            {this, [this](const std::string&) {
                               MercenaryController::instance->UpdateProgress(Condition::watch_ad, 1);
                               ClosePopup();
                             }});
    return;
  }
  const CurrencyType currency = CurrencyOf(mission_.condition_type);
  const auto price = static_cast<int64_t>(mission_.condition_value);
  const std::string item = CurrencyTypeExtension::ToItemIndex(currency);
  if (!ItemController::IsEnoughItem(item, price))
    return BannerController::instance->ShowBanner(
        BannerType::bad, LocalizedHelper::GetKeyNotEnoughResource(ItemType::resource, currency));
  ItemController::Cost(item, price, "SpawnMercenary");
  RewardController::Save();
  MercenaryController::instance->UpdateProgress(mission_.condition_type, static_cast<float>(price));
  ClosePopup();
}
