/*
 * Takes the player's units from production to removal and casts their active skills. A caller asks
 * CanSpawnAlly, pays with CostAlly and then calls SpawnAlly, which takes a unit from the pool,
 * fills it in and adds it to `allies`; a tap on the field goes the same way through OnPlacement.
 * Beds are counted in unitLimitRx from spawn to RemoveAlly. Whenever the list changes here,
 * BattleSide::Changed has to follow. An active skill is cast by the free units of an item
 * together, while one of them answers whether it is ready.
 */
#include "game/battle/flow/AllyController.h"

#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/ui/Pointer.h"
#include "game/app/AudioController.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/BattleField.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/Ranks.h"
#include "game/data/AudioEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/Formula.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/Match.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/SkillController.h"
#include "game/meta/StatController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UnitController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"

COMPONENT(AllyController);
COMPONENT(TutorialAllyController);

namespace {

const UnitAllyConfigItem& AllyRow(const ItemConfigItem& item) {
  return GetRow<UnitAllyConfig>(item.ally_unit_detail_ref);
}

TowerStatBase& Castle() { return GameController::instance->GetStatTowerAlly(); }

}  // namespace

void AllyController::OnUpdate() {
  // Before the ranks, so that a unit placed in this frame is lined up in the same frame.
  OnPlacement();
  StandInRanks(GetAlliesAsBase(), GameController::BattleDelta());
}

void AllyController::LoadAlly() {
  allies.clear();
  BattleSide::Changed();
  pool->DespawnAll();
  // Treasures, promotion and levels may differ in the next stage, so the kept sums must not
  // outlive this one.
  cacheStats_.Clear();
  cacheProductionCooldown_.Clear();
  // Set directly, because these units leave without RemoveAlly, which would give their beds back
  // one by one.
  unitLimitRx = 0;
  DisablePlacement();
}

// Production

double AllyController::GetProductionCost(const ItemConfigItem& itemCfg) {
  return Formula::GetFinalProductionCost(AllyRow(itemCfg).production_food_cost,
                                         Castle().production_cost.GetFinalValue());
}

double AllyController::GetProductionTime(const std::string& item_index) {
  return Formula::GetFinalProductionTime(AllyRow(GetRow<ItemConfig>(item_index)).production_time,
                                         Castle().production_time.GetFinalValue());
}

bool AllyController::IsEnoughFood(const ItemConfigItem* itemCfg) {
  return itemCfg && GetProductionCost(*itemCfg) <= Castle().food_capacity();
}

void AllyController::CostAlly(const ItemConfigItem& itemCfg) {
  double cost = GetProductionCost(itemCfg);
  GameController::instance->UpdateProgressAchievement(StageAchieveConditionType::stage_use_food_less, cost);
  GameController::instance->UpdateProgressAchievement(StageAchieveConditionType::stage_use_food_higher, cost);
  Castle().SubtractFood(cost);
}

ICoolDown& AllyController::GetCooldownProduction(const std::string& index_name) {
  CoolDown* cooldown = cacheProductionCooldown_.Find(index_name);
  // Callers need no check for null. The fallback is one object shared by all items that weren't
  // produced yet, so it is only for reading.
  return cooldown ? *cooldown : neverProduced_;
}

void AllyController::SetCooldownProduction(const std::string& index_name) {
  // Worked out anew at each production, so a changed stat of the castle counts from the next one
  // on.
  auto duration = static_cast<float>(GetProductionTime(index_name));
  CoolDown* cooldown = cacheProductionCooldown_.Find(index_name);
  if (!cooldown) cooldown = cacheProductionCooldown_.Add(index_name, CoolDown(duration));
  cooldown->Restart(duration);
  // SetSpeed only reaches cooldowns that exist when it is called, so a new one has to be given the
  // current speed here.
  cooldown->SpeedupCooldown(GameController::instance->SpeedFactor());
}

Observable<int> AllyController::GetUnitMaxLimitRx() {
  // The stat may have a fraction, which is cut off: a limit of 12.8 gives 12 beds.
  return Castle().unit_production_limit.GetFinalValueRx().Map([](double limit) { return static_cast<int>(limit); });
}

