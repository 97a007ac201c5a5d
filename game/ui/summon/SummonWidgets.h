#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/ui/summon/SummonOrder.h"

// What the card of an offer and its result both show.

/// Whether the box is skipped, and whether the next summon follows by itself.
class SummonToggles : public Component {
  FIELDS(Component, btnSkipAnimation, btnAutoSummon, objAutoSummon)
  void Setup(const SummonController::Offer& offer, Keep<SummonSettings> settings);

  Ref<Toggle> btnSkipAnimation, btnAutoSummon;
  Ref<Object> objAutoSummon;  // gone where the player chooses each time

 private:
  Keep<SummonSettings> settings_;
  Subscriptions disposable_;
};

/// What the player holds of all that can pay for an offer.
class SummonPurse : public Component {
  FIELDS(Component, currencyItemTemplate, withPrices)
  void Setup(const SummonController::Offer& offer);

  Template currencyItemTemplate;
  bool withPrices = false;  // not only tickets
};

/// How far it is to the next of the summon levels, which all offers share.
class ItemSummonProgresBarPresenter : public Component {
  FIELDS(Component, txtLevel, txtProgressLevel, sldProgressLevel)
  void OnStart() override;

  Maybe<LocalizedText> txtLevel;  // the result has only the bar
  Ref<Label> txtProgressLevel;
  Ref<Slider> sldProgressLevel;
};
