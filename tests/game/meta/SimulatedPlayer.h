#pragma once
#include <functional>

#include "game/data/Rewards.h"
#include "game/meta/GrowthPrice.h"
#include "tests/game/state/TestPlayer.h"

/// Somebody who plays every day and keeps books of his own: what he started with, what he was told that he got, and the
/// prices that he was told before he paid. No screen is open; only his battles are made up.
class SimulatedPlayer {
 public:
  explicit SimulatedPlayer(uint64_t seed);

  /// Fails the test at the first thing after which he holds something else than his books say.
  void PlayDay();
  /// Ends the game and begins it again.
  void Restart() { player_.Start(); }
  std::function<void(const std::string& habit)> afterHabit;  // whoever watches him

 private:
  using Habit = void (SimulatedPlayer::*)();
  struct NamedHabit {
    const char* name;
    Habit habit;
  };
  static const NamedHabit habits[];

  void StayForAWhile();
  void TakeDailyGifts();
  void WinBattles();
  void PickFromChests();
  void ClaimStars();
  void Sweep();
  void PlayEndless();
  void ClaimTreasures();
  void Shop();
  void BuyBoostersAndSkills();
  void TakeAHero();
  void ClaimMissions();
  void ClaimPasses();
  void Summon();
  void FillCollection();
  void RaiseUnits();
  void RaiseCastle();

  void WinStage(int location);
  void Get(const std::string& item, int64_t amount);
  void Get(const Rewards& rewards);
  void Pay(const std::string& item, int64_t amount);
  /// What the screen shows beside the button: so much of one item, own pieces and shared ones.
  template <class Band>
  void PayGrowth(const Band& band, int level, const PieceNeed& pieces);
  /// What a rule did not give by itself, as the battle and the box popup do.
  void Grant(const std::string& item, int64_t amount);
  bool AreBooksRight() const;

  TestPlayer player_;
  Rewards books_;
  int64_t gemsSpent_ = 0, goldSpent_ = 0;
  int day_ = 0;
};
