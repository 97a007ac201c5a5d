#pragma once
#include <optional>

#include "engine/core/Observable.h"
#include "game/data/Enums.h"

/// How far the player is in the stages of each mode. Stages follow each other as the tables list them, never by number.
namespace StageController {

/// The next stage to play; in the infinite mode the most waves he has cleared; a constant 0 in modes without progress.
Observable<int> GetLocation(PartType type);
inline int GetLocationValue(PartType type) { return GetLocation(type).Get(); }
/// Doesn't save.
void SetLocation(PartType type, int location);
void SaveGameModeModel(PartType type);

/// Of the mode's lowest part. Throws when the mode has no stage.
int GetFirstLocation(PartType partType);
/// Nothing at the last stage, and for a location that the mode doesn't have.
std::optional<int> TryGetNextStage(PartType part_type, int location);

/// All three stars of an event's stage.
bool IsStageStarClearedEvent(PartType partType, int location);
/// Moves an event on to a stage that the tables gained behind the one that was its last.
void DoExpandStageEvent(PartType type);

}  // namespace StageController
