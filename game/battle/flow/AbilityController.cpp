/*
 * Holds the player's battle skills in a table and turns each use into an ability object on the
 * field. LoadSpecialAbility fills the table or starts its cooldowns anew, WhyNotUseSkill answers
 * from a skill's counts and cooldown, and UsePower takes the use, spawns the object from the pool
 * and sets it up. UsePower doesn't ask whether the skill is ready, so its callers have to ask
 * first. The object stays in `abilities` until RemoveAbility or ClearField takes it out. Food
 * storage is used like other skills, but its level lives in lvCapacityRx, which drives a stat of
 * the castle.
 */
#include "game/battle/flow/AbilityController.h"

#include "engine/base/Log.h"
#include "game/app/AudioController.h"
#include "game/battle/flow/AbilityBase.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Formula.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/Match.h"
#include "game/meta/MissionController.h"
#include "game/meta/SkillController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(AbilityController);
COMPONENT(TutorialModeAbilityController);

using SkillRow = AbilityController::SkillRow;
using AbilityData = AbilityController::AbilityData;

namespace {

// Fetched at each call, so nothing here holds on to the stats of a castle from an earlier stage.
TowerStatBase& Castle() { return GameController::instance->GetStatTowerAlly(); }

template <class Test>
AbilityData* FirstSkill(const std::vector<Keep<AbilityData>>& skills, Test test) {
  const auto* found = FirstWhere(skills, [&](const auto& skill) { return test(*skill->cfg); });
  return found ? found->Get() : nullptr;
}

}  // namespace

// One skill

void AbilityData::Begin(const TowerStatBase& castle) {
  // The full wait is set first and then shortened, so the cooldown keeps its normal length while
  // less of it is left. With a cooldown of 30 and a first wait of 10, 20 are taken off and 10
  // remain. A first wait longer than the cooldown takes off nothing, as the difference is held at
  // 0.
  cooldown.Restart(cfg->cooldown_value);
  double first =
      Formula::GetFinalStatWithMultiply(cfg->cooldown_start_value, castle.start_skill_cooldown_time.GetFinalValue());
  cooldown.ReduceCooldown(static_cast<float>(std::max(0.0, cfg->cooldown_value - first)));
}

// The table

void AbilityController::OnStart() {
  // Uses bought during a battle reach the table this way, also for a skill that isn't in it yet.
  SkillController::onBought.Subscribe(subs,
                                      [this](const std::string& skill, int uses) { AddOrUpdateAbility(skill, uses); });
}

AbilityData& AbilityController::AddAbility(const SkillRow& row) {
  AbilityData& skill = *allySkillAbilities.emplace_back(new AbilityData(row, GetAmountRemain(row)));
  skill.Begin(Castle());
  // A skill can come in the middle of a battle, and SetSpeed only reaches those that are in the
  // table when it is called.
  skill.SetSpeed(GameController::instance->SpeedFactor());
  return skill;
}

void AbilityController::LoadSkillGroup() {
  for (const SkillRow* row : SkillController::SkillsOf(TowerController::instance->IndexTower())) AddAbility(*row);
}

void AbilityController::LoadSpecialAbility() {
  ClearField();
  // Begin touches nothing but the cooldown, so both counts of an existing table carry over. Only
  // after ResetAbility are they read afresh.
  if (allySkillAbilities.empty())
    LoadSkillGroup();
  else
    for (auto& skill : allySkillAbilities) skill->Begin(Castle());
  NotifyAbilityChanged();
  // Drops the subscription of the previous load; otherwise one more would write the same stat
  // after each load.
  capacity_.Clear();
  if (const SkillRow* storage = GetBattleSkill(SkillType::food_storage))
    lvCapacityRx.Subscribe(
        capacity_, [storage](int level) { Castle().UpdateStat(storage->stat_type, storage->GetStatValue(level)); });
  // Raised last, when the table and the storage level are ready to be read.
  OnEventLoadSpecialAbility.Raise();
}

// Goes past RemoveAbility and so tells nobody that the abilities are gone; both callers notify
// afterwards.
void AbilityController::ClearField() {
  abilities.clear();
  pool->DespawnAll();
  ResetCapacity();
}

void AbilityController::ResetCapacity() {
  if (const SkillRow* storage = GetBattleSkill(SkillType::food_storage)) SetCapacityLevel(storage->level_min);
}

void AbilityController::ResetAbility() {
  ClearField();
  // With the table empty, the next LoadSpecialAbility builds it from the castle's rows again.
  allySkillAbilities.clear();
  NotifyAbilityChanged();
}

void AbilityController::SetSpeed(float factor) {
  for (auto& skill : allySkillAbilities) skill->SetSpeed(factor);
}

// Questions

const SkillRow* AbilityController::GetBattleSkill(SkillType skillType) const {
  // The table comes first, then the castle's rows, so the answer is there even while the table is
  // empty, as after ResetAbility.
  if (const AbilityData* skill = GetSkill(skillType)) return skill->cfg;
  for (const SkillRow* row : SkillController::SkillsOf(TowerController::instance->IndexTower()))
    if (row->skill_type == skillType) return row;
  return nullptr;
}

AbilityData* AbilityController::GetSkill(const std::string& index_name) const {
  return FirstSkill(allySkillAbilities, [&](const SkillRow& row) { return row.index_name == index_name; });
}
AbilityData* AbilityController::GetSkill(SkillType type) const {
  return FirstSkill(allySkillAbilities, [&](const SkillRow& row) { return row.skill_type == type; });
}

