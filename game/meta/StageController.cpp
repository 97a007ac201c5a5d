/*
 * Answers where a player stands in a mode and what lies around a stage. A mode's progress is one
 * saved number, its location, made from part, chapter and stage; clear and unlocked follow from
 * comparing locations as numbers. In the tables a part lists chapters and a chapter lists stages.
 * The lookups walk down that tree, and GetStages flattens it into a list from which neighbours,
 * ends and counts are taken. Lookups for something that doesn't exist mostly give null or nothing,
 * while a broken reference between tables throws.
 */
#include "game/meta/StageController.h"

#include <limits>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"

namespace {

using StageController::ChapterEntry;
using StageController::StageEntry;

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
    // Modes without saved progress: reading their location gives 0, and setting or saving it does
    // nothing.
    default:
      return {};
  }
}

const StagePartConfig& Parts() { return GetConfig<StagePartConfig>(); }

const StageChapterConfigItem& Chapter(const ChapterEntry& entry) {
  // The name comes from the tables themselves, so a missing row is an error in the data and not an
  // answer for the caller.
  if (const auto* chapter = GetConfig<StageChapterConfig>().GetConfig(entry.chapter_ref)) return *chapter;
  throw Error("StageChapterConfig has no \"{}\", which a part lists", entry.chapter_ref);
}

const StageConfigItem& Stage(const StageEntry& entry) {
  if (const auto* stage = GetConfig<StageConfig>().GetConfig(entry.stage_ref)) return *stage;
  throw Error("StageConfig has no \"{}\", which a chapter lists", entry.stage_ref);
}

const StagePartConfigItem& Part(PartType type, int part) {
  if (const auto* row = Parts().GetConfigByPart(type, part)) return *row;
  throw Error("StagePartConfig has no part {} of {}", part, EnumName(type));
}

void AddStages(std::vector<int>& stages, const StagePartConfigItem& part, const StageChapterConfigItem& chapter) {
  // Kept in table order, not sorted. Neighbour and Ends take next, previous, first and last from
  // this order.
  for (const StageEntry& entry : chapter.attributes)
    stages.push_back(StageUtils::GetLocation(part.Part(), chapter.Chapter(), Stage(entry).Stage()));
}
void AddStages(std::vector<int>& stages, const StagePartConfigItem& part) {
  for (const ChapterEntry& entry : part.attributes) AddStages(stages, part, Chapter(entry));
}

// Finds the location and looks step places away. In a list of 3, step 1 from the last gives place
// 3, which is past the end; step -1 from the first gives -1, which the cast makes huge. One
// comparison with size() catches both. A location that isn't in the list has no neighbours.
std::optional<int> Neighbour(const std::vector<int>& stages, int location, int step) {
  auto found = std::find(stages.begin(), stages.end(), location);
  if (found == stages.end()) return std::nullopt;
  size_t place = static_cast<size_t>(found - stages.begin() + step);  // before the first one it becomes huge
  if (place >= stages.size()) return std::nullopt;
  return stages[place];
}

struct Range {
  // The ends start inverted, so the first Add sets both of them.
  int least = std::numeric_limits<int>::max(), most = std::numeric_limits<int>::lowest();
  void Add(int number) { least = std::min(least, number), most = std::max(most, number); }
};
Range StageNumbers(const std::vector<StageEntry>& entries) {
  Range range;
  for (const StageEntry& entry : entries) range.Add(Stage(entry).Stage());
  return range;
}
Range StageNumbers(const StagePartConfigItem& part) {
  Range range;
  for (const ChapterEntry& chapter : part.attributes)
    for (const StageEntry& entry : Chapter(chapter).attributes) range.Add(Stage(entry).Stage());
  return range;
}
Range ChapterNumbers(const StagePartConfigItem& part) {
  Range range;
  for (const ChapterEntry& entry : part.attributes) range.Add(Chapter(entry).Chapter());
  return range;
}

/// The first location of the chapter beside it, which may stand in the next part.
std::optional<int> NeighbourChapter(PartType type, int part, int chapter, int step) {
  // Goes by number, not by place in the list: a gap in a part's chapter numbers is taken for the
  // end of the part.
  if (const auto* row = StageController::GetChapter(type, part, chapter + step))
    return StageUtils::GetLocation(part, row->Chapter(), StageNumbers(row->attributes).least);
  const auto* next = Parts().GetConfigByPart(type, part + step);
  if (!next) return std::nullopt;
  // Forward enters the next part at its lowest chapter, backward the previous one at its highest:
  // back from chapter 1 of part 2, with chapters 1 to 5 in part 1, leads to chapter 5.
  const int nearest = step > 0 ? StageController::GetMinChapter(*next) : StageController::GetMaxChapter(*next);
  return StageUtils::GetLocation(next->Part(), nearest, StageNumbers(*next).least);
}

