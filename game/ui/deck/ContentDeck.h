#pragma once
#include "engine/core/Template.h"
#include "engine/ui/ListView.h"
#include "game/app/LocalizedText.h"
#include "game/ui/units/ElementFilter.h"
#include "game/ui/widgets/DropDown.h"

struct ItemConfigItem;

/// The player's decks and, beside them, the units that he can put there.
class ContentDeck : public Component {
  FIELDS(Component, currentDeckParent, templateCurrentItemDeck, slotItemDeckParent, templateSlotItemDeck,
         adapterUpgrade, txtNobody, dropFilter, dropRank, elementFilter, txtAdvantage, txtDisadvantage, txtPicked,
         parentStat, templateStat)
  void OnShow() override;
  void OnStart() override;
  void OnHide() override { shown_.Clear(); }

  Ref<Object> currentDeckParent, slotItemDeckParent;
  Template templateCurrentItemDeck, templateSlotItemDeck;
  Ref<ListView> adapterUpgrade;
  Ref<Object> txtNobody;  // no unit passes the filters
  Ref<DropDown> dropFilter, dropRank;
  Ref<ElementFilter> elementFilter;
  Ref<LocalizedText> txtAdvantage, txtDisadvantage;
  Ref<LocalizedText> txtPicked;  // who was picked last, and its stats
  Ref<Object> parentStat;
  Template templateStat;

 private:
  void UpdateAdapterUnit();

  std::vector<const ItemConfigItem*> units_;
  double foodBuff_ = 0;
  Subscriptions shown_;
};
