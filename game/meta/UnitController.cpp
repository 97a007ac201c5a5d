/*
 * Hires units and raises their levels. What a unit costs comes from the band of its level table
 * that fits its present growth, so prices, refusals and the observables all go back to
 * GetAttribute and the growth in UnitModel. The actions ask for a refusal first, read all they
 * need from the band, then pay and change the growth; a price read after that change would be the
 * next one's.
 */
#include "game/meta/UnitController.h"

#include "game/base/StaticUtilsMath.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModel.h"

using UnitController::Attribute;

namespace {

UnitModel& Units() { return GetPlayerModel<UnitModel>(); }
UnitModel::UnitGrowth& Growth(int index_num) { return Units().GetUnitGrowth(index_num); }

const UnitLevelConfigItem& Levels(int index_num) { return LevelsOf(GetRow<ItemConfig>(index_num).index_name); }

GrowthPrice NextPrice(int index_num) { return {UnitController::GetAttribute(index_num), Growth(index_num).Level()}; }

/// Tells whenever something changes that hiring the unit or its next level may depend on, at whatever level it is.
auto Concerns(int index_num) {
  // Follows the items of all the unit's bands, since a subscription outlives the band that holds
  // today; level and amount are in it because they move the price and the answer.
  const auto& growth = Growth(index_num);
  return Combine(HoldingsFor(Levels(index_num).attributes), growth.levelRx, growth.amountRx);
}

/// What hiring takes: so many of each.
std::vector<std::string> HirePieces(int index_num) {
  std::vector<std::string> pieces;
  for (const std::string& piece : UnitController::GetAttribute(index_num).levelup_share_use_item_ref)
    if (piece != NONE_STR) pieces.push_back(piece);
  return pieces;
}

}  // namespace

const Attribute& UnitController::GetAttribute(int index_num) {
  const auto& row = Levels(index_num);
  const auto& unit = Growth(index_num);
  int level = unit.Level();
  // The two overloads of GetAttribute differ only in the order of level and type, so swapping the
  // arguments compiles and searches in another way. A unit that isn't unlocked uses the hiring
  // band only when its level is both the lowest one and the one at which units unlock.
  auto find = [&]() -> const Attribute* {
    if (unit.IsUnlocked()) return row.GetAttribute(level, UpgradeLevelType::get_unit);
    bool isForHire = level == row.MIN_LEVEL() && level == row.MIN_LEVEL_UNLOCK_UNIT();
    if (!isForHire) return row.GetAttribute(level, UpgradeLevelType::undefined);
    if (row.contentType == ContentType::mode_infinity_upgrade) return &row.attributes.front();
    return row.GetAttribute(UpgradeLevelType::get_unit, level);
  };
  if (const Attribute* band = find()) return *band;
  throw Error("UnitLevelConfig has no band of \"{}\" for level {}", row.index_name, level);
}

std::pair<std::string, std::string> UnitController::GetResourceCharAlly(int indexNum) {
  const Attribute& band = GetAttribute(indexNum);
  return {band.resource_char, band.resource_char_skin_type};
}

bool UnitController::IsUnitUnlock(int index_num) { return Units().IsUnitCollected(index_num); }

bool UnitController::AnyUnitEqualValue(const std::function<bool(const UnitModel::UnitGrowth&)>& test) {
  const auto& units = Units().units;
  return std::any_of(units.begin(), units.end(), [&](const auto& unit) { return test(unit.second); });
}

Refusal UnitController::WhyNotUnlock(int index_num) {
  // A unit that is already there is refused without a message, which also keeps UnlockUnit from
  // charging twice.
  if (IsUnitUnlock(index_num)) return Refusal::Silent();
  for (const std::string& piece : HirePieces(index_num)) {
    const auto& item = GetRow<ItemConfig>(piece);
    if (item.item_type != ItemType::unitpiece) {  // a price that hiring doesn't know must not make it free
      LogError("Has not implemented {} -- {}", item.index_num, item.index_name);
      return Refusal::Silent();
    }
    // Each kind of piece is needed in the full amount, not shared out between them; the first one
    // that is short gives the reason.
    if (Refusal why = ItemController::WhyNotPay(piece, GetTotalPieceCost(index_num))) return why;
  }
  return {};
}

