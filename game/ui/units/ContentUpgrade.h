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
         btnStatDetailAtFood, objLock, localizedLock, conditionType)

  void OnCreate() override;
  void OnStart() override;
  void OnShow() override;

  /// Whoever leads here from another screen goes to the tab first, then says how it is filtered and whom it shows.
  static void SetFilter(RankType rank, FilterType filter, const std::vector<ElementalType>& elements, int unit);

  /// The units that pass the filters: the player's, those that he can hire, then the others; the most common first.
  static std::vector<const ItemConfigItem*> GetUnitCfgs(RankType rankType, FilterType filterType, bool checkAvailable,
                                                        const std::vector<ElementalType>& elementSelects);
  Ref<DropDown> dropFilter, dropRank;
  Ref<ListView> adapterUpgrade;
  Ref<Label> txtTotal;
  Ref<Toggle> tgCheckUnitAvailable;
  Ref<ElementFilter> elementFilter;
  Ref<Button> btnStatDetail, btnStatDetailAtFood;  // both open the same popup
  Ref<Object> objLock;
  Ref<LocalizedText> localizedLock;
  ContentIndex conditionType = ContentIndex::undefined;

 private:
  void BindLock();
  void UpdateAdapter();
  void ScrollToSelected();

  static inline Event<const std::vector<ElementalType>&> onEventSelectUnit;
  std::vector<const ItemConfigItem*> units_;
  RxList<ElementalType> filterElementalRx_;  // none: all of them
  double foodBuff_ = 0;
};
