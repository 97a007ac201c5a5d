/*
 * Takes a popup from its opening animation to its end. A close button asks PopupManager to close
 * it; OnClosePopup then shrinks the content, or goes straight to AfterRunAnimClose, which destroys
 * the object unless overridden. Input is blocked through the object's Tint, and closing_ marks the
 * point from which it stays blocked.
 */
#include "game/app/BasePopup.h"

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "engine/draw/Stage.h"
#include "game/app/PopupManager.h"

COMPONENT(BasePopup);

namespace {

constexpr double animSeconds = 0.2;

}  // namespace

void BasePopup::OnStart() {
  for (Ref<Button> button : lCloseBtn)
    button->onClick.Subscribe(subs, [this] {
      if (allowClose) ClosePopup();
    });
  if (animType == AnimType::scale && content)
    TweenScale(*content, {1, 1}, animSeconds).From(Vec2{}).SetEase(Ease::inOutSine).OnEnd([this] { AfterRunAnim(); });
  else
    AfterRunAnim();
}

void BasePopup::OnDestroy() {
  if (PopupManager::instance) PopupManager::instance->Remove(*this);
}

void BasePopup::HoldTouches() {
  SetTouchable(false);
  // closing_ is read when the time is up, not now: a popup that began to close within the 0.8
  // seconds stays untouchable.
  After(subs, 0.8, [this] { SetTouchable(!closing_); });
}

void BasePopup::SetTouchable(bool can) {
  Tint* tint = object().Get<Tint>();
  (tint ? *tint : object().Add<Tint>()).touchable = can;
}

bool BasePopup::IsTouchable() const {
  const Tint* tint = object().Get<Tint>();
  return !tint || tint->touchable;
}

/// True once.
bool BasePopup::BeginClosing() {
  if (std::exchange(closing_, true)) return false;
  SetTouchable(false);
  return true;
}

bool BasePopup::IsTopmost() const { return PopupManager::instance->lPopups.back() == this; }

void BasePopup::ClosePopup() {
  if (PopupManager::instance) PopupManager::instance->ClosePopup(this);
}

void BasePopup::OnClosePopup(bool isRunAnim) {
  // Closed before its OnStart, a popup never began to grow, so there is nothing to shrink.
  if (!isRunAnim || !HasStarted() || animType != AnimType::scale || !content) return AfterRunAnimClose();
  // The opening tween may still be running; it would work against the shrinking and call
  // AfterRunAnim in the middle of it.
  KillTweens(*content);
  TweenScale(*content, {}, animSeconds).From(Vec2{1, 1}).SetEase(Ease::inOutSine).OnEnd([this] {
    AfterRunAnimClose();
  });
}
