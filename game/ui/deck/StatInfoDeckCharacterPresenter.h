#pragma once
#include "game/ui/units/StatItemPresenter.h"

/// A stat of the unit that the deck editor tells about, as it is now.
class StatInfoDeckCharacterPresenter : public StatItemPresenter {
 public:
  void Setup(GroupStatType stat) override;

 private:
  Subscriptions disposableStat_;
};
