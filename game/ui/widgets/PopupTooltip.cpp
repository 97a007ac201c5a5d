#include "game/ui/widgets/PopupTooltip.h"

#include <algorithm>

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/TooltipConfig.h"
#include "game/meta/ItemController.h"
#include "game/meta/ShopController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(PopupTooltip);
COMPONENT(TooltipNavigateItemPresenter);

namespace {

/// Without a store some shelves of the shop are empty.
bool LeadsToSome(TooltipShortcutType way, const std::string& item) {
  using To = TooltipShortcutType;
  using Shelf = ShopCategoryType;
  const auto shelves = Match<To, std::vector<Shelf>>(way,
                                                     {{To::shop, {Shelf::package, Shelf::character}},
                                                      {To::shop_package, {Shelf::package}},
                                                      {To::shop_gem, {Shelf::gem}}},
                                                     {});
  return shelves.empty() ||
         std::ranges::any_of(shelves, [&](Shelf shelf) { return ShopController::Sells(shelf, item); });
}

}  // namespace

Task<> PopupTooltip::Open(std::string index_item) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupTooltip>();
  popup->Setup(index_item);
}

void PopupTooltip::Setup(const std::string& index_item) {
  const ItemConfigItem& item = GetRow<ItemConfig>(index_item);
  txtMainTitle->SetKey(item.name_text);
  txtDescription->SetKey(item.tooltip_text);
  imgContent->SetPicture(LoadItemIcon(index_item));
  const CurrencyType currency = CurrencyTypeExtension::ToCurrencyType(index_item);
  txtAmount->SetColor(dataColor->GetColor(currency));
  auto showAmount = [this, index_item, currency] {
    const int64_t amount = ItemController::GetAmount(index_item);
    objAmount->SetActive(amount >= 0);
    txtAmount->SetText(HeldAmountText(currency, amount));
  };
  showAmount();
  // Calls that repeat below it go on spending.
  amount_.Clear();
  if (auto* held = GetPlayerModel<CurrencyModel>().GetRx(currency)) held->OnChange(amount_, showAmount);

  contentParent->DestroyAllChild();
  if (!MenuController::instance) return;  // a battle leads nowhere
  for (TooltipShortcutType type : GetRow<TooltipConfig>(item.short_cut_ref).shortcuts())
    if (LeadsToSome(type, index_item))
      Instantiate<TooltipNavigateItemPresenter>(tooltipNavigateItemTemplate, *contentParent).Setup(this, type);
}

void TooltipNavigateItemPresenter::Setup(Ref<BasePopup> popupOpened, TooltipShortcutType type) {
  txtContentName->SetKey(LocalizedHelper::GetKeyTooltipContent(type));
  btnGo->onClick.Subscribe(subs, [popupOpened, type] {
    if (MenuController::instance->OnNavigate(type)) PopupManager::instance->ClosePopup(popupOpened);
  });
}
