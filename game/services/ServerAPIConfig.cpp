/*
 * Holds the one configuration of the services and fills it from a file. Load ends in Use even when
 * the file is missing or can't be read; the configuration then has its default values and the
 * services are off.
 */
#include "game/services/ServerAPIConfig.h"

#include <cstdlib>

#include "engine/base/Files.h"
#include "engine/net/Http.h"

namespace {

ServerAPIConfig& Loaded() {
  static ServerAPIConfig config;
  return config;
}

}  // namespace

const ServerAPIConfig& ServerAPIConfig::instance() { return Loaded(); }

void ServerAPIConfig::Use(ServerAPIConfig config) {
  // Must come before the move, after which `config` can't be relied on for its host and
  // certificate.
  TrustCertificate(config.host(), config.certificate);
  Loaded() = std::move(config);
}

void ServerAPIConfig::Load() {
  ServerAPIConfig config;
  const char* named = std::getenv("KEEPWARDEN_SERVICES");
  // An empty variable counts as unset. Only a file that was named is missed aloud; the default one
  // may be absent.
  const std::filesystem::path file = named && *named ? named : Files::Data() / "services.json";
  try {
    if (auto text = Files::Read(file))
      config = FromJson<ServerAPIConfig>(*text);
    else if (named && *named)
      LogError("there is no {}: the game goes on without its services", file.string());
  } catch (const std::exception&) {  // whose text would quote a key
    LogError("{} can't be read: the game goes on without its services", file.string());
  }
  Use(std::move(config));
}

std::string ServerAPIConfig::GetLeaderboardId(LeaderboardType type) const {
  // Looks only in the environment in use: a board set up for the other one isn't found.
  for (const LeaderboardConfigItem& item : environment().leaderboardCfg)
    if (item.type == type) return item.id;
  throw Error("the services have no leaderboard {}", EnumName(type));
}
