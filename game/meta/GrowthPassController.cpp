/*
 * Works out which slots of a pass the player has reached and hands out their rewards. A slot's
 * requirement from the config is held against the player's progress, and the second reward also
 * needs the pass's ticket or a slot with an advert. IsCanClaim joins this with the marks in
 * GrowthPassModel, and the observables, Claim and ClaimAll go through it, so the rule lives in one
 * place. A claim changes the holdings and the marks first; then both are saved together and the
 * upload starts.
 */
#include "game/meta/GrowthPassController.h"

#include <algorithm>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/ShopController.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/GrowthPassModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/RaiseFlag.h"
#include "game/state/SummonModel.h"
#include "game/state/TimeModel.h"

namespace {

using Slot = GrowthPassConfigItem::Attribute;

GrowthPassModel& Passes() { return GetPlayerModel<GrowthPassModel>(); }

const GrowthPassConfigItem& Row(const std::string& indexPass) { return GetRow<GrowthPassConfig>(indexPass); }
// Throws for a slot that the pass doesn't have, so callers use the result without a check.
const Slot& SlotOf(const std::string& indexPass, int slot) {
  if (const Slot* found = Row(indexPass).GetAttribute(slot)) return *found;
  throw Error("the pass \"{}\" has no slot {}", indexPass, slot);
}

/// How far the player is with what the slot asks for, and how far he must be.
struct Requirement {
  Observable<int> value;
  int needed;
};
Requirement RequirementOf(const Slot& slot) {
  switch (slot.requirement_type) {
    case GrowthPassRequirementType::clear_storymode: {
      const int stage = slot.GetFormatStage().Location();  // the last one is won when it has stars: no next one opens
      // The number of stars is dropped from the value but has to be watched: winning the last
      // stage changes the stars and not the location, and GetObservableCanClaim would otherwise
      // not hear of it.
      return {Combine(StageController::GetLocation(PartType::mode_story),
                      StageController::GetStageAchievementObject(PartType::mode_story, stage)->Count())
                  .Map([](int location, int) { return location; }),
              stage};
    }
    case GrowthPassRequirementType::user_attendance:
      return {GetPlayerModel<TimeModel>().dayLoggedInRx, slot.requirement_unlock_value_integer()};
    default: {
      auto [table, level] = slot.requirement_unlock_value_summon();
      const auto* levels = GetConfig<SummonLevelConfig>().GetConfig(table);
      if (!levels) throw Error("SummonLevelConfig has no table {}, which a pass asks for", table);
      // The summons are turned into a level before the comparison: if the table puts 60 summons at
      // level 3, a slot that asks for 4 isn't reached. The lambda keeps a pointer into the config,
      // which must outlive the observable.
      return {GetPlayerModel<SummonModel>().countRx.Map(
                  [levels](int summons) { return int{levels->GetAttributeLevelByCount(summons).level}; }),
              level};
    }
  }
}

bool IsReached(const Slot& slot) {
  // The location is the stage that is next to play, so comparing numbers would be too generous: at
  // location 12 a slot for stage 12 has progress 1, yet it can't be claimed until that stage is
  // cleared.
  if (slot.requirement_type == GrowthPassRequirementType::clear_storymode)
    return StageController::IsStageClear(PartType::mode_story, slot.GetFormatStage().Location());
  Requirement requirement = RequirementOf(slot);
  return requirement.value.Get() >= requirement.needed;
}

/// Without the goods.
std::pair<std::string, int64_t> MarkClaimed(const std::string& indexPass, int slot, PassReward which, bool tell) {
  auto [item, amount] = GrowthPassController::GetAmountReward(indexPass, slot, which);
  Passes().Claim(indexPass, slot, which, tell);
  // Hands the model to RewardController, whose Save comes later in SaveAndUpload. The event below
  // is logged per slot and reward, also when ClaimAll adds up the goods.
  RewardController::AddModelUsed(Passes());
  GroupGrowthPassType group = Row(indexPass).GroupType();
  CloudServicesController::LogEventMoneyItem({.item = item,
                                              .amount = amount,
                                              .reason = group == GroupGrowthPassType::attendance    ? "AttendancePass"
                                                        : group == GroupGrowthPassType::stage_clear ? "StagePass"
                                                                                                    : "SummonPass",
                                              .reason_detail = which == PassReward::free ? "Free" : "Battle"});
  return {item, amount};
}

void SaveAndUpload() {
  RewardController::Save();
  PlayerModelManager::instance->UploadPlayerData().Detach();
}

}  // namespace

