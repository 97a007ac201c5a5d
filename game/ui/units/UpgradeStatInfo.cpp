#include "game/ui/units/UpgradeStatInfo.h"

#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/StatController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(StatInfoItemUpgradeTowerPresenter);
COMPONENT(UpgradeStatInfoListPresenter);

namespace {

/// With less being better, what is saved counts.
double CastleValue(GroupStatType stat, int level) {
  double value = StatController::GetParamTower(stat, {.levelCustom = level}).GetFinalValue();
  if (stat == GroupStatType::skill_cooldown_time || stat == GroupStatType::skill_start_cooldown_time)
    return value - 100;  // it says what is left of the wait
  return GroupStatTypeExtension::IsReduceGroupStat(stat) ? -value : value;
}

}  // namespace

void StatInfoItemUpgradeTowerPresenter::Setup(GroupStatType stat, const std::string& value) {
  StatItemPresenter::Setup(stat, value);
  shown_.Clear();
  Combine(MenuController::instance->selectedStatTowerIndexRx, GetPlayerModel<TowerModel>().GetNotifyStatChanged())
      .Subscribe(shown_, [this, stat](const std::string& selected, bool) { SetTextValue(ValueText(stat, selected)); });
}

std::string StatInfoItemUpgradeTowerPresenter::ValueText(GroupStatType stat, const std::string& selected) const {
  bool showsNext = selected == index_stat && !UpgradeController::IsTowerMaxLevel(index_stat);
  int next = showsNext ? GetPlayerModel<TowerModel>().GetStat(index_stat).levelRx.Get() + 1 : -1;
  return GetFormatStat(stat, CastleValue(stat, -1), CastleValue(stat, next), showsNext);
}

void UpgradeStatInfoListPresenter::Setup(const std::vector<StatInfo>& stats) {
  parent->DestroyChildren();
  for (const StatInfo& stat : stats) {
    auto& row = Instantiate<StatItemPresenter>(templateItem, *parent);
    row.Setup(stat.name, StatItemPresenter::GetFormatStat(stat.name, stat.value, 0, false));
    row.SetupBackground(static_cast<int>(parent->Children().size()) - 1);
  }
}
