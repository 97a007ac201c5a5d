/*
 * Leads the player through the steps of the running tutorial. tutorialIndexRx names its config row
 * and stepCollection holds its steps; the first that isn't completed is the current one. Events of
 * the game are reported here, move that step on if it awaits them, and notify the subscribers.
 * When the steps are done, the tutorial is recorded in the saves and its steps are cleared, which
 * also marks it as over.
 */
#include "game/meta/TutorialController.h"

#include <limits>

#include "engine/core/Loop.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/TutorialCustomConfig.h"
#include "game/meta/BattleChoice.h"
#include "game/meta/DeckController.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TutorialModel.h"

namespace {

using namespace TutorialController;

// Used as a signal only: its value is never set or read here, so it has to be notified by hand.
Rx<bool> mayHaveGoneOn;

const AtGameEnd forget(RemoveTutorial);

const TutorialConfigItem* RunningRow() { return GetConfig<TutorialConfig>().GetConfig(tutorialIndexRx.Get()); }

/// Once, at the end: later the deck is the player's own.
bool TryCompleteTutorial() {
  // No steps means that nothing runs or that the end is already recorded, so later reports stop
  // here.
  if (stepCollection.empty() || InTutorial()) return false;
  CompleteTutorial();
  return true;
}

// The member function passed in decides how the value is applied. An event that the current step
// doesn't await is dropped and not kept for a later step.
template <class Type>
void Report(Type type, int value, void (StepItem::*take)(int)) {
  Keep<Step> step = TryGetCurrentStep();
  if (StepItem* item = step ? step->Awaits(type) : nullptr) {
    (item->*take)(value);
    NotifyManual();
  }
  TryCompleteTutorial();
}

void EquipDeckCustom(const TutorialCustomConfigItem& custom) {
  auto& model = GetPlayerModel<DeckModel>();
  int deck = model.SelectedDeck(), slot = 0;
  DeckController::UnEquipAllDeck(deck, false);
  for (const auto& entry : custom.decks) {
    const ItemConfigItem* unit = GetConfig<ItemConfig>().GetConfig(entry.deck_unit_id);
    if (unit) DeckController::EquipDeck(unit->index_num, slot, deck, false);
    // Counts on even when a unit is unknown, so that the others keep their places: with the second
    // of three missing, slots 0 and 2 are filled.
    ++slot;
  }
  model.Save();
}

/// Some events come about by themselves. False when this one has to be waited for.
bool BringAbout(TutorialScriptOpenType event) {
  // Nothing has to be done for this one: it has come about as soon as some reward can be claimed.
  if (event == TutorialScriptOpenType::treasure_buff_unlock)
    return TreasureController::AnyTreasureItemCollectionCanClaimReward();
  if (event != TutorialScriptOpenType::force_enter_stage) return false;
  // The choice of battle has to be made before the scene that plays it is loaded.
  BattleChoice::InitGameMode(GetCustomTutorialConfig().location_integer().Location(), PartType::tutorial_mode);
  LoadScene("9-tutorial-battle-scene");
  return true;
}

/// Who has come further without a record of it doesn't begin again.
const AfterLoading completes([] {
  if (!TutorialController::IsPlayerPassFirstStage()) return;
  const GeneralConfig& settings = GetConfig<GeneralConfig>();
  // Recorded ones are skipped; otherwise each loading would complete them again, with a save and
  // perhaps a change of deck.
  for (const std::string& index : {settings.first_battle_tutorial_index(), settings.tutorial_select_stage_index()})
    if (!GetPlayerModel<TutorialModel>().IsTutorialCompleted(index)) TutorialController::CompleteTutorial(index);
});

}  // namespace

// Reports

void TutorialController::SetTutorialProgress(TutorialScriptOpenType type, int value) {
  Report(type, value, &StepItem::SetProgressValue);
}
void TutorialController::SetTutorialProgress(ScriptActionType type, int value) {
  Report(type, value, &StepItem::SetProgressValue);
}
void TutorialController::UpdateTutorialProgress(TutorialScriptOpenType type, int value) {
  Report(type, value, &StepItem::UpdateProgressValue);
}
void TutorialController::UpdateTutorialProgress(ScriptActionType type, int value) {
  Report(type, value, &StepItem::UpdateProgressValue);
}

// True when a script is running or the awaited event has just been brought about; false when the
// player has to act, or when no tutorial can go on.
bool TutorialController::TryAutoUpdateTutorialProgress() {
  if (ServerAPIController::IsLockedOut() || !InTutorial()) return false;
  if (IsTutorialScript()) return true;
  const auto event = GetCurrentAttributeStep().script_open_type;
  if (!BringAbout(event)) return false;
  UpdateTutorialProgress(event, 1);
  return true;
}

void TutorialController::ContinueTutorial() {
  Keep<Step> step = TryGetCurrentStep();
  if (!step) return;
  // The largest int stands in for the amount that the item asks for, which needn't be known here.
  step->TryGetStepInProgress()->SetProgressValue(std::numeric_limits<int>::max());
  NotifyManual();
}

