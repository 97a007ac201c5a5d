#include "game/services/Pages.h"

#include <SDL_error.h>
#include <SDL_misc.h>

#include "engine/base/Log.h"
#include "game/app/LocalizationController.h"
#include "game/services/ServerAPIConfig.h"

namespace {

struct PagePlace {
  Page page;
  std::string ServerAPIConfig::* site;
  const char* path;
};
constexpr PagePlace places[] = {
    {Page::store, &ServerAPIConfig::storePage, ""},
    {Page::fans, &ServerAPIConfig::fanPage, ""},
    {Page::customerService, &ServerAPIConfig::helpSite, "/{language}/game/?game_idx={game}"},
    {Page::summonChances, &ServerAPIConfig::helpSite, "/lang/game/view?notice_idx=569&game_idx={game}"},
    {Page::dropChances, &ServerAPIConfig::helpSite, "/lang/game/view?notice_idx=568&game_idx={game}"},
    {Page::terms, &ServerAPIConfig::policySite, "/terms?lang=ko"},
    {Page::personalData, &ServerAPIConfig::policySite, "/personal?lang=ko&game=keepwarden&os=aos"},
    {Page::refunds, &ServerAPIConfig::webSite, "/refundkr.html"},
    {Page::privacy, &ServerAPIConfig::webSite, "/policykr.html"},
    {Page::licence, &ServerAPIConfig::webSite, "/licence.html"},
    {Page::makers, &ServerAPIConfig::makersPage, ""},
};

const PagePlace& PlaceOf(Page page) { return *std::ranges::find(places, page, &PagePlace::page); }

/// The languages that the help site speaks.
std::string HelpLanguage() {
  const Language language = LocalizationController::instance->CurrentLanguage();
  return language == Language::Japanese ? "ja" : language == Language::Korean ? "ko" : "en";
}

/// No file, no program: only the web.
bool IsSafe(const std::string& address) { return address.starts_with("https://"); }

void OpenAddress(const std::string& address) {
  if (IsSafe(address) && SDL_OpenURL(address.c_str()) != 0) LogWarning("a page can't be opened: {}", SDL_GetError());
}

}  // namespace

bool Pages::Has(Page page) { return IsSafe(ServerAPIConfig::instance().*PlaceOf(page).site); }

void Pages::Open(Page page) {
  const ServerAPIConfig& config = ServerAPIConfig::instance();
  const PagePlace& place = PlaceOf(page);
  const std::string path =
      fmt::format(fmt::runtime(place.path), fmt::arg("language", HelpLanguage()), fmt::arg("game", config.ccGameId));
  OpenAddress(config.*place.site + path);
}

void Pages::OpenGame(const std::string& package) {
  OpenAddress(ServerAPIConfig::instance().storeSite + "/store/apps/details?id=" + package);
}

void Pages::Bind(Ref<Button> button, Page page) {
  button->object().SetActive(Has(page));
  button->onClick.Subscribe(button->subs, [page] { Open(page); });
}
