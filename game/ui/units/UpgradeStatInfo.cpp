/*
 * Fills stat lines in two ways. StatInfoItemUpgradeTowerPresenter follows the selection, the
 * tower's stats and the treasures, and works out its text again at each change.
 * UpgradeStatInfoListPresenter shows numbers that its caller worked out, and changes only when
 * Setup is called again.
 */
#include "game/ui/units/UpgradeStatInfo.h"

#include "engine/base/Format.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/StatController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/state/TreasureModel.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(StatInfoItemUpgradeTowerPresenter);
COMPONENT(UpgradeStatInfoListPresenter);

namespace {

/// With less being better, what is saved counts.
double CastleValue(GroupStatType stat, int level = -1) {
  double value = StatController::GetParamTower(stat, {.levelCustom = level}).GetFinalValue();
  // A final value of 80 becomes -20. This stat returns before the general rule, which would turn a
  // value of 15 into -15.
  if (stat == GroupStatType::skill_cooldown_time) return value - 100;  // it says what is left of the wait
  return GroupStatTypeExtension::IsReduceGroupStat(stat) ? -value : value;
}

}  // namespace

void StatInfoItemUpgradeTowerPresenter::Setup(GroupStatType stat) {
  StatItemPresenter::Setup(stat);
  // Setup may run again for another stat; without this the earlier subscription would go on
  // writing its own text into the line.
  shown_.Clear();
  Combine(MenuController::instance->selectedStatTowerIndexRx, GetPlayerModel<TowerModel>().GetNotifyStatChanged(),
          GetPlayerModel<TreasureModel>().listItemTreasure.Items())
      .Subscribe(shown_, [this, stat](const std::string& selected, bool, const std::vector<int>&) {
        // The selection is copied into the function, while levels and values are read when it
        // runs.
        SetTextValue([this, stat, selected] { return ValueText(stat, selected); });
      });
}

std::string StatInfoItemUpgradeTowerPresenter::ValueText(GroupStatType stat, const std::string& selected) const {
  auto text = [stat](double value) { return GetFormatStat(stat, value, 0, false); };
  const std::string now = text(CastleValue(stat));
  // A line whose improvement isn't selected, or has no level left, shows the present value alone.
  if (selected != index_stat || UpgradeController::IsTowerMaxLevel(selected)) return now;
  const int level = GetPlayerModel<TowerModel>().GetStat(selected).levelRx.Get();
  // At level 4 this asks for the value as it would be at level 5, without changing the model.
  return WithNext(now, text(CastleValue(stat, level + 1)));
}

void UpgradeStatInfoListPresenter::Setup(const std::vector<StatInfo>& stats) {
  parent->DestroyAllChild();
  for (const StatInfo& stat : stats) {
    auto& row = Instantiate<StatItemPresenter>(templateItem, *parent);
    row.Setup(stat.name);
    // The number is copied, because `stats` belongs to the caller and the function is kept by the
    // row.
    row.SetTextValue([value = stat.value] { return FormatNumber(value, "0.######"); });
    // The new row is already among the children, so its own place is one less than their count: 0
    // for the first.
    row.SetupBackground(static_cast<int>(parent->Children().size()) - 1);
  }
}
