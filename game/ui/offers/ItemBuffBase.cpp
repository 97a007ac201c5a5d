/*
 * Draws buff shop offers as rows with a price and a button, and takes an offer when its button is
 * pressed. Setup keeps a pointer to the config row and subscribes to the offer's model values. The
 * helpers look up the offer and its option afresh at each call, so the handlers work with the
 * option that groupIndexRx points to at that moment. The base class draws name, icon, price and
 * button; the booster adds stats and durations and buys through BuffController.
 */
#include "game/ui/offers/ItemBuffBase.h"

#include "engine/core/Clock.h"
#include "engine/text/Counting.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/TimeText.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/AdManager.h"
#include "game/meta/BuffController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ItemStatBuffAdShop);
COMPONENT(BuffStatList);
COMPONENT(ItemBuffBooster);

// An undefined stat hides the whole row. The sign in front of the percentage comes from the
// target's team, not from the value: our own team gets a plus, the other one a minus.
void ItemStatBuffAdShop::Setup(GroupStatType groupType, double value, ApplyTargetType target) {
  const bool isKnown = groupType != GroupStatType::undefined;
  object().SetActive(isKnown);
  if (!isKnown) return;
  const bool isOurs = ApplyTargetTypeExtension::ToTeamType(target) == TeamType::team;
  localizedTarget->SetKey(LocalizedHelper::GetKeyApplyTargetType(target));
  localizedTarget->label().SetStyle(isOurs ? ours : theirs);
  localizedStat->SetKey(LocalizedHelper::GetKeyStat(groupType));
  WriteText(*txtValue, [=] {
    return (isOurs ? "+" : "-") + Counting::Percent(GroupStatTypeExtension::FormatStringStat(
                                      groupType, value, {.forceDecimalTwoPoint = true}));
  });
}

// The rows are destroyed and built again at each call, so it can be called whenever the option or
// the level changes.
void BuffStatList::Show(const BuffShopConfigItem::Attribute& option, int level) {
  object().DestroyAllChild();
  for (const auto& [stat, value] : option.GetStats(level))
    Instantiate<ItemStatBuffAdShop>(itemStat, object())
        .Setup(GroupStatTypeExtension::ToGroupStatType(stat), value, option.apply_target);
}

// ---- What all offers have

BuffModel::AdBuffModel& ItemBuffBase::Offer() const { return GetPlayerModel<BuffModel>().GetBuff(cfg_->index_num); }

// cfg_ is set first because Offer and Option read the row through it. Call this once for an item,
// since each call adds another press handler to subs.
void ItemBuffBase::Setup(const BuffShopConfigItem& cfg) {
  cfg_ = &cfg;
  // The price icon depends on both values: it is shown only when an item pays, so neither for a
  // free use nor for an advert.
  Combine(Offer().groupIndexRx, Offer().freeUseRx).Subscribe(subs, [this] {
    const auto& option = Option();
    if (option.name_text != NONE_STR) localizedBuffName->SetKey(option.name_text);
    imgIconBuff->SetPicture(AssetManager::instance->LoadSpriteBuffSkill(option.resource_icon));
    const bool hasPrice = !IsFree() && !option.IsAdWatch();
    imgCost->object().SetActive(hasPrice);
    if (hasPrice) imgCost->SetPicture(LoadItemIcon(option.purchase_item_ref));
  });
  btnItem->onClick.Subscribe(subs, [this] { Take(); });
}

// With purchase_max 5 and 2 purchased, 3 are left and the count reads (3/5); a priced offer with a
// maximum of 1 shows the cost alone. The cost is asked for the number already purchased. A free
// use goes before both advert and price, and counts free uses against start_amount instead.
void ItemBuffBase::ShowPrice(int purchased) {
  const auto& option = Option();
  const int all = option.purchase_max, left = all - purchased;
  if (IsFree()) {
    localizedCostAmount->SetKeyAndParameters("uitext_free_buff_booster",
                                             {fmt::format("({}/{})", Offer().freeUseRx.Get(), option.start_amount)});
  } else if (option.IsAdWatch()) {
    LocalizedParameter price = AdvertPrice(left, all);
    localizedCostAmount->SetKeyAndParameters(price.key, price.parameters);
  } else {
    const std::string counted = all > 1 ? fmt::format(" ({}/{})", left, all) : "";
    localizedCostAmount->label().SetText(fmt::format("{}{}", option.GetPurchaseCost(purchased), counted));
  }
}

