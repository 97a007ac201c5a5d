#pragma once
#include <vector>

#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/ui/summon/SummonOrder.h"

/// Summons for one price. It is grey while that can't be paid, and then says why.
class ItemSummonButtonPresenter : public Component {
  FIELDS(Component, btnSummon, imgButtonSummons, txtSummonCount, imgCostIcon, txtCost)
  void Setup(SummonOrder order, Keep<SummonSettings> settings);

  Ref<Button> btnSummon;
  std::vector<Ref<Image>> imgButtonSummons;  // their picture goes by the currency of the price
  Ref<LocalizedText> txtSummonCount, txtCost;
  Ref<Image> imgCostIcon;

 private:
  void ShowFace();
  void ShowPrice();
  void Press();
  Task<> Summon(std::string u_ad_id);
  Task<> Choose();

  SummonOrder order_;
  Keep<SummonSettings> settings_;
  Subscriptions disposable_;
};
