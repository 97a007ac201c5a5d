#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>

#include "backend/Backend.h"
#include "backend/Certificate.h"

namespace backend {

/// The folder of a backend: `services.json`, which every player gets, and what stays here.
///
/// An owner who has a name and a certificate of his own puts a server with them before this one: he writes that address
/// as `liveHost` and takes `certificate` out. Then this one speaks plain HTTP, to this machine alone, and it is the
/// other one's part to limit how much an address may send.
class Services {
 public:
  /// Makes the keys at the first start. One for developers stays one, and throws in the folder of one for players:
  /// games that know it by this file may cheat on its boards.
  Services(std::filesystem::path folder, bool isDev);

  BackendSettings Settings() const;
  /// Of the last run; 0 when there was none.
  uint16_t Port() const;
  /// Empty when somebody else stands before this backend. Each address that this machine has had keeps its own, so the
  /// players' copies of the file are good again when it comes back.
  Certificate ForThisMachine();
  /// The players find it here.
  void SetPort(uint16_t port);
  std::filesystem::path File() const { return folder_ / "services.json"; }
  bool IsDev() const { return services_.value("isDev", false); }

 private:
  /// "Host" or "Environment", as the file calls it.
  std::string Own(const char* what) const { return (IsDev() ? "dev" : "live") + std::string(what); }
  std::string KnownAddress() const;  // as the file names it: a number, or a name that the owner has written there
  std::filesystem::path CertificateFile(const std::string& address) const {
    return folder_ / ("certificate-" + address);
  }
  Certificate CertificateFor(const std::string& address) const;
  void Save() const;
  std::filesystem::path folder_;
  Json services_;
};

}  // namespace backend
