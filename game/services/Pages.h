#pragma once

/// Pages in the player's browser. Their addresses stand in ServerAPIConfig; a page without one has no button.
enum class Page { store, customerService };

namespace Pages {

bool Has(Page page);
void Open(Page page);

}  // namespace Pages
