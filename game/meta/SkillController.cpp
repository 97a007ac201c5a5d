/*
 * Sells battle skills through a chain of options per skill and puts the chain back to its start on
 * a refresh. Two saved numbers steer it: purchaseIndexRx picks the option that holds, and
 * purchaseMaxRx, despite its name, counts the purchases made in that option. Refusals, prices and
 * the sold-out state are derived from these two, which BuyBattleSkill moves forward and
 * RefreshBattleSkill sets to 0. The observables give the same answers again when the numbers or
 * the player's items change.
 */
#include "game/meta/SkillController.h"

#include "engine/text/Counting.h"
#include "game/app/LocalizationController.h"
#include "game/base/StaticUtilsMath.h"
#include "game/base/StringHelper.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/StageUtils.h"
#include "game/data/UnitSkillConfig.h"
#include "game/meta/BattleChoice.h"
#include "game/meta/ItemController.h"
#include "game/meta/StageController.h"
#include "game/meta/TimeController.h"
#include "game/services/AdConsent.h"
#include "game/services/CloudServicesController.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/PlayerModel.h"

namespace {

using SkillController::PurchaseAttribute;

// In purchase_max: no number of purchases uses the option up.
constexpr int unlimited = -1;

BattleSkillModel& Skills() { return GetPlayerModel<BattleSkillModel>(); }

const BattleSkillLevelConfigItem& Row(const std::string& indexSkill) {
  return GetRow<BattleSkillLevelConfig>(indexSkill);
}

// The price depends on how many were bought in this option so far, so it has to be asked before a
// purchase is counted. An advert costs 0.
int64_t Price(const PurchaseAttribute& option, int purchased) {
  return option.IsAdPurchaseItem() ? 0 : StaticUtils::ToWhole(option.GetPurchaseCost(purchased));
}

bool HasPurchasesLeft(const PurchaseAttribute& option, int purchased) {
  return option.ContainPurchaseItem() && (option.purchase_max == unlimited || purchased < option.purchase_max);
}

/// `held`: uses that the player has now.
void Log(const BattleSkillLevelConfigItem& row, const PurchaseAttribute& option, int held, std::string detail,
         const std::string& adLogId) {
  std::string reason = BattleChoice::LogReason();
  // std::exchange hands out the old reason while it stores the new one: a reason "A" with a detail
  // "B" is logged as "SkipAdsReward" with "A_B".
  if (option.IsAdPurchaseItem() && AdConsent::IsGiven()) detail = std::exchange(reason, "SkipAdsReward") + "_" + detail;
  CloudServicesController::LogEventResource({.category = KindOf(row.skill_type).category,
                                             .resource_name = row.index_name,
                                             .resource_result = "Buy",
                                             .resource_delta = option.use_recovery_count,
                                             .resource_hold = held,
                                             .reason = reason,
                                             .reason_detail = detail,
                                             .u_ad_id = adLogId});
}

/// Of each skill, in its options up to now and in the one that holds.
Observable<std::vector<int>> Purchases() {
  // Both numbers are needed: after a switch to the next option the count is 0 again, and only the
  // index shows that something was bought.
  std::vector<Observable<int>> counts;
  for (const auto* row : GetConfig<BattleSkillLevelConfig>().GetConfigs(ContentType::battle_skill_sale)) {
    const auto& skill = Skills().GetSkillAttribute(row->index_name);
    counts.insert(counts.end(), {skill.purchaseIndexRx, skill.purchaseMaxRx});
  }
  return Combine(std::move(counts));
}

const std::string& Gem() { return CurrencyTypeExtension::ToItemIndex(CurrencyType::gem); }
int RefreshPrice() { return GetConfig<GeneralConfig>().battleskill_refresh_gem_count(); }

}  // namespace

