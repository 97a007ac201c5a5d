/*
 * Keeps the buffs of a battle and brings them to units and castles. Shop buffs are made at the
 * first question about them and stay in cacheCombatBuff_ until ResetBuff; boosters are rebuilt
 * from the saved state, and the buffs of unit skills sit in buffs_. Using a shop buff reaches
 * those on the field at once, while later units get running buffs through the spawn events and new
 * castles through OnEventResourceLoaded. Changes are announced through NotifyBuff.
 */
#include "game/battle/units/CombatBuffController.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/units/UnitSkillBuff.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/Match.h"
#include "game/meta/BuffController.h"
#include "game/meta/TimeController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(CombatBuffController);
COMPONENT(StoryModeCombatBuffController);

namespace {

const BuffShopConfigItem::Attribute& CurrentOption(const BuffShopConfigItem& row) {
  return row.GetAttribute(GetPlayerModel<BuffModel>().GetBuff(row.index_num).groupIndexRx.Get());
}

}  // namespace

void CombatBuffController::OnStart() {
  AllyController::OnEventAllySpawn.Subscribe(subs,
                                             [this](UnitBase& unit, const std::string&) { OnApplyBuffAds(unit); });
  MonsterController::OnEventMonsterSpawn.Subscribe(
      subs, [this](UnitBase& unit, const std::string&) { OnApplyBuffAds(unit); });
  // Castles are new with every stage.
  GameController::OnEventResourceLoaded.Subscribe(subs, [this] {
    // Asks every kept buff; Apply itself turns away those that aren't running.
    for (auto& [index, buff] : cacheCombatBuff_) ApplyToTower(*buff);
  });
}

void CombatBuffController::LoadBuff() {
  buffs_.clear();
  // Shop buffs are kept with their counts and only lose their targets, while those of unit skills
  // go altogether.
  for (auto& [index, buff] : cacheCombatBuff_) buff->ForgetTargets();
  NotifyBuff();
}

void StoryModeCombatBuffController::LoadBuff() {
  CombatBuffController::LoadBuff();
  LoadBoosterBuff();
}

void CombatBuffController::LoadBoosterBuff() {
  // Starts from nothing each time, so boosters that ran out or were bought meanwhile are seen.
  // Nothing is applied here; units get them as they spawn.
  cacheBoosterBuff_.Clear();
  for (const BuffShopConfigItem* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop)) {
    if (BuffController::IsExpired(row->index_num)) continue;
    auto& saved = GetPlayerModel<BuffModel>().GetBuff(row->index_num);
    Keep<BoosterBuff> booster(new BoosterBuff(CurrentOption(*row)));
    booster->lv = saved.levelRx.Get();
    // The saved value is the time of the end: with 1000 saved and 940 now, 60 seconds are left.
    booster->Setup(static_cast<float>(saved.durationLeftTimeRx.Get() - TimeController::UtcNow()));
    cacheBoosterBuff_.Set(row->index_num, booster);
  }
  NotifyBuff();
}

void CombatBuffController::ResetBuff() {
  disposableCombat_.Clear();
  buffs_.clear();
  cacheCombatBuff_.Clear();
  cacheBoosterBuff_.Clear();
  NotifyBuff();
}

bool CombatBuffController::TryRemoveCombatBuff(int id) {
  // Find doesn't create, so asking to remove an unknown buff leaves no new one behind.
  Keep<CombatBuff>* buff = cacheCombatBuff_.Find(id);
  if (!buff || !(*buff)->IsBuffRunning()) return false;
  (*buff)->OnBuffExpired();
  return true;
}

CombatBuff& CombatBuffController::GetCacheCombatBuff(int index_num) {
  if (Keep<CombatBuff>* kept = cacheCombatBuff_.Find(index_num)) return **kept;
  const BuffShopConfigItem* row = GetConfig<BuffShopConfig>().GetConfig(index_num);
  if (!row) throw Error("BuffShopConfig has no row {}", index_num);
  Keep<CombatBuff> buff(new CombatBuff(CurrentOption(*row)));
  buff->lv = -1;
  buff->useCountMaxRx = buff->att->purchase_max;
  cacheCombatBuff_.Set(index_num, buff);
  // Set up after the first values are in. The watch lives in disposableCombat_, which ResetBuff
  // clears together with the cache.
  Combine(buff->useCountRx, buff->useCountMaxRx, buff->buyCountRx, buff->stackBuffCountRx)
      .OnChange(disposableCombat_, [this] { NotifyBuff(); });
  return *buff;
}

BoosterBuff* CombatBuffController::GetCacheBoosterBuff(int index_num) {
  Keep<BoosterBuff>* kept = cacheBoosterBuff_.Find(index_num);
  return kept ? kept->Get() : nullptr;
}

