#include "game/app/BannerController.h"

#include "game/app/PopupManager.h"

COMPONENT(BannerController);

void BannerController::ShowBanner(BannerType type, const std::string& msg, const TextParameters& parameters,
                                  bool isLocalized, bool isTextMesh) {
  if (!currBanner_) currBanner_ = &Instantiate<ItemBanner>(banner, *canvasParent);
  const bool isSmall = isInBattle && PopupManager::instance->countListPopupOpen() == 0;
  currBanner_->object().SetParent(isSmall ? *battleParent : *canvasParent);
  currBanner_->object().SetActive(true);
  currBanner_->Show(type, msg, parameters, {this, [this] { currBanner_->object().SetActive(false); }}, isLocalized,
                    isTextMesh);
}
