#pragma once
#include "engine/core/Observable.h"
#include "engine/ui/Widgets.h"

/// Chooses how many: with a slider, in single steps, or one end at once. Never more than there is, nor than `max`.
class MySlideQuantity : public Component {
  FIELDS(Component, slider, txtAmount, btnMin, btnMax, btnMinus, btnPlus)
  /// Whenever what there is changes, the choice goes back to `min`.
  void Setup(int max, const Observable<int64_t>& currAmountRx, int min = 0);
  void Setup(int max, const Observable<int>& currAmountRx, int min = 0);

  const Observable<int64_t>& amountRx() const { return amountRx_; }
  int64_t amount() const { return amountRx_.Get(); }
  void SetAmount(int64_t wanted);

  Ref<Slider> slider;
  Ref<Label> txtAmount;
  Ref<Button> btnMin, btnMax, btnMinus, btnPlus;

 private:
  void SetAvailable(int64_t available, int max);
  void Show(int64_t amount, int64_t maxAmount);

  Rx<int64_t> amountRx_, maxAmountRx_;
  int min_ = 0;
  Subscriptions disposable_;
};
