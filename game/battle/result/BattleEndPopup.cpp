/*
 * Leads the player out of a finished battle: home, into the same stage again or on to the next.
 * The flag forceHome_ decides: it starts out true, so that a plain close ends in GoHome, and
 * StayInBattle clears it when play goes on in this scene. PlayAgain and PlayNext both pass through
 * MayBeginAnother first, which asks whether the mode is still open.
 */
#include "game/battle/result/BattleEndPopup.h"

#include "engine/core/Loop.h"
#include "game/app/AssetManager.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/GameController.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/meta/UnitController.h"
#include "game/ui/menu/map/ContentBattleEvent.h"

void BattleEndPopup::OnStart() {
  BasePopup::OnStart();
  HoldTouches();
  btnHome->onClick.Subscribe(subs, [this] { OnClickHome(); });
  if (btnRestart) btnRestart->onClick.Subscribe(subs, [this] { PlayAgain(); });
}

void BattleEndPopup::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  if (isRunAnim && forceHome_) GoHome();  // whoever closes all popups at once goes on by himself
}

void BattleEndPopup::OnClickHome() {
  // Comes before closing, which leads on to the menu scene; the static fields it fills outlast the
  // change of scene.
  ReturnToEvent();
  ClosePopup();
}

void BattleEndPopup::ReturnToEvent() {
  const PartType mode = GameController::partType();
  if (mode != PartType::event_normal && mode != PartType::event_frozen) return;
  const int location = GameController::location();
  ContentBattleEvent::returnMode = mode;
  ContentBattleEvent::returnLocation = StageController::IsStageStarClearedEvent(mode, location) ? -1 : location;
}

void BattleEndPopup::GoHome() {
  GameController::ExitGameMode();
  LoadScene("4-menu");
}

void BattleEndPopup::ShowHeroes(const std::string& animation) {
  auto units = DeckGameController::instance->GetUnitCanSpawn();
  for (size_t i = 0; i < heroes.size(); ++i) {
    // With 3 units and 5 places the last two are hidden; units beyond the last place are left out.
    heroes[i]->object().SetActive(i < units.size());
    if (i >= units.size()) continue;
    auto [character, skin] = UnitController::GetResourceCharAlly(units[i]);
    heroes[i]->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(character), skin);
    heroes[i]->Play(animation, true);
  }
}

bool BattleEndPopup::StayInBattle() {
  if (IsClosing()) return false;
  // Must be cleared before ClosePopup, or OnClosePopup would take the player home.
  forceHome_ = false;
  ClosePopup();
  return true;
}

/// When an event closes, whoever is still there ends his battle, but begins none.
bool BattleEndPopup::MayBeginAnother() {
  if (!Refuse(ModeOpening::WhyClosed(GameController::partType()))) return StayInBattle();
  // The popup stays open and forceHome_ stays set, so closing it still leads home.
  GameController::instance->isBreakthroughRx = false;
  return false;
}

void BattleEndPopup::PlayAgain() {
  if (MayBeginAnother()) GameController::instance->RestartStage().Detach();
}

void BattleEndPopup::PlayNext() {
  if (MayBeginAnother()) GameController::instance->LoadNextStage().Detach();
}
