#pragma once
#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "engine/draw/Painter.h"
#include "engine/text/Label.h"
#include "engine/ui/Pointer.h"

enum class FillKind { none, right, up, around };
ENUM_MEMBERS(FillKind, none, right, up, around)

/// A picture, or none, stretched over its object.
class Image : public Component {
  FIELDS(Component, picture, color, grey, fill, fillKind, keepAspect, mirrored)
  void OnDraw(Painter& painter) override;
  void SetPicture(Picture newPicture);
  /// Its picture's own size, in canvas units.
  void SetNativeSize();
  void SetAlpha(float alpha) { color.a = alpha; }

  Picture picture;
  Color color;
  Color added{0, 0, 0, 0};
  float grey = 0;
  float fill = 1;  // above 1 shows full, not-a-number empty
  FillKind fillKind = FillKind::none;
  bool keepAspect = false;
  bool mirrored = false;
};

/// Answers a click: pressed look, sound, then its handlers in order, all of them even when one destroys the button. One
/// that is not interactable swallows the touch and does nothing; grey is a look, not a lock.
class Button : public Component {
  FIELDS(Component, interactable, sound, pressedPicture, disabledPicture)
  void OnStart() override;
  void OnUpdate() override;
  void OnHide() override;

  void SetInteractable(bool can) { interactable = can; }
  /// From code; also when it isn't interactable.
  void Click();
  bool IsPressed() const { return pressed_; }

  Event<> onClick;
  bool interactable = true;
  std::string sound = "button_confirm";  // empty where the screen plays its own
  Picture pressedPicture, disabledPicture;

 private:
  friend class BusyGuard;
  int busy_ = 0;
  bool pressed_ = false;
  Picture normalPicture_;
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

/// A bar that can be dragged when it has a knob. Clamps; the change event also fires when clamping or a lowered maximum
/// moves the value.
class Slider : public Component {
  FIELDS(Component, min, max, value, wholeSteps, fill, knob, interactable)
  void OnStart() override;
  void OnUpdate() override;
  void SetValue(float wanted);
  void SetValueSilently(float wanted);
  void SetRange(float lowest, float highest);
  float Value() const { return value; }
  float Share() const;

  Event<float> onChange;
  float min = 0, max = 1, value = 0;
  bool wholeSteps = false, interactable = true;
  Maybe<Image> fill;
  Maybe<Object> knob;
};

class Toggle : public Component {
  FIELDS(Component, isOn, on, off, interactable)
  void OnStart() override;
  void OnUpdate() override;
  void Set(bool value);
  void SetSilently(bool value);

  Event<bool> onChange;
  bool isOn = false, interactable = true;
  Maybe<Object> on, off;  // shown in one state each
};

/// One line of text that the player types.
class TextInput : public Component {
  FIELDS(Component, label, placeholder, limit, digitsOnly, value)
  void OnStart() override;
  void OnUpdate() override;
  void OnHide() override;
  /// With event only when it differs; the caret goes to the end.
  void SetText(std::string text);
  const std::string& Text() const { return value; }

  Event<std::string> onChange, onEndEdit;
  Ref<Label> label;
  Maybe<Label> placeholder;
  int limit = 0;  // letters; 0: none
  bool digitsOnly = false;
  std::string value;
};

/// Shows a part of `content`, which is larger. Clips all that it holds.
class ScrollView : public Component {
  FIELDS(Component, content, horizontal, vertical)
  void OnStart() override;
  void OnUpdate() override;
  void OnDraw(Painter& painter) override;
  void OnDrawn(Painter& painter) override;
  /// 0 at the left and lower end, 1 at the right and upper one.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  void ScrollTo(Object& child, double seconds = 0);
  void Stop();

  Event<Vec2> onChange;
  Ref<Object> content;
  bool horizontal = false, vertical = true;

 private:
  Vec2 speed_;
  bool dragged_ = false;
};