int AllyController::GetUnitLimitCost(const ItemConfigItem& itemCfg) { return AllyRow(itemCfg).unit_limit_cost; }

bool AllyController::HasRoomFor(const ItemConfigItem& itemCfg) {
  // Filling the last bed is allowed. With 8 of 10 taken, a unit that needs 2 fits and one that
  // needs 3 doesn't.
  return GetCurrentUnitLimitValue() + GetUnitLimitCost(itemCfg) <= GetUnitMaxLimit();
}

bool AllyController::CanSpawnAlly(const ItemConfigItem* itemCfg, bool skipCooldown, bool skipFood,
                                  bool skipProductionCost) {
  if (!itemCfg) return false;
  // Each flag drops one condition. skipProductionCost is about beds, not food; food is left out by
  // skipFood.
  return (skipFood || IsEnoughFood(itemCfg)) &&
         (skipCooldown || !GetCooldownProduction(itemCfg->index_name).IsCooling()) &&
         (skipProductionCost || HasRoomFor(*itemCfg));
}

// Beds are asked first, then the cooldown, then food. With 9 of 10 beds taken, a unit that needs 2
// is refused for want of room. If there is room and a unit costs 120 while 50 food is there, a pot
// that holds 150 gives the banner about too little food, and one that holds 100 the banner about
// the pot.
Refusal AllyController::WhyNotSpawnAlly(const ItemConfigItem* itemCfg) {
  if (CanSpawnAlly(itemCfg)) return {};
  if (!HasRoomFor(*itemCfg)) return noRoom;  // who was hired may take more than there were
  // Room and food are both there, so in this class only the cooldown can have held it back.
  if (IsEnoughFood(itemCfg)) return "name_text_common_character_not_ready_notice_banner";
  // Waiting helps only whoever costs no more than the pot holds.
  return GetProductionCost(*itemCfg) <= Castle().food_storage.GetFinalValue()
             ? "name_text_common_not_enough_food_notice_banner"
             : "uitext_battle_pot_too_small";
}

AllyController::Stats AllyController::GetAllStat(const ItemConfigItem& itemCfg, int levelCustom, StatSources sources) {
  // The key is the item and the level, not the sources. A call that leaves out treasures or
  // promotion has to turn off the cache as well, or it gets the full sum, or leaves a partial one
  // for others. A level of -1 is a key of its own, so growth during a stage shows only after
  // LoadAlly.
  if (sources.cache)
    if (const Stats* stats = cacheStats_[itemCfg.index_num].Find(levelCustom)) return *stats;
  Stats stats = StatController::GetBaseUnitStat(itemCfg, levelCustom, true);
  // Bonuses are plain sums: a base of 100 with 20 from treasures and 5 from promotion gives 125.
  auto add = [&](const Stats& more) {
    for (const auto& [type, value] : more) stats[type] += value;
  };
  if (sources.treasures) add(TreasureController::GetAllStatValue(TreasureApplyTargetType::unit));
  if (sources.promotion) add(StatController::GetPromotionUnitStat(itemCfg));
  if (sources.cache) cacheStats_[itemCfg.index_num].Add(levelCustom, stats);
  return stats;
}

