/*
 * Hides each option whose label lacks the typed text, letter case included; an empty text matches
 * all of them.
 */
#include "game/devtools/scenes/FindOption.h"

#include "game/ui/widgets/DropDown.h"

COMPONENT(FindOption);

void FindOption::OnStart() {
  fieldFind->onChange.Subscribe(subs, [this](const std::string& part) {
    for (DropOption* one : object().GetBelow<DropOption>())
      one->object().SetActive(one->txtOption->label().Text().find(part) != std::string::npos);
  });
}
