#pragma once
#include "engine/core/Observable.h"
#include "engine/ui/Widgets.h"

/// Switches an overlay of the battle, and says how it stands. Grey in a scene without that overlay, unless it may still
/// come.
class ButtonView : public Component {
  FIELDS(Component, btnView, txtView)
  void OnStart() override;

  Ref<Button> btnView;
  Ref<Label> txtView;

 protected:
  struct Overlay {
    const char* name;
    Rx<bool>& isOnRx;
    bool (*isThere)();
    bool mayCome = false;
  };
  explicit ButtonView(Overlay overlay) : overlay_(overlay) {}

 private:
  Overlay overlay_;
};

class ButtonBuffView : public ButtonView {
 public:
  ButtonBuffView();
};
class ButtonCollisionView : public ButtonView {
 public:
  ButtonCollisionView();
};
class ButtonRewardView : public ButtonView {
 public:
  ButtonRewardView();
};
class ButtonStatView : public ButtonView {
 public:
  ButtonStatView();
};
