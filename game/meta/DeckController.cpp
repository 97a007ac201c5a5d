#include "game/meta/DeckController.h"

#include "game/state/DeckModel.h"
#include "game/state/PlayerModelManager.h"

bool DeckController::IsContain(int deck, int indexNum) {
  return GetPlayerModel<DeckModel>().ContainUnit(deck, indexNum);
}

void DeckController::EquipDeck(int unitIndex, int slot, int deckIndex, bool isSave) {
  auto& model = GetPlayerModel<DeckModel>();
  auto& deck = model.GetDeck(deckIndex);
  if (deck.IsContain(unitIndex)) deck.Set(deck.GetIndexSlot(unitIndex), 0);
  model.GetDeckItem(deckIndex, slot) = unitIndex;
  if (isSave) model.Save();
}

void DeckController::UnEquipAllDeck(int deckIndex, bool isSave) {
  auto& model = GetPlayerModel<DeckModel>();
  for (Rx<int>& slot : model.GetDeck(deckIndex).deckItems) slot = 0;
  if (isSave) model.Save();
}
