/*
 * Switches a badge object by a fixed value or by the flags it follows; each call first drops what
 * the previous one subscribed to.
 */
#include "game/ui/menu/RedDotPresenter.h"

COMPONENT(RedDotPresenter);

void RedDotPresenter::Show(bool value) {
  disposables_.Clear();
  objRedDot->SetActive(value);
}

void RedDotPresenter::Set(const Observable<bool>& rx) {
  disposables_.Clear();
  rx.Subscribe(disposables_, [this](bool value) { objRedDot->SetActive(value); });
}

void RedDotPresenter::Set(std::vector<Observable<bool>> listRx) {
  disposables_.Clear();
  if (!listRx.empty()) Set(AnyTrue(std::move(listRx)));
}
