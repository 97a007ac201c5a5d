#pragma once
#include <string>
#include <utility>

#include "game/data/Enums.h"

/// Boxes out of which the player picks, one item after the other. Items go by their place in the box.
namespace RandomBoxController {

/// Where a box stands.
struct Place {
  RandomBoxLocationType locationType = {};
  PartType type = {};
  int location = 0;
  std::string boxName;
};

bool CanOpenStageBox(const Place& box);
bool CanOpenStageBox(const Place& box, int rewardItemIndex);
bool IsRewardClaimed(const Place& box, int rewardIndex);
int GetBoxOpened(const Place& box);
/// From 0 to 1, among those that are left.
double GetProbabilityRemainingItem(const Place& box, int rewardIndex);
bool IsStageBonusRewardBoxOpenedAll(PartType type, int location);

/// To open the next one without waiting: an item and how many. "none" when that can't be paid for.
std::pair<std::string, int> GetCostStageBox(const Place& box);
bool CanBuyTimeStageBox(const Place& box);
bool BuyTimeStageBox(const Place& box);

}  // namespace RandomBoxController
