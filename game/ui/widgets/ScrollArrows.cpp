/*
 * Sets two arrows in each frame by how far a view has scrolled, and scrolls it by one card when
 * one is pressed.
 */
#include "game/ui/widgets/ScrollArrows.h"

#include "engine/ui/Layout.h"

COMPONENT(ScrollArrows);

void ScrollArrows::OnStart() {
  for (size_t i = 0; i < arrows.size(); ++i)
    arrows[i]->onClick.Subscribe(subs, [this, way = i == 0 ? -1.f : 1.f] { Step(way); });
}

void ScrollArrows::OnUpdate() {
  constexpr float nearly = 2;
  const float room = view->Range().x, at = view->Offset().x;
  const bool isCrowd = fits >= 0 && std::ssize(view->content->Children()) > fits;
  // Within 2 of an end counts as there: at 299 of 300 the right arrow leads nowhere.
  const bool leads[] = {at > nearly, at < room - nearly};
  for (size_t i = 0; i < arrows.size(); ++i) {
    arrows[i]->object().SetActive(fits < 0 ? leads[i] : isCrowd);
    arrows[i]->SetInteractable(leads[i]);
  }
}

void ScrollArrows::Step(float way) {
  const auto& cards = view->content->Children();
  if (cards.empty()) return;
  // Cards 120 wide with a gap of 10 move by 130.
  const float step = cards.front()->Size().x + view->content->Get<Row>()->gap.x;
  view->ScrollTo(view->Offset() + Vec2{way * step, 0}, 0.3);
}
