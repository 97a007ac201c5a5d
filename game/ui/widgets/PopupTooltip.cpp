/*
 * Fills a popup with an item's texts, icon and held amount, and with a button for each place that
 * offers the item now. Open waits for the popup and then calls Setup, which binds the amount,
 * clears the old buttons and creates one presenter for each way that WaysTo leaves over. WaysTo
 * takes the shortcuts of the item's row and drops those where nothing is sold or won any more.
 */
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
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(PopupTooltip);
COMPONENT(TooltipNavigateItemPresenter);

namespace {

/// Without a store some shelves of the shop are empty.
bool IsSold(TooltipShortcutType way, const std::string& item) {
  using To = TooltipShortcutType;
  using Shelf = ShopCategoryType;
  // A way that isn't listed gets no shelves and passes below as sold. For `shop` one of its two
  // shelves is enough.
  const auto shelves = Match<To, std::vector<Shelf>>(way,
                                                     {{To::shop, {Shelf::package, Shelf::character}},
                                                      {To::shop_package, {Shelf::package}},
                                                      {To::shop_gem, {Shelf::gem}}},
                                                     {});
  return shelves.empty() ||
         std::ranges::any_of(shelves, [&](Shelf shelf) { return ShopController::Sells(shelf, item); });
}

/// Nobody fights again where he has all the stars.
bool IsOver(TooltipShortcutType way) {
  using To = TooltipShortcutType;
  const auto event =
      Match<To, PartType>(way, {{To::event_normal, PartType::event_normal}, {To::event_frozen, PartType::event_frozen}},
                          PartType::undefined);
  // An event without stages counts as over too, since all_of is true for an empty list.
  return event != PartType::undefined && std::ranges::all_of(StageController::GetStages(event), [event](int location) {
           return StageController::IsStageStarClearedEvent(event, location);
         });
}

}  // namespace

std::vector<TooltipShortcutType> WaysTo(const ItemConfigItem& item) {
  auto ways = GetRow<TooltipConfig>(item.short_cut_ref).shortcuts();
  std::erase_if(ways, [&item](TooltipShortcutType way) { return !IsSold(way, item.index_name) || IsOver(way); });
  return ways;
}

// The item is taken by value: a reference might be gone by the time the popup is open and the
// coroutine goes on.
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
    // A negative amount hides the whole display; zero is still shown.
    objAmount->SetActive(amount >= 0);
    txtAmount->SetText(HeldAmountText(currency, amount));
  };
  showAmount();
  // Calls that repeat below it go on spending.
  amount_.Clear();
  // Null for an item without a kept amount, which is then shown once and not followed.
  if (auto* held = GetPlayerModel<CurrencyModel>().GetRx(currency)) held->OnChange(amount_, showAmount);

  // Setup may run again on the same popup, and the old ways would otherwise stay above the new
  // ones.
  contentParent->DestroyAllChild();
  if (!MenuController::instance) return;  // a battle leads nowhere
  for (TooltipShortcutType type : WaysTo(item))
    Instantiate<TooltipNavigateItemPresenter>(tooltipNavigateItemTemplate, *contentParent).Setup(this, type);
}

void TooltipNavigateItemPresenter::Setup(Ref<BasePopup> popupOpened, TooltipShortcutType type) {
  txtContentName->SetKey(LocalizedHelper::GetKeyTooltipContent(type));
  btnGo->onClick.Subscribe(subs, [popupOpened, type] {
    if (MenuController::instance->OnNavigate(type)) PopupManager::instance->ClosePopup(popupOpened);
  });
}
