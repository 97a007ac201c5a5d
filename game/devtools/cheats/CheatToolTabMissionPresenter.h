#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/core/Template.h"
#include "game/data/Enums.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"

/// The progress of all missions that count the same now. 0 changes nothing.
struct CheatToolMissionInput {
  OrderedMap<MissionType, int64_t> dMissions;

  static CheatToolMissionInput CreateAllCompleteMission();
  void ClaimReward() const;
};

class CheatToolTabMissionPresenter : public Component {
  FIELDS(Component, parent, setValueTemplates, massAllMissions)
  void OnStart() override;

  Ref<Object> parent;
  Template setValueTemplates;
  Ref<CheatToolMassActionPresenter> massAllMissions;
};

/// The level that the player has reached with the main summon.
struct CheatToolSummonInput {
  OrderedMap<SummonType, int> dLevel;
  void ClaimReward() const;
};

class CheatToolTabSummonPresenter : public Component {
  FIELDS(Component, parent, setValueTemplates)
  void OnStart() override;

  Ref<Object> parent;
  Template setValueTemplates;
};
