/*
 * The press reads index and pageDefault at that moment, so SetNewIndex works without a new
 * subscription.
 */
#include "game/ui/widgets/InformationButtonPresenter.h"

#include "game/ui/guide/PopupInformation.h"

COMPONENT(InformationButtonPresenter);

void InformationButtonPresenter::OnStart() {
  object().Get<Button>()->onClick.Subscribe(subs, [this] { PopupInformation::Open(index, pageDefault).Detach(); });
}
