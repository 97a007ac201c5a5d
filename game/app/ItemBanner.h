#pragma once
#include "engine/core/Action.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/data/ScriptableAssets.h"

/// The strip across the screen that says what went well or why something can't be done.
class ItemBanner : public Component {
  FIELDS(Component, imgBanner, imgSign, txt, seconds)
  /// Also while it shows another message: then that one's `onEventFinish` never runs.
  void Show(BannerType bannerType, const std::string& msg, const TextParameters& parameters, Action<> onEventFinish,
            bool isLocalized, bool isTextMesh);

  Ref<Image> imgBanner, imgSign;
  Ref<LocalizedText> txt;
  Asset<ScriptableColorStatus> stStatus{"banner-colors"};  // of the text: of good news or of bad
  float seconds = 2;                                       // how long it can be read

 private:
  Subscriptions running_;
};
