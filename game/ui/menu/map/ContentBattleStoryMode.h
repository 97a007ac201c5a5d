#pragma once
#include "engine/core/Event.h"
#include "game/data/Enums.h"

/// The battle tab's map.
class ContentBattleStoryMode {
 public:
  static inline Event<> OnEventLoadBGComplete;                // it can be seen now
  static inline Event<int, PartType> OnEventOpenSelectStage;  // shows the stage at that location
};
