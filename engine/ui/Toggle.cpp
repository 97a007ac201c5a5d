/*
 * Flips a state on each click while interactable, and shows the object that belongs to it. Set
 * raises the event only on a real change.
 */
#include "engine/ui/Toggle.h"

#include "engine/audio/Audio.h"
#include "engine/core/Template.h"
#include "engine/draw/Painter.h"
#include "engine/ui/Pointer.h"

COMPONENT(Toggle);
ELEMENT(toggle, Toggle);

void Toggle::OnCreate() {
  // Set would return early here, as the value is equal, and leave both objects unmatched.
  SetSilently(isOn);
  auto& pointer = PointerOf(object());
  pointer.reach = {60, 60};
  pointer.onClick.Subscribe(subs, [this] {
    if (!interactable) return;
    // Changes made from code are silent.
    if (!sound.empty()) Audio::PlaySound(sound);
    Set(!isOn);
  });
}

void Toggle::Set(bool value) {
  if (isOn == value) return;
  SetSilently(value);
  onChange.Raise(value);
}

void Toggle::SetSilently(bool value) {
  isOn = value;
  if (on) on->SetActive(isOn);
  if (off) off->SetActive(!isOn);
}

void Toggle::OnDraw(Painter& painter) {
  if (!interactable) painter.PushLook({.color = {1, 1, 1, 0.7f}, .grey = 1});  // it goes back behind the last child
}
