/*
 * Shows the current page of InfinityCardController on the buttons and hands the player's pick back
 * to it; the popup closes once the page is empty.
 */
#include "game/ui/result/PopupCardSelection.h"

#include "game/battle/flow/InfinityCardController.h"

COMPONENT(PopupCardSelection);

void PopupCardSelection::OnStart() {
  BasePopup::OnStart();
  allowClose = false;
  for (size_t i = 0; i < btnCards.size(); ++i) btnCards[i]->onClick.Subscribe(subs, [this, i] { Pick(i); });
  InfinityCardController::instance->cardsPageRx.Subscribe(subs, [this] { ShowPage(); });
}

void PopupCardSelection::ShowPage() {
  const auto& page = InfinityCardController::instance->cardsPageRx.Get();
  if (page.empty()) return ClosePopup();
  for (size_t i = 0; i < btnCards.size(); ++i) {
    btnCards[i]->object().SetActive(i < page.size());
    if (i < page.size()) txtCards[i]->SetKey(page[i]->name_text);
  }
}

void PopupCardSelection::Pick(size_t place) {
  auto& cards = *InfinityCardController::instance;
  // The page is looked up at the click. While the popup closes it may already be empty, and the
  // place would lie outside it.
  if (!IsClosing()) cards.PickCard(*cards.cardsPageRx.Get()[place]);
}
