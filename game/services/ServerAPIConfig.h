#pragma once
#include <string>
#include <vector>

#include "engine/base/JsonRecord.h"
#include "game/data/Enums.h"

struct LeaderboardConfigItem {
  LeaderboardType type = LeaderboardType::undefined;
  std::string id;  // the backend's code for it
  JSON_FIELDS(type, id)
};

struct ServerEnvironmentConfig {
  std::string auth_key, auth_iv;  // Base64
  std::vector<LeaderboardConfigItem> leaderboardCfg;
  JSON_FIELDS(auth_key, auth_iv, leaderboardCfg)
};

/// Where the backend is and how it knows the game. The game ships without it: it comes from the file that
/// KEEPWARDEN_SERVICES names, else from `services.json` beside the saves. What isn't in there is off, and players see
/// nothing of it.
struct ServerAPIConfig {
  static const ServerAPIConfig& instance();
  static void Load();
  static void Use(ServerAPIConfig config);

  bool IsSet() const { return !host().empty(); }
  const std::string& host() const { return isDev ? devHost : liveHost; }
  const ServerEnvironmentConfig& environment() const { return isDev ? devEnvironment : liveEnvironment; }
  const std::string& auth_key() const { return environment().auth_key; }
  const std::string& auth_iv() const { return environment().auth_iv; }
  /// Throws when the file has none.
  std::string GetLeaderboardId(LeaderboardType type) const;

  std::string cdnHost, devHost, liveHost;  // without "/" at the end
  ServerEnvironmentConfig devEnvironment, liveEnvironment;
  bool isDev = false;
  std::string gameCode;
  std::string certificate;  // PEM, of a backend that has none that everybody knows
  // Pages in the player's browser; sites without "/" at the end.
  std::string storePage, fanPage, helpSite, policySite, webSite;
  int ccGameId = 0;  // the game's number on the help site
  // Other games of the house: the address of the catalogue, the site of the store and the house's page there.
  std::string moreGames, storeSite, makersPage;
  JSON_FIELDS(cdnHost, devHost, liveHost, devEnvironment, liveEnvironment, isDev, gameCode, certificate, storePage,
              fanPage, helpSite, policySite, webSite, ccGameId, moreGames, storeSite, makersPage)
};