const PurchaseAttribute& SkillController::GetPurchaseAttribute(const BattleSkillLevelConfigItem& cfg) {
  return cfg.GetPurchaseAttribute(Skills().GetSkillAttribute(cfg.index_name).purchaseIndexRx.Get());
}
const PurchaseAttribute& SkillController::GetPurchaseAttribute(const std::string& indexSkill) {
  return GetPurchaseAttribute(Row(indexSkill));
}

int64_t SkillController::GetPurchaseCost(const std::string& indexSkill) {
  return Price(GetPurchaseAttribute(indexSkill), Skills().GetSkillAttribute(indexSkill).purchaseMaxRx.Get());
}

Refusal SkillController::WhyNotBuyBattleSkill(const std::string& indexSkill) {
  const PurchaseAttribute& option = GetPurchaseAttribute(indexSkill);
  if (!HasPurchasesLeft(option, Skills().GetSkillAttribute(indexSkill).purchaseMaxRx.Get()))
    return "uitext_banner_battle_skill_out_of_stock";
  if (option.IsAdPurchaseItem()) return {};
  return ItemController::WhyNotPay(option.purchase_item_ref, GetPurchaseCost(indexSkill));
}

Observable<bool> SkillController::GetObservableCanBuyBattleSkill(const std::string& indexSkill, int currentIndex) {
  // The option is picked once, from currentIndex, and the lambda keeps a reference into the table.
  // When the skill moves on to another option, a new observable is needed.
  const PurchaseAttribute& option = Row(indexSkill).GetPurchaseAttribute(currentIndex);
  bool isPriced = option.ContainPurchaseItem() && !option.IsAdPurchaseItem();
  // Adverts need no item: they watch a constant 0, which covers their price of 0.
  return Combine(isPriced ? ItemController::GetAmountRx(option.purchase_item_ref) : Constant<int64_t>(0),
                 Skills().GetSkillAttribute(indexSkill).purchaseMaxRx)
      .Map([&option](int64_t held, int purchased) {
        return HasPurchasesLeft(option, purchased) && held >= Price(option, purchased);
      });
}

bool SkillController::IsSoldOut(const std::string& indexSkill) {
  const auto& skill = Skills().GetSkillAttribute(indexSkill);
  // The index counts from 0: of 3 options the last has 2, and 2 + 1 >= 3. An earlier option at its
  // limit isn't sold out, as another one follows.
  bool isLastOption = skill.purchaseIndexRx.Get() + 1 >= Row(indexSkill).purchaseTotalAvailable();
  return isLastOption && !HasPurchasesLeft(GetPurchaseAttribute(indexSkill), skill.purchaseMaxRx.Get());
}

Observable<bool> SkillController::GetObservableSoldOut(const std::string& indexSkill) {
  const auto& skill = Skills().GetSkillAttribute(indexSkill);
  // The new values are ignored and IsSoldOut reads the model again. The name is captured by copy
  // because the observable may outlive the argument.
  return Combine(skill.purchaseIndexRx, skill.purchaseMaxRx).Map([indexSkill] { return IsSoldOut(indexSkill); });
}

bool SkillController::BuyBattleSkill(const std::string& indexSkill, const std::string& detail,
                                     const std::string& adLogId) {
  if (!CanBuyBattleSkill(indexSkill)) return false;
  const BattleSkillLevelConfigItem& row = Row(indexSkill);
  // Stays bound to the option that was bought, also after the index moves below, so the log gets
  // the terms of this purchase.
  const PurchaseAttribute& option = GetPurchaseAttribute(row);
  auto& skill = Skills().GetSkillAttribute(indexSkill);
  if (!option.IsAdPurchaseItem())
    ItemController::Cost(option.purchase_item_ref, GetPurchaseCost(indexSkill), KindOf(row.skill_type).BuyReason(),
                         BattleChoice::LogReason());
  onBought.Raise(indexSkill, option.use_recovery_count);
  skill.AddUseAmount(option.use_recovery_count);
  skill.AddPurchaseMax(1);
  int next = skill.purchaseIndexRx.Get() + 1;
  // With a purchase_max of 2 the second purchase brings the count to 2 and moves on to the next
  // option with a count of 0. On the last option the count stays at 2, which IsSoldOut relies on.
  // An unlimited option doesn't match, as its limit is -1.
  if (skill.purchaseMaxRx.Get() == option.purchase_max && next < row.purchaseTotalAvailable()) {
    // The count is reset before the index moves: the other way round, observers could see the last
    // option with a used-up count and take it for sold out for a moment.
    skill.SetPurchaseMax(0);
    skill.SetPurchaseIndex(next);
  }
  Skills().Save();
  Log(row, option, skill.useAmount(), detail, adLogId);
  return true;
}

