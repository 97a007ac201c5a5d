/*
 * Repeats a banner at a fixed interval for as long as the saves report that they aren't being
 * written.
 */
#include "engine/core/Clock.h"
#include "engine/core/Component.h"
#include "game/app/BannerController.h"
#include "game/app/LocalizationController.h"
#include "game/state/PlayerModelManager.h"

/// Reminds the player while his progress can't be saved.
class SaveWarning : public Component {
  void OnStart() override {
    Interval(subs, 10, [] {
      // The banner names a text key, so a round that comes before the texts are loaded is skipped.
      bool canSpeak = LocalizationController::instance && LocalizationController::instance->IsLoaded();
      if (canSpeak && PlayerModelManager::instance && !PlayerModelManager::instance->IsSavingRx().Get())
        BannerController::instance->ShowBanner(BannerType::bad, "uitext_save_fails");
    });
  }
};
COMPONENT(SaveWarning);
