/*
 * Accepts a record in Setup but leaves both arguments unused.
 */
#pragma once
#include "game/ui/result/BattleEndPopup.h"

class PopupCompleteInfiniteMode : public BattleEndPopup {
 public:
  void Setup(int /*currentRecord*/, bool /*isNewRecord*/) {}
};