// Where it stands

Keep<TutorialController::Step> TutorialController::TryGetCurrentStep() {
  for (const Keep<Step>& step : stepCollection)
    if (!step->IsCompleted()) return step;
  return {};
}

bool TutorialController::IsTutorialScript() {
  Keep<Step> step = TryGetCurrentStep();
  return step && step->IsCurrentStepAreScript();
}

const TutorialScriptConfigItem::Attribute* TutorialController::TryGetCurrentLine() {
  if (!IsTutorialScript()) return nullptr;
  const auto* lines = GetConfig<TutorialScriptConfig>().GetConfig(GetCurrentAttributeStep().script_ref);
  // The script comes from the current step, the line from that step's item in progress. Null
  // outside of a script or when the config lacks its row.
  return lines ? lines->GetAttribute(TryGetCurrentStep()->TryGetStepInProgress()->step) : nullptr;
}

const TutorialConfigItem::Attribute& TutorialController::GetCurrentAttributeStep() {
  // Needs a running tutorial with an uncompleted step, as nothing is checked for null here.
  return *RunningRow()->GetAttributeByStep(TryGetCurrentStep()->main.step);
}

bool TutorialController::IsTutorialUnfinished(TutorialScriptOpenType type) {
  Keep<Step> step = TryGetCurrentStep();
  return step && step->Awaits(type);
}

bool TutorialController::IsTutorialSameLocation(TutorialOpenContentType type) {
  const auto* row = RunningRow();
  return row && row->GetInitStep() && row->GetInitStep()->open_content_type == type;
}

bool TutorialController::IsTutorialContainCustomData() {
  const auto* row = RunningRow();
  return row && row->ContainCustomData();
}

const TutorialCustomConfigItem& TutorialController::GetCustomTutorialConfig() {
  // Only for a tutorial with custom data; ask IsTutorialContainCustomData first.
  return GetRow<TutorialCustomConfig>(GetRow<TutorialConfig>(tutorialIndexRx.Get()).custom_ref);
}

bool TutorialController::IsPlayerPassFirstStage() {
  // Standing on the first stage isn't enough; the story must have moved beyond it.
  return StageController::GetLocationValue(PartType::mode_story) >
         StageController::GetFirstLocation(PartType::mode_story);
}

// Following it

Keep<GroupItem> TutorialController::SubscribeTutorialNotify(Subscriptions& group, std::function<void()> onEventCall) {
  return mayHaveGoneOn.Subscribe(group, std::move(onEventCall));
}

void TutorialController::NotifyManual() { mayHaveGoneOn.Notify(); }

// Ending

void TutorialController::CompleteTutorial(const std::string& which) {
  const std::string index = which.empty() ? tutorialIndexRx.Get() : which;
  // The running tutorial with its steps already cleared is over. A second call stops here and
  // doesn't replace the player's deck.
  const bool isOver = index == tutorialIndexRx.Get() && stepCollection.empty();
  if (index.empty() || isOver) return;
  const auto* row = GetConfig<TutorialConfig>().GetConfig(index);
  const auto* custom =
      row && row->ContainCustomData() ? GetConfig<TutorialCustomConfig>().GetConfig(row->custom_ref) : nullptr;
  if (custom && custom->tutorialType == TutorialType::deck_setting) EquipDeckCustom(*custom);
  stepCollection.clear();
  auto& model = GetPlayerModel<TutorialModel>();
  model.SetTutorialComplete(index);
  model.Save();
  // Comes last, so that subscribers find the steps gone and the record saved.
  NotifyManual();
}

void TutorialController::BreakOffTutorial() {
  Keep<Step> step = TryGetCurrentStep();
  if (!step) return;
  // Beyond the first step, or in the middle of a script, breaking off counts as completing. On the
  // first step the record is taken away instead, so that the tutorial can come again.
  if (step->main.step != stepCollection.front()->main.step || IsTutorialScript()) return CompleteTutorial();
  auto& model = GetPlayerModel<TutorialModel>();
  model.tutorialCompleted.Remove(tutorialIndexRx.Get());
  model.Save();
  ResetTutorial();
}

void TutorialController::ResetTutorial(const std::function<bool(const TutorialConfigItem&)>& onSpecificCondition) {
  const TutorialConfigItem* row = onSpecificCondition ? RunningRow() : nullptr;
  // The tutorial goes on when the condition holds for its row. Without a condition or a row it is
  // always reset.
  if (row && onSpecificCondition(*row)) return;
  // Emptied before anybody is notified, and nobody is when there was nothing to clear.
  if (std::exchange(stepCollection, {}).empty()) return;
  NotifyManual();
}

void TutorialController::RemoveTutorial() {
  // The index goes first, so that subscribers notified by the reset no longer see the old
  // tutorial.
  tutorialIndexRx = "";
  ResetTutorial();
}
