#pragma once
#include <string>

#include "engine/ui/Widgets.h"
#include "game/battle/result/BattleEndPopup.h"
#include "game/data/Enums.h"

/// How far a run of the infinite or the endless mode came, and where that puts the player among the others.
class RunEndPopup : public BattleEndPopup {
  FIELDS(BattleEndPopup, txtChallenge, txtWorldRanking, txtLocalRanking, imgFlag)
  void OnStart() override;

  Ref<Label> txtChallenge;  // runs ever made
  Ref<Label> txtWorldRanking, txtLocalRanking;
  Ref<Image> imgFlag;  // of the player's country, when the store tells it

 protected:
  /// With the change since the rank before. Without an answer only the one that is remembered here.
  Task<> ShowRanking(LeaderboardType type);
  /// Of the one that is remembered here.
  virtual std::string LocalRankText(int now, int before) const;
};
