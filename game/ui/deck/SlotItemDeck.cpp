#include "game/ui/deck/SlotItemDeck.h"

#include "game/app/BannerController.h"
#include "game/app/PopupManager.h"
#include "game/meta/DeckMenuController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/deck/PopupUnlockDeck.h"

COMPONENT(SlotItemDeck);

void SlotItemDeck::OnStart() {
  const auto& decks = GetPlayerModel<DeckModel>();
  txtDeck->SetText(fmt::format("{}", deck_slot + 1));
  decks.deckUseRx.Subscribe(subs, [this](int used) { imgDeckSelected->SetActive(used == deck_slot); });
  decks.deckUnlockRx.Subscribe(subs, [this](int open) {
    txtDeck->object().SetActive(deck_slot < open);
    objLock->SetActive(deck_slot >= open);
  });
  btnDeck->onClick.Subscribe(subs, [this] { OnTap(); });
}

Task<> SlotItemDeck::Offer() {
  BusyGuard busy{btnDeck};
  auto popup = co_await PopupManager::instance->OpenPopup<PopupUnlockDeck>();
  popup->Setup(deck_slot);
}

void SlotItemDeck::OnTap() {
  const int open = GetPlayerModel<DeckModel>().TotalDeckUnlocked();
  if (deck_slot < open)
    DeckMenuController::instance->selectedDeckIndexRx() = deck_slot;
  else if (deck_slot == open)
    Offer().Detach();
  else
    BannerController::instance->ShowBanner(BannerType::bad, "text_deck_is_locked");
}
