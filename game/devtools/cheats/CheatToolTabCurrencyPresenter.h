#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/core/Template.h"
#include "game/data/Enums.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"

/// Sets each amount, whatever was there.
struct CheatToolCurrencyInput {
  OrderedMap<CurrencyType, int64_t> dCurrency;

  static CheatToolCurrencyInput CreateAllMaxCurrency();
  void ClaimReward() const;
};

/// Adds each amount, up to what the currency's item allows.
struct CheatToolCurrencyInputAdd {
  OrderedMap<CurrencyType, int64_t> dCurrency;
  void ClaimReward() const;
};

class CheatToolTabCurrencyPresenter : public Component {
  FIELDS(Component, parent, setValueTemplates, massAllValues)
  void OnStart() override;

  Ref<Object> parent;
  Template setValueTemplates;
  Ref<CheatToolMassActionPresenter> massAllValues;
};
