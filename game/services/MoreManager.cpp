/*
 * Fetches a catalogue, then the list for this game's category, then the pictures, and fills
 * `page_` only when all of them are there. Init starts this in the background, and CheckMoreGame
 * decides once whether the page is shown and empties it if not. LoadMoreGameScene and Close stand
 * at the two ends of its display. `isChecked_` ties the halves together: once the decision has
 * been made, a load that ends late leaves `page_` alone.
 */
#include "game/services/MoreManager.h"

#include <algorithm>

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/JsonRecord.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/core/Loop.h"
#include "engine/draw/Photo.h"
#include "engine/net/Http.h"
#include "game/data/Match.h"
#include "game/services/Platform.h"
#include "game/services/ServerAPIConfig.h"

COMPONENT(MoreManager);

namespace {

constexpr const char *firstOpen = "MORE_FIRST_OPEN", *autoShow = "MORE_AUTO_SHOW";
constexpr size_t leastGames = 12, mostGames = 18;  // that fill the page

struct Catalogue {
  OrderedMap<std::string, std::string> APPS, CATEGORYS;  // a category for each game, a list for each category
  JSON_FIELDS(APPS, CATEGORYS)
};
struct Entry {
  std::string AOS_PACKAGE, AOS_ALLOW_CONTRY_CODE, AOS_DENY_CONTRY_CODE, IMG_URL;
  JSON_FIELDS(AOS_PACKAGE, AOS_ALLOW_CONTRY_CODE, AOS_DENY_CONTRY_CODE, IMG_URL)
};
struct Promotion {
  std::string DENY_APPID, BG_IMG_URL_ROW, GOTIT_IMG_URL, ICONBACK_IMG_URL, MORE_IMG_URL, START_IMG_URL, X_IMG_URL;
  int RATE = 10;
  std::vector<Entry> PACKAGE;
  JSON_FIELDS(DENY_APPID, BG_IMG_URL_ROW, GOTIT_IMG_URL, ICONBACK_IMG_URL, MORE_IMG_URL, START_IMG_URL, X_IMG_URL, RATE,
              PACKAGE)
};

template <class T>
T Parse(const std::string& text) try {
  return FromJson<T>(text);
} catch (const std::exception& error) {
  throw Error("json parse failed: {}", error.what());
}

/// Of names with "|" between them.
bool Lists(const std::string& names, const std::string& name) {
  // Both sides are wrapped in "|" so that only whole names match: "KR" is found in "US|KR" but not
  // in "KRX".
  return !name.empty() && ("|" + names + "|").find("|" + name + "|") != std::string::npos;
}

/// The name goes into an address.
bool IsPackage(const std::string& name) {
  return !name.empty() &&
         std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '_'; });
}

// A denial wins over a permission. An unknown country is empty and on no list, so only entries for
// "all" are left to it.
bool IsFor(const Entry& entry, const std::string& country) {
  return IsPackage(entry.AOS_PACKAGE) && !Lists(entry.AOS_DENY_CONTRY_CODE, country) &&
         (entry.AOS_ALLOW_CONTRY_CODE == "all" || Lists(entry.AOS_ALLOW_CONTRY_CODE, country));
}

// The address is a copy, because a coroutine would hold a mere reference to an argument that may
// be gone after the first wait.
Task<std::string> Download(std::string address) {
  HttpAnswer answer = co_await Send({.url = address});
  if (!answer.IsGood()) throw Error("connection error : {}", answer.error);
  co_return std::move(answer.body);
}

/// Kept from one start to the next. The file's name says nothing of the address, which came from outside. Empty when
/// there is none.
Task<Picture> LoadPicture(std::string address) try {
  const std::filesystem::path file = Files::Data() / "more" / (Crypto::ToHex(Crypto::Sha256(address)) + ".png");
  // A kept file that no longer reads as a picture is fetched again and overwritten.
  if (auto kept = Files::Read(file))
    if (Picture picture = Photo::Read(*kept)) co_return picture;
  const std::string bytes = co_await Download(address + ".png");
  Picture picture = Photo::Read(bytes);
  // Checked before the file is written, or an error page would be kept as if it were a picture.
  if (!picture) throw Error("this is no picture");
  Files::Write(file, bytes);
  co_return picture;
} catch (const std::exception& error) {
  LogWarning("{}.png: {}", address, error.what());
  co_return Picture();
}

}  // namespace

