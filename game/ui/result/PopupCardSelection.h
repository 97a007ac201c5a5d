#pragma once
#include <vector>

#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// The cards of the infinite mode: the player takes one from each page, and the popup goes with the last page.
class PopupCardSelection : public BasePopup {
  FIELDS(BasePopup, btnCards, txtCards)
  void OnStart() override;

  std::vector<Ref<Button>> btnCards;
  std::vector<Ref<LocalizedText>> txtCards;

 private:
  void ShowPage();
  void Pick(size_t place);
};