void SkillController::ReceiveBattleSkill(const std::string& indexSkill, int value) {
  // There is no event and no counted purchase: a reward leaves price and stock alone.
  Skills().GetSkillAttribute(indexSkill).AddUseAmount(value);
  Skills().Save();
}

Refusal SkillController::WhyNotRefresh() {
  // Zeros throughout mean that the offers are at their start already, so there would be nothing to
  // pay for.
  if (std::ranges::none_of(Purchases().Get(), [](int count) { return count > 0; })) return "uitext_offer_all_there";
  return ItemController::WhyNotPay(Gem(), RefreshPrice());
}
Observable<bool> SkillController::GetObservableCanBuyRefreshBattleSkill() {
  return Combine(Purchases(), ItemController::GetAmountRx(Gem())).Map([] { return CanBuyRefreshBattleSkill(); });
}
bool SkillController::BuyRefreshBattleSkill() {
  if (!CanBuyRefreshBattleSkill()) return false;
  ItemController::Cost(Gem(), RefreshPrice(), "ResetSkillPurchaseCount");
  RefreshBattleSkill();
  return true;
}

void SkillController::RefreshBattleSkill() {
  // The limit is in minutes. A paid refresh comes through here too, so it also moves this time.
  Skills().timeRefresh =
      TimeController::UtcNow().AddSeconds(60 * GetConfig<GeneralConfig>().battleskill_refresh_time_limit());
  for (auto& skill : Skills().skills) {
    skill.SetPurchaseMax(0);
    skill.SetPurchaseIndex(0);
  }
  Skills().Save();
}

bool SkillController::IsSkillUnitUnlocked(const std::string& index_sk, int val) {
  const auto& skill = GetRow<UnitSkillConfig>(index_sk);
  // A skill with another kind of condition counts as known at any level.
  return skill.condition_type != ConditionType::unit_level || val >= skill.condition_value;
}

std::vector<const BattleSkillLevelConfigItem*> SkillController::SkillsOf(const std::string& item_ref) {
  std::vector<const BattleSkillLevelConfigItem*> rows;
  for (const std::string& skill_ref : GetRow<ItemSkillGroupConfig>(item_ref).GetAllTowerSkill())
    if (skill_ref != NONE_STR) rows.push_back(&GetRow<BattleSkillLevelConfig>(skill_ref));
  return rows;
}

std::string SkillController::TooltipText(const BattleSkillLevelConfigItem& row) {
  const std::string share = StringHelper::FormatRoundPreciseValue(row.stat_init, "0.00", 2, false);
  return LocalizationController::instance->GetLocalizationText(row.tooltip_text, {Counting::Percent(share)});
}

Refusal SkillController::WhyLocked(const BattleSkillLevelConfigItem& row) {
  if (row.condition_type != ConditionType::mode_story_clear) return {};
  const StagePoint stage = row.FormatConditionValueAsStage();
  // The player has to be past the stage: being at it keeps the skill locked.
  if (StageUtils::GetLocation(stage) < StageController::GetLocationValue(PartType::mode_story)) return {};
  return {"uitext_common_not_unlock_yet_must_open", {stage.part, stage.chapter, stage.stage}};
}
