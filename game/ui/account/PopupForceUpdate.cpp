#include "game/ui/account/PopupForceUpdate.h"

#include "engine/app/Program.h"

COMPONENT(PopupForceUpdate);

void PopupForceUpdate::OnStart() {
  BasePopup::OnStart();
  txtDesc->SetParameters({newVersion});
  btnConfirm->onClick.Subscribe(subs, [] { Program::Quit(); });
}
