#pragma once
#include <string>
#include <utility>

#include "engine/core/Observable.h"
#include "game/data/Rewards.h"

struct ShopConfigItem;
enum class PassReward;

/// Passes: slots that open as the player comes further, with a free and a paid reward each. Passes go by the name of
/// their row.
namespace GrowthPassController {

/// He holds its ticket.
bool IsPassUnlocked(const std::string& indexPass);
Observable<bool> GetObservableUnlockPass(const std::string& indexPass);
/// The shop's entry with the ticket; null when it can't be bought.
const ShopConfigItem* GetOffer(const std::string& indexPass);
/// Whether the second reward can be had at all: for an advert, with the pass, or after buying it.
Observable<bool> GetObservableHasPaidReward(const std::string& indexPass, int slot);

bool IsUnlocked(const std::string& indexPass, int slot, PassReward which);
bool IsCanClaim(const std::string& indexPass, int slot, PassReward which);
Observable<bool> GetObservableCanClaim(const std::string& indexPass, int slot, PassReward which);
/// Any of its rewards.
bool IsCanClaimAll(const std::string& indexPass);
/// 0 until the requirement is reached, then 1. The stage that is next to play counts as reached here.
Observable<double> GetProgress(const std::string& indexPass, int slot);

std::pair<std::string, int64_t> GetAmountReward(const std::string& indexPass, int slot, PassReward which);
/// Saves. "none" and 0 when it can't be claimed.
std::pair<std::string, int64_t> Claim(const std::string& indexPass, int slot, PassReward which);
Rewards ClaimAll(const std::string& index_pass);

}  // namespace GrowthPassController
