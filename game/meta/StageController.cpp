#include "game/meta/StageController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/meta/StageUtils.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModelManager.h"

namespace {

/// The mode's saved location and the model that holds it.
struct Progress {
  Rx<int>* location = nullptr;
  BasePlayerModel* model = nullptr;
};

Progress ProgressOf(PartType type) {
  auto of = [](auto& model, auto field) { return Progress{&(model.*field), &model}; };
  switch (type) {
    case PartType::mode_story:
      return of(GetPlayerModel<GameModeStoryModel>(), &GameModeStoryModel::storyModeLocationRx);
    case PartType::mode_infinite:
      return of(GetPlayerModel<GameModeInfinityModel>(), &GameModeInfinityModel::infiniteModeHighestClearRx);
    case PartType::event_normal:
      return of(GetPlayerModel<GameModeNormalEventModel>(), &GameModeNormalEventModel::eventNormalLocationRx);
    case PartType::event_frozen:
      return of(GetPlayerModel<GameModeFrozenEventModel>(), &GameModeFrozenEventModel::eventFrozenLocationRx);
    case PartType::mode_endless:
      return of(GetPlayerModel<GameModeEndlessModel>(), &GameModeEndlessModel::endlessModeLocationRx);
    default:
      return {};
  }
}

/// Hands over the location of each stage of a part in turn, until `f` says that it has enough.
template <class F>
bool WalkStages(const StagePartConfigItem& part, F f) {
  for (const auto& chapterEntry : part.attributes) {
    const auto* chapter = GetConfig<StageChapterConfig>().GetConfig(chapterEntry.chapter_ref);
    if (!chapter) continue;
    for (const auto& stageEntry : chapter->attributes) {
      const auto* stage = GetConfig<StageConfig>().GetConfig(stageEntry.stage_ref);
      if (stage && f(StageUtils::GetLocation(part.Part(), chapter->Chapter(), stage->Stage()))) return true;
    }
  }
  return false;
}

const StagePartConfig& Parts() { return GetConfig<StagePartConfig>(); }

}  // namespace

Observable<int> StageController::GetLocation(PartType type) {
  if (const Rx<int>* location = ProgressOf(type).location) return *location;
  return Constant(0);
}

void StageController::SetLocation(PartType type, int location) {
  if (Rx<int>* current = ProgressOf(type).location) *current = location;
}

void StageController::SaveGameModeModel(PartType type) {
  if (BasePlayerModel* model = ProgressOf(type).model) model->Save();
}

int StageController::GetFirstLocation(PartType partType) {
  std::optional<int> first;
  const auto* part = Parts().GetConfigByPart(partType, Parts().GetMinPart(partType));
  if (part) WalkStages(*part, [&](int location) { return first = location, true; });
  if (!first) throw Error("the tables have no stage of {}", EnumName(partType));
  return *first;
}

std::optional<int> StageController::TryGetNextStage(PartType part_type, int location) {
  std::optional<int> next;
  bool found = false;
  for (const auto* part : Parts().GetConfigs(part_type)) {
    bool done = WalkStages(*part, [&](int stage) {
      if (found) next = stage;
      found = found || stage == location;
      return next.has_value();
    });
    if (done) break;
  }
  return next;
}

bool StageController::IsStageStarClearedEvent(PartType partType, int location) {
  auto* model = dynamic_cast<GameModeModel*>(ProgressOf(partType).model);
  return model && model->GetModeData(location).Star() == StageChapterConfigItem::STAGE_ACHIEVEMENT_TOTAL;
}

void StageController::DoExpandStageEvent(PartType type) {
  if (type != PartType::event_normal && type != PartType::event_frozen) return;
  int current = GetLocationValue(type);
  if (!IsStageStarClearedEvent(type, current)) return;
  if (auto next = TryGetNextStage(type, current)) {
    SetLocation(type, *next);
    SaveGameModeModel(type);
  }
}
