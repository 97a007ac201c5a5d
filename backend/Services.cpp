/*
 * Keeps a backend's keys, address and certificate in services.json and fits them to the machine it
 * runs on. The constructor reads the file or makes new contents, ForThisMachine then chooses
 * address and certificate, and SetPort adds the port. Until SetPort the changes exist in memory
 * alone, so the order of these calls matters. Certificates lie in files of their own, one per
 * address, and are used again when an address returns.
 */
#include "backend/Services.h"

#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "backend/Leaderboards.h"
#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/FindContent.h"
#include "engine/base/Log.h"

namespace backend {

namespace {

constexpr const char* noNetwork = "127.0.0.1";

std::string NewKey(size_t bytes) { return Crypto::ToBase64(Crypto::Random(bytes)); }

Json NewServices(bool isDev) {
  const std::string kind = isDev ? "dev" : "live";
  Json boards = Json::array();
  for (int64_t board = 1; board <= Leaderboards::count; ++board)
    boards.push_back({{"type", board - 1}, {"id", std::to_string(board)}});  // the game counts them from 0
  // "new" merely has to be non-empty: an empty certificate means that another server stands in
  // front, and ForThisMachine would make none.
  return {{"gameCode", "keepwarden"},
          {"isDev", isDev},
          {kind + "Host", ""},
          {"certificate", "new"},
          {kind + "Environment", {{"auth_key", NewKey(32)}, {"auth_iv", NewKey(16)}, {"leaderboardCfg", boards}}}};
}

/// What no player shall be called. The owner may change it.
constexpr const char* badWords =
    "fuck\nfucker\nfucking\nfuckyou\nmotherfucker\nshit\nshithead\nbullshit\ncunt\nbitch\nnazi\nhitler\nfotze\n"
    "wichser\n씨발\n병신\n";

std::string HostName() {
  // Zeroed and one byte longer than what is asked for, so even a name that was cut off ends
  // properly. A failure leaves it empty.
  char name[256] = "";
  gethostname(name, sizeof name - 1);
  return name;
}

bool IsName(const std::string& address) { return address.find_first_not_of("0123456789.") != address.npos; }

/// A name that the owner has written into the file stays; a number follows this machine.
std::string AddressAfter(const std::string& known) {
  if (IsName(known)) return known;
  // Who starts with the machine may be there before its network.
  const bool hadNetwork = !known.empty() && known != noNetwork;
  // Waits at most 30 seconds, and not at a first start or when the last run had no network either.
  for (int seconds = 0; hadNetwork && OwnAddress() == noNetwork && seconds < 30; ++seconds) {
    if (seconds == 0) LogWarning("there is no network yet");
    std::this_thread::sleep_for(std::chrono::seconds(1));
  }
  return OwnAddress();
}

}  // namespace

Services::Services(std::filesystem::path folder, bool isDev) : folder_(std::move(folder)) {
  // Holds for the whole process and must come before the first folder or file is made.
  umask(077);  // keys and players' saves are nobody else's business
  std::filesystem::create_directories(folder_);
  const auto known = Files::Read(File());
  try {
    services_ = known ? Json::parse(*known) : NewServices(isDev);
    // Both throw on missing or malformed entries, and the catch below adds the file's name.
    Settings(), Port();  // who has changed the file by hand learns of it here
  } catch (const std::exception& error) {
    throw Error("{} can't be read: {}", File().string(), error.what());
  }
  // The other way round is fine: a developers' folder stays one without --dev, too.
  if (isDev && !IsDev()) throw Error("{} is for players: --dev needs another --data", folder_.string());
  if (const auto list = folder_ / "bad-words.txt"; !exists(list)) Files::Write(list, badWords);
}

void Services::Save() const { Files::Write(File(), services_.dump(2) + "\n", true); }

BackendSettings Services::Settings() const {
  const Json& environment = services_.at(Own("Environment"));
  return {.gameCode = services_.at("gameCode"),
          .key = Crypto::FromBase64(environment.at("auth_key").get<std::string>()),
          .iv = Crypto::FromBase64(environment.at("auth_iv").get<std::string>()),
          .badWords = Files::Read(folder_ / "bad-words.txt").value_or(""),
          .catalogue = Files::Read(FindContent() / "product-catalog.csv").value_or("")};
}

uint16_t Services::Port() const {
  const std::string host = services_.at(Own("Host"));
  const size_t colon = host.rfind(':');
  return colon == std::string::npos || colon < 6 ? 0 : static_cast<uint16_t>(std::stoi(host.substr(colon + 1)));
}

Certificate Services::ForThisMachine() {
  if (services_.value("certificate", "").empty()) return {};
  const std::string known = KnownAddress();
  const std::string address = AddressAfter(known);
  const bool hasLostNetwork = address == noNetwork && !known.empty() && known != address;
  // Must run before services_ changes below: CertificateFor may still need the old address and the
  // old certificate's text.
  const Certificate own = CertificateFor(hasLostNetwork ? known : address);
  if (hasLostNetwork)  // it holds here, too, and players get in with it as soon as the network is back
    copy_file(CertificateFile(known), CertificateFile(address), std::filesystem::copy_options::overwrite_existing);
  // Compared before the new text is stored. After a start without network the copied certificate
  // is the same text, so the players' files still fit and nobody is warned.
  if (!known.empty() && known != address && services_.at("certificate") != own.text)
    LogWarning("this machine was {} and is {} now: who has a copy of {} needs it again. A name written there stays.",
               known, address, File().string());
  services_["certificate"] = own.text;
  // Port() still reads the old host here. At a first start that gives 0, until SetPort knows
  // better.
  services_[Own("Host")] = "https://" + address + ":" + std::to_string(Port());
  return own;
}

std::string Services::KnownAddress() const {
  const std::string host = services_.at(Own("Host")), scheme = "https://";
  return host.starts_with(scheme) ? host.substr(scheme.size(), host.find_first_of(":/", scheme.size()) - scheme.size())
                                  : "";
}

Certificate Services::CertificateFor(const std::string& address) const {
  if (const auto made = Files::Read(CertificateFile(address))) {
    const Json both = Json::parse(*made);
    return {both.at("text"), both.at("key")};
  }
  Certificate own;
  const auto olderKey = Files::Read(folder_ / "certificate.key");  // once there was only the last address's
  // The old key belongs to the certificate in services.json, so it is taken over only for the
  // address named there, and only if that is a number.
  if (olderKey && KnownAddress() == address && !IsName(address)) {
    own = {services_.at("certificate"), *olderKey};
  } else {
    std::vector<std::string> addresses{address, "localhost"};
    // With the local address in it, the certificate also holds while the network is away, which
    // ForThisMachine relies on.
    if (address != noNetwork) addresses.emplace_back(noNetwork);
    if (const std::string name = HostName(); !name.empty() && name != "localhost") addresses.push_back(name);
    own = MakeCertificate(addresses);
  }
  // Written before the old key is removed, so a crash in between doesn't lose the key.
  Files::Write(CertificateFile(address), Json{{"text", own.text}, {"key", own.key}}.dump(), true);
  std::filesystem::remove(folder_ / "certificate.key");  // fits only what services.json has held until now
  return own;
}

void Services::SetPort(uint16_t port) {
  if (services_.value("certificate", "").empty()) return;
  std::string host = services_.at(Own("Host"));
  // Keeps everything up to the last colon. ForThisMachine must have run before: in a new file the
  // host is empty, and the bare number would be left.
  host.resize(host.rfind(':') + 1);
  services_[Own("Host")] = host + std::to_string(port);
  Save();
}

}  // namespace backend
