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
  const std::string onlyNow = GetFormatStat(stat, now, now, false);
  std::string text = onlyNow;
  if (!selected.empty() && !UpgradeController::IsTowerMaxLevel(selected)) {
    const int level = GetPlayerModel<TowerModel>().GetStat(selected).levelRx.Get();
    const double next = CastleValue(stat, level + 1, selected);
    // Half a bed more is none yet.
    if (GetFormatStat(stat, next, next, false) != onlyNow) text = GetFormatStat(stat, now, next, true);
  }
  // Where a line says what is saved, "Training time 0.00%" would read as no time at all.
  if (now == 0 && GroupStatTypeExtension::IsReduceGroupStat(stat)) text.replace(0, onlyNow.size(), "–");
  return text;
}

void UpgradeStatInfoListPresenter::Setup(const std::vector<StatInfo>& stats) {
  parent->DestroyChildren();
  for (const StatInfo& stat : stats) {
    auto& row = Instantiate<StatItemPresenter>(templateItem, *parent);
    row.Setup(stat.name, StatItemPresenter::GetFormatStat(stat.name, stat.value, 0, false));
    row.SetupBackground(static_cast<int>(parent->Children().size()) - 1);
  }
}
