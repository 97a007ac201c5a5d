#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"

/// The deck that will fight, and the others to choose from. A choice counts at once, so that the deck one sees is
/// always the selected one: its button says so in grey.
class DeckSection : public Component {
  FIELDS(Component, parentPreset, deckPresetTemplate, parentDeckUsing, itemSlotTemplate, btnPreviousDeck, btnNextDeck,
         btnEditDeck, btnSelectDeck)
  void OnStart() override;

  Ref<Object> parentPreset, parentDeckUsing;
  Template deckPresetTemplate, itemSlotTemplate;
  Ref<Button> btnPreviousDeck, btnNextDeck, btnEditDeck, btnSelectDeck;
};
