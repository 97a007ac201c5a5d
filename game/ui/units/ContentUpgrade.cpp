/*
 * Fills the tab in which units are upgraded: filtered, sorted, counted and scrolled to the
 * selected one. Rank, attack filter and selection live in MenuController, the chosen elements in
 * the tab itself, where SetFilter sends them by event. A change of filter, a new unit or new
 * pieces lead to UpdateAdapter, which rebuilds units_. The cells and ScrollToSelected both rely on
 * the order of that list.
 */
#include "game/ui/units/ContentUpgrade.h"

#include <algorithm>
#include <tuple>

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/ItemUpgradeCharacterPresenter.h"
#include "game/ui/units/PopupUnitStatDetail.h"

COMPONENT(ContentUpgrade);

namespace {

/// 0 for his own, 1 for those that he can hire, 2 for the others.
int Nearness(const ItemConfigItem& unit) {
  // The smaller number sorts first. Ownership is asked before CanUnlock, so an owned unit is 0
  // whatever that would say.
  if (UnitController::IsUnitUnlock(unit.index_num)) return 0;
  return UnitController::CanUnlock(unit.index_num) ? 1 : 2;
}

}  // namespace

// Tuples compare from left to right: an owned unit comes before one that can be hired, whatever
// their ranks, and rank and attack type decide within a group. The place comes last and is unique,
// so equal units keep the order of GetSortUnit although std::sort isn't stable. No chosen elements
// means all elements, and checkAvailable leaves just the owned units.
std::vector<const ItemConfigItem*> ContentUpgrade::GetUnitCfgs(RankType rankType, FilterType filterType,
                                                               bool checkAvailable,
                                                               const std::vector<ElementalType>& elementSelects) {
  // What they are sorted by; the last is their place in the table.
  using Entry = std::tuple<int, RankType, BulletType, size_t>;
  std::vector<Entry> entries;
  auto all = UnitController::GetSortUnit(filterType);
  for (size_t i = 0; i < all.size(); ++i) {
    const ItemConfigItem& unit = *all[i];
    const auto& ally = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
    bool passes =
        unit.subcontent_type != SubContentType::tower && (rankType == RankType::all || unit.rank == rankType) &&
        (elementSelects.empty() || std::count(elementSelects.begin(), elementSelects.end(), ally.elemental_type) > 0);
    if (passes) entries.emplace_back(Nearness(unit), unit.rank, ally.attack_type, i);
  }
  std::sort(entries.begin(), entries.end());
  std::vector<const ItemConfigItem*> units;
  for (const auto& [nearness, rank, attack, place] : entries)
    if (nearness == 0 || !checkAvailable) units.push_back(all[place]);
  return units;
}

void ContentUpgrade::OnCreate() {
  // Subscribed at creation so that elements sent before the start are kept. The scroll has to
  // wait, as there is no list yet.
  onEventSelectUnit.Subscribe(subs, [this](const std::vector<ElementalType>& elements) {
    filterElementalRx_.Assign(elements);
    if (HasStarted()) ScrollToSelected();
  });
}

void ContentUpgrade::OnShow() {
  // Read before the list is updated, because the cells are given this buff. A tab that hasn't
  // started leaves the list to OnStart.
  foodBuff_ = UnitController::GetFoodTowerBuff();
  if (HasStarted()) UpdateAdapter();
}

void ContentUpgrade::OnStart() {
  auto& menu = *MenuController::instance;
  dropFilter->Setup(menu.uUnitFilterTypeRx, {FilterType::all_unit, FilterType::unit_melee, FilterType::unit_range},
                    LocalizedHelper::GetKeyFilterType);
  dropRank->Setup(menu.uRankTypeFilterRx,
                  {RankType::all, RankType::common, RankType::rare, RankType::legend, RankType::superlegend},
                  LocalizedHelper::GetKeyRank);
  elementFilter->Setup(filterElementalRx_);
  BindLock();
  for (Ref<Button> button : {btnStatDetail, btnStatDetailAtFood})
    button->onClick.Subscribe(subs, [] { OpenUnitStatDetail().Detach(); });
  tgCheckUnitAvailable->onChange.Subscribe(subs, [this] { UpdateAdapter(); });
  auto& units = GetPlayerModel<UnitModel>();
  Combine(menu.uUnitFilterTypeRx, menu.uRankTypeFilterRx, units.notifyNewUnitRx, units.notifyNewPieceCanUnlockRx,
          filterElementalRx_.Items())
      .Subscribe(subs, [this] { UpdateAdapter(); });
  // Comes after the subscription that fills units_, as nothing can be found in an empty list.
  ScrollToSelected();
}

void ContentUpgrade::BindLock() {
  const Refusal why = ContentController::GetLocalizeNotReachCondition(conditionType);
  // The reason is written once; afterwards only the lock's visibility follows the condition.
  localizedLock->SetKeyAndParameters(why.key, why.parameters);
  ContentController::GetObservableUnlocked(conditionType).Subscribe(subs, [this](bool isOpen) {
    objLock->SetActive(!isOpen);
  });
}

void ContentUpgrade::UpdateAdapter() {
  auto& menu = *MenuController::instance;
  units_ = GetUnitCfgs(menu.uRankTypeFilterRx.Get(), menu.uUnitFilterTypeRx.Get(), tgCheckUnitAvailable->isOn,
                       filterElementalRx_.Get());
  // -1 means that nothing is selected yet, and then the first unit shown is taken. The check for
  // an empty list protects front(). An existing selection stays even when the filters hide it.
  if (!units_.empty() && menu.selectedUpgradeIndexNumRx.Get() == -1)
    menu.selectedUpgradeIndexNumRx = units_.front()->index_num;
  // The index of a cell is a place in units_, so whoever changes that list must also set the count
  // again.
  adapterUpgrade->SetCount(static_cast<int>(units_.size()), [this](Object& cell, int index) {
    cell.Get<ItemUpgradeCharacterPresenter>()->SetData(*units_[static_cast<size_t>(index)], foodBuff_);
  });
  // Both numbers count what passed the filters: 5 owned among 12 shown reads 5/12, and with the
  // box for available units ticked 5/5.
  auto owned = std::count_if(units_.begin(), units_.end(),
                             [](const auto* unit) { return UnitController::IsUnitUnlock(unit->index_num); });
  txtTotal->SetText(fmt::format("{}/{}", owned, units_.size()));
}

void ContentUpgrade::SetFilter(RankType rank, FilterType filter, const std::vector<ElementalType>& elements, int unit) {
  auto& menu = *MenuController::instance;  // a tab that is only being made hears nothing and begins with its values
  menu.uRankTypeFilterRx = rank;
  menu.uUnitFilterTypeRx = filter;
  // Set before the event is raised, because the tab scrolls to this selection while handling it.
  menu.selectedUpgradeIndexNumRx = unit;
  onEventSelectUnit.Raise(elements);
}

void ContentUpgrade::ScrollToSelected() {
  int selected = MenuController::instance->selectedUpgradeIndexNumRx.Get();
  auto found =
      std::find_if(units_.begin(), units_.end(), [&](const auto* unit) { return unit->index_num == selected; });
  // A selected unit that the filters have removed isn't found, and the list stays where it is.
  if (found != units_.end()) adapterUpgrade->ScrollTo(static_cast<int>(found - units_.begin()), 0.25);
}
