/*
 * Holds the battle paused from creation until closing, names the lost stage and leads home.
 * BackToHome stores the destination and closes at once or after a warning; GoHome later hands the
 * destination to the menu.
 */
#include "game/ui/result/PopupLoseStage.h"

#include "game/app/AudioController.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/meta/StageUtils.h"
#include "game/tutorial/TutorialController.h"
#include "game/ui/result/PopupWarningLeaveStage.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(PopupLoseStage);

void PopupLoseStage::OnCreate() { GameController::instance->Pause(pause_); }

void PopupLoseStage::OnStart() {
  BattleEndPopup::OnStart();
  AudioController::instance->PlaySound(AudioKey::lose);
  UpdateLocalizeLocationText();
  ShowHeroes("sad");
  TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_defeat_story_mode, -1);
}

void PopupLoseStage::UpdateLocalizeLocationText() {
  const auto [part, chapter, stage] = StageUtils::GetLocation(GameController::location());
  const PartType mode = GameController::partType();
  // The event modes are named by stage alone, so their chapter is left out.
  if (mode == PartType::event_normal || mode == PartType::event_frozen)
    localizedStage->SetKeyAndParameters(LocalizedHelper::Stage, {stage});
  else
    localizedStage->SetKeyAndParameters("name_text_chapter_stage", {chapter, stage});
}

void PopupLoseStage::BackToHome(ContentIndex content) {
  if (IsClosing()) return;
  // Stored before the warning opens, since the answer comes back through a callback that carries
  // no destination.
  content_ = content;
  if (CombatBuffController::instance->AnyBuffCombatRunning())
    AskFirst().Detach();
  else
    ClosePopup();
}

Task<> PopupLoseStage::AskFirst() {
  auto warning = co_await PopupManager::instance->OpenPopup<PopupWarningLeaveStage>();
  warning->Setup({this, [this] { ClosePopup(); }});
}

void PopupLoseStage::OnClosePopup(bool isRunAnim) {
  // Gives up the hold on the battle that OnCreate took.
  pause_.Clear();
  BattleEndPopup::OnClosePopup(isRunAnim);
}

void PopupLoseStage::GoHome() {
  // Set before the base goes home, so that the menu finds it.
  MenuController::moveToContent = content_;
  BattleEndPopup::GoHome();
}
