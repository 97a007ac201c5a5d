/*
 * Works out the badges of the upgrade tab. Units, castle stats and promotions each get a flag per
 * item and one that gathers them; stars are added as promotions are reached. Promotions and stars
 * meet in promoState, which joins units and castle in upgradeState once the tab is unlocked.
 */
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/UnitController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/RedDotController.h"

namespace {

auto Cards() { return GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard); }

}  // namespace

/// Who can be hired or rise a level.
void RedDotController::FollowUnits() {
  std::vector<Observable<bool>> units;
  for (const auto* card : Cards()) {
    const int unit = card->index_num;
    Flag& flag = GetUpgrade(unit);
    units.push_back(flag);
    AnyTrue({UnitController::GetCanUnlockRx(unit), UnitController::GetCanUpgradeRx(unit)})
        .Subscribe(subs, [&flag](bool can) { flag = can; });
  }
  Gather(unitUpgradeState, units, ContentIndex::upgrade_unit_open);
}

void RedDotController::FollowCastle() {
  std::vector<Observable<bool>> stats;
  for (const auto& row : GetConfig<TowerBaseLevelConfig>()) {
    Flag& flag = GetUpgrade(row.index_name);
    stats.push_back(flag);
    UpgradeController::GetCanUpgradeTowerRx(row.index_name).Subscribe(subs, [&flag](bool can) { flag = can; });
  }
  Gather(towerUpgradeState, stats, ContentIndex::upgrade_tower_open);
}

void RedDotController::FollowPromotions() {
  std::vector<Observable<bool>> units;
  for (const auto* card : Cards()) {
    const int unit = card->index_num;
    const auto& growth = GetPlayerModel<UnitModel>().GetUnitGrowth(unit);
    Flag& flag = GetUnitPromo(unit);
    units.push_back(flag);
    // Resources, level and broken levels are only triggers; the verdict comes from IsCanPromoUnit.
    Combine(UnitController::GetPromoteResourceRequireChangeRx(unit), growth.levelRx, growth.levelBroke.Count())
        .Subscribe(subs, [&flag, unit] { flag = UnitController::IsCanPromoUnit(unit); });
    // Stars aren't among `units`: FollowStar writes unitPromoStarState itself.
    FollowStars(*card);
  }
  Gather(unitPromoteState, units);
  Gather(promoState, {unitPromoteState, unitPromoStarState});
}

/// Each promotion opens stars of its own. Those of later ones aren't asked for: the save would get a record of each.
void RedDotController::FollowStars(const ItemConfigItem& card) {
  const auto& row = PromotionsOf(card.index_name);
  GetPlayerModel<UnitModel>()
      .GetUnitPromotion(card.index_num)
      .promoLevelRx.Subscribe(
          subs, [this, &row, unit = card.index_num, slot = row.MIN_LEVEL_PROMO_LEVEL_CONDITION()](int level) mutable {
            // `slot` lives on in the mutable lambda as the first one not yet followed. Starting at
            // 1, level 2 follows slots 1 and 2 and leaves it at 3; a rise to 3 then adds only slot
            // 3. Starting over each time would subscribe to the same stars again.
            for (; slot <= level; ++slot)
              for (int stat = 0; stat < std::ssize(row.GetAttributesByPromoLevel(slot)); ++stat)
                FollowStar(unit, slot, stat);
          });
}

void RedDotController::FollowStar(int unit, int slot, int stat) {
  Flag& flag = GetUnitPromoStar(unit, slot, stat);
  UnitController::GetPromoStarResourceRequireChangeRx(unit, slot, stat).Subscribe(subs, [=, &flag] {
    flag = UnitController::IsCanUpgradePromoStar(unit, slot, stat);
  });
  // Gather takes a fixed list, but stars join while the menu runs. So each change scans the stars
  // of all units, and one going out leaves the badge lit while another is on.
  flag.Subscribe(subs, [this] {
    unitPromoStarState = std::any_of(unitPromoStars_.begin(), unitPromoStars_.end(), [](const auto& unitStars) {
      const auto& stars = unitStars.second;
      return std::any_of(stars.begin(), stars.end(), [](const auto& star) { return star.second.Get(); });
    });
  });
}

void RedDotController::FollowUpgrades() {
  const Observable<bool> isTabOpen = ContentController::GetObservableUnlocked(ContentIndex::main_upgrade_open);
  Gather(upgradeState, {AllTrue({AnyTrue({unitUpgradeState, towerUpgradeState, promoState}), isTabOpen})});
}
