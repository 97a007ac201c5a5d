/*
 * Keeps the chosen battle in static fields and loads the scene that fits its mode. StartBattle
 * sets the waves, has InitGameMode look up the stage and fill in the rest, and loads the scene
 * last, when the choice is complete.
 */
#include "game/meta/BattleChoice.h"

#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "game/app/AssetManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/Match.h"
#include "game/meta/LogReason.h"
#include "game/meta/StageController.h"

namespace {

/// The choice points into the tables, which go with the game.
const AtGameEnd forget([] {
  BattleChoice::inBattle = false;
  BattleChoice::partTypeRx = PartType{};
  BattleChoice::stageCfgRx = nullptr;
});

}  // namespace

void BattleChoice::Expect(PartType mode, int location) {
  // A place without a stage is passed over here, while InitGameMode throws for it.
  if (const StageConfigItem* stage = StageController::GetStage(mode, location))
    AssetManager::instance->ExpectLand(stage->resource_background,
                                       1 / GetConfig<GeneralConfig>().GetZoom(ZoomType::normal));
}

void BattleChoice::InitGameMode(int location, PartType type) {
  const StageConfigItem* stage = StageController::GetStage(type, location);
  // Thrown before the fields below change, so mode, location and stage still belong together.
  if (!stage) throw Error("{} has no stage at {}, which shall be played", EnumName(type), location);
  MapReturn::nextLocationStoryModeRx = 0;
  MapReturn::locationClearedStoryMode = 0;
  inBattle = true;
  stageDefeatCount = 0;
  locationRx = location;
  partTypeRx = type;
  // Set after location and mode, so whoever observes the stage finds both in place.
  stageCfgRx = stage;
}

void BattleChoice::StartBattle(PartType mode, int location, int firstWave) {
  waveStartRx = firstWave;
  // An endless run from wave 11 has 10 waves behind it; in other modes this is 0 whatever the
  // first wave.
  waveAdd = mode == PartType::mode_endless ? firstWave - 1 : 0;
  InitGameMode(location, mode);
  LoadScene(Match<PartType, const char*>(mode,
                                         {{PartType::mode_infinite, "6-infinity-mode"},
                                          {PartType::event_normal, "7-event-normal"},
                                          {PartType::event_frozen, "8-event-frozen"},
                                          {PartType::mode_endless, "10-endless-battle-scene"}},
                                         "5-story-mode"));
}

std::string BattleChoice::LogReason() { return LogReasonOf(partType()); }