Refusal AbilityController::WhyNotUseSkill(const std::string& index_name) const {
  const AbilityData* skill = GetSkill(index_name);
  if (!skill) return Refusal::Silent();
  const SkillType type = skill->cfg->skill_type;
  if (KindOf(type).IsSold()) {
    // The battle's limit is asked before the stock, because buying more doesn't help against it.
    // With 5 owned and a limit of 3, the third use leaves 2 owned and 0 allowed, and this banner
    // is the answer. Skills that aren't sold pass both counts and only wait for their cooldown.
    if (skill->useCountMaxRx.Get() <= 0) return "ui_text_banner_no_longer_available";
    if (skill->useCountRx.Get() <= 0) return Refusal::Lacking(index_name);
  }
  if (!skill->cooldown.IsCooling()) return {};
  return type == SkillType::basic_range_attack ? "name_text_common_arrow_cannon_not_ready_notice_banner" : "";
}

bool AbilityController::IsAbilityUnlock(const SkillRow& row) const { return SkillController::IsAbilityUnlock(row); }

int AbilityController::GetAmountRemain(const SkillRow& row) const {
  return GetPlayerModel<BattleSkillModel>().GetSkillAttribute(row.index_name).useAmount();
}

AbilityData& AbilityController::AddOrUpdateAbility(const std::string& skill_ref, int val) {
  AbilityData* skill = GetSkill(skill_ref);
  if (!skill) skill = &AddAbility(GetRow<BattleSkillLevelConfig>(skill_ref));
  // Only the stock grows. The number still allowed in this battle stays, however many are bought.
  skill->useCountRx += val;
  NotifyAbilityChanged();
  return *skill;
}

// Use

float AbilityController::GetFinalSkillDuration(const SkillRow& row) const {
  // The castle's stat is read at the moment of use, so a later change of it counts from the next
  // use on.
  return static_cast<float>(
      Formula::GetFinalStatWithMultiply(Castle().skill_cooldown_time.GetFinalValue(), row.cooldown_value));
}

void AbilityController::UsePower(TeamType teamType, const std::string& index_name) {
  const auto& row = GetRow<BattleSkillLevelConfig>(index_name);
  if (teamType == TeamType::team) {
    AbilityData* skill = GetSkill(index_name);
    // Thrown before anything is counted or saved, so a failed call leaves no trace.
    if (!skill) throw Error("the player's castle has no skill \"{}\", which it shall use", index_name);
    GameController::instance->UpdateProgressAchievement(StageAchieveConditionType::stage_battle_use_count, 1);
    MissionController::UpdateProgress(MissionType::battle_skill_use, 1, true);
    skill->cooldown.Restart(GetFinalSkillDuration(row));
    skill->useCountRx -= 1;
    skill->useCountMaxRx -= 1;
    // Virtual: the tutorial saves nothing here, though the counts of the battle above still go
    // down.
    CostSkillUse(row);
  }
  // The pool's entry is looked up by the name of the enum value, so the two names have to agree.
  auto ability = pool->Spawn<AbilityBase>(EnumName(row.skill_type));
  // Listed before Setup, so that a RemoveAbility that comes during Setup would find it.
  abilities.push_back(ability);
  if (const AudioKey sound = KindOf(row.skill_type).sound; sound != AudioKey::none)
    AudioController::instance->PlaySound(sound);
  ability->Setup(teamType, row);
  NotifyAbilityChanged();
}

void AbilityController::RemoveAbility(AbilityBase& ability) {
  std::erase(abilities, &ability);
  ObjectPool::Despawn(ability.object());
  NotifyAbilityChanged();
}

/// What can always be used is counted too, from 0 down.
void AbilityController::CostSkillUse(const SkillRow& row) {
  auto& model = GetPlayerModel<BattleSkillModel>();
  auto& owned = model.GetSkillAttribute(row.index_name);
  // Subtracted before the log is written, so the log shows what is left: from 5 owned it reports a
  // hold of 4.
  owned.SubtractUseAmount(1);
  model.Save();
  const CastleSkillKind& kind = KindOf(row.skill_type);
  if (!kind.IsSold()) return;
  CloudServicesController::LogEventResource({.isGet = false,
                                             .category = kind.category,
                                             .resource_name = row.index_name,
                                             .resource_result = "Use",
                                             .resource_delta = 1,
                                             .resource_hold = owned.useAmount(),
                                             .reason = GameController::LogReason(),
                                             .reason_detail = GameController::LogDetail()});
}

// Food storage

bool AbilityController::IsCapacityLevelMax() const {
  const SkillRow* storage = GetBattleSkill(SkillType::food_storage);
  // A castle without storage counts as full. WhyNotUpgradeCapacity relies on that when it uses the
  // row without asking for null.
  return !storage || lvCapacityRx.Get() >= storage->level_max;
}

Refusal AbilityController::WhyNotUpgradeCapacity() const {
  if (IsCapacityLevelMax()) return "uitext_common_reach_max_level";
  // The price is looked up by the present level, the one being left. Food that matches it exactly
  // is enough.
  const double price = GetBattleSkill(SkillType::food_storage)->GetLevelCost(lvCapacityRx.Get());
  return Castle().food_capacity() >= price ? Refusal() : "name_text_common_not_enough_food_notice_banner";
}

void AbilityController::UpgradeCapacity() {
  GameController::instance->UpdateProgressAchievement(StageAchieveConditionType::elixir_skill_upgrade, 1);
  // Needs a castle with a storage row, which is certain once CanUpgradeCapacity has said yes. The
  // use goes through UsePower like that of other skills.
  UsePower(TeamType::team, GetBattleSkill(SkillType::food_storage)->index_name);
}
