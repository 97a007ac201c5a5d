#include "engine/app/Program.h"
#include "game/app/Game.h"

int main(int count, char** arguments) {
  return Program::Run(count, arguments,
                      {.name = "keepwarden", .title = "Keepwarden", .icon = "ui/tower", .start = StartGame});
}
