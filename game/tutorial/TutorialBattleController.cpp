/*
 * Connects the steps of a tutorial with what happens in a battle. For a given step it answers
 * whether its event can come now and whether it has come, reading the state of the battle's
 * controllers. Stage events tell it when the field is loaded and when a tutorial has to end with
 * its battle. Each frame it also pauses the battle while a tutorial runs under a popup that its
 * current step isn't about. A hit on the castle is remembered for one update only.
 */
#include "game/tutorial/TutorialBattleController.h"

#include <algorithm>

#include "game/app/PopupManager.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/TargetQueries.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/TutorialController.h"

COMPONENT(TutorialBattleController);

namespace {

using Awaited = TutorialScriptOpenType;

/// The first battle is fought until its tutorial is over. Any other one ends when its battle is won: what it waits for
/// can't come any more, and later ones must not wait behind it.
void EndTutorial() {
  if (!TutorialController::InTutorial()) return;
  if (GetRow<TutorialConfig>(TutorialController::tutorialIndexRx.Get()).tutorial_type != TutorialType::battle_tutorial)
    TutorialController::BreakOffTutorial();
}

/// What the current step waits for comes in a battle.
bool IsOfBattle() {
  return TutorialController::InTutorial() &&
         TutorialOpenContentTypeExt::IsInBattle(TutorialController::GetCurrentAttributeStep().open_content_type);
}

bool IsSkillUnlocked(SkillType type) {
  const auto* skill = AbilityController::instance->GetBattleSkill(type);
  return skill && AbilityController::instance->IsAbilityUnlock(*skill);
}

// Needs a finished cooldown on top of the unlocking, so a skill can be unlocked and still not be
// ready. A skill that isn't found is neither.
bool IsSkillReady(SkillType type) {
  const auto* skill = AbilityController::instance->GetSkill(type);
  return skill && skill->cooldown.IsFinished() && IsSkillUnlocked(type);
}

/// Only the deck in use is filled.
bool CanProduce() {
  for (const auto& deck : DeckGameController::instance->decks)
    for (const Rx<int>& unit : deck)
      if (AllyController::instance->CanSpawnAlly(GetConfig<ItemConfig>().GetConfig(unit.Get()))) return true;
  return false;
}

bool CanCastUnitSkill() {
  auto units = AllyController::instance->GetAllies();
  return std::any_of(units.begin(), units.end(), [](const Ally* unit) {
    return TargetQueries::CanUseSkill(*unit) && AllyController::instance->CanCastSkill(*unit->itemCfg);
  });
}

// On the scale from 0 to 100 that the steps use: a castle with a quarter of its health left gives
// 25.
double HealthPercent(const TowerStatBase& castle) { return castle.hp() / castle.hp_max.GetFinalValue() * 100; }

int KilledBosses() {
  int killed = 0;
  // Counts are kept for each kind of monster, so 2 of one boss and 1 of another make 3. Kinds
  // without a row in UnitEnemyConfig are passed over.
  for (const auto& [monster, count] : GameController::instance->cacheMonsterCount) {
    const auto* row = GetConfig<UnitEnemyConfig>().GetConfig(GetRow<ItemConfig>(monster).enemy_unit_detail_ref);
    if (row && row->character_type == CharacterType::boss) killed += count;
  }
  return killed;
}

}  // namespace

void TutorialBattleController::OnStart() {
  TutorialWatcher::OnStart();
  GameController::OnEventLoadStage.Subscribe(subs, [this] {
    // From here until the stage is loaded CanCome refuses every step, so none is judged by a field
    // that is being replaced.
    isLoaded_ = false;
    if (!IsOfBattle()) EndTutorial();  // whoever begins one anew hears the rest
  });
  GameController::OnEventStageLoaded.Subscribe(subs, [this] {
    isLoaded_ = true;
    // Lets go of the castle of the last stage before listening to the new one; otherwise
    // subscriptions would pile up with each stage.
    stage_.Clear();
    TowerController::instance->towerAlly->stat.cmdTakeDamage.Subscribe(stage_, [this] { isHit_ = true; });
  });
  GameController::OnEventWinStage.Subscribe(subs, EndTutorial);
}

