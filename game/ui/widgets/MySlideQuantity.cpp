/*
 * Keeps a chosen amount between `min_` and an upper end that follows what is available. Slider,
 * buttons and callers go through SetAmount, which clamps and writes `amountRx_`; the combined
 * subscription then has Show redraw everything. Show moves the slider silently, so that drawing
 * doesn't count as a new choice.
 */
#include "game/ui/widgets/MySlideQuantity.h"

COMPONENT(MySlideQuantity);

void MySlideQuantity::Setup(int max, const Observable<int64_t>& currAmountRx, int min) {
  disposable_.Clear();
  // Before the subscriptions, whose callbacks clamp with it.
  min_ = min;
  currAmountRx.Subscribe(disposable_, [this, max](int64_t available) { SetAvailable(available, max); });
  slider->onChange.Subscribe(disposable_, [this](float value) { SetAmount(static_cast<int64_t>(value)); });
  Combine(amountRx_, maxAmountRx_).Subscribe(disposable_, [this](int64_t amount, int64_t most) { Show(amount, most); });
  btnMin->onClick.Subscribe(disposable_, [this] { SetAmount(min_); });
  btnMax->onClick.Subscribe(disposable_, [this] { SetAmount(maxAmountRx_.Get()); });
  btnMinus->onClick.Subscribe(disposable_, [this] { SetAmount(amount() - 1); });
  btnPlus->onClick.Subscribe(disposable_, [this] { SetAmount(amount() + 1); });
}

void MySlideQuantity::Setup(int max, const Observable<int>& currAmountRx, int min) {
  Setup(max, currAmountRx.Map([](int amount) { return int64_t{amount}; }), min);
}

void MySlideQuantity::SetAmount(int64_t wanted) {
  // With 0 to 5, a wish of 9 becomes 5 and -1 becomes 0.
  amountRx_ = std::max<int64_t>(min_, std::min(wanted, maxAmountRx_.Get()));
}

void MySlideQuantity::SetAvailable(int64_t available, int max) {
  // 3 available with a `max` of 10 gives 3. The end never lies below `min_`, so the range can't
  // turn round.
  maxAmountRx_ = std::max<int64_t>(min_, std::min<int64_t>(available, max));
  amountRx_ = min_;
}

void MySlideQuantity::Show(int64_t amount, int64_t maxAmount) {
  txtAmount->SetText(fmt::format("{}", amount));
  slider->SetValueSilently(static_cast<float>(min_));  // else a lower end would push the choice along
  slider->SetRange(static_cast<float>(min_), static_cast<float>(maxAmount));
  slider->SetValueSilently(static_cast<float>(amount));
  for (Ref<Button> button : {btnMin, btnMinus}) button->SetInteractable(amount > min_);
  for (Ref<Button> button : {btnMax, btnPlus}) button->SetInteractable(amount < maxAmount);
}
