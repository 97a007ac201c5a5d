/*
 * Makes a deck card obey the running tutorial: notices tell it when it has been explained, the
 * current line decides whether its skill may be cast, and the unit's level comes from the
 * tutorial's deck.
 */
#include "game/tutorial/ButtonDeckItemTutorial.h"

#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/meta/TutorialController.h"

COMPONENT(ButtonDeckItemTutorial);

void ButtonDeckItemTutorial::OnStart() {
  ButtonDeckItem::OnStart();
  TutorialController::SubscribeTutorialNotify(subs, [this] {
    const auto* line = TutorialController::TryGetCurrentLine();
    // Once set the flag stays, also when later lines point elsewhere.
    isExplained_ |= line && line->target_ui_name_type == TutorialTargetNameType::button_battle_unit_slot;
  });
}

/// Without a word when it isn't ready, and not while the tutorial waits or speaks of something else.
void ButtonDeckItemTutorial::CastSkill() {
  if (TutorialController::IsHolding()) return;
  const auto* line = TutorialController::TryGetCurrentLine();
  if (line && line->target_ui_name_type != TutorialTargetNameType::button_battle_unit_active_skill) return;
  if (card() && AllyController::instance->CanCastSkill(*card())) ButtonDeckItem::CastSkill();
}

int ButtonDeckItemTutorial::Level(int index_num) const {
  // The cast isn't checked at run time: the deck controller must be a TutorialDeckController
  // wherever this card is used.
  return static_cast<TutorialDeckController&>(*DeckGameController::instance).GetLevel(index_num);
}
