/*
 * Raises a unit's promotion and the stars that promotions open. The price of a promotion follows
 * from the present promotion, that of a star from the star's own level, and both are worked out
 * anew at each call. The two actions check for a refusal, pay, raise the level, and then save and
 * upload.
 */
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModelManager.h"

namespace {

using Band = UnitPromotionConfigItem::PromotionAttribute;

const UnitPromotionConfigItem& Promotions(int index_num) {
  return PromotionsOf(GetRow<ItemConfig>(index_num).index_name);
}
UnitModel::UnitPromotion& Promotion(int index_num) { return GetPlayerModel<UnitModel>().GetUnitPromotion(index_num); }

/// What leads to the next promotion; null at the top.
const Band* NextBand(int index_num) {
  int level = Promotion(index_num).promoLevelRx.Get();
  const auto& row = Promotions(index_num);
  // The highest promotion has no band to look up; the null passes on as an empty price.
  return row.IsMaxLevel(level) ? nullptr : row.GetAttribute(UpgradeLevelType::promotion_lv, level);
}
std::optional<GrowthPrice> NextPrice(int index_num) {
  const Band* band = NextBand(index_num);
  if (!band) return std::nullopt;
  return GrowthPrice(*band, Promotion(index_num).promoLevelRx.Get());
}

const Band& StarBand(int index_num, int slot, int statIndex) {
  // The result is dereferenced unchecked, so `slot` and `statIndex` must name a star that the
  // table has.
  return *Promotions(index_num).GetAttributeByPromoLevel(slot, statIndex);
}
GrowthPrice StarPrice(int index_num, int slot, int statIndex) {
  return {StarBand(index_num, slot, statIndex), Promotion(index_num).GetPromoStar(slot).GetLevel(statIndex)};
}

void SaveAndUpload() {
  GetPlayerModel<UnitModel>().Save();
  // The upload is started after the save and not waited for; the callers return true whatever
  // becomes of it.
  PlayerModelManager::instance->UploadPlayerData().Detach();
}

}  // namespace

Refusal UnitController::WhyNotPromote(int index_num) {
  const Band* band = NextBand(index_num);
  if (!band) return "uitext_unit_promotion_max_level";
  const auto& growth = GetPlayerModel<UnitModel>().GetUnitGrowth(index_num);
  const int level = band->condition_value;
  // Reaching the level isn't enough. For a condition of 10 the unit must also have broken through
  // at 10, which UpgradeUnit notes when it goes on to 11.
  if (growth.Level() < level || !growth.IsLevelBreak(level))
    return {"uitext_unit_promote_not_reach_condition", {level}};
  return NextPrice(index_num)->WhyNotPay();
}

Observable<bool> UnitController::GetPromoteResourceRequireChangeRx(int index_num) {
  // Follows the items of all promotions, as the next one may ask for others. At the top there is
  // no price, and the answer is false.
  return Combine(HoldingsFor(Promotions(index_num).attributes), Promotion(index_num).promoLevelRx).Map([index_num] {
    auto price = NextPrice(index_num);
    return price && price->IsHeld();
  });
}

bool UnitController::PromoteUnit(int index_num) {
  if (!IsCanPromoUnit(index_num)) return false;
  Rx<int>& level = Promotion(index_num).promoLevelRx;
  const int before = level.Get();
  // Paid before the level rises, since NextPrice reads it: afterwards this would charge for the
  // promotion after.
  const auto payment = NextPrice(index_num)->Pay("", "");
  level = before + 1;
  SaveAndUpload();
  payment.Log("Promote", "PromoteUnit_" + GetRow<ItemConfig>(index_num).index_name, before);
  return true;
}

Refusal UnitController::WhyNotUpgradePromoStar(int index_num, int slot, int statIndex) {
  const Band& band = StarBand(index_num, slot, statIndex);
  auto& promotion = Promotion(index_num);
  // Comes first, so that a finished star says so instead of naming a condition or a missing item.
  if (promotion.GetPromoStar(slot).GetLevel(statIndex) >= band.level_max) return "uitext_promotion_star_level";
  if (promotion.promoLevelRx.Get() < band.condition_value)
    return {"uitext_unit_promo_star_condition", {band.condition_value}};
  return StarPrice(index_num, slot, statIndex).WhyNotPay();
}

Observable<bool> UnitController::GetPromoStarResourceRequireChangeRx(int index_num, int slot, int statIndex) {
  // `slot` and `statIndex` fix the band whatever the star's level, so its items are gathered once;
  // the star's level is followed because the price depends on it.
  return Combine(HoldingsOf(StarPrice(index_num, slot, statIndex).Items()),
                 Promotion(index_num).GetPromoStar(slot).GetLevelRx(statIndex))
      .Map([=] { return StarPrice(index_num, slot, statIndex).IsHeld(); });
}

bool UnitController::UpgradePromoStar(int index_num, int slot, int statIndex) {
  if (!IsCanUpgradePromoStar(index_num, slot, statIndex)) return false;
  // Must come before AddLevel: a star going from 2 to 3 pays the price of level 2.
  StarPrice(index_num, slot, statIndex).Pay("", "");
  Promotion(index_num).GetPromoStar(slot).AddLevel(statIndex, 1);
  SaveAndUpload();
  return true;
}
