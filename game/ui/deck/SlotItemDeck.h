#pragma once
#include "engine/core/Task.h"
#include "game/ui/deck/DeckPresetSelectItemPresenter.h"

/// Also sells the first deck that is locked.
class SlotItemDeck : public DeckPresetSelectItemPresenter {
 protected:
  void OnLocked() override;

 private:
  Task<> Offer();
};
