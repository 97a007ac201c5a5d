/*
 * Starts the program by making one object from each template in a manager folder. The
 * application's managers are made at once, the game's in the callback handed to BeginGame; the
 * entry scene is asked for last.
 */
#include "game/app/Game.h"

#include "engine/app/Program.h"
#include "engine/core/Loop.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

namespace {

void MakeManagers(const std::string& folder, Lifetime lifetime) {
  for (const std::string& name : TemplateNames())
    if (name.starts_with(folder)) Instantiate(LoadTemplate(name), World::Root(lifetime));
}

}  // namespace

void StartGame() {
  MakeManagers("managers/application/", Lifetime::application);
  BeginGame([] {
    MakeManagers("managers/game/", Lifetime::game);
    if (Program::IsScripted() || Program::HasDeveloperTools()) MakeManagers("managers/developer/", Lifetime::game);
  });
  LoadScene("entry");
}
