#pragma once
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/app/BasePopup.h"

/// How a battle ended, and where to go from there. Only one way is taken, once; closing the popup leads home.
class BattleEndPopup : public BasePopup {
  FIELDS(BasePopup, btnHome, btnRestart, heroes)
  void OnStart() override;
  void OnClosePopup(bool isRunAnim) override;

  Ref<Button> btnHome;
  Maybe<Button> btnRestart;
  std::vector<Ref<SkeletonView>> heroes;  // of the player's deck

 protected:
  /// As many of those who fought as have a place here.
  void ShowHeroes(const std::string& animation);
  /// In the same scene.
  void PlayNext();
  virtual void OnClickHome();
  /// The menu then opens where an event's battle was chosen. Whoever just closes the popup comes to its first page.
  static void ReturnToEvent();
  /// What follows when the player doesn't play on here.
  virtual void GoHome();
  virtual void PlayAgain();
  /// Closes it. False when another way was taken already.
  bool StayInBattle();
  /// The same; false also when the mode has closed meanwhile, which the player is told.
  bool MayBeginAnother();

 private:
  bool forceHome_ = true;
};
