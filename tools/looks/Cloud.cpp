/*
 * Plays the backend within the process. OpenCloud installs a server configuration with a made-up
 * host and sends HTTP requests to Answer, which chooses its JSON by what follows the host in the
 * URL. Saves are read from the running game's own models, so PlayerModelManager must exist by the
 * time they are asked for.
 */
#include "tools/looks/Cloud.h"

#include "engine/net/Http.h"
#include "game/data/Enums.h"
#include "game/services/LeaderboardData.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/TrustedClock.h"
#include "game/state/PlayerModelManager.h"

namespace {

const std::string host = "https://cloud";

// Scores fall as ranks rise: rank 1 has 199 in the tower and 199,000,198,801 elsewhere. The LL
// keeps that product out of int, which it would overflow.
Json Rank(int rank, bool isTower) {
  // Names as wide as they may be, decks of any length.
  constexpr const char* names[] = {"Wolfgangmund", "솥지기솥지기솥지기솥지기", "Rowan", "大鍋番大鍋番大鍋番大鍋番",
                                   "Mo"};
  std::string deck;
  // Ten places with nine underscores between them, of which rank % 11 are filled: rank 10 has a
  // full deck, rank 11 an empty one, and rank 2 begins with "u01_u02".
  for (int unit = 1; unit <= 10; ++unit)
    deck += (unit > 1 ? "_" : "") + (unit <= rank % 11 ? fmt::format("u{:02}", unit) : std::string());
  const Json extra{{"n", names[rank % 5]}, {"c", ""}, {"d", deck}};
  return {{"rank", rank}, {"score", (200 - rank) * (isTower ? 1 : 1'000'000'999LL)}, {"user_data", extra.dump()}};
}

Json Board(bool isTower) {
  Json list = Json::array();
  for (int rank = 1; rank <= 50; ++rank) list.push_back(Rank(rank, isTower));
  // The player's own rank, 123, lies outside of the 50 that are listed.
  return {{"rank_list", list}, {"rank_info", Rank(123, isTower)}};
}

Json SignIn() {
  static bool isBack = false;
  const int64_t now = TrustedClock::UtcNow().unixSeconds, day = 86'400;
  // The flag lasts as long as the process, so only the first sign-in is answered with the dates of
  // a deletion; the later ones get a token.
  if (std::exchange(isBack, true)) return {{"result_code", 1}, {"user_data", {{"user_token", "token"}}}};
  return {{"result_code", -19}, {"request_time", now - day}, {"out_time", now + 29 * day}};
}

/// As far as the one here.
Json Save() {
  PlayerModelManager& saves = *PlayerModelManager::instance;
  Json save;
  for (const std::string& name : saves.GetListModelNames())
    save[name] = PlayerModelManager::ModelToString(saves.GetPlayerModel(name));
  return save;
}

// An action that isn't listed still gets result code 1, with nothing else. The request is taken by
// value because the coroutine is suspended before it ends.
Task<HttpAnswer> Answer(HttpRequest request) {
  const std::string action = request.url.substr(host.size() + 1);
  Json answer{{"result_code", 1}};
  if (action == "user/info") answer = SignIn();
  if (action == "game/get") answer["game_data"] = Save();
  if (action == "coin/get") answer["coin_data"] = {{"gem", 9'999'999}, {"gold", 999'999'999}};
  if (action == "leaderboard/info") answer["lb_data"] = {{"round", 7}};
  // Goes by the third field of the form, so the caller must send at least three, in that order.
  if (action == "leaderboard/range") answer["rank_data"] = Board(request.form[2].second == "5");
  // The answer comes a frame later, so callers really have to wait for it.
  co_await Frames(1);
  co_return HttpAnswer{.status = 200, .body = answer.dump()};
}

}  // namespace

void OpenCloud() {
  ServerAPIConfig config{.liveHost = host, .storePage = "https://store", .helpSite = "https://help"};
  config.liveEnvironment.auth_key = std::string(43, 'A') + "=";
  config.liveEnvironment.auth_iv = std::string(22, 'A') + "==";
  // Each board's id is its type's number as text. A type placed behind infinite_mode in the enum
  // would get no board.
  for (int type = 0; type <= static_cast<int>(LeaderboardType::infinite_mode); ++type)
    config.liveEnvironment.leaderboardCfg.push_back({static_cast<LeaderboardType>(type), fmt::format("{}", type)});
  ServerAPIConfig::Use(std::move(config));
  SetHttpTransport(Answer);
}
