#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"

struct ItemConfigItem;

/// A slot of a deck with its unit.
class ItemSlotDeckUsingPresenter : public Component {
  FIELDS(Component, parentUnit, imgUnit, crown, imgBoard, txtFood, localizedLevel, imgElement, imgClass, parentStar)
  void Setup(int deck, int slot);

  Ref<Object> parentUnit;  // all that an empty slot doesn't have
  Ref<Image> imgUnit;
  Ref<Object> crown;  // this unit stands for its deck
  Ref<Image> imgBoard;
  Ref<Label> txtFood;
  Ref<LocalizedText> localizedLevel;
  Ref<Image> imgElement, imgClass;
  std::vector<Ref<Object>> parentStar;

 private:
  void Show(const ItemConfigItem& unit);
  Subscriptions disposable_, disposableUnit_;
};

/// Chooses a deck.
class DeckPresetSelectItemPresenter : public Component {
  FIELDS(Component, txtDeck, imgDeckSelected, btnDeck, objLock)
  void Setup(int deck_slot);

  Ref<Label> txtDeck;
  Ref<Object> imgDeckSelected, objLock;
  Ref<Button> btnDeck;
};

/// The deck that will fight, and the others to choose from. A choice counts at once and is saved by its button.
class DeckSection : public Component {
  FIELDS(Component, parentPreset, deckPresetTemplate, parentDeckUsing, itemSlotTemplate, btnPreviousDeck, btnNextDeck,
         btnEditDeck, btnSelectDeck)
  void OnStart() override;

  Ref<Object> parentPreset, parentDeckUsing;
  Template deckPresetTemplate, itemSlotTemplate;
  Ref<Button> btnPreviousDeck, btnNextDeck, btnEditDeck, btnSelectDeck;
};
