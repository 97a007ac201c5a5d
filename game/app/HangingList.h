#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Observable.h"

/// What hangs open from its parent over a screen: a list of choices. A press that neither gets closes it, and so does
/// the back key, which then reaches nothing else.
class HangingList : public Component {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnUpdate() override;

  /// The one that opened last. False when none is open.
  static bool CloseLast();

  Rx<bool> isOpenRx;

 private:
  static inline std::vector<Ref<HangingList>> open_;
};
