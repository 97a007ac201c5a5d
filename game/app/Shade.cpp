/*
 * Fades a coloured area in and out. Cover switches the pointer target at once, and OnUpdate lets
 * the opacity follow that switch, deactivating the object only when it has faded out completely.
 */
#include "game/app/Shade.h"

#include "engine/core/Clock.h"
#include "engine/draw/Painter.h"

COMPONENT(Shade);

namespace {

constexpr float seconds = 0.2f;  // as long as popups take

}  // namespace

void Shade::OnCreate() { pointer_ = &object().Add<PointerTarget>(); }

void Shade::Cover(bool covers) {
  pointer_->enabled = covers;
  if (covers) object().SetActive(true);
}

void Shade::OnUpdate() {
  float way = Clock::Delta() / seconds;
  shown_ = std::clamp(shown_ + (pointer_->enabled ? way : -way), 0.f, 1.f);
  if (shown_ == 0 && !pointer_->enabled) object().SetActive(false);
}

void Shade::OnDraw(Painter& painter) { painter.Fill(object().Area(), color * Color{1, 1, 1, shown_}); }
