#include "game/ui/widgets/InformationButtonPresenter.h"

#include "game/ui/menu/NotHereYet.h"

COMPONENT(InformationButtonPresenter);

void InformationButtonPresenter::OnStart() { object().Get<Button>()->onClick.Subscribe(subs, NotHereYet); }
