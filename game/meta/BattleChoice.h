#pragma once
#include <string>

#include "engine/core/Observable.h"
#include "game/data/StageConfig.h"

/// Where the story's map opens after a battle, and what it shows.
struct MapReturn {
  static inline PartType returnPartType = PartType::undefined;  // undefined: nowhere in particular
  static inline int returnPartIndex = 0, returnChapterIndex = 0;
  static inline Rx<int> nextLocationStoryModeRx;   // opened by the last win; 0: none
  static inline int locationClearedStoryMode = 0;  // last won; 0: none
};

/// The battle that was chosen: set before its scene is loaded, and kept afterwards.
struct BattleChoice {
  static inline Rx<int> locationRx;
  static inline Rx<PartType> partTypeRx;
  static inline Rx<const StageConfigItem*> stageCfgRx;
  static int location() { return locationRx.Get(); }
  static PartType partType() { return partTypeRx.Get(); }
  static const StageConfigItem& stageCfg() { return *stageCfgRx.Get(); }
  static inline bool inBattle = false;
  static inline int stageDefeatCount = 0;  // since the battle was entered from the menu
  /// Waves that a run leaves out, and waves that it has behind it.
  static inline Rx<int> waveStartRx;
  static inline int waveAdd = 0;

  /// A moment before it begins: the country behind its field takes long to draw.
  static void Expect(PartType mode, int location);
  static void InitGameMode(int location, PartType type);
  static void ExitGameMode() { inBattle = false; }
  /// Runs of the infinite and the endless mode begin at any wave.
  static void StartBattle(PartType mode, int location, int firstWave = 1);
  /// Where things are won and used up, for the statistics.
  static std::string LogReason();
};
