#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/core/Subscriptions.h"
#include "game/battle/flow/GameController.h"

/// Raises a new player to one of the accounts in tools/sim/accounts.json.
void UseAccount(const std::string& name);

/// Where the infinite mode offers cards.
void PickFirstCard();

/// A battle that plays itself in the running game. The same choice and seed give the same battle.
class Simulation {
 public:
  struct Setup {
    PartType mode = PartType::mode_story;
    int stage = 101001;
    uint64_t seed = 1;
    GameSpeedType speed = GameSpeedType::normal;
    double longest = 600;  // battle seconds
  };
  /// What became of it, in battle and in frame time.
  struct Outcome {
    std::string result;
    double battle_seconds = 0, wall_seconds = 0;
    int wave = 1;
    int stars = 0;
    OrderedMap<std::string, int> kills;
    double food_spent = 0;
    int units_lost = 0;
  };

  /// Opens the battle's scene.
  explicit Simulation(const Setup& setup);
  /// Looks at the battle after each frame. False once it is decided.
  bool GoesOn();
  Outcome GetOutcome() const;

 private:
  void Watch();

  Setup setup_;
  Subscriptions subs_;
  bool watches_ = false;
  double begin_;
  double foodSpent_ = 0;
  int unitsLost_ = 0;
};

std::string ToJson(const Simulation::Outcome& outcome);
