#pragma once
#include "engine/draw/Stage.h"
#include "game/battle/view/hud/DeckSelection.h"

/// A card of the first battle: the unit that the tutorial lends, at its level. It is produced once the tutorial has
/// pointed at it; a lost battle that begins anew doesn't take that back. Only the first card answers.
class ButtonDeckItemTutorial : public ButtonDeckItem {
 public:
  void OnStart() override;

 protected:
  int SelectedDeck() const override { return 0; }
  int Level(int index_num) const override;
  bool Answers() const override { return isExplained_ && slotIndex == 0; }
  void CastSkill() override;

 private:
  bool isExplained_ = false;
};