bool GrowthPassController::IsPassUnlocked(const std::string& indexPass) {
  // A pass without a ticket is never unlocked: its free rewards and those for an advert remain.
  const std::string& ticket = Row(indexPass).pass_open;
  return ticket != NONE_STR && ItemController::GetAmount(ticket) > 0;
}

Observable<bool> GrowthPassController::GetObservableUnlockPass(const std::string& indexPass) {
  const std::string& ticket = Row(indexPass).pass_open;
  if (ticket == NONE_STR) return Constant(false);
  return ItemController::GetAmountRx(ticket).Map([](int64_t held) { return held > 0; });
}

const ShopConfigItem* GrowthPassController::GetOffer(const std::string& indexPass) {
  const ShopConfigItem* offer = GetConfig<ShopConfig>().GetConfigWithItemRef(Row(indexPass).pass_open);
  return offer && ShopController::IsForSale(*offer) ? offer : nullptr;
}

Observable<bool> GrowthPassController::GetObservableHasPaidReward(const std::string& indexPass, int slot) {
  // Looked up once, at the call. Afterwards the observable follows the ticket alone, so a change
  // in what the shop sells shows after asking anew.
  const bool isOffered = SlotOf(indexPass, slot).IsWatchAd() || GetOffer(indexPass);
  return GetObservableUnlockPass(indexPass).Map([isOffered](bool isOpen) { return isOpen || isOffered; });
}

bool GrowthPassController::IsUnlocked(const std::string& indexPass, int slot, PassReward which) {
  const Slot& row = SlotOf(indexPass, slot);
  return IsReached(row) && (which == PassReward::free || row.IsWatchAd() || IsPassUnlocked(indexPass));
}

bool GrowthPassController::IsCanClaim(const std::string& indexPass, int slot, PassReward which) {
  return !Passes().IsClaimed(indexPass, slot, which) && IsUnlocked(indexPass, slot, which);
}

Observable<bool> GrowthPassController::GetObservableCanClaim(const std::string& indexPass, int slot, PassReward which) {
  // The three sources merely tell that something changed; their values are ignored and IsCanClaim
  // is asked again. The lambda copies the pass's name because it runs after this call has
  // returned.
  return Combine(RequirementOf(SlotOf(indexPass, slot)).value, GetObservableUnlockPass(indexPass),
                 Passes().GetSlotPass(indexPass, slot).IsClaimedRx(which))
      .Map([=] { return IsCanClaim(indexPass, slot, which); });
}

bool GrowthPassController::IsCanClaimAll(const std::string& indexPass) {
  return std::ranges::any_of(Row(indexPass).lAttributesOutput(), [&](const Slot* slot) {
    return std::ranges::any_of(PASS_REWARDS,
                               [&](PassReward which) { return IsCanClaim(indexPass, slot->slot, which); });
  });
}

Observable<double> GrowthPassController::GetProgress(const std::string& indexPass, int slot) {
  Requirement requirement = RequirementOf(SlotOf(indexPass, slot));
  return requirement.value.Map([needed = requirement.needed](int value) { return value >= needed ? 1.0 : 0.0; });
}

std::pair<std::string, int64_t> GrowthPassController::GetAmountReward(const std::string& indexPass, int slot,
                                                                      PassReward which) {
  return SlotOf(indexPass, slot).Reward(which);
}

std::pair<std::string, int64_t> GrowthPassController::Claim(const std::string& indexPass, int slot, PassReward which) {
  // Asked again here, so a second call for the same reward finds the mark and gives nothing.
  if (!IsCanClaim(indexPass, slot, which)) return {NONE_STR, 0};
  const auto reward = GetAmountReward(indexPass, slot, which);
  RewardController::Reward(reward.first, static_cast<double>(reward.second));
  MarkClaimed(indexPass, slot, which, true);  // tells the statistics what he holds now
  SaveAndUpload();
  return reward;
}

Rewards GrowthPassController::ClaimAll(const std::string& index_pass) {
  Rewards rewards;
  for (const Slot* slot : Row(index_pass).lAttributesOutput())
    for (PassReward which : PASS_REWARDS)
      if (IsCanClaim(index_pass, slot->slot, which)) {
        // Marked without telling, as the goods aren't there yet. Two slots with 100 and 150 of one
        // item become a single entry of 250.
        auto [item, amount] = MarkClaimed(index_pass, slot->slot, which, false);
        rewards[item] += amount;
      }
  RewardController::Reward(rewards);
  // Makes up for the marks set silently above: one notice for the lot, once the goods are held.
  RaiseFlag(Passes().notifyRx);
  SaveAndUpload();
  return rewards;
}
