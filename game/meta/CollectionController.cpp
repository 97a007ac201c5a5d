#include "game/meta/CollectionController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/CollectionModel.h"
#include "game/state/PlayerModelManager.h"

void CollectionController::UpdateDataForMonsterFoundCollection(int location, bool forceCheck) {
  auto& model = GetPlayerModel<CollectionModel>();
  if (!model.monsterFound.empty() && !forceCheck) return;
  if (location == 0) location = StageController::GetLocationValue(PartType::mode_story);
  const size_t before = model.monsterFound.size();
  for (int stage : StageController::GetStages(PartType::mode_story, 1)) {
    if (stage >= location) break;
    const auto& group =
        GetRow<StageMonGroupConfig>(StageController::GetStage(PartType::mode_story, stage)->wave_mon_group_ref);
    for (const auto& detail : group.groupDetails)
      for (const auto* monster : detail.GetGroupMonsters())
        model.AddMonsterFound(GetRow<ItemConfig>(monster->mon_item_ref).index_num);
  }
  if (model.monsterFound.size() == before) return;
  model.notifyMonsterRx.Change([](bool& raised) { raised = true; });
  RewardController::AddModelUsed(model);
}
