#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/core/Template.h"
#include "game/data/Enums.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"

/// Makes a stage the next one of its mode, as if all before it were cleared with three stars and none from it on.
struct CheatToolGameModeInput {
  OrderedMap<PartType, int> dicLocation;  // in the infinite mode the number of the stage is that of cleared waves

  /// The end of the story, as far as it is open, and of the events.
  static CheatToolGameModeInput CreateAllMaxedOutLocation();
  void ClaimReward() const;
};

/// In percent, for all stages of all modes, until the next start: the tables aren't written.
struct CheatToolStageSpecialRewardInput {
  int rate = 100;
  void ClaimReward() const;
};

class CheatToolTabGameModePresenter : public Component {
  FIELDS(Component, parent, setValueTemplates, setMassActionValue, setValueSpecialReward)
  void OnStart() override;

  Ref<Object> parent;
  Template setValueTemplates;  // part, chapter, stage
  Ref<CheatToolMassActionPresenter> setMassActionValue;
  Ref<CheatToolSetValuePresenter> setValueSpecialReward;

 private:
  void AddRow(const char* caption, PartType mode);
};
