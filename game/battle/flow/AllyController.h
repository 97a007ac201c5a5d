#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "game/app/CoolDown.h"
#include "game/app/ObjectPool.h"
#include "game/app/Refusal.h"
#include "game/base/SceneSingleton.h"
#include "game/data/EffectEnums.h"
#include "game/data/Enums.h"
#include "game/data/StatEnums.h"

class Ally;
class UnitBase;
struct ItemConfigItem;

/// How one of the player's units comes onto the field.
struct AllySpawn {
  std::string item_index;
  Vec2 pos;
  bool isRandomPos = true;  // a little higher or lower
  int levelCustom = -1;     // of its stats; -1: the saved level
  bool isCostUnitCapacity = true;
  bool applyCooldown = true;
  bool isGateKeeper = false;  // stays where it is
  std::optional<VFXType> customize_spawn_vfx = VFXType::vfx_spawn_ally;
};

/// The player's units on the field: whether one can be produced, what it costs, and orders to all of them.
class AllyController : public SceneSingleton<AllyController> {
  FIELDS(SceneSingleton, pool)
  void OnUpdate() override;

  /// With the name of its item.
  static inline Event<UnitBase&, std::string> OnEventAllySpawn;

  /// What the castle can supply.
  virtual Observable<int> GetUnitMaxLimitRx();
  int GetUnitMaxLimit() { return GetUnitMaxLimitRx().Get(); }
  virtual void AddUnitMaxLimit(int /*val*/) {}
  /// Takes all units off the field: a stage begins.
  virtual void LoadAlly();
  virtual bool CanSpawnAlly(const ItemConfigItem* itemCfg, bool skipCooldown = false, bool skipFood = false,
                            bool skipProductionCost = false);
  /// Beds are only named when all are taken, not when there are too few for somebody large.
  Refusal WhyNotSpawnAlly(const ItemConfigItem* itemCfg);

  using Stats = OrderedMap<StatType, double>;
  struct StatSources {
    bool treasures = true, promotion = true;
    bool cache = true;  // the answer is kept for the stage
  };
  /// `levelCustom` -1 is the saved level.
  virtual Stats GetAllStat(const ItemConfigItem& itemCfg, int levelCustom, StatSources sources);
  Stats GetAllStat(const ItemConfigItem& itemCfg, int levelCustom) { return GetAllStat(itemCfg, levelCustom, {}); }

  // Production. Food is the castle's.
  static constexpr const char* noRoom = "name_text_common_cannot_produce_character_notice_banner";
  double GetProductionCost(const ItemConfigItem& itemCfg);
  double GetProductionTime(const std::string& item_index);
  bool IsEnoughFood(const ItemConfigItem* itemCfg);
  /// Asks nothing: see CanSpawnAlly.
  void CostAlly(const ItemConfigItem& itemCfg);
  /// One that is over, when the unit wasn't produced yet. Ask anew rather than keep it.
  ICoolDown& GetCooldownProduction(const std::string& index_name);
  void SetCooldownProduction(const std::string& index_name);
  int GetUnitLimitCost(const ItemConfigItem& itemCfg);
  bool HasRoomFor(const ItemConfigItem& itemCfg);
  int GetCurrentUnitLimitValue() const { return unitLimitRx.Get(); }
  UnitBase& SpawnAlly(const AllySpawn& spawn);
  void RemoveAlly(Ally& ally);

  // The player taps the field to place a unit.
  bool IsSetPlacement() const { return setPlacement; }
  static inline Event<> OnEventPlacementRefused;  // where it could stand, but it can't come now
  void SetPlacement(const std::string& index_unit);
  void DisablePlacement();

  // For use at once: nobody keeps these pointers over a frame.
  /// With `ignoredNonAlly` also those who only stand there: archers and cannons of the infinite mode.
  std::vector<Ally*> GetAllies(bool isAlive = true, bool ignoredNonAlly = true) const;
  std::vector<Ally*> GetAllies(bool isAlive, CharacterType type) const;
  std::vector<UnitBase*> GetAlliesAsBase(bool isAlive = true, bool ignoredNonAlly = true) const;
  bool ContainAlly(const std::string& index_ally) const { return GetAlly(index_ally); }
  /// The first of that item, dead or alive; null without one.
  Ally* GetAlly(const std::string& index_ally) const;
  /// Whether one of the deck's `rank` dearest units that `maximumFood` can pay is on the field.
  bool ContainAllyHigherCost(double maximumFood, int rank) const;

  // To all of them.
  void StandbyAllies();
  void SetSpeed(float factor);  // of their cooldowns; 0 holds them

  // Active skills of all units of an item.
  Refusal WhyNotCastSkill(const ItemConfigItem& itemCfg);
  bool CanCastSkill(const ItemConfigItem& itemCfg) { return !WhyNotCastSkill(itemCfg); }
  /// Of those who are held or thrown back nobody casts, and his skill stays ready.
  void CastSkill(int indexItem);
  /// Every frame: whether it can be cast and what it waits for, null while no unit has the skill.
  void WatchCanCastSkill(Subscriptions& group, int indexItem, std::function<void(bool, ICoolDown*)> f);

  Ref<ObjectPool> pool;  // "ally"
  /// In the order in which they came; the dead stay for a second.
  std::vector<Ref<Ally>> allies;
  Rx<int> unitLimitRx;  // taken by those on the field
  bool setPlacement = false;
  std::string index_unit_placement;

 private:
  void OnPlacement();
  Rect PlacementArea() const;
  void ShowPlacementArea();
  /// Whose skill stands for that of all: one who is free to cast it, when there is one. Null while nobody is there.
  Ally* Caster(const ItemConfigItem& itemCfg) const;
  void SpawnVFXSkillAnticipation(const std::vector<Ally*>& casters);

  Subscriptions placement_;  // what shows the area
  OrderedMap<std::string, CoolDown> cacheProductionCooldown_;
  CoolDown neverProduced_{0};
  OrderedMap<int, OrderedMap<int, Stats>> cacheStats_;  // by the number of the item, then by the level
};

/// One unit at a time, whatever the castle could supply.
class TutorialAllyController : public AllyController {
 public:
  Observable<int> GetUnitMaxLimitRx() override { return Constant(10); }
  bool CanSpawnAlly(const ItemConfigItem* itemCfg, bool skipCooldown, bool skipFood, bool skipProductionCost) override {
    return GetAllies().empty() && AllyController::CanSpawnAlly(itemCfg, skipCooldown, skipFood, skipProductionCost);
  }
};
