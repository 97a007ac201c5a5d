/*
 * Shows one currency and keeps its amount current through a subscription in disposables_. OnStart
 * and SetCurrencyType both lead to Setup, which replaces everything that belonged to the currency
 * before. A press on btnMoveTo goes to a screen of the menu, or to the shop popup where there is
 * no menu.
 */
#include "game/ui/widgets/CurrencyItemPresenter.h"

#include "game/app/LocalizedText.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/shop/ContentShop.h"
#include "game/ui/shop/PopupShop.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(CurrencyItemPresenter);

void CurrencyItemPresenter::OnStart() {
  Setup();
  // Read once, at the start: a contentType set later doesn't bring the button into view.
  btnMoveTo->object().SetActive(contentType != MenuContentType::undefined);
  btnMoveTo->onClick.Subscribe(subs, [this] { MoveTo(); });
}

void CurrencyItemPresenter::SetCurrencyType(CurrencyType type) {
  currencyType = type;
  // Before the start the type is only stored, and OnStart does the setup with it.
  if (HasStarted()) Setup();
}

void CurrencyItemPresenter::Setup() {
  // Ends the updates of the former currency, which would otherwise overwrite the new amount.
  disposables_.Clear();
  const std::string& item = CurrencyTypeExtension::ToItemIndex(currencyType);
  btnTooltip->Setup(item);
  const auto* held = GetPlayerModel<CurrencyModel>().GetRx(currencyType);
  imgCurrency->SetPicture(held ? LoadItemIcon(item) : Picture());
  txtCurrency->SetText("");
  txtCurrency->SetColor(dataColor->GetColor(currencyType));
  // A currency without an observable amount is left with an empty picture and text, and nothing to
  // follow.
  if (!held) return;
  held->Subscribe(disposables_, [this](int64_t amount) {
    // Type and amount are copied, so the text stays right for them if currencyType changes later.
    WriteText(*txtCurrency, [type = currencyType, amount] { return HeldAmountText(type, amount); });
  });
}

void CurrencyItemPresenter::MoveTo() const {
  // Outside the menu contentType plays no part; the currency alone picks the shop's tab.
  if (!MenuController::instance) {
    PopupShop::Open();
    // The next visit to the shop begins there, even if he doesn't choose now.
    ContentShop::subtabIndexRx =
        static_cast<int>(currencyType == CurrencyType::gem ? ShopCategoryType::gem : ContentShop::WithGold());
    return;
  }
  if (contentType != MenuContentType::shop) return MenuController::instance->SelectContent(contentType);
  // Gems and gold have their own places in the shop; the other currencies lead to the packages.
  MenuController::instance->OnNavigate(Match<CurrencyType, TooltipShortcutType>(
      currencyType,
      {{CurrencyType::gem, TooltipShortcutType::shop_gem}, {CurrencyType::gold, TooltipShortcutType::shop_gold}},
      TooltipShortcutType::shop_package));
}
