/*
 * Offers the cards of an infinite run page by page. Each change of cardsPageRx redraws them, an
 * empty page or a lost stage closes the popup, and Pick hands the choice to
 * InfinityCardController.
 */
#include "game/battle/result/PopupCardSelection.h"

#include "engine/core/Template.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/meta/TutorialController.h"

COMPONENT(PopupCardSelection);

void PopupCardSelection::OnStart() {
  BasePopup::OnStart();
  allowClose = false;
  TutorialController::TrySetupTutorial(TutorialOpenContentType::infinity_cardselect_screen, -1);
  GameController::OnEventLoseStage.Subscribe(subs, [this] { ClosePopup(); });
  InfinityCardController::instance->cardsPageRx.Subscribe(subs, [this] { ShowPage(); });
}

void PopupCardSelection::ShowPage() {
  const auto& page = InfinityCardController::instance->cardsPageRx.Get();
  if (page.empty()) return ClosePopup();
  HoldTouches();
  parentCard->DestroyAllChild();
  for (const ModeInfinityConfigItem* row : page) {
    auto& shown = Instantiate<ItemCard>(card, *parentCard);
    shown.Setup(*row);
    shown.btn->onClick.Subscribe(shown.subs, [this, &shown, row] { Pick(&shown, row).Detach(); });
  }
}

Task<> PopupCardSelection::Pick(Ref<ItemCard> chosen, const ModeInfinityConfigItem* row) {
  // Locks every card, so that no second one can be picked during the wait.
  for (Object* each : parentCard->Children()) each->Get<ItemCard>()->btn->SetInteractable(false);
  chosen->fx_select->Play();
  co_await Seconds(1);
  // Fetched only after the wait, since the battle may have ended or the popup begun to close in
  // that second.
  auto cards = InfinityCardController::instance;
  if (cards && !IsClosing()) cards->PickCard(*row);
}
