/*
 * Builds the deck presets and slots from the general configuration and lets the arrows step
 * through the decks. deckUseRx is the shared state: the arrows write it, and a subscription to it
 * and deckUnlockRx decides which arrows remain.
 */
#include "game/ui/menu/stage/DeckSection.h"

#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/deck/DeckPresetSelectItemPresenter.h"
#include "game/ui/deck/ItemSlotDeckUsingPresenter.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(DeckSection);

namespace {
DeckModel& Decks() { return GetPlayerModel<DeckModel>(); }
}  // namespace

void DeckSection::OnStart() {
  const auto& settings = GetConfig<GeneralConfig>();
  // Presets are made up to the configured maximum, whatever the number of unlocked decks.
  for (int deck = 0; deck < settings.deck_page_max_count(); ++deck)
    Instantiate<DeckPresetSelectItemPresenter>(deckPresetTemplate, *parentPreset).deck_slot = deck;
  for (int slot = 0; slot < settings.default_deck_slot_count(); ++slot)
    Instantiate<ItemSlotDeckUsingPresenter>(itemSlotTemplate, *parentDeckUsing).slot_count = slot;

  Combine(Decks().deckUseRx, Decks().deckUnlockRx).Subscribe(subs, [this](int deck, int open) {
    // Hiding the arrows keeps deckUseRx in range, since their handlers test nothing. With 3 decks
    // open, deck 2 hides the next arrow, because 2 < 3 - 1 fails.
    btnPreviousDeck->object().SetActive(deck > 0);
    btnNextDeck->object().SetActive(deck < open - 1);
  });
  btnPreviousDeck->onClick.Subscribe(subs, [] { Decks().deckUseRx -= 1; });
  btnNextDeck->onClick.Subscribe(subs, [] { Decks().deckUseRx += 1; });
  btnEditDeck->onClick.Subscribe(subs, [] { MenuController::instance->OnNavigate(TooltipShortcutType::upgrade); });
  btnSelectDeck->onClick.Subscribe(subs, [] { Decks().Save(); });
}
