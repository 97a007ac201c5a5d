/*
 * Names the version to get and has one button, which opens the store page and quits. Where there
 * is a store, the button's words say so.
 */
#include "game/ui/account/PopupForceUpdate.h"

#include "engine/app/Program.h"
#include "game/services/Pages.h"

COMPONENT(PopupForceUpdate);

void PopupForceUpdate::OnStart() {
  BasePopup::OnStart();
  txtDesc->SetParameters({newVersion});
  if (Pages::Has(Page::store)) txtConfirm->SetKey("uitext_update_get");
  btnConfirm->onClick.Subscribe(subs, [] {
    Pages::Open(Page::store);
    Program::Quit();
  });
}
