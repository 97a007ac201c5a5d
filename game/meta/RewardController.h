#pragma once
#include "engine/core/Event.h"
#include "game/data/Rewards.h"

class BasePlayerModel;

/// The one way in which the player gets something. Give all there is to give, then save once:
///
///   ItemController::Cost("item_resource_gold", 300, "Shop");
///   RewardController::Reward("item_resource_gem", 50);
///   GetPlayerModel<ShopModel>().Save();  // with purse and all else that is unsaved
///
/// Whoever wants the cloud to know starts an upload after that, and tells the statistics himself.
namespace RewardController {

/// Nothing happens for "none". Whole amounts are cut; only food, which the castle gets in battle, has a fraction.
/// Throws before anything has changed when the tables have no such item.
void Reward(const std::string& item_index, double val);
/// A map from items to amounts.
template <class Amounts>
void Reward(const Amounts& dict) {
  for (const auto& [item, amount] : dict) Reward(item, static_cast<double>(amount));
}

/// Adds what he will get for it. A card is for a unit that he doesn't have yet; every further one is worth its pieces,
/// as in a call.
void AddWorth(Rewards& rewards, const std::string& item, int64_t amount);

/// Food goes to the castle that is in a battle.
inline Event<double> onFood;

/// Somebody else saves it.
void AddModelUsed(BasePlayerModel& basePlayer);
/// All that is unsaved: for a deed that has changed no model of its own.
void Save();

}  // namespace RewardController
