#pragma once
#include <optional>

#include "engine/core/Task.h"
#include "game/app/BasePopup.h"

/// The terms and what the player says to each. Without a yes to both that are needed there is no way into the game.
class TermAndConditionView : public BasePopup {
  FIELDS(BasePopup, toggleTerm, togglePersonalInfo, toggleNotice, toggleNightNotice, toggleAgreeAll, btnLearnMoreTerm,
         btnLearnMorePersonalInfo, btnStartGame)
  void OnStart() override;
  /// Other than by its button: the player leaves the game.
  void OnClosePopup(bool isRunAnim) override;

  /// What he chose about notices; nothing when he wasn't asked.
  static inline std::optional<bool> enableNotice, enableNightNotice;

  Ref<Toggle> toggleTerm, togglePersonalInfo, toggleNotice, toggleNightNotice, toggleAgreeAll;
  Ref<Button> btnLearnMoreTerm, btnLearnMorePersonalInfo, btnStartGame;
  Completion<bool> closeEvent;  // he agrees and begins

 private:
  void FollowNotices();
};