std::pair<int, int> Ends(const std::vector<int>& stages, PartType type, int part) {
  // front and back need at least one stage, so the first and last locations throw where GetStages
  // just returns an empty list.
  if (stages.empty()) throw Error("the tables have no stage in part {} of {}", part, EnumName(type));
  return {stages.front(), stages.back()};
}

int CountClear(PartType type, const std::vector<int>& stages) {
  return static_cast<int>(std::count_if(stages.begin(), stages.end(),
                                        [&](int stage) { return StageController::IsStageClear(type, stage); }));
}

}  // namespace

Observable<int> StageController::GetLocation(PartType type) {
  if (const Rx<int>* location = ProgressOf(type).location) return *location;
  return Constant(0);
}

void StageController::SetLocation(PartType type, int location) {
  // Doesn't save: SaveGameModeModel has to follow for that.
  if (Rx<int>* current = ProgressOf(type).location) *current = location;
}

void StageController::SaveGameModeModel(PartType specificPartType) {
  if (BasePlayerModel* model = ProgressOf(specificPartType).model) model->Save();
}

GameModeModel* StageController::GetGameModeModel(PartType part_type) {
  // dynamic_cast passes null through and also gives null for a model that isn't a GameModeModel,
  // so callers have to test the result.
  return dynamic_cast<GameModeModel*>(ProgressOf(part_type).model);
}

// Stages before the saved location are clear, later ones aren't. The saved one itself isn't yet,
// except at the very end of the mode: no later location exists there, so a star decides. With the
// saved location on the 4th of 10 stages, the 3rd is clear and the 4th isn't; on the 10th, the
// 10th is clear once it has a star.
bool StageController::IsStageClear(PartType partType, int targetLocation) {
  int current = GetLocationValue(partType);
  if (current != targetLocation) return current > targetLocation;
  return targetLocation == GetMaxLocation(partType) && GetTotalStarCollectedInStage(partType, targetLocation) > 0;
}

bool StageController::IsChapterClear(PartType partType, int location) {
  const auto* chapter = GetChapter(partType, location);
  if (!chapter) return false;
  // The last stage is the one with the highest number, whatever the order of the list. The saved
  // location has to be past it; being at it isn't enough.
  int last = GetMaxStage(chapter->attributes);
  return StageUtils::GetLocation(StageUtils::GetPart(location), chapter->Chapter(), last) < GetLocationValue(partType);
}

bool StageController::IsUnlocked(PartType partType, int part) {
  return StageUtils::GetPart(GetLocationValue(partType)) >= part;
}
bool StageController::IsUnlocked(PartType partType, int part, int chapter, int stage) {
  return IsUnlockedLocation(partType, StageUtils::GetLocation(part, chapter, stage));
}
bool StageController::IsUnlockedLocation(PartType partType, int location) {
  // The stage that the player stands at is unlocked, though IsStageClear usually doesn't count it
  // as clear yet.
  return GetLocationValue(partType) >= location;
}

int StageController::GetCountStageCleared(PartType partType, int part) {
  return CountClear(partType, GetStages(partType, part));
}
int StageController::GetCountStageCleared(PartType partType, int part, int chapter) {
  return CountClear(partType, GetStages(partType, part, chapter));
}

// Matches the number in the chapter's row, not the place in the list. The pointer leads into the
// table; null means that the part or the chapter doesn't exist.
const ChapterEntry* StageController::GetPartAttribute(PartType part_type, int part, int chapter) {
  const auto* row = Parts().GetConfigByPart(part_type, part);
  if (!row) return nullptr;
  return FirstWhere(row->attributes, [&](const ChapterEntry& entry) { return Chapter(entry).Chapter() == chapter; });
}
const ChapterEntry* StageController::GetPartAttribute(PartType part_type, int location) {
  return GetPartAttribute(part_type, StageUtils::GetPart(location), StageUtils::GetChapter(location));
}

