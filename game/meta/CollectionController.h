#pragma once
#include <vector>

#include "game/data/Enums.h"
#include "game/data/Rewards.h"

/// The collection book: everything that the player has found gives him something, once. Cards, treasures and monsters
/// go by the number of their item, stages by their location.
///
/// The state of an entry is `all` while it isn't found, `can_receive` when its reward waits, and `in_possession` (of a
/// stage `complete`) when it was taken.
///
/// Claims answer false when there is nothing to claim. With `isClaimAll` they only take note: whoever claims many
/// grants the sum and saves.
namespace CollectionController {

FilterButtonCollectionType GetStateStageButton(int location);
/// `index_num`: of the row of a part of the story.
bool CanClaimAnyPartStageCollection(int index_num);
bool ClaimStageCollection(int location, bool isClaimAll);

FilterButtonCollectionType GetStateUnitCardButton(int unit_index);
bool ClaimUnitCardCollection(int unit_index, bool isClaimAll);

FilterButtonCollectionType GetStateTreasureButton(int item_index_numb);
bool ClaimTreasure(int item_index_numb, bool isClaimAll);

FilterButtonCollectionType GetStateCurrencyButton(CurrencyType type);
bool ClaimCurrencyCollection(CurrencyType type, bool isClaimAll);

FilterButtonCollectionType GetStateMonsterButton(int item_index_numb);
bool ClaimMonsterCollection(int item_index_numb, bool isClaimAll);

/// The sum of many such claims. Without `reason` the statistics know of it already.
void GiveAll(const Rewards& rewards, const char* reason);

struct Monster {
  int item, location;  // the stage that sends it first
};
/// Of the book, in the order in which they come: each once a chapter, though a boss that drops in early has an item of
/// its own for that.
std::vector<Monster> GetMonsters();

/// Those of the stages below `location` count as met; 0 is where the player stands. Unless
/// `forceCheck`, nothing happens when he has met any. The next RewardController::Save saves it.
void UpdateDataForMonsterFoundCollection(int location, bool forceCheck);

}  // namespace CollectionController