void MoreManager::Init(std::string packageName) {
  // Without an entry the default 1 marks the first start; the 0 written below ends that for later
  // ones.
  if (Preferences::Get(firstOpen, 1) == 1) {  // also without a catalogue, which may come later
    isFirstRun_ = true;
    Preferences::Set(firstOpen, 0);
  }
  if (isChecked_ || ServerAPIConfig::instance().moreGames.empty()) return;
  Load(std::move(packageName)).Detach();
}

Task<> MoreManager::Load(std::string packageName) try {
  const auto catalogue = Parse<Catalogue>(co_await Download(ServerAPIConfig::instance().moreGames));
  const std::string* category = catalogue.APPS.Find(packageName);
  const std::string* list = category ? catalogue.CATEGORYS.Find(*category) : nullptr;
  // A game or category that the catalogue lacks gives null, and "none" at the start of either text
  // switches the page off.
  if (!list || category->starts_with("none") || list->starts_with("none")) co_return;
  const auto promotion = Parse<Promotion>(co_await Download(*list));
  std::vector<Entry> games = promotion.PACKAGE;
  std::erase_if(games, [country = Platform::Country()](const Entry& entry) { return !IsFor(entry, country); });
  if (Lists(promotion.DENY_APPID, packageName) || games.size() < leastGames) co_return;
  // With 11 games left there is no page; of 25, the first 18 stay.
  games.resize(std::min(games.size(), mostGames));

  // The order counts: six parts of the page come first, so the icon of game i is `loaded[6 + i]`.
  // A picture added to the page moves that offset.
  std::vector<Task<Picture>> pictures;
  for (const std::string& address : {promotion.BG_IMG_URL_ROW, promotion.GOTIT_IMG_URL, promotion.ICONBACK_IMG_URL,
                                     promotion.MORE_IMG_URL, promotion.START_IMG_URL, promotion.X_IMG_URL})
    pictures.push_back(LoadPicture(address));
  for (const Entry& entry : games) pictures.push_back(LoadPicture(entry.IMG_URL));
  const std::vector<Picture> loaded = co_await All(std::move(pictures));
  // LoadPicture turns each failure into an empty picture, and a single one drops the page.
  // `isChecked_` is asked after the last wait, since CheckMoreGame may have run in the meantime.
  if (isChecked_ || Contains(loaded, Picture())) co_return;
  page_ = {loaded[0], loaded[1], loaded[2], loaded[3], loaded[4], loaded[5], {}};
  for (size_t i = 0; i < games.size(); ++i) page_.games.push_back({games[i].AOS_PACKAGE, loaded[6 + i]});
  viewRate_ = promotion.RATE;
} catch (const std::exception& error) {
  LogWarning("there is no page with other games: {}", error.what());
}

bool MoreManager::CheckMoreGame() {
  if (std::exchange(isChecked_, true)) return false;  // once in a run, also when the game begins anew
  const bool isDue = !isFirstRun_ && !GetAutoIgnore() && ShownChance().Chance(viewRate_);
  // Emptying the page also makes LoadMoreGameScene answer false.
  if (!isDue) page_ = {};
  return !page_.games.empty();
}

bool MoreManager::LoadMoreGameScene(Action<> onClose) {
  if (page_.games.empty()) return false;
  onClose_ = std::move(onClose);
  ::LoadScene("more-games");
  return true;
}

void MoreManager::Close() {
  // Emptied before the callback, so that whatever this starts finds no page ready.
  page_ = {};
  onClose_();
}

// The entry is kept the other way round: it says whether to show, so 0 means ignore, and a missing
// one means show.
bool MoreManager::GetAutoIgnore() { return Preferences::Get(autoShow, 1) == 0; }
void MoreManager::SetAutoIgnore(bool value) { Preferences::Set(autoShow, value ? 0 : 1); }
