/*
 * Turns pointer input into a click and tells the button's image which picture to draw and how far
 * to sink. Both the click and the pressed look are held back while the button isn't interactable
 * or a BusyGuard holds it.
 */
#include "engine/ui/Button.h"

#include "engine/audio/Audio.h"
#include "engine/core/Template.h"

COMPONENT(Button);
ELEMENT(button, PointerTarget, Image, Button);

namespace {

constexpr Vec2 leastReach{60, 60};  // what a finger finds

}  // namespace

void Button::OnCreate() {
  pointer_ = &PointerOf(object());
  image_ = object().Get<Image>();
  if (!image_) image_ = &object().Add<Image>();
  if (pointer_->reach == Vec2{}) pointer_->reach = leastReach;
  pointer_->onClick.Subscribe(subs, [this] {
    if (!interactable || IsBusy()) return;
    if (!sound.empty()) Audio::PlaySound(sound);
    Click();
  });
}

void Button::OnUpdate() {
  pressed_ = interactable && !IsBusy() && pointer_->IsPressed();
  ShowLook();
}

void Button::OnHide() {
  pressed_ = false;
  ShowLook();
}

Picture Button::Down() const {
  std::string down = image_->picture.Address() + "-down";
  // With neither a pressedPicture nor a "-down" picture the result is empty, and the image keeps
  // its own.
  return pressedPicture || !Picture::Exists(down) ? pressedPicture : Picture::Load(down);
}

void Button::ShowLook() {
  image_->over = pressed_ ? Down() : interactable ? Picture() : disabledPicture;
  image_->sunk = pressed_ ? Vec2{0, -depth} : Vec2{};
}

BusyGuard::BusyGuard(Ref<Button> button) : button_(button) {
  // A count, so that of several guards the last one to go frees the button.
  if (button_) ++button_->busy_;
}

BusyGuard::~BusyGuard() {
  if (button_) --button_->busy_;
}
