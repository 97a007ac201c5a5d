#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/battle/units/BuffBase.h"
#include "game/data/UnitSkillStatusEffectConfig.h"

class UnitBase;
class UnitSkillBuff;

/// Keeps every buff of the battle and gives them to those who come onto the field meanwhile.
class CombatBuffController : public SceneSingleton<CombatBuffController> {
 public:
  void OnStart() override;

  /// A stage begins: bought buffs and their clocks go on, and find new targets.
  virtual void LoadBuff();
  /// The next stage begins in the same scene: nothing stays.
  void ResetBuff();
  /// Ends one that runs; how many were bought still counts.
  bool TryRemoveCombatBuff(int id);
  /// Made at its first request.
  CombatBuff& GetCacheCombatBuff(int index_num);
  /// Null without one.
  BoosterBuff* GetCacheBoosterBuff(int index_num);
  bool CanUse(int index_num);
  bool IsBuffRunning(int indexNum) { return GetCacheCombatBuff(indexNum).IsBuffRunning(); }

  /// Uses one that was bought.
  Task<> Buff(const BuffShopConfigItem& cfg);
  /// A skill's effect on its targets.
  void Buff(int lv, const UnitSkillStatusEffectConfigItem::Attribute& att, UnitBase& caster,
            const std::vector<ObjectDistanceData>& unitsBuff, bool firstCaster);

  std::vector<CombatBuff*> GetBuffs(BuffType buffType);
  std::vector<CombatBuff*> GetBuffs(BuffType buffType, const std::vector<ConditionType>& types);
  std::vector<BoosterBuff*> GetBoosterBuffs();
  /// By the numbers of their rows, boosters first.
  std::vector<std::pair<int, ShopBuff*>> GetRunningBuffs();
  /// Whether one of them can still be bought.
  bool ContainBuff(BuffType buffType, const std::vector<ConditionType>& types);
  /// All targets when none are named.
  bool AnyBuffCombatRunning(const std::vector<ApplyTargetType>& types = {});
  bool AnyBuffBoosterRunning(const std::vector<ApplyTargetType>& types);
  std::vector<IObjectBase*> GetUnitsHaveBuff();
  std::vector<IObjectBase*> GetUnitsHaveDebuff();
  /// Effects of skills; some may be over.
  const std::vector<Keep<UnitSkillBuff>>& GetUnitBuffs() const { return buffs_; }
  void NotifyBuff() { notifyBuffRx.Notify(); }

  Rx<bool> notifyBuffRx;  // tells of every change of any buff

 protected:
  void LoadBoosterBuff();

 private:
  void OnApplyBuffAds(UnitBase& unit);
  void ApplyToField(CombatBuff& buff);
  void ApplyToTower(CombatBuff& buff);
  Task<> ApplySpecial(SpecificType type, float value);
  void StartEnd(CombatBuff& buff);
  std::vector<IObjectBase*> UnitsUnder(const std::vector<ApplyTargetType>& kinds);

  OrderedMap<int, Keep<CombatBuff>> cacheCombatBuff_;
  OrderedMap<int, Keep<BoosterBuff>> cacheBoosterBuff_;
  std::vector<Keep<UnitSkillBuff>> buffs_;
  Subscriptions disposableCombat_;  // watches the counters of bought buffs
};

/// Boosters take part in the story alone.
class StoryModeCombatBuffController : public CombatBuffController {
 public:
  void LoadBuff() override;
};