// canBuy only turns the button grey and leaves it pressable, so that a press still reaches Take,
// which can refuse with a reason.
void ItemBuffBase::ShowButton(bool isLeft, bool canBuy) {
  btnItem->object().SetActive(isLeft);
  objClaimed->SetActive(!isLeft);
  auto& face = *btnItem->object().Get<Image>();
  face.SetPicture(IsForAdvert() ? srButtonAds : srButtonCost);
  face.grey = canBuy ? 0 : 1;
}

// ---- Boosters

void ItemBuffBooster::Setup(const BuffShopConfigItem& cfg) {
  ItemBuffBase::Setup(cfg);
  if (auto dots = RedDotController::instance)
    redDotPresenter->Set(dots->GetBooster(cfg.index_num));
  else
    redDotPresenter->Show(false);  // battles have none
  // The level is raised by the bool as 0 or 1: at level 2, a running booster shows the stats of
  // level 2, an expired one those of level 3, which the next purchase would bring.
  auto show = [this] {
    ShowPrice(Offer().purchasedCountRx.Get());
    const bool isNext = BuffController::IsExpired(Row().index_num);  // else what works now
    parentStat->Show(Option(), Offer().levelRx.Get() + isNext);
    localizedDurationAdd->SetKeyAndParameters("uitext_common_for_duration_add",
                                              {BuffController::GetBuffDefaultDuration(Row())});
    ShowState();
  };
  auto& offer = Offer();
  Combine(offer.groupIndexRx, offer.purchasedCountRx, offer.levelRx, offer.freeUseRx).Subscribe(subs, show);
  BuffController::OnRunningChange(subs, show);
  // Each second only the state is drawn again, for the time left. The full redraw would also
  // destroy and rebuild the stat rows.
  Interval(subs, 1, [this] { ShowState(); });
}

LocalizedParameter ItemBuffBooster::AdvertPrice(int left, int all) const {
  return {LocalizedHelper::uitext_watch_ad_to_claim, {fmt::format("({}/{})", left, all)}};
}

// The button gives way to the claimed mark only when there is no free use, the purchases are maxed
// and the booster still runs. Once it has expired, !runs brings the button back even if it is
// maxed.
void ItemBuffBooster::ShowState() {
  const int number = Row().index_num, group = Offer().groupIndexRx.Get();
  const bool runs = !BuffController::IsExpired(number), isMaxed = BuffController::IsBuyMaxed(number, group);
  const bool isLeft = IsFree() || !isMaxed || !runs;
  ShowButton(isLeft, BuffController::CanBuy(number, group));
  const bool stays = Option().IsBuffFixed() || runs;
  imgIconRefresh->object().SetActive(stays);
  imgIconTimeLimit->object().SetActive(!stays);
  localizedDurationAdd->object().SetActive(!isMaxed);  // what another one adds
  localizedEffectiveDuration->object().SetActive(runs && !isMaxed);
  localizedEffectiveDuration->SetKeyAndParameters("uitext_common_effective_with_duration",
                                                  {TimeText::Left(BuffController::GetBuffTimeLeft(number))});
}

// The reason against buying is checked before an advert is shown, so nobody watches one for a
// refused purchase. buy ignores its string, which is why the direct way passes an empty one, and
// it reads the group index only when it runs.
void ItemBuffBooster::Take() {
  const int number = Row().index_num;
  if (Refuse(BuffController::WhyNotBuy(number, Offer().groupIndexRx.Get()))) return;
  auto buy = [this, number](const std::string&) { BuffController::BuyBooster(number, Offer().groupIndexRx.Get()); };
  if (IsForAdvert())
    AdManager::ShowRewarded(WatchAdsLocation::Booster, {{Row().index_name, 1}}, {this, buy});
  else
    buy({});
}
