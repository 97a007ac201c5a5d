/*
 * Shows a refusal that has a text as a banner, and shakes the given button for one without.
 */
#include "game/app/Refusal.h"

#include "engine/core/Tween.h"
#include "game/app/BannerController.h"

bool Refuse(const Refusal& why, Object* button) {
  if (!why.key.empty())
    BannerController::instance->ShowBanner(BannerType::bad, why.key, why.parameters);
  else if (why && button)
    ShakeRotation(*button, 0.35, 9, 12, 0);
  return bool(why);
}
