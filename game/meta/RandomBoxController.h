#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "game/data/RandomBoxConfig.h"

/// Boxes out of which the player picks, one item after the other. Items go by their place in the box.
namespace RandomBoxController {

/// A box and where it stands.
struct Box {
  RandomBoxLocationType locationType = {};
  PartType type = {};
  int location = 0;
  std::string boxName;
};

/// Another item may be taken. Of the boxes of stages only those that have a limit are open at all.
bool CanOpenStageBox(const Box& box);
bool IsRewardClaimed(const Box& box, int rewardIndex);
inline bool CanOpenStageBox(const Box& box, int rewardItemIndex) {
  return CanOpenStageBox(box) && !IsRewardClaimed(box, rewardItemIndex);
}
int GetBoxOpened(const Box& box);
/// From 0 to 1, among those that are left.
double GetProbabilityRemainingItem(const Box& box, int rewardIndex);

using Item = RandomBoxConfig::RewardRandomBox;
/// One of those that are left, by their weight; nothing when no other may be taken.
std::optional<Item> Draw(const Box& box);
/// What lies in the chests of a box that is given as a whole: an item in each, by their weight.
std::vector<Item> Fill(const std::string& boxName);
/// Grants an item, remembers that it was taken and saves. The box of the infinite mode begins anew after its last one.
/// False when it can't be taken. `u_ad_id`: of the advert that it was offered for.
bool Open(const Box& box, const Item& item, const std::string& u_ad_id);

}  // namespace RandomBoxController
