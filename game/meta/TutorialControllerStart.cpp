/*
 * Chooses the tutorial that is due at a place in the game and starts it. The table's rows are
 * first cut down to the unseen ones of that place, then the event of a row's first step decides
 * whether it is due, judged by the stage, the battle, the treasures or the unit on the upgrade
 * screen. A row that begins is marked as seen, saved, and turned into the steps in
 * `stepCollection`, which the rest of the controller works through.
 */
#include <algorithm>

#include "game/data/CastleSkillKind.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/TutorialScriptConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/BattleChoice.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/TutorialController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TutorialModel.h"
#include "game/state/UnitModel.h"

namespace {

using namespace TutorialController;
using OpenType = TutorialScriptOpenType;
using StepRow = TutorialConfigItem::Attribute;

// Which one is due

const StepRow& FirstStep(const TutorialConfigItem& row) { return row.GetAttribute(row.FirstStep()); }

int StoryLocation() { return StageController::GetLocationValue(PartType::mode_story); }

/// Those that the player hasn't seen, as the table lists them.
std::vector<const TutorialConfigItem*> NotSeenHere(TutorialOpenContentType contentType) {
  // While a tutorial runs the list is empty, so both public functions below answer false without a
  // check of their own.
  if (InTutorial()) return {};
  if (contentType == TutorialOpenContentType::first_battle && IsPlayerPassFirstStage()) return {};
  auto rows = GetConfig<TutorialConfig>().GetConfigs();
  std::erase_if(rows, [&](const TutorialConfigItem* row) {
    return FirstStep(*row).open_content_type != contentType ||
           GetPlayerModel<TutorialModel>().IsTutorialCompleted(row->index);
  });
  return rows;
}

/// In a battle, of the player's castle.
bool IsUnlocked(SkillType type) {
  // Tested first, so that outside a battle the castle's skills aren't looked up at all.
  if (!BattleChoice::inBattle) return false;
  auto skills = SkillController::SkillsOf(UpgradeController::GetCastle().index_name);
  return std::any_of(skills.begin(), skills.end(), [&](const auto* row) {
    return row->skill_type == type && SkillController::IsAbilityUnlock(*row);
  });
}

/// Whether the unit that the upgrade screen shows has stars to raise.
bool HasStarLevel() {
  const auto* unit = GetConfig<ItemConfig>().GetConfig(shownUnit);
  if (!unit) return false;
  return GetPlayerModel<UnitModel>().GetUnitPromotion(unit->index_num).promoLevelRx.Get() >
         PromotionsOf(unit->index_name).MIN_LEVEL_PROMO_LEVEL_UPGRADE();
}

bool IsDue(const StepRow& first, int inputLocation) {
  const OpenType type = first.script_open_type;
  // The castle's skills come before the switch: its default would call them due even while they
  // are locked.
  for (const CastleSkillKind& skill : castleSkillKinds)
    if (skill.IsTaughtAt(type)) return IsUnlocked(skill.type);
  switch (type) {
    case OpenType::clear_stage:
    case OpenType::enter_stage:
      // With a target of 12, the row is due only when the given location, or for -1 the story's,
      // is exactly 12; having gone past it doesn't count.
      return first.CompleteValue() == (inputLocation == -1 ? StoryLocation() : inputLocation);
    case OpenType::enter_event_frozen_stage:
      // Here -1 isn't replaced by the story's location, so the caller has to pass the real one.
      return StageUtils::GetStage(inputLocation) == first.CompleteValue();
    case OpenType::treasure_buff_unlock:
      return TreasureController::AnyTreasureItemCollectionCanClaimReward();
    case OpenType::star_level_button_enable:
      return HasStarLevel();
    default:
      return true;
  }
}

// Its steps

Keep<Step> MakeStep(const StepRow& row) {
  Keep<Step> step(new Step);
  step->main.type = row.script_open_type;
  step->main.step = row.step;
  step->main.completeValue = row.CompleteValue();
  // Without a script the step has no lines and is done as soon as its event is.
  if (!row.ContainScript()) return step;
  for (const auto& line : GetRow<TutorialScriptConfig>(row.script_ref).attributes) {
    StepScript& script = step->scripts.emplace_back();
    script.type = line.script_action_type;
    script.step = line.step;
  }
  return step;
}

void Begin(const TutorialConfigItem& row) {
  // All steps are built before anything is marked or shown, so the shared state never holds half a
  // tutorial.
  std::vector<Keep<Step>> steps;
  for (const StepRow& step : row.attributes) steps.push_back(MakeStep(step));
  auto& model = GetPlayerModel<TutorialModel>();
  model.SetTutorialComplete(row.index);
  model.Save();
  // The steps go in before the index: an index without a step in progress reads as complete in
  // IsTutorialComplete().
  stepCollection = std::move(steps);
  tutorialIndexRx = row.index;
  NotifyManual();
}

}  // namespace

bool TutorialController::TrySetupTutorial(TutorialOpenContentType contentType, int inputLocation,
                                          const std::vector<TutorialScriptOpenType>& ignoreTypes) {
  for (const TutorialConfigItem* row : NotSeenHere(contentType)) {
    const StepRow& first = FirstStep(*row);
    // A row that isn't due only gives way to the next; the table's order decides between several
    // that are.
    if (Contains(ignoreTypes, first.script_open_type) || !IsDue(first, inputLocation)) continue;
    Begin(*row);
    return true;
  }
  return false;
}

bool TutorialController::ContainTutorialHere(TutorialOpenContentType contentType, int inputLocation) {
  auto rows = NotSeenHere(contentType);
  // Looks at the front row alone, while TrySetupTutorial goes on to later ones, so it may still
  // begin one after a false here.
  return !rows.empty() && IsDue(FirstStep(*rows.front()), inputLocation);
}
