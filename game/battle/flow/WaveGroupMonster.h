#pragma once
#include "engine/base/Geometry.h"
#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "game/data/StageMonGroupConfig.h"

class Enemy;

/// One running wave: spawns its monsters by the clock, its bosses when the enemy castle weakens, and counts them until
/// it is cleared.
class WaveGroupMonster : public Counted {
 public:
  using GroupDetail = StageMonGroupConfigItem::GroupDetail;

  /// The wave that is cleared. Heard by the wave controller first.
  static inline Event<WaveGroupMonster&, int> OnEventWaveClear;
  static inline Event<WaveGroupMonster&> OnEventNewWave;
  static inline Event<Enemy&> OnEventWaveSpawnBoss;

  /// Starts over with that wave of the group.
  void LoadWave(int wave, const StageMonGroupConfigItem& groupCfgItem, Vec2 towerPos);
  /// Those on the field stay and still count.
  void Stop() { despawn_.Clear(); }
  /// 100 at first.
  int GetMonsterLeftByPercent() const;

  const GroupDetail* cfgDetail = nullptr;  // null before the first load
  Rx<int> monsterKilledRx;                 // still to be killed

 private:
  struct Load;
  struct Entry;

  void Watch(const Keep<Load>& load, const Keep<Entry>& entry);
  void StepClock(const Keep<Load>& load, const Keep<Entry>& entry);
  void OnTowerWeak(const Keep<Load>& load, const Keep<Entry>& entry);
  Enemy& Spawn(const Keep<Load>& load, const Keep<Entry>& entry);

  int loads_ = 0;
  Subscriptions despawn_;
};
