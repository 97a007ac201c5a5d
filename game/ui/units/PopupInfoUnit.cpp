/*
 * Lists units to choose from and shows the texts and stats of the chosen one. The cells and the
 * popup meet in the static selectedRx: a cell writes it, and the popup redraws from it. As it is
 * static, it outlives the popup and has to be emptied at the end, and two open popups would share
 * one selection.
 */
#include "game/ui/units/PopupInfoUnit.h"

#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StatTypeExtensions.h"
#include "game/data/UnitLevelConfig.h"
#include "game/meta/StatController.h"
#include "game/ui/units/ItemInfoUnitSelectPresenter.h"

COMPONENT(PopupInfoUnit);

// A rank that isn't in the table comes out black.
Color PopupInfoUnit::ColorOf(RankType rank) {
  return Match<RankType, Color>(rank,
                                {{RankType::common, {1, 1, 1, 1}},
                                 {RankType::rare, {0, 1, 0, 1}},
                                 {RankType::legend, {1, 235 / 255.f, 4 / 255.f, 1}},
                                 {RankType::superlegend, {1, 0, 0, 1}}},
                                {0, 0, 0, 1});
}

void PopupInfoUnit::Setup(const std::vector<const ItemConfigItem*>& listUnits) {
  // Set before anything subscribes, so that Show has a unit to dereference. An empty list throws
  // here.
  selectedRx = listUnits.at(0);
  for (const ItemConfigItem* unit : listUnits)
    Instantiate<ItemInfoUnitSelectPresenter>(templatePresenter, *parent).Setup(*unit);
  selectedRx.Subscribe(subs, [this](const ItemConfigItem* unit) { Show(*unit); });
}

void PopupInfoUnit::OnDestroy() {
  // Has to come before the null below, which Show would dereference.
  subs.Clear();
  selectedRx = nullptr;
  BasePopup::OnDestroy();
}

void PopupInfoUnit::Show(const ItemConfigItem& unit) {
  const int level = LevelsOf(unit.index_name).MAX_LEVEL();
  txtLevel->SetKeyAndParameters("uitext_common_lv", {level});
  txtRank->SetKey(LocalizedHelper::GetKeyRank(unit.rank));
  txtRank->label().SetColor(ColorOf(unit.rank));
  txtName->SetKey(unit.name_text);
  txtDescription->SetKey(unit.tooltip_text);
  std::vector<UpgradeStatInfoListPresenter::StatInfo> list;
  for (const auto& [type, value] : StatController::GetBasicStat(unit)) {
    const GroupStatType stat = GroupStatTypeExtension::ToGroupStatType(type);
    // Only these two parts are added: a basic 100 and a growth of 50 show 150.
    list.push_back({stat, value + StatController::GetGrowthUnitStatValue(unit, stat, level)});
  }
  upgradeStatInfoListPresenter->Setup(list);
}

// Takes the vector by value, because the coroutine still needs it after the wait, when the
// caller's may be gone.
Task<> OpenInfoUnit(std::vector<const ItemConfigItem*> units) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupInfoUnit>();
  popup->Setup(units);
}
