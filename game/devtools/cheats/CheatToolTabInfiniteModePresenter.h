#pragma once
#include <string>

#include "game/devtools/cheats/CheatToolSetValuePresenter.h"

/// The waves that count towards the infinite mode's achievements.
struct CheatToolInfinitePointInput {
  int point = 0;
  void ClaimReward() const;
};

/// Clears the field of the infinite battle that runs and goes on with that wave. Without one the next begins there.
struct CheatToolInfiniteWaveInput {
  int wave = 1;
  void ClaimReward() const;
};

/// That card lies at that place of every page that is offered before the wave, until the program ends.
struct CheatToolInfiniteCardInput {
  int index = 0;  // from 0
  int wave = 1;
  std::string name;
  void ClaimReward() const;
};

class CheatToolTabInfiniteModePresenter : public Component {
  FIELDS(Component, pointSetValue, waveSetValue, waveCardSetValue, btnSelectCard, btnResetAll)
  void OnStart() override;

  Ref<CheatToolSetValuePresenter> pointSetValue, waveSetValue;
  Ref<TextInput> waveCardSetValue;
  std::vector<Ref<Button>> btnSelectCard;  // one for each place of a page
  Ref<Button> btnResetAll;
};

/// Lives in infinite battles and carries out there what was chosen elsewhere.
class InfiniteCheats : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
};
