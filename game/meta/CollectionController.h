#pragma once

/// The collection book.
namespace CollectionController {

/// Every monster of the story's stages below `location` counts as met; 0 is where the player stands. Unless
/// `forceCheck`, nothing happens when he has met any. The next RewardController::Save saves it.
void UpdateDataForMonsterFoundCollection(int location, bool forceCheck);

}  // namespace CollectionController
