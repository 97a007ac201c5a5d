/*
 * Finds a deck slot by unit id: the first match, or null when no slot holds it.
 */
#include "game/data/TutorialCustomConfig.h"

#include "game/data/Match.h"

const TutorialCustomConfigItem::DeckAttribute* TutorialCustomConfigItem::GetAttribute(
    const std::string& item_ref) const {
  return FirstWhere(decks, [&](const DeckAttribute& unit) { return unit.deck_unit_id == item_ref; });
}