// Neither asks whether the unit may come nor takes food for it; that is up to the caller. Beds and
// cooldown are handled here, each by its own flag.
UnitBase& AllyController::SpawnAlly(const AllySpawn& spawn) {
  auto& game = *GameController::instance;
  AudioController::instance->PlaySound(AudioKey::unit_production);
  game.UpdateProgressAchievement(StageAchieveConditionType::stage_product_unit_less, 1);
  game.UpdateProgressAchievement(StageAchieveConditionType::stage_product_unit_higher, 1);

  const auto& item = GetRow<ItemConfig>(spawn.item_index);
  const auto& row = AllyRow(item);
  const auto& skills = GetRow<ItemSkillGroupConfig>(item.index_name);
  const auto& looks = UnitController::GetAttribute(item.index_num);
  Stats stats = GetAllStat(item, spawn.levelCustom);
  Vec2 beside{0, Chance().NextFloat(-0.15f, 0.05f)};
  if (spawn.applyCooldown) SetCooldownProduction(item.index_name);
  // The same flag goes to Initialize below, and RemoveAlly goes by the unit's own mark, so what is
  // taken here and what is given back have to match.
  if (spawn.isCostUnitCapacity) unitLimitRx += row.unit_limit_cost;

  Ally& ally = *pool->Spawn<Ally>("ally");
  ally.itemCfg = &item;
  ally.resource_char = looks.resource_char;
  // The saved level, even when levelCustom is set: that one changes the stats, while the skills go
  // by this.
  ally.lv = GetPlayerModel<UnitModel>().GetUnitGrowth(item.index_num).Level();
  ally.moveType = row.move_type;
  ally.stat.InitStat(row.attack_type, TeamType::team, row.character_type, row.elemental_type, stats);
  const auto& skillRows = GetConfig<UnitSkillConfig>();
  ally.InitSkill(ally.lv,
                 {skillRows.GetConfig(skills.GetUnitBasicSkill()), skillRows.GetConfig(skills.GetUnitActiveSkill())});
  ally.SetCharPosition(spawn.isRandomPos ? spawn.pos + beside : spawn.pos);
  ally.Initialize(spawn.isCostUnitCapacity);
  ally.InitVisual(item, GetConfig<GeneralConfig>().GetCollisionSize(row.unit_type));
  ally.SetSkeletonAsset(looks.resource_char, looks.resource_char_skin_type);
  allies.push_back(&ally);
  BattleSide::Changed();
  // Written at each spawn, also when false, since a pooled object may have been a gate keeper
  // before.
  ally.isGateKeeper = spawn.isGateKeeper;
  ally.isGateKeeper ? ally.KeepGate() : ally.Idle();

  // The unit is already in `allies` and has its stats, skills and looks, so listeners can use it
  // at once.
  OnEventAllySpawn.Raise(ally, item.index_name);
  if (spawn.customize_spawn_vfx)
    CombatVFXController::ShowParticle(
        {.vfxType = *spawn.customize_spawn_vfx, .pos = spawn.pos + beside, .size = ally.GetVfxSize()});
  return ally;
}

void AllyController::RemoveAlly(Ally& ally) {
  // Comes at the end of DestroyCharacter, so a dead unit holds its beds until then. This has to
  // precede Despawn, as it still reads the unit's item.
  if (ally.isCostLimit) unitLimitRx -= GetUnitLimitCost(*ally.itemCfg);
  std::erase(allies, &ally);
  BattleSide::Changed();
  ObjectPool::Despawn(ally.object());
}

// Placement

void AllyController::SetPlacement(const std::string& index_unit) {
  // Clears the area shown for a unit chosen before. The name has to be set before
  // ShowPlacementArea, which works out the area from it.
  DisablePlacement();
  index_unit_placement = index_unit;
  setPlacement = true;
  ShowPlacementArea();
}

void AllyController::DisablePlacement() {
  // The name of the unit stays behind; this flag alone says whether a tap is waited for.
  setPlacement = false;
  placement_.Clear();
}

void AllyController::ShowPlacementArea() {
  placement_.Clear();
  CombatVFXController::ShowPlacement(PlacementArea(), placement_);
}

Rect AllyController::PlacementArea() const {
  const auto& row = AllyRow(GetRow<ItemConfig>(index_unit_placement));
  const auto& settings = GetConfig<GeneralConfig>();
  float castle = TowerController::instance->towerAlly->object().Position().x;
  // The range is counted from the castle. With the castle at x -10 and a range from 2 to 8, the
  // area starts at -8 and is 6 wide, so it ends at -2.
  return {{castle + row.install_range_X_axis_min, settings.limit_combat_y_min()},
          {row.install_range_X_axis_max - row.install_range_X_axis_min, settings.limit_combat_y_max()}};
}

