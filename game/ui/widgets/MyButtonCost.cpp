/*
 * Clearing disposable_ before subscribing leaves a single press handler, however often Setup is
 * called.
 */
#include "game/ui/widgets/MyButtonCost.h"

COMPONENT(MyButtonCost);

void MyButtonCost::Bind(OnClick OnEventClick, const std::string& localizedKey) {
  disposable_.Clear();
  btn->onClick.Subscribe(disposable_, [this, OnEventClick = std::move(OnEventClick)] { OnEventClick(btn); });
  localizedText->SetKey(localizedKey);
}
