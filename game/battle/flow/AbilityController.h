#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "game/app/CoolDown.h"
#include "game/app/ObjectPool.h"
#include "game/app/Refusal.h"
#include "game/base/SceneSingleton.h"
#include "game/data/BattleSkillLevelConfig.h"

class AbilityBase;
class TowerStatBase;
enum class SkillType : int8_t;

/// The battle skills of the castles: what the player's castle has, how often and when it can be used, and everything
/// that was fired by either side and still acts. Skills go by the name of their row.
class AbilityController : public SceneSingleton<AbilityController> {
  FIELDS(SceneSingleton, pool)
  using SkillRow = BattleSkillLevelConfigItem;

  /// One skill of a castle in this battle. Those who keep it may outlive the table that it came from.
  struct AbilityData : Counted {
    AbilityData(const SkillRow& row, int uses) : cfg(&row), useCountRx(uses), cooldown(row.cooldown_value) {}
    /// As at the start of a stage: the first use comes sooner, by the castle's stats too.
    void Begin(const TowerStatBase& castle);
    /// Of the battle; 0 holds it.
    void SetSpeed(float factor) { cooldown.Follow(factor); }

    const SkillRow* cfg;
    Rx<int> useCountRx;                            // left
    Rx<int> useCountMaxRx{cfg->use_battle_limit};  // still allowed in this battle
    CoolDown cooldown;
  };

  /// The table of skills is new.
  static inline Event<> OnEventLoadSpecialAbility;

  /// For a stage that is loaded. A table that is there keeps its uses.
  void LoadSpecialAbility();
  /// Before another stage, or the same one again: nothing acts any more, the table is empty.
  void ResetAbility();

  void OnStart() override;

  // The player's skills. Null where his castle has no such thing.
  const SkillRow* GetBattleSkill(SkillType skillType) const;
  AbilityData* GetSkill(const std::string& index_name) const;
  AbilityData* GetSkill(SkillType type) const;
  /// Not ready, or no uses left where they are limited: then it names the skill, for more can be bought. The button,
  /// auto battle and the tutorial ask here.
  Refusal WhyNotUseSkill(const std::string& index_name) const;
  bool CanUseSkill(const std::string& index_name) const { return !WhyNotUseSkill(index_name); }
  virtual bool IsAbilityUnlock(const SkillRow& row) const;
  /// More uses in this battle. A skill that isn't there comes in.
  AbilityData& AddOrUpdateAbility(const std::string& skill_ref, int val);

  /// How long the player waits after a use.
  float GetFinalSkillDuration(const SkillRow& row) const;
  /// Fires it. The player pays one use, whether he has any or not.
  void UsePower(TeamType teamType, const std::string& index_name);

  // Food storage
  bool IsCapacityLevelMax() const;
  Refusal WhyNotUpgradeCapacity() const;
  bool CanUpgradeCapacity() const { return !WhyNotUpgradeCapacity(); }
  void UpgradeCapacity();
  void SetCapacityLevel(int lv) { lvCapacityRx = lv; }

  /// All the player's skills follow the battle's speed.
  void SetSpeed(float factor);
  /// What was fired has done its work.
  void RemoveAbility(AbilityBase& ability);

  Rx<int> lvCapacityRx;
  Rx<bool> notifyAbilityChangeRx;  // only tells
  std::vector<Keep<AbilityData>> allySkillAbilities;
  std::vector<Ref<AbilityBase>> abilities;  // on the field, of both sides
  Ref<ObjectPool> pool;                     // an entry for each SkillType

 protected:
  /// Uses that the player brings into the battle.
  virtual int GetAmountRemain(const SkillRow& row) const;
  /// Takes one use from what he owns, and tells the statistics.
  virtual void CostSkillUse(const SkillRow& row);

 private:
  AbilityData& AddAbility(const SkillRow& row);
  void LoadSkillGroup();
  void ResetCapacity();
  void ClearField();
  void NotifyAbilityChanged() { notifyAbilityChangeRx.Notify(); }

  Subscriptions capacity_;
};

/// Every skill is there, and nothing is paid for it.
class TutorialModeAbilityController : public AbilityController {
 public:
  bool IsAbilityUnlock(const SkillRow&) const override { return true; }

 protected:
  int GetAmountRemain(const SkillRow& row) const override { return row.use_battle_limit; }
  void CostSkillUse(const SkillRow&) override {}
};
