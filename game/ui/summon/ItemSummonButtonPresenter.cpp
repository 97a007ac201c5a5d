/*
 * Draws one way to pay for a summon and carries a press through to its result. Setup ties the
 * button to an order and to settings shared with other widgets, then keeps price and greyness in
 * step with whether the order can be paid. A press stops if the order names a reason against it.
 * Otherwise it opens the choice of a unit, or summons, for an advert only once that reports back,
 * and hands what came to the result popup.
 */
#include "game/ui/summon/ItemSummonButtonPresenter.h"

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/meta/AdManager.h"
#include "game/ui/summon/PopupReceiveRewardSummon.h"
#include "game/ui/summon/PopupSummonSelectUnit.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ItemSummonButtonPresenter);

void ItemSummonButtonPresenter::Setup(SummonOrder order, Keep<SummonSettings> settings) {
  // Without this a second Setup would leave the old click handler in place, and one press would
  // summon twice.
  disposable_.Clear();
  order_ = order;
  settings_ = std::move(settings);
  if (order_.IsByRank())
    txtSummonCount->SetKey(
        LocalizedHelper::GetKeyRank(SummonLevelConfigItem::AttributeLevel::GetRankByIndex(order_.option)));
  else
    txtSummonCount->label().SetText(fmt::format("x{}", order_.Count()));
  ShowFace();
  order_.CanPayRx().Subscribe(disposable_, [this] { ShowPrice(); });
  if (order_.IsAdvert()) {
    txtCost->SetKey("uitext_button_summon_watch_ad");
    // Asks again every second, so the greyness also keeps up with changes that CanPayRx doesn't
    // tell of.
    Interval(disposable_, 1, [this] { ShowPrice(); });
  }
  btnSummon->onClick.Subscribe(disposable_, [this] { Press(); });
  TutorialItemPresenter::NameIf(object(), !order_.IsByRank() && order_.Count() == 30,
                                TutorialTargetNameType::button_gem_30_summon);
}

void ItemSummonButtonPresenter::ShowFace() {
  if (order_.IsAdvert()) return;
  // The option is an index into the offer's price items, so the advert has to leave before this;
  // at() throws on an index outside the list.
  const std::string& item = order_.offer->attribute.summon_item_refs.at(static_cast<size_t>(order_.option));
  const CurrencyType currency = CurrencyTypeExtension::ToCurrencyType(item);
  for (Ref<Image> face : imgButtonSummons)
    face->SetPicture(AssetManager::instance->LoadSpriteButtonCostFromSummon(currency, false));
}

void ItemSummonButtonPresenter::ShowPrice() {
  UIGrayscale::Apply(object(), order_.CanPay() ? 0.f : 1.f);
  // The label of an advert keeps the words it got in Setup; only its greyness changes.
  if (order_.IsAdvert()) return;
  const auto [item, amount] = order_.Price();
  imgCostIcon->SetPicture(LoadItemIcon(item));
  txtCost->label().SetText(fmt::format("{}", amount));
}

void ItemSummonButtonPresenter::Press() {
  if (Refuse(order_.WhyNot())) return;
  if (order_.offer->summon_type == SummonType::summon_select) return Choose().Detach();
  if (!order_.IsAdvert()) return Summon("").Detach();
  AdManager::ShowRewarded(WatchAdsLocation::Summon, {{EnumName(order_.offer->summon_type), 1}},
                          {this, [this](const std::string& u_ad_id) {
                             settings_->repeats = false;  // the next one would cost something
                             Summon(u_ad_id).Detach();
                           }});
}

Task<> ItemSummonButtonPresenter::Summon(std::string u_ad_id) {
  const auto result = order_.SummonByPress(u_ad_id);
  // No rewards means that nothing was summoned, so there is no result to open the popup for.
  if (result.rewards.empty()) co_return;
  co_await PopupReceiveRewardSummon::Show(order_, settings_, result);
}

Task<> ItemSummonButtonPresenter::Choose() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupSummonSelectUnit>();
  popup->Setup(order_, settings_);
}
