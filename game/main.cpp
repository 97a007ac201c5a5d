/*
 * Hands the program its name, title, icon and start function; a run that isn't scripted gets real
 * time and desktop notifications before the game starts.
 */
#include "engine/app/Program.h"
#include "game/app/Game.h"
#include "game/meta/SystemNotificationController.h"
#include "game/services/TrustedClock.h"

namespace {

void Start() {
  if (!Program::IsScripted()) {
    TrustedClock::UseRealTime();
    SystemNotificationController::usesDesktop = true;
  }
  StartGame();
}

}  // namespace

int main(int count, char** arguments) {
  return Program::Run(count, arguments,
                      {.name = "keepwarden", .title = "Keepwarden", .icon = "ui/keepwarden", .start = Start});
}