Observable<bool> UnitController::GetCanUnlockRx(int index_num) {
  return Concerns(index_num).Map([index_num] { return CanUnlock(index_num); });
}

bool UnitController::UnlockUnit(int index_num) {
  if (!CanUnlock(index_num)) return false;
  // Amounts and pieces are read before anything is paid, because they depend on the unit's growth,
  // which the reward may change. The log below then reports what was really taken.
  const Attribute& band = GetAttribute(index_num);
  const int needed = GetTotalPieceCost(index_num);
  // For the hiring band this number isn't a price: it is how many of `levelup_item_ref` the player
  // receives.
  const double cards = GetLevelCost(index_num);
  const std::vector<std::string> pieces = HirePieces(index_num);
  for (const std::string& piece : pieces) ItemController::Cost(piece, needed, "");
  RewardController::Reward(band.levelup_item_ref, cards);
  RewardController::Save();

  auto log = [](bool isGet, const std::string& item, int64_t amount) {
    CloudServicesController::LogEventResourceItem(
        {.isGet = isGet, .item = item, .amount = amount, .resource_result = "Hire", .reason = "Hire"});
  };
  for (const std::string& piece : pieces) log(false, piece, needed);
  log(true, band.levelup_item_ref, StaticUtils::ToWhole(cards));
  return true;
}

bool UnitController::IsUnitMaxLevel(int index_num) {
  return Growth(index_num).Level() >= Levels(index_num).MAX_LEVEL();
}

double UnitController::GetLevelCost(int index_num) {
  return GetAttribute(index_num).GetLevelCost(Growth(index_num).Level());
}

Refusal UnitController::WhyNotUpgrade(int index_num) {
  // Both cases end here, before a next price is asked for that the unit can't use.
  if (!IsUnitUnlock(index_num) || IsUnitMaxLevel(index_num)) return Refusal::Silent();
  return NextPrice(index_num).WhyNotPay();
}

Observable<bool> UnitController::GetCanUpgradeRx(int index_num) {
  return Concerns(index_num).Map([index_num] { return CanUpgrade(index_num); });
}

bool UnitController::UpgradeUnit(int index_num) {
  if (!CanUpgrade(index_num)) return false;
  const std::string detail = "UpgradeUnit_" + GetRow<ItemConfig>(index_num).index_name;
  auto& growth = Growth(index_num);
  // Level, kind of step and price are all taken from the old level; once `levelRx` moves,
  // GetAttribute and NextPrice answer for the next one.
  const int level = growth.Level();
  const bool isBreak = GetAttribute(index_num).levelup_type == UpgradeLevelType::break_lv;
  const auto payment = NextPrice(index_num).Pay("Upgrade", detail);
  // The break is noted under the level that the unit leaves: going from 10 to 11 notes 10, which
  // is what WhyNotPromote asks for. It is noted before `levelRx` changes, so whoever reacts to the
  // new level finds it.
  if (isBreak) growth.AddLevelBreak(level);
  growth.levelRx = level + 1;
  RewardController::AddModelUsed(Units());
  payment.Log("Upgrade", detail, level);
  return true;
}

// These follow the present level, and for a unit that isn't hired yet they give the pieces for
// hiring, as GetAttribute then returns that band.
int UnitController::GetTotalPieceCost(int index_num) { return NextPrice(index_num).TotalPieces(); }
PieceNeed UnitController::GetRemainingPieceToUpgrade(int index_num) { return NextPrice(index_num).Need(); }
Observable<int> UnitController::GetRemainingPieceToUpgradeRx(int index_num) {
  return Concerns(index_num).Map([index_num] { return GetRemainingPieceToUpgrade(index_num).missing; });
}
