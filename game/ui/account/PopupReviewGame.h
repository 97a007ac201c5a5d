#pragma once
#include "engine/core/Action.h"
#include "game/app/BasePopup.h"

/// Asks the player to say what he thinks of the game.
class PopupReviewGame : public BasePopup {
  FIELDS(BasePopup, btnReview, btnCancel)
  void OnStart() override;
  /// Without an answer it was a no.
  void OnClosePopup(bool isRunAnim) override;
  void SetData(Action<> whenReview, Action<> whenCancel);

  Ref<Button> btnReview, btnCancel;
  Action<> onReview, onCancel;
};
