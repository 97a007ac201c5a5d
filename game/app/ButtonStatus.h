#pragma once
#include <vector>

#include "engine/ui/Pointer.h"

class ButtonStatusGroup;

/// Beside a button: whether it is held, and long enough to repeat what a click does.
class ButtonStatus : public Component {
 public:
  static constexpr double intervalHold = Input::longHold;

  void OnStart() override;
  void OnHide() override;

  bool isHolding() const { return isHolding_; }
  /// In a group only the button that was pressed first counts.
  bool isLongHolding() const;
  /// Whoever repeats the click meanwhile says so: letting go is none then.
  void Repeat();

 private:
  friend class ButtonStatusGroup;
  void Press();
  void Release();

  Ref<ButtonStatusGroup> group_;
  int id_ = 0;  // its place in the group
  bool isHolding_ = false;
  double heldSince_ = 0;
};

/// Buttons of which only one can be held at a time.
class ButtonStatusGroup : public Component {
  FIELDS(Component, isAutoInit, buttons)
  void OnStart() override;
  /// Numbers the buttons; needed again after more were added.
  void InitButtons();
  void AddButton(Object& button);
  bool IsActive(int id) const { return id == activeId; }

  bool isAutoInit = true;
  std::vector<Ref<ButtonStatus>> buttons;
  int activeId = -1;  // none is held
};
