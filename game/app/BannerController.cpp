/*
 * Keeps a single banner, made on the first call and reused afterwards: ShowBanner switches it on,
 * and the end of its animation switches it off.
 */
#include "game/app/BannerController.h"

COMPONENT(BannerController);

void BannerController::ShowBanner(BannerType type, const std::string& msg, const TextParameters& parameters,
                                  bool isLocalized, bool isTextMesh) {
  if (!currBanner_) currBanner_ = &Instantiate<ItemBanner>(banner, *canvasParent);
  currBanner_->object().SetActive(true);
  currBanner_->Show(type, msg, parameters, {this, [this] { currBanner_->object().SetActive(false); }}, isLocalized,
                    isTextMesh);
}
