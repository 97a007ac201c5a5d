#include "game/ui/account/PopupReviewGame.h"

COMPONENT(PopupReviewGame);

void PopupReviewGame::OnStart() {
  BasePopup::OnStart();
  auto answer = [this](Ref<Button> button, const Action<>& action) {
    button->onClick.Subscribe(subs, [this, &action] {
      if (IsClosing()) return;
      action();
      ClosePopup();
    });
  };
  answer(btnReview, onReview);
  answer(btnCancel, onCancel);
}

void PopupReviewGame::SetData(Action<> whenReview, Action<> whenCancel) {
  onReview = std::move(whenReview);
  onCancel = std::move(whenCancel);
}
