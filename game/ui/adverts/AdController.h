#pragma once
#include <memory>
#include <string>

#include "engine/core/Action.h"
#include "engine/core/Fields.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/services/CloudServicesController.h"

using AdvertisementLog = CloudServicesController::AdvertisementLog;
/// Hears of an advert that was paid for or failed, of the revenue's source and its currency.
using AdLogging = Action<const AdvertisementLog&, const std::string&, const std::string&>;

/// Where adverts come from. This one shows none, and everybody gets his reward.
struct IAdImplementation {
  virtual ~IAdImplementation() = default;
  /// Along the lower edge, until it is hidden.
  virtual void ShowBanner() {}
  virtual void HideBanner() {}
  /// `callbackClose` comes in any case.
  virtual void ShowInterstitial(Action<> callbackClose) { callbackClose(); }
  /// `callback` when the player has earned his reward.
  virtual void ShowRewarded(Action<> callback, AdLogging callbackLogging, Action<> callbackClose) {
    callback();
    callbackLogging({}, "", "");
    callbackClose();
  }
  /// Ends when he has said what it may know of him, if he has to be asked.
  virtual Task<> ShowConsentPopup_startUp() { co_return; }
  /// Whether he may choose that at any time.
  virtual bool IsEu() const { return false; }
  virtual void ShowConsentPopup_setting() {}
};

/// Adverts for whoever asks for one. The game's own offers don't: see AdManager.
class AdController : public SceneSingleton<AdController> {
  FIELDS(SceneSingleton, banner)
  /// With cards of the house's own. Before the first one the player is asked what may be noted of it.
  Task<> Initialize();
  void Use(std::unique_ptr<IAdImplementation> implementation) { impl_ = std::move(implementation); }

  // The game is silent while one of these lies over it.
  void ShowRewarded(Action<> callback, AdLogging callbackLogging);
  void ShowInterstitial();

  void ShowBanner() { impl_->ShowBanner(); }
  void HideBanner() { impl_->HideBanner(); }
  bool IsEu() const { return impl_ && impl_->IsEu(); }
  void ShowConsentPopup_setting() { impl_->ShowConsentPopup_setting(); }

  Ref<Object> banner;

 private:
  std::unique_ptr<IAdImplementation> impl_;
};