const StageChapterConfigItem* StageController::GetChapter(PartType part_type, int part, int chapter) {
  const ChapterEntry* entry = GetPartAttribute(part_type, part, chapter);
  return entry ? &Chapter(*entry) : nullptr;
}
const StageChapterConfigItem* StageController::GetChapter(PartType part_type, int location) {
  return GetChapter(part_type, StageUtils::GetPart(location), StageUtils::GetChapter(location));
}

const StageEntry* StageController::GetChapterAttribute(PartType part_type, int part, int chapter, int stage) {
  const auto* row = GetChapter(part_type, part, chapter);
  if (!row) return nullptr;
  return FirstWhere(row->attributes, [&](const StageEntry& entry) { return Stage(entry).Stage() == stage; });
}
const StageEntry* StageController::GetChapterAttribute(PartType part_type, int location) {
  StagePoint at = StageUtils::GetLocation(location);
  return GetChapterAttribute(part_type, at.part, at.chapter, at.stage);
}

const StageConfigItem* StageController::GetStage(PartType part_type, int location) {
  const StageEntry* entry = GetChapterAttribute(part_type, location);
  return entry ? &Stage(*entry) : nullptr;
}

const StageEntry* StageController::GetLastStage(PartType partType, int part, int chapter) {
  const auto* row = GetChapter(partType, part, chapter);
  // Last in table order, while GetMaxStage goes by the highest number. An empty chapter gives
  // null.
  return row && !row->attributes.empty() ? &row->attributes.back() : nullptr;
}
const StageEntry* StageController::GetLastStage(PartType partType, int location) {
  return GetLastStage(partType, StageUtils::GetPart(location), StageUtils::GetChapter(location));
}

bool StageController::IsLastStageInChapter(PartType partType, int location) {
  const StageEntry* last = GetLastStage(partType, location);
  return last && Stage(*last).Stage() == StageUtils::GetStage(location);
}

std::pair<StagePoint, PartType> StageController::GetLocation(const StageConfigItem& stageCfgItem) {
  // Walks the tree upwards, from the stage to the chapter that lists it and on to its part. If
  // either step fails, part is null, so one check covers both.
  const auto* chapter = GetConfig<StageChapterConfig>().GetConfigByStageRef(stageCfgItem.index_name).first;
  const auto* part = chapter ? Parts().GetConfigByChapterRef(chapter->index_name) : nullptr;
  if (!part) throw Error("no chapter of a part lists the stage \"{}\"", stageCfgItem.index_name);
  return {{part->Part(), chapter->Chapter(), stageCfgItem.Stage()}, part->part_type};
}
int StageController::GetLocation(int index_stage) {
  return GetLocation(GetRow<StageConfig>(index_stage)).first.Location();
}

// Built anew on each call, so a caller that loops should keep the result. Stages of different
// parts and chapters follow each other without a break.
std::vector<int> StageController::GetStages(PartType partType) {
  std::vector<int> stages;
  for (const auto* part : Parts().GetConfigs(partType)) AddStages(stages, *part);
  return stages;
}
std::vector<int> StageController::GetStages(PartType partType, int part) {
  std::vector<int> stages;
  if (const auto* row = Parts().GetConfigByPart(partType, part)) AddStages(stages, *row);
  return stages;
}
std::vector<int> StageController::GetStages(PartType partType, int part, int chapter) {
  std::vector<int> stages;
  // GetChapter has found the part already, so Part doesn't throw here.
  if (const auto* row = GetChapter(partType, part, chapter)) AddStages(stages, Part(partType, part), *row);
  return stages;
}

std::optional<int> StageController::TryGetNextStage(PartType part_type, int location) {
  // Searches the whole mode, so the last stage of a chapter leads on to the next chapter or part;
  // the variants for a chapter stop there.
  return Neighbour(GetStages(part_type), location, 1);
}
int StageController::GetClearedLocation(PartType part_type, int location) {
  // Gives the stage before this one. The first stage, or a location that isn't in the tables,
  // gives itself back.
  return Neighbour(GetStages(part_type), location, -1).value_or(location);
}
std::optional<int> StageController::TryGetNextStageInChapter(PartType part_type, int location) {
  auto [part, chapter] = StageUtils::GetLocationPartChapter(location);
  return Neighbour(GetStages(part_type, part, chapter), location, 1);
}
std::optional<int> StageController::TryGetPreviousStageInChapter(PartType part_type, int location) {
  auto [part, chapter] = StageUtils::GetLocationPartChapter(location);
  return Neighbour(GetStages(part_type, part, chapter), location, -1);
}
std::optional<int> StageController::TryGetNextChapter(PartType partType, int currPart, int currChapter) {
  return NeighbourChapter(partType, currPart, currChapter, 1);
}
std::optional<int> StageController::TryGetPreviousChapter(PartType partType, int currPart, int currChapter) {
  return NeighbourChapter(partType, currPart, currChapter, -1);
}

