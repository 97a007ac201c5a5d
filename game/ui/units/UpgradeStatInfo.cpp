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
double CastleValue(GroupStatType stat, int level = -1, const std::string& of = "") {
  double value = StatController::GetParamTower(stat, {.levelCustom = level, .levelOf = of}).GetFinalValue();
  if (stat == GroupStatType::skill_cooldown_time) return value - 100;  // it says what is left of the wait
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
  const double now = CastleValue(stat);
  if (selected.empty() || UpgradeController::IsTowerMaxLevel(selected)) return GetFormatStat(stat, now, now, false);
  const int level = GetPlayerModel<TowerModel>().GetStat(selected).levelRx.Get();
  const double next = CastleValue(stat, level + 1, selected);
  // Half a bed more is none yet.
  const bool isMore = GetFormatStat(stat, next, next, false) != GetFormatStat(stat, now, now, false);
  return GetFormatStat(stat, now, next, isMore);
}

void UpgradeStatInfoListPresenter::Setup(const std::vector<StatInfo>& stats) {
  parent->DestroyChildren();
  for (const StatInfo& stat : stats) {
    auto& row = Instantiate<StatItemPresenter>(templateItem, *parent);
    row.Setup(stat.name, StatItemPresenter::GetFormatStat(stat.name, stat.value, 0, false));
    row.SetupBackground(static_cast<int>(parent->Children().size()) - 1);
  }
}
