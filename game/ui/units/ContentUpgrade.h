#pragma once
#include <vector>

#include "engine/core/RxList.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/ui/units/ElementFilter.h"
#include "game/ui/widgets/DropDown.h"

struct ItemConfigItem;

/// All units of the game, those of the player first, with filters. Exactly one is selected; the hero panel shows it.
class ContentUpgrade : public Component {
  FIELDS(Component, dropFilter, dropRank, adapterUpgrade, txtTotal, tgCheckUnitAvailable, elementFilter, btnStatDetail,
         objLock, localizedLock, conditionType)

  void OnCreate() override;
  void OnStart() override;
  void OnShow() override;

  /// Whoever leads here from another screen goes to the tab first, then raises this: its rank, kind and elements as
  /// filters, and the unit to show.
  static inline Event<RankType, FilterType, const std::vector<ElementalType>&, int> onEventSelectUnit;

  /// The units that pass the filters: the player's, those that he can hire, then the others; the most common first.
  static std::vector<const ItemConfigItem*> GetUnitCfgs(RankType rankType, FilterType filterType, bool checkAvailable,
                                                        const std::vector<ElementalType>& elementSelects);
  Ref<DropDown> dropFilter, dropRank;
  Ref<ListView> adapterUpgrade;
  Ref<Label> txtTotal;
  Ref<Toggle> tgCheckUnitAvailable;
  Ref<ElementFilter> elementFilter;
  Ref<Button> btnStatDetail;
  Ref<Object> objLock;
  Ref<LocalizedText> localizedLock;
  ContentIndex conditionType = ContentIndex::undefined;

 private:
  void BindLock();
  void UpdateAdapter();
  void GoToNextForHire();
  void SetFilter(RankType rankType, FilterType filterType, const std::vector<ElementalType>& elementalTypes,
                 int index_num);
  void ScrollToSelected(double seconds);

  std::vector<const ItemConfigItem*> units_;
  RxList<ElementalType> filterElementalRx_;  // none: all of them
  double foodBuff_ = 0;
};
