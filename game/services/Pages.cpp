#include "game/services/Pages.h"

#include <SDL_error.h>
#include <SDL_misc.h>

#include "engine/base/Log.h"
#include "game/services/ServerAPIConfig.h"

namespace {

const std::string& Address(Page page) {
  const ServerAPIConfig& config = ServerAPIConfig::instance();
  return page == Page::store ? config.storePage : config.customerServicePage;
}

}  // namespace

bool Pages::Has(Page page) { return Address(page).starts_with("https://"); }

void Pages::Open(Page page) {
  if (Has(page) && SDL_OpenURL(Address(page).c_str()) != 0) LogWarning("a page can't be opened: {}", SDL_GetError());
}