int StageController::GetFirstLocation(PartType partType) {
  return GetFirstLocation(partType, Parts().GetMinPart(partType));
}
int StageController::GetFirstLocation(PartType partType, int part) {
  return Ends(GetStages(partType, part), partType, part).first;
}
int StageController::GetFirstLocation(PartType partType, int part, int chapter) {
  return Ends(GetStages(partType, part, chapter), partType, part).first;
}
int StageController::GetMaxLocation(PartType partType) {
  return GetMaxLocation(partType, Parts().GetMaxPart(partType));
}
int StageController::GetMaxLocation(PartType partType, int part) {
  return Ends(GetStages(partType, part), partType, part).second;
}

int StageController::MinChapter(const StagePartConfigItem& partCfg) {
  // Goes by place in the list, unlike GetMinChapter, which takes the smallest number. An empty
  // part makes at() throw; in MaxChapter it does so because size() - 1 wraps round to a huge
  // index.
  return Chapter(partCfg.attributes.at(0)).Chapter();
}
int StageController::MaxChapter(const StagePartConfigItem& partCfg) {
  return Chapter(partCfg.attributes.at(partCfg.attributes.size() - 1)).Chapter();
}
int StageController::MinChapter(PartType partType, int part) { return MinChapter(Part(partType, part)); }

// For an empty list the starting values of Range come out: the largest int as the minimum, the
// lowest as the maximum.
int StageController::GetMinStage(const std::vector<StageEntry>& attributes) { return StageNumbers(attributes).least; }
int StageController::GetMaxStage(const std::vector<StageEntry>& attributes) { return StageNumbers(attributes).most; }
int StageController::GetMinStage(const StagePartConfigItem& partCfg) { return StageNumbers(partCfg).least; }
int StageController::GetMaxStage(const StagePartConfigItem& partCfg) { return StageNumbers(partCfg).most; }
int StageController::GetMinChapter(const StagePartConfigItem& partCfg) { return ChapterNumbers(partCfg).least; }
int StageController::GetMaxChapter(const StagePartConfigItem& partCfg) { return ChapterNumbers(partCfg).most; }

int StageController::GetTotalStage(PartType partType, int part, int chapter) {
  return static_cast<int>(GetStages(partType, part, chapter).size());
}
int StageController::GetTotalStage(PartType partType, int part) {
  return static_cast<int>(GetStages(partType, part).size());
}
int StageController::GetTotalStageCleared(PartType partType, int location) {
  const std::vector<int> stages = GetStages(partType);
  // Compares with the given location alone, without saved progress or stars. That location is
  // counted itself: for the third stage of the mode the result is 3 if the locations rise through
  // the tables.
  return static_cast<int>(std::count_if(stages.begin(), stages.end(), [&](int stage) { return stage <= location; }));
}

const UnitEnemyConfigItem* StageController::FindMonster(PartType type, CharacterType monsterType, int location,
                                                        int wave) {
  const StageConfigItem* stage = GetStage(type, location);
  if (!stage) return nullptr;
  bool isEndless = type == PartType::mode_infinite || type == PartType::mode_endless;
  // The two endless modes take their monsters from another group of the same stage row.
  const auto* group = GetConfig<StageMonGroupConfig>().GetConfig(isEndless ? stage->wave_infinity_mon_group_ref
                                                                           : stage->wave_mon_group_ref);
  // A wave of -1 stands for no particular wave and takes MIN_GROUP.
  const auto* detail = group ? group->GetDetail(wave == -1 ? group->MIN_GROUP() : wave) : nullptr;
  if (!detail) return nullptr;
  for (const auto* monster : detail->GetGroupMonsters()) {
    const auto* item = GetConfig<ItemConfig>().GetConfig(monster->mon_item_ref);
    const auto* enemy = item ? GetConfig<UnitEnemyConfig>().GetConfig(item->enemy_unit_detail_ref) : nullptr;
    // A monster without an item or enemy row is passed over. The first one of the wanted type ends
    // the search, so the order in the group decides between several.
    if (enemy && enemy->character_type == monsterType) return enemy;
  }
  return nullptr;
}