bool CombatBuffController::CanUse(int index_num) {
  const BuffShopConfigItem* row = GetConfig<BuffShopConfig>().GetConfig(index_num);
  // Unknown rows and boosters have no stock to look at, so nothing holds them back here.
  if (!row || row->buff_type == BuffType::buy_buff_adshop) return true;
  CombatBuff& buff = GetCacheCombatBuff(index_num);
  // A purchase_max of 0 needs no stock. The count then goes below 0, but UsePower still counts up:
  // 0 - (-1) - 1 = 0 at the first use, 0 - (-2) - 1 = 1 at the second.
  return buff.useCountRx.Get() > 0 || buff.useCountMaxRx.Get() == 0;
}

// ---- Use

Task<> CombatBuffController::Buff(const BuffShopConfigItem& cfg) {
  if (cfg.buff_type == BuffType::buy_buff_adshop) {
    NotifyBuff();
    co_return;
  }
  // Holds the buff through the waits below, during which the cache may let go of it.
  Keep<CombatBuff> buff = &GetCacheCombatBuff(cfg.index_num);
  bool isFirst = buff->UsePower();
  // Specials come first: revive_tower loads the stage again, and the values applied afterwards
  // have to reach the castles that stand then. A watch on the location also starts only after that
  // load.
  for (const auto& special : buff->att->specifics) co_await ApplySpecial(special.specific_type, special.specific_value);
  // A second clock would take the time off twice; further uses only lengthen durationRx in
  // UsePower.
  if (isFirst) StartEnd(*buff);
  // Repeated at each use, because the level has risen and the stored values must follow.
  ApplyToField(*buff);
  NotifyBuff();
}

Task<> CombatBuffController::ApplySpecial(SpecificType type, float value) {
  // 50 makes 0.5: half of the ally castle's full hit points or food, or the share handed to the
  // cooldowns.
  double share = value / 100;
  if (type == SpecificType::revive_tower) {
    // Kept over the reset and the load, and put back once both are done.
    int capacity = AbilityController::instance->lvCapacityRx.Get();
    AbilityController::instance->ResetAbility();
    co_await GameController::instance->LoadStage(false);
    WaveController::instance->LoadWave(false);
    AbilityController::instance->lvCapacityRx = capacity;
    auto towers = TowerController::instance;
    // Only now, since the load brings new castles. The enemy's comes back full, whatever the
    // share.
    towers->towerAlly->stat.SetHP(towers->towerAlly->stat.hp_max.GetFinalValue() * share);
    towers->towerEnemy->stat.SetHP(towers->towerEnemy->stat.hp_max.GetFinalValue());
  } else if (type == SpecificType::recover_with_food) {
    auto towers = TowerController::instance;
    towers->towerAlly->stat.SetFood(towers->towerAlly->stat.food_storage.GetFinalValue() * share);
    towers->towerEnemy->stat.SetFood(towers->towerEnemy->stat.food_storage.GetFinalValue());
  } else if (type == SpecificType::reduce_tower_skill_start_cooldown_per) {
    for (auto& ability : AbilityController::instance->allySkillAbilities)
      ability->cooldown.ReduceCooldownByPercent(static_cast<float>(share));
  }
}

// Decides what ends the buff: its clock or a change of location. For other types nothing is set up
// here, and isUse keeps it running until it is ended from elsewhere.
void CombatBuffController::StartEnd(CombatBuff& buff) {
  auto expire = [kept = &buff] { kept->OnBuffExpired(); };
  if (buff.att->duration_type == DurationType::time) {
    Interval(buff.disposable, 1, [kept = &buff, expire] {
      // Counts in battle time: 10 seconds at speed factor 2 are over after 5 ticks. Expiring
      // clears the disposable this clock hangs on.
      kept->durationRx -= GameController::instance->SpeedFactor();
      if (kept->duration() <= 0) expire();
    });
  } else if (buff.att->duration_type == DurationType::stage) {
    GameController::locationRx.OnChange(buff.disposable, expire);
  }
}

void CombatBuffController::ApplyToField(CombatBuff& buff) {
  using enum ApplyTargetType;
  ApplyTargetType target = buff.att->apply_target;
  if (target == all_enemy || target == all_enemy_unit || target == all_enemy_boss_unit)
    for (UnitBase* unit : MonsterController::instance->GetMonstersAsBase())
      if (target != all_enemy_boss_unit || CharacterTypeExt::IsBossType(unit->stat.charType)) buff.Apply(*unit);
  if (target == all_ally || target == all_ally_unit)
    for (UnitBase* unit : AllyController::instance->GetAlliesAsBase()) buff.Apply(*unit);
  ApplyToTower(buff);
}

// Only the two targets that mean a whole side name a team here; all_ally_unit and the like leave
// it undefined.
void CombatBuffController::ApplyToTower(CombatBuff& buff) {
  ApplyTargetType target = buff.att->apply_target;
  TeamType team = target == ApplyTargetType::all_ally    ? TeamType::team
                  : target == ApplyTargetType::all_enemy ? TeamType::enemy
                                                         : TeamType::undefined;
  if (TowerBase* tower = TowerController::instance->TowerOf(team)) buff.Apply(*tower);
}

