#pragma once
#include <string>

#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/app/Refusal.h"
#include "game/base/SceneSingleton.h"
#include "game/data/StageMercenaryConfig.h"

/// A strong unit that some stages offer: missions, done one after the other, allow the player to summon it a few times.
class MercenaryController : public SceneSingleton<MercenaryController> {
 public:
  using Mission = StageMercenaryConfigItem::Attribute;

  /// A stage begins. When it is the same as before, whoever was paid for and not called yet still waits.
  void InitMercenary(bool isSameStage);
  /// Null in stages without one.
  const StageMercenaryConfigItem* GetCurrentMercenaryConfig() const;
  /// The mission that runs, or one that many places further on; null behind the last.
  const Mission* TryGetMercenaryAttribute(int plusStep = 0) const;
  /// Something that missions ask for has happened.
  void UpdateProgress(MercenaryConditionType type, float value);
  /// Of a mission that asks for gems or gold: the item and how many. "none" for all others.
  std::pair<std::string, int64_t> GetPrice() const;
  Refusal WhyNotPay() const;
  bool Pay();
  /// He was paid for, and not called yet.
  bool IsPaidFor() const { return GetPrice().first != NONE_STR && CanSpawnMercenary(); }
  bool IsWatchAdMission() const;
  bool IsCompletedMission() const;

  /// The mission that runs is done and allows more summons. Never in story stages that were won before.
  bool CanSpawnMercenary() const;
  /// Within the limit of units.
  bool HasRoomForMercenary() const;
  Observable<bool> CanSpawnMercenaryRx() const;
  /// Whoever calls it has asked CanSpawnMercenary.
  void SpawnMercenary();

  // For its button. 0 to 1, and what is left to do; empty when there is nothing to say.
  float GetProgress() const;
  std::string GetProgressByString() const;

  int missionIndex = 0;
  Rx<float> missionProgressRx;
  Rx<int> cardUsedRx;               // summons left
  Rx<bool> notifyMissionChangedRx;  // only tells

 private:
  void BeginMission(int index);
  void TrySkipWatchAd();
  void NotifyMissionChanged() { notifyMissionChangedRx.Notify(); }

  bool missionsWait_ = false;  // they begin once he who was paid for is called
};
