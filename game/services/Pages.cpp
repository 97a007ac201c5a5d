/*
 * Turns a Page into a web address and hands it to the desktop's browser. A table names for each
 * page the field of ServerAPIConfig with its site and the path behind it; Has, Open and Bind rely
 * on it, while OpenGame builds its address from a package name. Both ways of opening end in
 * OpenAddress, which drops what isn't https.
 */
#include "game/services/Pages.h"

#include "engine/app/RunProgram.h"
#include "game/app/BannerController.h"
#include "game/app/LocalizationController.h"
#include "game/services/ServerAPIConfig.h"

namespace {

struct PagePlace {
  Page page;
  // A pointer to a member, so that the table can be constant while the site is read from the
  // configuration in use.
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

// Every value of Page needs a row in the table, because the result of the search is dereferenced
// without a check.
const PagePlace& PlaceOf(Page page) { return *std::ranges::find(places, page, &PagePlace::page); }

/// The languages that the help site speaks.
std::string HelpLanguage() {
  const Language language = LocalizationController::instance->CurrentLanguage();
  return language == Language::Japanese ? "ja" : language == Language::Korean ? "ko" : "en";
}

/// No file, no program: only the web.
bool IsSafe(const std::string& address) { return address.starts_with("https://"); }

Task<> OpenAddress(std::string address) {
  // A site that isn't configured is empty and ends here too, without a banner.
  if (!IsSafe(address)) co_return;
  if (co_await RunProgram({"xdg-open", std::move(address)}) != 0)
    BannerController::instance->ShowBanner(BannerType::bad, "uitext_page_fails");
}

}  // namespace

// The site alone is enough to ask: the path is appended and can't change how the address begins.
bool Pages::Has(Page page) { return IsSafe(ServerAPIConfig::instance().*PlaceOf(page).site); }

void Pages::Open(Page page) {
  const ServerAPIConfig& config = ServerAPIConfig::instance();
  const PagePlace& place = PlaceOf(page);
  // The format is known only at run time. Both arguments are passed for every page; fmt ignores
  // those that a path doesn't name.
  const std::string path =
      fmt::format(fmt::runtime(place.path), fmt::arg("language", HelpLanguage()), fmt::arg("game", config.ccGameId));
  OpenAddress(config.*place.site + path).Detach();
}

void Pages::OpenGame(const std::string& package) {
  OpenAddress(ServerAPIConfig::instance().storeSite + "/store/apps/details?id=" + package).Detach();
}

void Pages::Bind(Ref<Button> button, Page page) {
  button->object().SetActive(Has(page));
  button->onClick.Subscribe(button->subs, [page] { Open(page); });
}
