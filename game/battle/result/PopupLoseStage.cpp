/*
 * Holds the battle paused from its creation to its closing, and offers cards to fight on or the
 * way home. The home button leads through BackToHome, and so does the back press while something
 * paid for would be lost. BackToHome puts a warning in between in that case; otherwise Leave notes
 * the destination in the menu and closes.
 */
#include "game/battle/result/PopupLoseStage.h"

#include "game/app/AudioController.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/offers/ItemBuffInBattle.h"
#include "game/battle/result/PopupWarningLeaveStage.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/AudioEnums.h"
#include "game/data/GuideEnums.h"
#include "game/data/StageUtils.h"
#include "game/meta/TutorialController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(PopupLoseStage);

namespace {

/// That he bought for this battle and still has.
bool WouldLoseSomething() {
  // One of the two is enough: a running buff or a paid mercenary.
  return CombatBuffController::instance->AnyBuffCombatRunning() || MercenaryController::instance->IsPaidFor();
}

}  // namespace

// Kept apart from the other subscriptions, so that closing can lift the pause on its own.
void PopupLoseStage::OnCreate() { GameController::instance->Pause(pause_); }

void PopupLoseStage::OnStart() {
  BattleEndPopup::OnStart();
  AudioController::instance->PlaySound(AudioKey::lose);
  UpdateLocalizeLocationText();
  ShowHeroes("sad");
  OfferToGoOn();
  // Nobody explains anything in an endless run: the lesson would count as seen, unsaid.
  if (GameController::partType() != PartType::mode_endless)
    TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_defeat_story_mode, -1);
}

ConditionType PopupLoseStage::Condition() {
  return GameController::partType() == PartType::mode_endless ? ConditionType::endless_defeat
                                                              : ConditionType::stage_defeat;
}

void PopupLoseStage::OfferToGoOn() {
  // An endless defeat has its own condition, and with it its own choice of offers.
  for (const auto* row : BuffsOnOffer(BuffType::buy_buff, {Condition()})) {
    auto& card = Instantiate<ItemBuffRetry>(itemBuy_buff, *tfParent);
    card.Setup(*row);
    card.OnEventUseCard.Subscribe(subs, [this] { StayInBattle(); });
  }
}

void PopupLoseStage::UpdateLocalizeLocationText() {
  const auto [part, chapter, stage] = StageUtils::GetLocation(GameController::location());
  const PartType mode = GameController::partType();
  // The stages of events are named without their chapter.
  if (mode == PartType::event_normal || mode == PartType::event_frozen)
    localizedStage->SetKeyAndParameters(LocalizedHelper::Stage, {stage});
  else
    localizedStage->SetKeyAndParameters("name_text_chapter_stage", {chapter, stage});
}

void PopupLoseStage::BackToHome(ContentIndex content) {
  // A second tap during the closing would leave twice.
  if (IsClosing()) return;
  // This popup stays open under the warning.
  if (WouldLoseSomething()) return AskFirst(content).Detach();
  Leave(content);
}

/// An endless run has its result first.
void PopupLoseStage::Leave(ContentIndex content) {
  ReturnToEvent();
  // Set before closing, so the destination is in place by the time the closing runs.
  if (GameController::partType() != PartType::mode_endless) MenuController::moveToContent = content;
  ClosePopup();
}

Task<> PopupLoseStage::AskFirst(ContentIndex content) {
  auto warning = co_await PopupManager::instance->OpenPopup<PopupWarningLeaveStage>();
  // Leaving happens only through the exit button of the warning. If that is dismissed instead, the
  // player is back at this popup with his offers.
  warning->Setup({this, [this, content] { Leave(content); }});
}

/// Whoever would lose something is asked that way, too.
bool PopupLoseStage::TakesBack() {
  // With nothing to lose the back press is not taken over here.
  if (!IsTopmost() || !WouldLoseSomething()) return false;
  BackToHome(ContentIndex::undefined);
  return true;
}

void PopupLoseStage::OnClosePopup(bool isRunAnim) {
  // The battle is released before the base closes, so what follows does not find it still held by
  // this popup.
  pause_.Clear();
  BattleEndPopup::OnClosePopup(isRunAnim);
}