void TutorialBattleController::OnUpdate() {
  TutorialWatcher::OnUpdate();
  // Cleared after the base update, so that a hit since the last frame still stands while that
  // runs. Cleared before it, the hit would be lost.
  isHit_ = false;
  const bool isWaiting = TutorialController::InTutorial() && !IsReady();
  // The pause is taken or released only when the answer changes, not in each frame. It is held by
  // wait_, and clearing that releases it.
  if (std::exchange(isWaiting_, isWaiting) == isWaiting) return;
  if (isWaiting)
    GameController::instance->Pause(wait_);
  else
    wait_.Clear();
}

/// A notice from the start may lie over the field. Results, defeats and cards are explained while they are open.
bool TutorialBattleController::IsReady() const {
  using Place = TutorialOpenContentType;
  // The step is looked at only when a popup is open. OnUpdate asks InTutorial first, so there is a
  // current step by then.
  return PopupManager::instance->countListPopupOpen() == 0 ||
         IsOneOf(TutorialController::GetCurrentAttributeStep().open_content_type,
                 {Place::stage_clear_screen, Place::stage_defeat_story_mode, Place::infinity_cardselect_screen});
}

bool TutorialBattleController::CanCome(const StepRow& step) const {
  const auto& game = *GameController::instance;
  // Past this line a battle that goes on lets any step through, a won one just the two kinds named
  // below, and a lost one none.
  if (!isLoaded_ || game.isGamePausedRx().Get() || !IsOfBattle()) return false;
  // With the castle its lord goes home too, and he still has something to say.
  return !game.IsOver() ||
         (game.endRx.Get() == BattleEnd::won &&
          IsOneOf(step.script_open_type, {Awaited::enemy_tower_hp_per, Awaited::enemy_boss_kill_count}));
}

float TutorialBattleController::Delta() const { return GameController::BattleDelta(); }

bool TutorialBattleController::HasCome(const StepRow& step) const {
  const int value = step.CompleteValue();
  switch (step.script_open_type) {
    case Awaited::enter_stage:
      // Later stages count too: a step that waits for location 3 also comes at location 5.
      return GameController::location() >= value;
    case Awaited::enter_event_frozen_stage:
      return true;
    case Awaited::user_tower_under_atk:
      // True only in the update that follows a hit, as OnUpdate clears it.
      return isHit_;
    case Awaited::food_skill_enable:
      return AbilityController::instance->CanUpgradeCapacity();
    case Awaited::unit_production_enable:
      return CanProduce();
    case Awaited::attack_skill_enable:
      return IsSkillReady(SkillType::basic_range_attack);
    case Awaited::tornado_skill_enable:
      return IsSkillReady(SkillType::range_knockback);
    case Awaited::tornado_skill_unlock:
      // Unlock steps don't ask for the cooldown, unlike the enable step of the same skill.
      return IsSkillUnlocked(SkillType::range_knockback);
    case Awaited::holy_sword_skill_enable:
      return IsSkillReady(SkillType::super_range_attack);
    case Awaited::holy_sword_skill_unlock:
      return IsSkillUnlocked(SkillType::super_range_attack);
    case Awaited::holy_shield_skill_enable:
      return IsSkillReady(SkillType::defence);
    case Awaited::holy_shield_skill_unlock:
      return IsSkillUnlocked(SkillType::defence);
    case Awaited::monster_spawn:
      // The cast keeps the comparison signed, since size() is unsigned and value is an int.
      return static_cast<int>(MonsterController::instance->GetMonsters().size()) >= value;
    case Awaited::ally_unit_spawn:
      return static_cast<int>(AllyController::instance->GetAllies().size()) >= value;
    case Awaited::unit_skill_enable:
      return CanCastUnitSkill();
    case Awaited::user_tower_hp_per:
      // Met at the value and below it: 50 comes at exactly 50 percent and also at 49.9, so a large
      // hit that jumps past the mark still counts.
      return HealthPercent(TowerController::instance->towerAlly->stat) <= value;
    case Awaited::enemy_tower_hp_per:
      return HealthPercent(TowerController::instance->towerEnemy->stat) <= value;
    case Awaited::enemy_boss_kill_count:
      // The end of the battle also counts, whatever the number of bosses. CanCome lets an ended
      // battle through for this step only if it was won, so a lost one doesn't bring it.
      return KilledBosses() >= value || GameController::instance->IsOver();
    case Awaited::mercenary_enable:
      return MercenaryController::instance->CanSpawnMercenary();
    default:
      // Whatever else a step may wait for doesn't come from here.
      return false;
  }
}
