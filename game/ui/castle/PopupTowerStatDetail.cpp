/*
 * Breaks the castle's stats down into their sources, one line for each stat. Setup fills the head
 * of the popup from the chosen stat, then InitStatInformation adds the lines, which are the same
 * whichever stat was chosen. A line has the final value and four sources in fixed order: basic,
 * growth, treasures and boosters. Most of the code settles the sign and the format of these
 * numbers.
 */
#include "game/ui/castle/PopupTowerStatDetail.h"

#include "engine/text/Counting.h"
#include "game/app/AssetManager.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/StatController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/ui/castle/SelectedTowerPart.h"
#include "game/ui/units/StatItemPresenter.h"

COMPONENT(PopupTowerStatDetail);

namespace {

// The lines appear in this order, below the three about food, which have formats of their own.
constexpr GroupStatType groupStatTypes[] = {GroupStatType::attack_power,
                                            GroupStatType::hp_max,
                                            GroupStatType::defence,
                                            GroupStatType::range_distance,
                                            GroupStatType::skill_cooldown_time,
                                            GroupStatType::production_time,
                                            GroupStatType::unit_production_limit};

using StringHelper::ToTenth;

std::string Percent(double value, bool transferInteger = false) {
  return Counting::Percent(StringHelper::FormatRoundPreciseValue(value, "0.00", 2, transferInteger));
}
std::string WholePercent(double value) { return Percent(value, true); }

double Final(GroupStatType stat) { return StatController::GetParamTower(stat).GetFinalValue(); }

}  // namespace

void PopupTowerStatDetail::Setup(const std::string& tower_index) {
  const auto& band = UpgradeController::GetAttribute(tower_index);
  txtTowerName->SetKey(UpgradeController::GetCastle().name_text);
  localizedStatName->SetKey(band.name_text);
  ShowTowerLevel(*localizedLevel, tower_index);
  skeletonGraphic->SetSkin(UpgradeController::GetResourceTowerAlly());
  imgBannerLevel->SetPicture(
      AssetManager::instance->LoadSpriteBannerLevel(GetPlayerModel<TowerModel>().GetStat(tower_index).levelRx.Get()));
  // The picture is looked up by the name of the enum value, so the asset's entries must be called
  // like the content types.
  imgTowerType->SetPicture(
      assetTextureTowerType->GetSpriteUse(EnumName(GetRow<TowerBaseLevelConfig>(tower_index).content_type)));
  InitStatInformation();
}

void PopupTowerStatDetail::InitStatInformation() {
  const std::string noBooster = Percent(0);  // none strengthens the castle
  using namespace StatController;
  using G = GroupStatType;
  // The basic part also takes in what the battle skill adds, which the other lines don't do.
  AddLine(
      G::food_storage, ToTenth(Final(G::food_storage)),
      {ToTenth(GetStatBattleSkill(G::food_storage) + GetBasicStatTower(G::food_storage)),
       WholePercent(GetGrowthStatTower(G::food_storage)), Percent(GetTreasureBuffTower(G::food_storage)), noBooster});
  // Growth is an amount here, whereas food storage shows it as a percentage.
  AddLine(G::food_production, ToTenth(Final(G::food_production)),
          {ToTenth(GetBasicStatTower(G::food_production)), ToTenth(GetGrowthStatTower(G::food_production)),
           Percent(GetTreasureBuffTower(G::food_production)), noBooster});
  AddLine(
      G::food_unit_looting, WholePercent(Final(G::food_unit_looting)),
      {WholePercent(GetBasicStatTower(G::food_unit_looting)), WholePercent(GetGrowthStatTower(G::food_unit_looting)),
       Percent(GetTreasureBuffTower(G::food_unit_looting)), noBooster});

  for (G stat : groupStatTypes) {
    // Turns round the stats that count as reductions: a stored -12 is shown as 12.
    const double sign = GroupStatTypeExtension::IsReduceGroupStat(stat) ? -1 : 1;
    double final = sign * Final(stat), basic = sign * GetBasicStatTower(stat);
    // The final value is shown as it is, without the sign, against a basic value of 100.
    if (stat == G::skill_cooldown_time) final = Final(stat), basic = 100;
    // The final value is taken off 100: a stored 20 is shown as 80, beside a basic value of 100.
    // Growth and treasures below still follow the sign, here and for the cooldown.
    if (stat == G::production_time) final = 100 - Final(stat), basic = 100;
    auto text = [&](double value) {
      return GroupStatTypeExtension::FormatStringStat(
          stat, value, {.checkPercentGroup = true, .forceDecimalIfStatTwoDecimal = true, .transferInteger = true});
    };
    AddLine(
        stat, text(final),
        {text(basic), text(sign * GetGrowthStatTower(stat)), Percent(sign * GetTreasureBuffTower(stat)), noBooster});
  }
}

void PopupTowerStatDetail::AddLine(GroupStatType stat, const std::string& value,
                                   const std::vector<std::string>& sources) {
  // Nothing here empties parentStat first, so Setup is meant to run once for an opened popup.
  StatSourcesPresenter::Add(*parentStat, statItem, stat, value, sources);
}
