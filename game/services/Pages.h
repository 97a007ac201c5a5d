#pragma once
#include <string>

#include "engine/ui/Widgets.h"

enum class Page {
  store,
  fans,
  customerService,
  summonChances,
  dropChances,
  terms,
  personalData,
  refunds,
  privacy,
  licence,
  makers
};

/// Pages of the house in the player's browser. Their sites stand in ServerAPIConfig; a page without one has no button.
namespace Pages {

bool Has(Page page);
void Open(Page page);
/// Another game of the house, in the store.
void OpenGame(const std::string& package);
/// The button opens it, or isn't there.
void Bind(Ref<Button> button, Page page);

}  // namespace Pages
