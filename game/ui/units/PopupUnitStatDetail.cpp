/*
 * Splits each number of a unit into its sources. Every line hands over five texts in a fixed
 * order: base, growth by level, castle, treasures, boosters. A source that adds nothing still
 * fills its place. Costs and times come first, then the main stats, and all of them are read once,
 * so nothing here follows a later change.
 */
#include "game/ui/units/PopupUnitStatDetail.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Counting.h"
#include "game/app/AssetManager.h"
#include "game/app/PopupManager.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/StatItemPresenter.h"
#include "game/ui/units/UnitStats.h"

COMPONENT(PopupUnitStatDetail);

namespace {

using StringHelper::ToTenth;

/// What lowers a cost or a time.
std::string Saved(double value) {
  // The sign that comes in doesn't matter: 12 and -12 both show as minus 12. Zero is taken apart,
  // because -std::abs(0.0) is a negative zero, which can print with a minus sign.
  return Counting::Percent(StringHelper::FormatRoundPreciseValue(value == 0 ? 0 : -std::abs(value), "0.00", 2, false));
}

/// One that the player doesn't have yet shows as level 1.
int ShownLevel(const ItemConfigItem& unit) {
  return std::max(GetPlayerModel<UnitModel>().GetUnitGrowth(unit.index_num).Level(), 1);
}

}  // namespace

void PopupUnitStatDetail::Setup(int index_num) {
  const auto& unit = GetRow<ItemConfig>(index_num);
  head->Setup(unit);
  head->btnElemental->SetInteractable(false);  // a sign only, as the class beside it
  txtUnitDesc->SetKey(unit.tooltip_text);
  ShowSkill(unit);
  ShowCosts(unit);
  ShowStats(unit);
}

void PopupUnitStatDetail::ShowSkill(const ItemConfigItem& unit) {
  const std::string& skill = GetRow<ItemSkillGroupConfig>(unit.index_name).GetUnitActiveSkill();
  objSkill->SetActive(skill != NONE_STR);
  // Leaves before the lookup below, which needs the name of a real skill.
  if (skill == NONE_STR) return;
  const auto& levels = LevelsOf(unit.index_name);
  const auto& row = GetRow<UnitSkillConfig>(skill);
  imgSkill->SetPicture(AssetManager::instance->LoadSpriteResourceIconUnitSkill(row.resource_icon));
  // Takes the shown level, so the text of a unit not yet owned reads as at level 1.
  auto text = UnitController::GetKeySkillDescription(row, levels.MAX_LEVEL(), ShownLevel(unit));
  localizedSkillDesc->SetKeyAndParameters(text.key, text.parameters);
}

void PopupUnitStatDetail::ShowCosts(const ItemConfigItem& unit) {
  using namespace StatController;
  using G = GroupStatType;
  const std::string nothing = Saved(0);
  // Treasures are left out of the castle's value because they have a place of their own; otherwise
  // they would show twice.
  auto ofCastle = [](G stat) { return GetParamTower(stat, {.treasures = false}).GetFinalValue(); };
  auto ofTreasures = [](G stat) { return Saved(GetTreasureStat(TreasureApplyTargetType::tower, stat)); };
  // The castle's part is rounded to a whole number, with halves going to the even neighbour by
  // default: 2.5 gives 2 and 3.5 gives 4. The step through float first drops tiny errors of the
  // sum, so 3.4999999999 counts as 3.5 and gives 4.
  AddLine(G::production_cost, ToTenth(UnitController::GetFoodCost(unit.index_name)),
          {ToTenth(UnitController::GetBaseFoodCost(unit.index_num)), "0",
           Saved(std::nearbyint(static_cast<float>(ofCastle(G::production_cost)))), ofTreasures(G::production_cost),
           nothing});
  // Base and growth are times here; the other three are percentages and go through Saved.
  AddLine(G::production_time, ToTenth(GetFinalUnitProductionTime(unit)),
          {ToTenth(GetBaseUnitProductionTime(unit)),
           StringHelper::FormatRoundPreciseValue(GetGrowthUnitStatValue(unit, G::production_time, ShownLevel(unit)),
                                                 "0.00", 2, true),
           Saved(ofCastle(G::production_time)), ofTreasures(G::production_time),
           Saved(GetBoosterBuffValue(unitBoosterTargets, G::production_time))});
  // No source changes the cooldown here, so the total and the base are the same text.
  const std::string wait = ToTenth(GetBaseSkillCooldownTime(unit));
  AddLine(G::skill_cooldown_time, wait, {wait, nothing, nothing, nothing, nothing});
}

void PopupUnitStatDetail::ShowStats(const ItemConfigItem& unit) {
  using StatController::SumOf;
  const int level = ShownLevel(unit);
  const std::string nothing = Saved(0);
  // The total and the growth get the same level, so that they fit together for a unit that isn't
  // owned and shows as level 1.
  auto all = StatController::GetAllStat(unit, TreasureApplyTargetType::unit, unitBoosterTargets, level);
  const auto basic = StatController::GetBasicStat(unit), growth = StatController::GetGrowthUnitStat(unit, level);
  auto treasures = TreasureController::GetGetAllGroupValue(TreasureApplyTargetType::unit);
  for (GroupStatType stat : mainUnitStats) {
    // For the total, the base and the growth, which are in the unit of the stat itself: the sign
    // appears only if the stat is a percentage.
    auto text = [&](double value) {
      const char* unitSign = GroupStatTypeExtension::IsPercentGroup(stat) ? "%" : "";
      return GroupStatTypeExtension::FormatStringStat(stat, value,
                                                      {.customizeUnit = unitSign, .transferInteger = true});
    };
    // For treasures and boosters, which show as a percentage even when the stat is a plain number.
    auto percent = [&](double value) {
      return GroupStatTypeExtension::FormatStringStat(stat, value,
                                                      {.customizeUnit = "%", .forceDecimalTwoPoint = true});
    };
    // The castle has no part in these stats, but its place has to stay filled, or the treasures
    // would move into it.
    AddLine(stat, text(all[stat].GetFinalValue()),
            {text(SumOf(basic, stat)), text(SumOf(growth, stat)), nothing, percent(treasures[stat]),
             percent(StatController::GetBoosterBuffValue(unitBoosterTargets, stat))});
  }
}

void PopupUnitStatDetail::AddLine(GroupStatType stat, const std::string& value,
                                  const std::vector<std::string>& sources) {
  StatSourcesPresenter::Add(*parentStat, statItem, stat, value, sources);
}

Task<> OpenUnitStatDetail() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupUnitStatDetail>();
  // Takes the selection once the popup is open, so a change during the wait counts.
  popup->Setup(MenuController::instance->selectedUpgradeIndexNumRx.Get());
}
