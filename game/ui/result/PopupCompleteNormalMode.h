/*
 * Declares a battle's end popup whose Setup takes rewards and place but does nothing with them.
 */
#pragma once
#include <string>

#include "game/battle/flow/CombatReward.h"
#include "game/ui/result/BattleEndPopup.h"

class PopupCompleteNormalMode : public BattleEndPopup {
 public:
  void Setup(const CombatRewards& /*rewards*/, bool /*isStarChanged*/, int /*location*/,
             const std::string& /*u_play_id*/) {}
};
