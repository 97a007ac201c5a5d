/*
 * Offers a deck at its configured price and closes once the purchase succeeds.
 */
#include "game/ui/deck/PopupUnlockDeck.h"

#include "game/app/LocalizedHelper.h"
#include "game/meta/DeckController.h"
#include "game/meta/ItemController.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(PopupUnlockDeck);

void PopupUnlockDeck::Setup(int slot) {
  const auto [item, price] = DeckController::GetDeckPrice(slot);
  const CurrencyType currency = CurrencyTypeExtension::ToCurrencyType(item);
  // For a currency other than these two the text stays as it was.
  if (currency == CurrencyType::gem)
    localizedCost->SetKeyAndParameters(LocalizedHelper::name_text_desc_unlock_deck_gem, {price});
  else if (currency == CurrencyType::gold)
    localizedCost->SetKeyAndParameters(LocalizedHelper::name_text_desc_unlock_deck_gold, {price});
  buttonCost->Setup(
      item, price,
      {this,
       [this, slot](Ref<Button>) {
         // The order counts: a tap during closing is ignored, then a reason against buying ends
         // the attempt, and only then is the deck bought.
         if (!IsClosing() && !Refuse(DeckController::WhyNotBuyDeck(slot)) && DeckController::BuyDeck(slot))
           ClosePopup();
       }},
      LocalizedHelper::Confirm);
  // Greyed whenever the balance changes to one that will not do.
  ItemController::GetAmountRx(item).Subscribe(subs, [this, slot] {
    UIGrayscale::Apply(buttonCost->object(), DeckController::WhyNotBuyDeck(slot) ? 1.f : 0.f);
  });
}