/// The player's tap puts the unit there, when it can still be paid for.
void AllyController::OnPlacement() {
  if (!setPlacement || !Input::IsDown() || Input::IsOverWidget()) return;
  if (GameController::instance->isGamePausedRx().Get()) return;
  Vec2 place = CameraController::instance->MainCamera().ToWorld(Input::Position());
  const auto& item = GetRow<ItemConfig>(index_unit_placement);
  // A tap outside the area is ignored and placement stays on, so the player can tap again. The
  // same holds after a refusal.
  if (!PlacementArea().Contains(place)) return;
  if (!CanSpawnAlly(&item)) return OnEventPlacementRefused.Raise();
  CostAlly(item);
  // Only the x of the tap counts. The height starts at 0, and SpawnAlly shifts it by its small
  // random offset.
  SpawnAlly({.item_index = item.index_name, .pos = {place.x, 0}});
  DisablePlacement();
}

// Who is there

std::vector<Ally*> AllyController::GetAllies(bool isAlive, bool ignoredNonAlly) const {
  // `isAlive` picks one group: false gives the dead alone, not everybody. `ignoredNonAlly` set to
  // true lets units of type non_ally in. The result is a copy, so a caller may walk it while
  // `allies` changes.
  std::vector<Ally*> found;
  for (const Ref<Ally>& ally : allies)
    if (ally->isAlive() == isAlive && (ignoredNonAlly || ally->stat.charType != CharacterType::non_ally))
      found.push_back(ally.Get());
  return found;
}

std::vector<Ally*> AllyController::GetAllies(bool isAlive, CharacterType type) const {
  // Asks with non_ally units let in; otherwise a search for that very type would find nobody.
  std::vector<Ally*> found = GetAllies(isAlive, true);
  std::erase_if(found, [&](Ally* ally) { return ally->stat.charType != type; });
  return found;
}

std::vector<UnitBase*> AllyController::GetAlliesAsBase(bool isAlive, bool ignoredNonAlly) const {
  std::vector<Ally*> found = GetAllies(isAlive, ignoredNonAlly);
  return {found.begin(), found.end()};
}

Ally* AllyController::GetAlly(const std::string& index_ally) const {
  auto found = std::find_if(allies.begin(), allies.end(), [&](auto& ally) { return ally->index_item() == index_ally; });
  return found == allies.end() ? nullptr : found->Get();
}

bool AllyController::ContainAllyHigherCost(double maximumFood, int rank) const {
  double requireCost = UnitController::GetHigherCost(GetPlayerModel<DeckModel>().SelectedDeck(), maximumFood, rank);
  // Looks through the whole list, so a dead unit that isn't removed yet counts too, and so does
  // one that isn't in the deck. With a bar of 80, a single unit that costs 90 is enough.
  return std::any_of(allies.begin(), allies.end(),
                     [&](auto& ally) { return UnitController::GetBaseFoodCost(ally->index_item()) >= requireCost; });
}

// Orders

void AllyController::StandbyAllies() {
  for (const Ref<Ally>& ally : allies) ally->StandBy();
}

void AllyController::SetSpeed(float factor) {
  // Production waits belong to items rather than units, so they follow the speed even when no such
  // unit is on the field.
  for (auto& [unit, cooldown] : cacheProductionCooldown_) cooldown.Follow(factor);
  for (const Ref<Ally>& ally : allies)
    for (UnitSkillBaseData& skill : ally->sk->skills) skill.cooldown->Follow(factor);
}

// Active skills

namespace {

/// Skills that are only cast while they would hit somebody.
constexpr std::string_view skillsCheckEnemy[] = {"skill_level_unit_active_artemis_archer_01"};

const std::string& ActiveSkill(const ItemConfigItem& item) {
  return GetRow<ItemSkillGroupConfig>(item.index_name).GetUnitActiveSkill();
}

/// Nothing throws a gate keeper off his post.
bool IsFree(const Ally& ally) { return ally.isAlive() && (ally.isGateKeeper || !ally.hit.isCC()); }

}  // namespace

Ally* AllyController::Caster(const ItemConfigItem& itemCfg) const {
  // Items are compared by address, so `itemCfg` has to be the config's own row and not a copy.
  // When nobody is free, the first unit of the item stands in, even dead or held, so that there is
  // still a cooldown to show.
  auto free = std::find_if(allies.begin(), allies.end(),
                           [&](auto& ally) { return ally->itemCfg == &itemCfg && IsFree(*ally); });
  return free == allies.end() ? GetAlly(itemCfg.index_name) : free->Get();
}

