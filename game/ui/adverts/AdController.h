#pragma once
#include <memory>
#include <string>

#include "engine/core/Action.h"
#include "game/base/SceneSingleton.h"
#include "game/services/CloudServicesController.h"

using AdvertisementLog = CloudServicesController::AdvertisementLog;
/// Hears of an advert that was paid for or failed, of the revenue's source and its currency.
using AdLogging = Action<const AdvertisementLog&, const std::string&, const std::string&>;

/// Where adverts come from.
struct IAdImplementation {
  virtual ~IAdImplementation() = default;
  /// `callback` when the player has earned his reward. `callbackClose` comes in any case.
  virtual void ShowRewarded(Action<> callback, AdLogging callbackLogging, Action<> callbackClose) = 0;
  /// Whether he may choose what it knows of him, at any time.
  virtual bool IsEu() const = 0;
  virtual void ShowConsentPopup_setting() = 0;
};

/// Adverts for whoever asks for one. The game's own offers don't: see AdManager.
class AdController : public SceneSingleton<AdController> {
 public:
  /// With cards of the house's own. They know nothing of the player.
  void Initialize();
  void Use(std::unique_ptr<IAdImplementation> implementation) { impl_ = std::move(implementation); }

  /// The game is silent meanwhile.
  void ShowRewarded(Action<> callback, AdLogging callbackLogging);
  bool IsEu() const { return impl_ && impl_->IsEu(); }
  void ShowConsentPopup_setting() { impl_->ShowConsentPopup_setting(); }

 private:
  std::unique_ptr<IAdImplementation> impl_;
};
