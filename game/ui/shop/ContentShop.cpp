/*
 * Shows the goods of one shop category at a time. The class-wide subtabIndexRx says what is asked
 * for, Shown replaces a category without goods, and the tab presenter's index then leads to Open,
 * which writes the tab back and has Fill build the cards. Packages have inner tabs of their own,
 * whose change also ends in Fill.
 */
#include "game/ui/shop/ContentShop.h"

#include <algorithm>
#include <array>

#include "engine/core/Loop.h"
#include "engine/ui/Layout.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ShopEnums.h"
#include "game/meta/IAPController.h"
#include "game/meta/ShopController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shop/ItemShopPresenter.h"

COMPONENT(ContentShop);

namespace {

const AtGameEnd forget([] { ContentShop::subtabIndexRx = 0; });

bool HasGoods(int tab) { return !ShopController::GetGoods(static_cast<ShopCategoryType>(tab)).empty(); }
/// Where what was asked for isn't sold, there is still something for nothing.
int Shown(int tab) { return HasGoods(tab) ? tab : static_cast<int>(ShopCategoryType::ad); }

/// By the tab of the packages; the first has the special ones.
std::vector<const ShopConfigItem*> Packages(int tab) {
  // Tab 0 is picked by subcategory. The others are shifted by one against the periods: tab 1 is
  // daily, tab 4 annual, and a higher number would read past the array.
  if (tab == 0) return GetConfig<ShopConfig>().GetConfigs(ShopSubCategoryType::shop_special);
  constexpr ShopBuyLimitType periods[] = {ShopBuyLimitType::daily, ShopBuyLimitType::weekly, ShopBuyLimitType::monthly,
                                          ShopBuyLimitType::annual};
  auto goods = ShopController::GetGoods(ShopCategoryType::package);
  // Daily subscriptions are dropped here even when their period fits.
  std::erase_if(goods, [type = periods[tab - 1]](const ShopConfigItem* row) {
    return row->buy_limit_type != type || row->paid_type == ShopPaidType::subscription_daily;
  });
  return goods;
}

}  // namespace

void ContentShop::OnStart() {
  for (size_t tab = 0; tab < tabPresenter->btnSelect.size(); ++tab)
    tabPresenter->btnSelect[tab]->object().SetActive(HasGoods(static_cast<int>(tab)));
  for (size_t tab = 0; tab < tabPackagePresenter->btnSelect.size(); ++tab)
    tabPackagePresenter->btnSelect[tab]->object().SetActive(!Packages(static_cast<int>(tab)).empty());
  for (size_t tab = 0; tab < redDots.size(); ++tab)
    redDots[tab]->Set(RedDotController::instance->GetShopCategory(static_cast<ShopCategoryType>(tab)));
  subtabIndexRx.Subscribe(subs, [this](int index) { tabPresenter->indexRx = Shown(index); });
  tabPresenter->indexRx.Subscribe(subs, [this](int index) { Open(index); });
  tabPackagePresenter->indexRx.OnChange(subs, [this] { Fill(); });
  btnRestore->object().SetActive(false);
  btnRestore->onClick.Subscribe(subs, [] { IAPController::instance->RestorePurchase(); });
}

ShopCategoryType ContentShop::WithGold() {
  // The gold tab may be empty too; Shown then turns it into the one with adverts.
  return HasGoods(static_cast<int>(ShopCategoryType::package)) ? ShopCategoryType::package : ShopCategoryType::gold;
}

void ContentShop::OnDestroy() {
  // Before the reset, or setting the index to 0 could open a tab in a shop that is being taken
  // down.
  subs.Clear();
  subtabIndexRx = 0;
}

void ContentShop::Open(int tab) {
  subtabIndexRx = tab;
  tabPackagePresenter->object().SetActive(Category() == ShopCategoryType::package);
  // Setting 0 over 0 would tell nobody, so the cards are filled directly then.
  if (tabPackagePresenter->indexRx.Get() == 0)
    Fill();
  else
    tabPackagePresenter->indexRx = 0;  // which fills it
  view->ScrollTo(Vec2{});
}

void ContentShop::Fill() {
  for (const Ref<Object>& parent : parents) parent->DestroyAllChild();
  // The first row of the category decides for all of it.
  const auto ofCategory = ShopController::GetGoods(Category());
  // An empty category has no first row to ask.
  const auto type = ofCategory.empty() ? ShopSellingType::full : ofCategory.front()->selling_type;
  objArrows->SetActive(type != ShopSellingType::individual);
  size_t place = 0;
  for (const ShopConfigItem* row : Goods())
    Instantiate<ItemShopPresenter>(CardOf(type), *parents.at(place++ % parents.size())).Setup(*row);
  // Taken from a fresh card before NarrowCards changes it, so that the width stays the upper
  // limit.
  if (place > 0) cardWidth_ = parents.front()->Children().front()->Size().x;
  NarrowCards();
}

/// Higher windows show larger cards, and so fewer. Where no arrow says that there are more, all have to be seen at
/// once.
void ContentShop::NarrowCards() {
  const auto& cards = parents.front()->Children();
  if (objArrows->IsActive() || cards.empty()) return;
  constexpr float narrowest = 230;
  const Row& row = *parents.front()->Get<Row>();
  const auto count = static_cast<float>(cards.size());
  // With a view 1000 wide, paddings of 20 and gaps of 10, four cards leave 1000 - 40 - 30 = 930,
  // or 232.5 each. Five would get 184 and are held at 230.
  const float room = view->object().Size().x - row.padding.at(0) - row.padding.at(2) - (count - 1) * row.gap.x;
  // The inner min keeps the lower limit from passing the upper one, which std::clamp doesn't
  // allow: cards 200 wide by design stay at 200.
  const float width = std::clamp(room / count, std::min(narrowest, cardWidth_), cardWidth_);
  for (const auto& card : cards)
    if (card->Size().x != width) card->SetSize({width, card->Size().y});
}

const Template& ContentShop::CardOf(ShopSellingType type) const {
  // Any type other than full and middle gets the individual card.
  if (type == ShopSellingType::full) return cardFull;
  return type == ShopSellingType::middle ? cardMiddle : cardIndividual;
}

std::vector<const ShopConfigItem*> ContentShop::Goods() const {
  if (Category() == ShopCategoryType::package) return Packages(tabPackagePresenter->indexRx.Get());
  return ShopController::GetGoods(Category());
}
