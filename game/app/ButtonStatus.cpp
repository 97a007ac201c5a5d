/*
 * Turns the pointer's down and up into a held state with a starting time. In a group, the first
 * button pressed puts its id into activeId; until it lets go, others can be pressed too, but
 * isLongHolding says no for them.
 */
#include "game/app/ButtonStatus.h"

#include "engine/core/Clock.h"

COMPONENT(ButtonStatus);
COMPONENT(ButtonStatusGroup);

void ButtonStatus::OnStart() {
  PointerTarget& pointer = PointerOf(object());
  pointer.onDown.Subscribe(subs, [this] { Press(); });
  pointer.onUp.Subscribe(subs, [this] { Release(); });
}

// Otherwise a button hidden while it is held could keep the group's activeId and shut out the
// others.
void ButtonStatus::OnHide() { Release(); }

bool ButtonStatus::isLongHolding() const {
  return isHolding_ && Clock::Now() - heldSince_ >= intervalHold && (!group_ || group_->IsActive(id_));
}

void ButtonStatus::Repeat() { PointerOf(object()).repeats = true; }

void ButtonStatus::Press() {
  // A press counts as a click again until Repeat is called during the hold.
  PointerOf(object()).repeats = false;
  if (group_ && group_->activeId == -1) group_->activeId = id_;
  isHolding_ = true;
  heldSince_ = Clock::Now();
}

void ButtonStatus::Release() {
  if (group_ && group_->IsActive(id_)) group_->activeId = -1;
  isHolding_ = false;
}

void ButtonStatusGroup::OnStart() {
  if (isAutoInit) InitButtons();
}

void ButtonStatusGroup::InitButtons() {
  for (size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->group_ = this;
    buttons[i]->id_ = static_cast<int>(i);
  }
}

// An object without a ButtonStatus is passed over. An added one belongs to no group until
// InitButtons runs.
void ButtonStatusGroup::AddButton(Object& button) {
  if (auto* status = button.Get<ButtonStatus>()) buttons.emplace_back(status);
}