Refusal AllyController::WhyNotCastSkill(const ItemConfigItem& itemCfg) {
  if (GameController::instance->IsOver()) return Refusal::Silent();  // all stand still
  const std::string& skill = ActiveSkill(itemCfg);
  Ally* caster = Caster(itemCfg);
  ICoolDown* cooldown = caster ? caster->sk->GetCooldown(skill) : nullptr;  // it lacks skills of higher levels
  if (!cooldown || cooldown->IsCooling()) return Refusal::Silent();
  const auto& row = GetRow<UnitSkillConfig>(skill);
  auto hits = [&](const Ref<Ally>& ally) {
    return ally->isAlive() && ally->itemCfg == &itemCfg && TargetQueries::CanHitEnemy(*ally, row, true);
  };
  // One living unit of the item with an enemy in reach is enough; it needn't be the caster itself.
  if (Contains(skillsCheckEnemy, skill) && std::ranges::none_of(allies, hits))
    return "name_text_unit_skill_range_limit_guide";
  // There is a caster here, since it had a cooldown above. It is only unfree when no unit of the
  // item is free, so one held unit doesn't block the others.
  return IsFree(*caster) ? Refusal() : Refusal::Silent();
}

void AllyController::CastSkill(int indexItem) {
  const auto& item = GetRow<ItemConfig>(indexItem);
  const auto& row = GetRow<UnitSkillConfig>(ActiveSkill(item));
  std::vector<Ally*> casters = GetAllies();
  // Leaves the living units of this item that have the skill and are free. Their own cooldowns
  // aren't asked: whoever casts starts the wait anew with the others.
  std::erase_if(casters, [&](Ally* ally) {
    return ally->itemCfg != &item || !ally->sk->GetSkill(row.index_name) || !IsFree(*ally);
  });
  for (Ally* ally : casters) {
    ICoolDown& cooldown = *ally->sk->GetCooldown(row.index_name);
    cooldown.Restart();
    // The stat is the percentage of the wait that remains. At 80 with a duration of 20, the spared
    // part is 0.2, so 4 seconds are taken off and 16 are left. At 100 nothing is spared.
    auto spared = static_cast<float>((100 - ally->stat.skill_cooldown_time.GetFinalValue()) / 100);
    cooldown.ReduceCooldown(spared * cooldown.GetDuration());
    ally->Attack({.skill = &row,
                  .timeScaleAnimation = 1,
                  .attackType = AnimationType::active_skill,
                  .firstCaster = ally == casters.front(),
                  .keepsGate = ally->isGateKeeper});
  }
  SpawnVFXSkillAnticipation(casters);
}

/// Those who stand close together share one picture.
void AllyController::SpawnVFXSkillAnticipation(const std::vector<Ally*>& casters) {
  constexpr float reach = 2;
  std::vector<float> shown;
  for (Ally* ally : casters) {
    Vec2 foot = ally->GetPositionCharacter(CharacterPartType::foot);
    // Measured only along x, and against places that already have a picture. With feet at 0, 1.5
    // and 3, the second is covered by the first, while the third is 3 away from it and gets its
    // own.
    if (std::any_of(shown.begin(), shown.end(), [&](float x) { return std::abs(foot.x - x) < reach; })) continue;
    shown.push_back(foot.x);
    CombatVFXController::ShowCustomized(
        ally->resource_char, VFXCategoryType::skill_anticipation,
        {.pos = foot, .flipValue = ally->ObjectFlipValue(), .hurries = true, .disposable = &ally->Disposables()});
  }
}

void AllyController::WatchCanCastSkill(Subscriptions& group, int indexItem, std::function<void(bool, ICoolDown*)> f) {
  // Runs until `group` is cleared, and it holds this controller, so the group must not outlive it.
  EveryFrame(group, [this, &item = GetRow<ItemConfig>(indexItem), f = std::move(f)](float) {
    // Looked up anew each frame, because the unit that answered last time may be held, dead or
    // back in the pool by now.
    Ally* caster = Caster(item);
    f(CanCastSkill(item), caster ? caster->sk->GetCooldown(ActiveSkill(item)) : nullptr);
  });
}
