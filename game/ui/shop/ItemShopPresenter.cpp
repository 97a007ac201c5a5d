/*
 * Fills one shop card from a config row and keeps it current. Setup draws the fixed parts once and
 * subscribes the others, so that rewards, price, lock, purchase limit and waiting time are each
 * redrawn by their own method when the state behind them changes. A press on the button leads to
 * the subscription popup, to the cash store, or to ShopController after its checks, with an ad in
 * between where that is the price. The row is kept as a pointer and must outlive the card.
 */
#include "game/ui/shop/ItemShopPresenter.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/ShopEnums.h"
#include "game/meta/AdManager.h"
#include "game/meta/IAPController.h"
#include "game/meta/ItemController.h"
#include "game/meta/ShopController.h"
#include "game/meta/StageController.h"
#include "game/state/PlayerModel.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shop/ItemShopRewardPresenter.h"
#include "game/ui/shop/PopupSubscriptionPayment.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ItemShopPresenter);

namespace {

// A subscription uses buy_limit_type for its period, as PopupSubscriptionPayment does, so it
// doesn't count as a limit here.
bool HasLimit(const ShopConfigItem& row) {
  return row.buy_limit_type != ShopBuyLimitType::none && row.product_type != ProductType::subscription;
}

ShopModel::ShopModelItem& RecordOf(const ShopConfigItem& row) {
  return GetPlayerModel<ShopModel>().GetShopItem(row.index_num);
}

}  // namespace

void ItemShopPresenter::Setup(const ShopConfigItem& shopCfg) {
  shopCfg_ = &shopCfg;
  // With 4 posters, row 10 takes the one at 10 % 4 = 2. The list mustn't be empty, or the
  // remainder divides by zero.
  imgPoster->color = posters.at(static_cast<size_t>(shopCfg.index_num) % posters.size());
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteShopIcon(shopCfg.resource_image));
  if (localizedName) localizedName->SetKey(shopCfg.name_text);
  if (objMileageReward) {
    objMileageReward->SetActive(shopCfg.mileage > 0);
    txtAmountMileage->SetText(fmt::format("{}", shopCfg.mileage));
  }
  redDotFree->Set(RedDotController::instance->GetShopItem(shopCfg.index_num));
  ShowTag();
  GetPlayerModel<UnitModel>().notifyNewUnitRx.Subscribe(subs, [this] { SetupReward(); });
  const auto& store = *IAPController::instance;
  // Both matter to the price: a running subscription replaces it with a text, and CurrencyCode is
  // notified when the server store has learned its products.
  Combine(store.subscriptionsRx, store.CurrencyCode).Subscribe(subs, [this] { ShowPrice(); });
  SetupLock();
  RecordOf(shopCfg).buyLeftRx.Subscribe(subs, [this] { SetupBuyLimit(); });
  if (shopCfg.category_type == ShopCategoryType::pass)
    ItemController::GetAmountRx(shopCfg.item_index_ref).OnChange(subs, [this] { SetupBuyLimit(); });
  objWaitingTime->SetActive(false);
  // Time passes without a change of state, so a timer redraws the wait each second, beside the
  // subscription to the purchases left. Cards without a waiting time skip both, and ShowWait never
  // touches their button.
  if (shopCfg.purchase_waiting_time > 0) {
    RecordOf(shopCfg).buyLeftRx.Subscribe(subs, [this] { ShowWait(); });
    Interval(subs, 1, [this] { ShowWait(); });
  }
  btnBuy->onClick.Subscribe(subs, [this] { OnBuyEvent(); });
}

void ItemShopPresenter::ShowTag() {
  const Tag* tag = FirstWhere(tags, [this](const Tag& each) { return each.type == shopCfg_->tag_type; });
  imgTagBackground->object().SetActive(tag || localizedTitleTag);
  imgTagBackground->SetPicture(tag ? tag->picture : plainTag);
  // The title takes its key from the tag type itself, so it works without an entry in `tags`; the
  // background then falls back to plainTag. Cards without a title hide the background when no
  // entry matches.
  if (localizedTitleTag) return localizedTitleTag->SetKey(LocalizedHelper::GetShopTag(shopCfg_->tag_type));
  if (tag) localizedTag->SetKey(tag->key);
}

void ItemShopPresenter::SetupReward() {
  if (txtAmountReward) txtAmountReward->SetText(fmt::format("{}", shopCfg_->item_count));
  if (!parentReward) return;
  // This runs again on notifyNewUnitRx; without the clearing, the cells would pile up.
  parentReward->DestroyAllChild();
  const Rewards rewards = ShopController::GetListReward(*shopCfg_);
  std::vector<const ItemConfigItem*> units;
  const bool isBox = GetRow<ItemConfig>(shopCfg_->item_index_ref).item_type == ItemType::random_box;
  if (isBox && shopCfg_->selling_type != ShopSellingType::middle)  // its cells open nothing
    for (const auto& [item, amount] : rewards)
      if (const auto& row = GetRow<ItemConfig>(item); row.item_type == ItemType::unitcard) units.push_back(&row);
  // The units were gathered in a loop of their own because every cell is given the whole list. A
  // box with unit A, gold and unit B gives all three cells A and B. For other goods the list stays
  // empty, which hides the cells' buttons.
  for (const auto& [item, amount] : rewards)
    Instantiate<ItemShopRewardPresenter>(itemShopRewardPresenter, *parentReward).Setup(item, amount, units);
  constexpr float fitting = 3;
  // Up to three rewards keep their full size, five are drawn at 3 / 5 = 0.6. With none, the float
  // division gives infinity and the scale stays 1.
  parentReward->SetScale(std::min(1.f, fitting / static_cast<float>(rewards.size())));
  localizedDescription->object().SetActive(shopCfg_->tooltip_text != NONE_STR);
  if (shopCfg_->tooltip_text != NONE_STR) localizedDescription->SetKey(shopCfg_->tooltip_text);
}

