#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

/// Answers a click: pressed look, sound, then its handlers in order, all of them even when one destroys the button. One
/// that is not interactable swallows the touch and does nothing; grey is a look, not a lock.
class Button : public Component {
  FIELDS(Component, interactable, sound, pressedPicture, disabledPicture, depth)
  void OnCreate() override;
  void OnStart() override { ShowLook(); }
  void OnUpdate() override;
  void OnHide() override;

  void SetInteractable(bool can) { interactable = can; }
  /// From code; also when it isn't interactable.
  void Click() { onClick.RaiseToAll(); }
  bool IsPressed() const { return pressed_; }
  bool IsBusy() const { return busy_ > 0; }

  Event<> onClick;  // `onClick = {}` takes all handlers away
  bool interactable = true;
  std::string sound = "button_confirm";  // empty where the screen plays its own
  Picture pressedPicture;                // "ui/name-down" belongs to "ui/name" without being said
  Picture disabledPicture;
  float depth = 6;  // how far what lies on it sinks under a finger

 private:
  friend class BusyGuard;
  void ShowLook();
  Picture Down() const;
  Ref<PointerTarget> pointer_;
  Ref<Image> image_;
  int busy_ = 0;
  bool pressed_ = false;
};

/// Keeps a button from further clicks until the work is done, on every way out. On top of the button's own state.
class BusyGuard {
 public:
  explicit BusyGuard(Ref<Button> button);
  BusyGuard(const BusyGuard&) = delete;
  ~BusyGuard();

 private:
  Ref<Button> button_;
};
