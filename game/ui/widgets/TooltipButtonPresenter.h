#pragma once
#include <string>

#include "engine/ui/Widgets.h"

/// Beside a button: a press tells what an item is for and where it can be had.
class TooltipButtonPresenter : public Component {
 public:
  void Setup(const std::string& item_index);
  /// The button does nothing any more.
  void Disable();

 private:
  Subscriptions disposables_;
};