// The cases are tried in order and the first that fits sets the text: an in-game currency, an ad,
// free, a running subscription, and last the store's own price. Only the first two show imgPrice,
// and an ad keeps the picture that is already in it.
void ItemShopPresenter::ShowPrice() {
  using Type = ShopPurchaseType;
  const bool hasPrice = IsOneOf(shopCfg_->purchase_item,
                                {Type::item_resource_gem, Type::item_resource_gold, Type::item_resource_mileage});
  imgPrice->object().SetActive(hasPrice || shopCfg_->isAdPurchase());
  if (hasPrice) {
    imgPrice->SetPicture(LoadItemIcon(EnumName(shopCfg_->purchase_item)));
    return txtPriceBuy->label().SetText(shopCfg_->purchase_price);
  }
  if (shopCfg_->isAdPurchase()) return txtPriceBuy->SetKey(LocalizedHelper::Watch_Ad);
  if (shopCfg_->purchase_item == Type::free) return txtPriceBuy->SetKey(LocalizedHelper::FREE);
  if (IAPController::instance->IsSubscribed(shopCfg_->productId()))
    return txtPriceBuy->SetKey("uitext_shop_subscription_running");
  txtPriceBuy->SetWriter([this] { return IAPController::instance->GetPrice(shopCfg_->productId()); });
}

/// It says why it was locked when the card came.
void ItemShopPresenter::SetupLock() {
  if (const Refusal why = ShopController::WhyLocked(*shopCfg_))
    localizedUnlockDescription->SetKeyAndParameters(why.key, why.parameters);
  // The cover follows the minutes played and the story's progress, so it can vanish while the card
  // is on show.
  Combine(static_cast<const Observable<int>&>(GetPlayerModel<StatisticModel>().minutePlayedRx),
          StageController::GetLocation(PartType::mode_story))
      .Subscribe(subs, [this] { objLock->SetActive(bool(ShopController::WhyLocked(*shopCfg_))); });
}

void ItemShopPresenter::SetupBuyLimit() {
  const bool isLimited = HasLimit(*shopCfg_), isSoldOut = ShopController::IsSoldOut(*shopCfg_);
  // Sold out counts as 0 left whatever the record says. With a limit of 3 and 2 left the text gets
  // 2 and 3, sold out it gets 0 and 3.
  const int left = isSoldOut ? 0 : RecordOf(*shopCfg_).buyLeftRx.Get();
  localizedLimitPurchase->object().SetActive(isLimited);
  if (isLimited)
    localizedLimitPurchase->SetKeyAndParameters(LocalizedHelper::GetKeyPurchaseLimit(shopCfg_->buy_limit_type),
                                                {left, shopCfg_->buy_limit_count});
  objSoldOut->SetActive(isSoldOut);
  btnBuy->SetInteractable(!isSoldOut);
}

void ItemShopPresenter::ShowWait() {
  const int64_t seconds = ShopController::GetAdWaitTime(*shopCfg_);
  const int left = RecordOf(*shopCfg_).buyLeftRx.Get();
  // With 90 seconds to go and 2 purchases left, the time is shown and the button is grey. With
  // none left the time is hidden, as waiting would bring nothing, but the button stays grey.
  objWaitingTime->SetActive(seconds > 0 && left > 0);
  txtWaitingTime->SetText(StringHelper::FormatTime(std::max<int64_t>(0, seconds)));
  UIGrayscale::Apply(btnBuy->object(), seconds > 0 || left <= 0 ? 1.f : 0.f);
}

void ItemShopPresenter::OnBuyEvent() {
  // This must come before the test for cash: a subscription paid in cash would otherwise reach the
  // store without its terms having been shown.
  if (shopCfg_->product_type == ProductType::subscription) return Subscribe().Detach();
  if (shopCfg_->purchase_item == ShopPurchaseType::cash)
    return IAPController::instance->Purchase(shopCfg_->productId());
  // Asked before the ad starts, so that nobody watches one for goods he can't have.
  if (Refuse(ShopController::WhyNotBuy(*shopCfg_))) return;
  if (!shopCfg_->isAdPurchase()) return Buy("").Detach();
  AdManager::ShowRewarded(WatchAdsLocation::ShopAd, ShopController::GetListReward(*shopCfg_),
                          {this, [this](const std::string& logId) { Buy(logId).Detach(); }});
}

Task<> ItemShopPresenter::Buy(std::string logId) {
  const Rewards rewards = ShopController::BuyShop(shopCfg_->index_num, logId);
  // No rewards means that there is nothing to show, so no popup opens.
  if (rewards.empty()) co_return;
  co_await PopupReceiveReward::Open(rewards);
}

Task<> ItemShopPresenter::Subscribe() {
  // Lives until the coroutine ends, and so spans the time in which the popup opens.
  const BusyGuard busy{btnBuy};
  const std::string productId = shopCfg_->productId();
  auto popup = co_await PopupManager::instance->OpenPopup<PopupSubscriptionPayment>();
  popup->SetData(productId);
}
