/*
 * Creates its part under its own object, only when developer tools are on.
 */
#include "game/devtools/ForDevelopers.h"

#include "engine/app/Program.h"
#include "engine/core/Template.h"

COMPONENT(ForDevelopers);

void ForDevelopers::OnCreate() {
  if (Program::HasDeveloperTools()) Instantiate(part, object());
}
