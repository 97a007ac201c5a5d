/*
 * Answers a refused tap with a bad banner for a text key, or by shaking the object.
 */
#include "game/battle/view/hud/Refusal.h"

#include "engine/core/Tween.h"
#include "game/app/BannerController.h"

void Refuse(const std::string& key, const TextParameters& parameters) {
  BannerController::instance->ShowBanner(BannerType::bad, key, parameters);
}

void Refuse(Object& button) { ShakeRotation(button, 0.35, 9, 12, 0); }
