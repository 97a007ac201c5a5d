/*
 * Keeps the shown lists in open_, in the order in which they opened. Hiding takes a list out
 * again, so CloseLast merely deactivates the last one.
 */
#include "game/app/HangingList.h"

#include "engine/ui/Pointer.h"

COMPONENT(HangingList);

void HangingList::OnShow() {
  open_.push_back(this);
  isOpenRx = true;
}

void HangingList::OnHide() {
  std::erase(open_, this);
  isOpenRx = false;
}

void HangingList::OnUpdate() {
  if (!Input::IsDown()) return;
  const Object* hit = Input::HitAt(Input::Position());
  // Measured from the parent, not from the list: a press on a sibling of the list leaves it open.
  if (!hit || !hit->IsBelow(*object().Parent())) object().SetActive(false);
}

bool HangingList::CloseLast() {
  if (open_.empty()) return false;
  open_.back()->object().SetActive(false);
  return true;
}
