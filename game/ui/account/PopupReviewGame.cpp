/*
 * Reports the player's answer through one of two callbacks. The cancel callback hangs on the
 * closing itself, so every way of closing counts as a no unless the review button has emptied it
 * before.
 */
#include "game/ui/account/PopupReviewGame.h"

COMPONENT(PopupReviewGame);

void PopupReviewGame::OnStart() {
  BasePopup::OnStart();
  btnReview->onClick.Subscribe(subs, [this] {
    if (IsClosing()) return;
    onCancel = {};
    onReview();
    ClosePopup();
  });
  btnCancel->onClick.Subscribe(subs, [this] { ClosePopup(); });
}

void PopupReviewGame::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  // Runs after a review too, and so relies on an empty Action being harmless to call.
  onCancel();
}

void PopupReviewGame::SetData(Action<> whenReview, Action<> whenCancel) {
  onReview = std::move(whenReview);
  onCancel = std::move(whenCancel);
}
