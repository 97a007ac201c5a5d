#pragma once
#include "engine/core/Template.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"

/// Moves the game's clock ahead, as far as dates reach.
struct CheatToolTimeInput {
  int64_t minuteAdds = 0;
  void ClaimReward() const;
};

class CheatToolTabDayPresenter : public Component {
  FIELDS(Component, parent, setValueTemplates, txtTotalMinute, btnReset)
  void OnStart() override;

  Ref<Object> parent;
  Template setValueTemplates;
  Ref<Label> txtTotalMinute;
  Ref<Button> btnReset;
};
