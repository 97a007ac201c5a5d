#include "engine/ui/Button.h"

#include "engine/audio/Audio.h"
#include "engine/core/Template.h"

COMPONENT(Button);
ELEMENT(button, PointerTarget, Image, Button);

namespace {

constexpr Vec2 leastReach{60, 60};  // what a finger finds

template <class T>
T& GetOrAdd(Object& object) {
  T* found = object.Get<T>();
  return found ? *found : object.Add<T>();
}

}  // namespace

void Button::OnCreate() {
  pointer_ = &GetOrAdd<PointerTarget>(object());
  image_ = &GetOrAdd<Image>(object());
  if (pointer_->reach == Vec2{}) pointer_->reach = leastReach;
  if (std::string down = image_->picture.Address() + "-down"; !pressedPicture && Picture::Exists(down))
    pressedPicture = Picture::Load(down);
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

void Button::ShowLook() {
  image_->over = pressed_ ? pressedPicture : interactable ? Picture() : disabledPicture;
  image_->sunk = pressed_ ? Vec2{0, -depth} : Vec2{};
}

BusyGuard::BusyGuard(Ref<Button> button) : button_(button) {
  if (button_) ++button_->busy_;
}

BusyGuard::~BusyGuard() {
  if (button_) --button_->busy_;
}