// Brings a unit that has just spawned under the running buffs that cover its kind; ApplyToField
// reached only those already there.
void CombatBuffController::OnApplyBuffAds(UnitBase& unit) {
  for (auto& [index, buff] : cacheCombatBuff_)
    if (buff->IsBuffRunning() && buff->Covers(unit.stat.charType)) buff->Apply(unit);
  for (auto& [index, buff] : cacheBoosterBuff_)
    if (buff->IsBuffRunning() && buff->Covers(unit.stat.charType)) buff->Apply(unit);
  NotifyBuff();
}

void CombatBuffController::Buff(int lv, const UnitSkillStatusEffectConfigItem::Attribute& att, UnitBase& caster,
                                const std::vector<ObjectDistanceData>& unitsBuff, bool firstCaster) {
  // Buffs that are over are swept out here, when the next one comes.
  std::erase_if(buffs_, [](const Keep<UnitSkillBuff>& buff) { return buff->IsOver(); });
  Keep<UnitSkillBuff> buff(new UnitSkillBuff);
  buffs_.push_back(buff);
  buff->Set(lv, att, unitsBuff, caster, firstCaster);
  NotifyBuff();
}

// ---- Questions

std::vector<CombatBuff*> CombatBuffController::GetBuffs(BuffType buffType) {
  // Fills the cache too: buffs nobody has asked for yet are made here, so the list covers all rows
  // of that type.
  std::vector<CombatBuff*> buffs;
  for (const BuffShopConfigItem* row : GetConfig<BuffShopConfig>().GetConfigs(buffType))
    buffs.push_back(&GetCacheCombatBuff(row->index_num));
  return buffs;
}

std::vector<CombatBuff*> CombatBuffController::GetBuffs(BuffType buffType, const std::vector<ConditionType>& types) {
  std::vector<CombatBuff*> buffs;
  for (const BuffShopConfigItem* row : GetConfig<BuffShopConfig>().GetConfigs(buffType))
    if (Contains(types, row->GetAttribute(0).condition_type)) buffs.push_back(&GetCacheCombatBuff(row->index_num));
  return buffs;
}

std::vector<BoosterBuff*> CombatBuffController::GetBoosterBuffs() {
  std::vector<BoosterBuff*> buffs;
  for (const BuffShopConfigItem* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop))
    if (BoosterBuff* buff = GetCacheBoosterBuff(row->index_num)) buffs.push_back(buff);
  return buffs;
}

std::vector<std::pair<int, ShopBuff*>> CombatBuffController::GetRunningBuffs() {
  std::vector<std::pair<int, ShopBuff*>> buffs;
  auto add = [&](auto& cache) {
    for (auto& [index, buff] : cache)
      if (buff->IsBuffRunning()) buffs.emplace_back(index, buff.Get());
  };
  add(cacheBoosterBuff_);
  add(cacheCombatBuff_);
  return buffs;
}

bool CombatBuffController::ContainBuff(BuffType buffType, const std::vector<ConditionType>& types) {
  std::vector<CombatBuff*> buffs = GetBuffs(buffType, types);
  return std::any_of(buffs.begin(), buffs.end(), [](CombatBuff* buff) { return buff->CanBuy(); });
}

bool CombatBuffController::AnyBuffCombatRunning(const std::vector<ApplyTargetType>& types) {
  std::vector<CombatBuff*> buffs = GetBuffs(BuffType::buy_buff_shop);
  return std::any_of(buffs.begin(), buffs.end(), [&](CombatBuff* buff) {
    // An empty list of types means any target. AnyBuffBoosterRunning differs: there an empty list
    // matches nothing.
    return buff->IsBuffRunning() && (types.empty() || Contains(types, buff->att->apply_target));
  });
}

bool CombatBuffController::AnyBuffBoosterRunning(const std::vector<ApplyTargetType>& types) {
  return std::any_of(cacheBoosterBuff_.begin(), cacheBoosterBuff_.end(), [&](auto& entry) {
    return entry.second->IsBuffRunning() && Contains(types, entry.second->att->apply_target);
  });
}

std::vector<IObjectBase*> CombatBuffController::UnitsUnder(const std::vector<ApplyTargetType>& kinds) {
  std::vector<IObjectBase*> units;
  auto take = [&](ShopBuff& buff) {
    if (!buff.IsBuffRunning() || !Contains(kinds, buff.att->apply_target)) return;
    // A unit can stand under several buffs, so it is added once; whoever has no unitSk() is left
    // out.
    for (IObjectBase* unit : buff.Targets())
      if (unit->unitSk()) AddOnce(units, unit);
  };
  for (auto& [index, buff] : cacheBoosterBuff_) take(*buff);
  for (auto& [index, buff] : cacheCombatBuff_) take(*buff);
  return units;
}

std::vector<IObjectBase*> CombatBuffController::GetUnitsHaveBuff() {
  return UnitsUnder({ApplyTargetType::all_ally, ApplyTargetType::all_ally_unit});
}

std::vector<IObjectBase*> CombatBuffController::GetUnitsHaveDebuff() {
  return UnitsUnder(
      {ApplyTargetType::all_enemy_unit, ApplyTargetType::all_enemy_boss_unit, ApplyTargetType::all_enemy});
}
