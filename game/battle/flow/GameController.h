#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/battle/flow/CombatReward.h"
#include "game/data/StageChapterConfig.h"
#include "game/meta/BattleChoice.h"

class Enemy;
class TowerStatBase;
enum class SkillType : int8_t;
struct StageConfigItem;

/// The first castle to fall decides.
enum class BattleEnd { none, won, lost };

/// One battle: loads its stage, runs its clock, ends it once and pays for it. Each mode has a kind of its own, which
/// fills in the hooks.
///
/// Battle time is frame time x the factor of the speed. What fights goes by `BattleDelta`, and cooldowns are told of
/// every change of speed. What only decorates the battle goes on in a pause.
class GameController : public SceneSingleton<GameController>, public BattleChoice {
 public:
  void OnStart() override;
  void OnUpdate() override;
  void OnBackground(bool hidden) override;

  static inline Event<> OnEventLoadStage;       // a load begins
  static inline Event<> OnEventResourceLoaded;  // everything is there, nothing moves yet
  static inline Event<> OnEventStageLoaded;     // the battle runs
  static inline Event<> OnEventWinStage, OnEventLoseStage;

  /// Ends the load or the end of a battle that is still going on. Without `loadWave` no enemies come.
  virtual Task<> LoadStage(bool loadWave);
  /// After a win. The last stage is followed by itself.
  Task<> LoadNextStage();
  /// Another try at the same stage.
  Task<> RestartStage();
  /// Only the first of the two does anything, until the next load.
  void WinStage();
  void LoseStage();
  bool IsOver() const { return endRx.Get() != BattleEnd::none; }

  /// The length of this frame in battle time; 0 while the battle is held, and without one.
  static float BattleDelta();
  /// 0 while it is held, else 1 to 3.
  float SpeedFactor() const;
  /// Of what flashes: it comes to its end while the battle is held.
  float EffectSpeed() const { return std::max(1.0f, SpeedFactor()); }
  /// Of the battle while nobody holds it.
  void SetGameSpeed(GameSpeedType type);
  /// Holds the battle until the group ends, or the answer: `pause = GameController::instance->Pause(subs)`. It goes on
  /// when nobody holds it any more.
  Keep<GroupItem> Pause(Subscriptions& group);
  const Observable<bool>& isGamePausedRx() const { return isPausedRx_; }

  /// Auto battle and the way on to the next stage; not the castle's skill.
  void StopAuto();

  // What earns the stage's stars. They go by their place in the table, from 0.
  void UpdateProgressAchievement(StageAchieveConditionType type, double val);
  /// How far that star's count is: units, kills, food, or seconds for a time limit. Nothing where there is no star.
  std::optional<double> GetAchieveProgress(int star) const;
  bool IsAchievementPass(int star) const;
  int TotalAchievementPass() const;
  /// Records the stars that were earned for the first time, and grants what they bring.
  CombatRewards OnStageAchievementReward();

  // What a battle pays, granted and saved at once
  virtual OrderedMap<std::string, double> OnMonsterKillReward(Enemy& enemy);
  virtual CombatRewards OnStageReward(int location, bool first_clear);
  virtual CombatRewards OnChapterReward(int location, int nextLocation, bool isFirstClear);
  virtual CombatRewards OnPartReward(int location, int nextLocation, bool isFirstClear);
  /// The castle loots more food than there is.
  double ApplyLootingBonus(const std::string& item_ref, double value) const;

  /// What the statistics hear of a battle.
  struct PlayEnd {
    ResultPlayContentType resultType = ResultPlayContentType::Win;
    std::string modeDifficulty;
    int achieveScore = 0, goldEarned = 0, gemEarned = 0;
    std::string logId;
  };
  virtual Task<> LogDataAnalytics(PlayEnd playEnd);
  /// For the statistics: how far the player is in the mode.
  static std::string LogDetail();
  void SaveModel();

  /// Into the height in which units walk and, when asked, between the castles.
  Vec2 LimitPos(Vec2 nextPos, bool apply_x_axis) const;
  TowerStatBase& GetStatTowerAlly() const;

  Rx<bool> isAutoBattleRx, isAutoSkillRx;
  Rx<bool> isBreakthroughRx;                                // after a win the next stage follows by itself
  Rx<GameSpeedType> gameSpeedRx{GameSpeedType::normal};     // no_speed while held; SetGameSpeed changes it
  Rx<BattleEnd> endRx;                                      // from then on it can't be paused
  Rx<StageAchieveConditionType> notifyAchievementUpdateRx;  // whose count changed; tells every time
  double timeStart = 0;                                     // battle time since the load
  OrderedMap<SkillType, int> dicSkillUsed;                  // uses of the castle's buttons
  OrderedMap<int, int> cacheMonsterCount;                   // kills by the number of the enemy's item
  int retryCount = 0;                                       // restarts of this stage

  Subscriptions disposableGame;  // ends with each load

 protected:
  /// Clears the field for another try.
  virtual void OnRestartStage();

  // The modes' own steps, in the order of a battle. Everything is there, and the battle is still held:
  virtual Task<> OnGameModeLoaded() = 0;
  // It runs. Those who override it call the base.
  virtual Task<> OnGameModeEndLoaded();
  virtual void OnAutoBattle();
  // It is over, nothing moves. They grant and save before they first wait.
  virtual Task<> OnCompleteGameMode() = 0;
  virtual Task<> OnLoseGameMode() = 0;
  /// In the infinite mode the wave that the player has reached, for the statistics.
  virtual int WaveReached() const { return -1; }

  /// For OnChapterReward. With a `type` that stands for adverts it is the second helping.
  void AddChapterRewards(CombatRewards& rewards, int location, bool isFirstClear, RewardLocationType type);

 private:
  friend class BattleHold;
  struct Star {
    const StageChapterConfigItem::StageAchieveAttribute* row;
    double count = 0;
  };

  Task<> Begin();
  Task<> Load(bool loadWave, Completion<bool> loaded);
  void ClearField();
  void InitProgressAchievement();
  void StopField();
  void CountHolders(int more);
  void TellCooldowns();

  Subscriptions load_;                  // the load that goes on
  Keep<GroupItem> loading_;             // holds the battle until it begins
  OrderedMap<int, Star> stars_;         // by their place in the table
  double starTime_ = 0;                 // battle time that they count: a win stops it
  OrderedMap<int, int> killsToReward_;  // by the number of the enemy's item
  GameSpeedType gameSpeedStorage_ = GameSpeedType::normal;
  int holders_ = 0;
  Rx<bool> isPausedRx_;
  bool isFirstPlay_ = false;  // of this stage
};
