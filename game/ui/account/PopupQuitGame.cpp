/*
 * Adds the button that quits, and leaves all closing to the base class.
 */
#include "game/ui/account/PopupQuitGame.h"

#include "engine/app/Program.h"

COMPONENT(PopupQuitGame);

void PopupQuitGame::OnStart() {
  BasePopup::OnStart();
  btnQuit->onClick.Subscribe(subs, [] { Program::Quit(); });
}
