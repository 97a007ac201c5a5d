#pragma once
#include "engine/core/Template.h"
#include "game/app/ItemBanner.h"
#include "game/base/SceneSingleton.h"

/// Shows the one message strip of the game.
class BannerController : public SceneSingleton<BannerController> {
  FIELDS(SceneSingleton, banner, canvasParent)
  /// `msg` is a text key, or the text itself when it isn't localised. Text from outside goes without `isTextMesh`: then
  /// no tags are read.
  void ShowBanner(BannerType type, const std::string& msg, const TextParameters& parameters = {},
                  bool isLocalized = true, bool isTextMesh = true);

  Template banner;
  Ref<Object> canvasParent;

 private:
  Ref<ItemBanner> currBanner_;
};
