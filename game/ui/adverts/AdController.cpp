/*
 * Puts adverts over the game and keeps it silent meanwhile. AdController passes requests on to an
 * implementation, here one that shows cards from a JSON file in turn. Initialize or Use has to
 * come before the Show calls, which use the implementation without checking for it. The reward and
 * the end of the silence travel as two separate actions into the popup, which decides when to call
 * them.
 */
#include "game/ui/adverts/AdController.h"

#include "engine/audio/Audio.h"
#include "engine/base/Log.h"
#include "game/app/PopupYesNoOk.h"
#include "game/services/AdConsent.h"
#include "game/state/PlayerModel.h"
#include "game/state/StatisticModel.h"
#include "game/ui/adverts/PopupAdConsent.h"
#include "game/ui/adverts/PopupAdvert.h"

COMPONENT(AdController);

namespace {

struct Silence {
  Silence() { Audio::PauseAll(true); }
  Silence(const Silence&) = delete;
  ~Silence() { Audio::PauseAll(false); }
};

/// Ends with the call, and with an advert that never came.
Action<> BeSilent(Component* owner) {
  // Silence can't be copied, so a shared pointer carries it inside the action. Sound returns when
  // the last such pointer is gone.
  return {owner, [silence = std::make_shared<Silence>()]() mutable { silence.reset(); }};
}

class AdImplementation_house : public IAdImplementation {
 public:
  explicit AdImplementation_house(Object& banner) : banner_(&banner) {}
  void ShowBanner() override {
    if (!adverts_.empty()) banner_->Get<AdvertBanner>()->Show(Next());
  }
  void HideBanner() override { banner_->SetActive(false); }
  // An interstitial is a rewarded card with an empty reward, so it has the same countdown and,
  // when there are no cards, the same refusal.
  void ShowInterstitial(Action<> callbackClose) override { ShowRewarded({}, {}, std::move(callbackClose)); }
  void ShowRewarded(Action<> callback, AdLogging callbackLogging, Action<> callbackClose) override {
    if (adverts_.empty()) return Refuse(callbackLogging, callbackClose);
    Show(Next(), std::move(callback), std::move(callbackClose)).Detach();
  }
  Task<> ShowConsentPopup_startUp() override {
    if (!AdConsent::IsNeeded() || AdConsent::IsAsked()) co_return;
    auto popup = co_await PopupManager::instance->OpenPopup<PopupAdConsent>();
    co_await popup->closeEvent;
  }
  bool IsEu() const override { return AdConsent::IsNeeded(); }
  void ShowConsentPopup_setting() override { PopupManager::instance->OpenPopup<PopupAdConsent>().Detach(); }

 private:
  // Goes round the list: three cards come as 0, 1, 2, 0. Banners and popups share the counter. The
  // list must not be empty, since the remainder would divide by zero, so callers check first.
  const Advert& Next() { return adverts_[next_++ % adverts_.size()]; }
  static Task<> Show(Advert advert, Action<> callback, Action<> callbackClose) {
    auto popup = co_await PopupManager::instance->OpenPopup<PopupAdvert>();
    // The popup has its own copy because it counts the seconds down in it.
    popup->advert = std::move(advert);
    popup->onWatched = std::move(callback);
    popup->onClosed = std::move(callbackClose);
  }
  static void Refuse(const AdLogging& callbackLogging, const Action<>& callbackClose) {
    PopupYesNoOk::ShowOk("text_dialog_msg_no_ads").Detach();
    LogWarning("no advert is available");
    AdvertisementLog log;
    log.AdFail("Reward", "house", "", "0", "No Ads Available");
    // No popup opens in this case, so the call that ends the advert is made here. The reward is
    // left out.
    callbackClose();
    callbackLogging(log, "", "");
  }

  std::vector<Advert> adverts_ = FromJson<std::vector<Advert>>(ReadJsonContent("assets/adverts.json").dump());
  size_t next_ = 0;
  Ref<Object> banner_;
};

}  // namespace

Task<> AdController::Initialize() {
  if (impl_) co_return;
  // Set before the wait, so a second call returns at once even while the question is still open.
  impl_ = std::make_unique<AdImplementation_house>(*banner);
  co_await impl_->ShowConsentPopup_startUp();
}

void AdController::ShowRewarded(Action<> callback, AdLogging callbackLogging) {
  const Action<> watched{this, [callback = std::move(callback)] {
                           auto& statistics = GetPlayerModel<StatisticModel>();
                           // Counted and saved before the reward is given, and not at all when the
                           // advert is refused.
                           statistics.adWatched += 1;
                           statistics.Save();
                           callback();
                         }};
  impl_->ShowRewarded(watched, std::move(callbackLogging), BeSilent(this));
}

void AdController::ShowInterstitial() { impl_->ShowInterstitial(BeSilent(this)); }
