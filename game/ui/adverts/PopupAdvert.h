#pragma once
#include <string>

#include "engine/base/JsonRecord.h"
#include "engine/core/Action.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

struct Advert {
  std::string picture, key;
  int seconds = 0;  // before it can be closed
  JSON_FIELDS(picture, key, seconds)
};

/// One that leaves the game to the player.
class AdvertBanner : public Component {
  FIELDS(Component, imgPicture, txtWords)
  void Show(const Advert& advert);

  Ref<Image> imgPicture;
  Ref<LocalizedText> txtWords;
};

/// A card of the house's own, in place of a network's film.
class PopupAdvert : public BasePopup {
  FIELDS(BasePopup, imgPicture, txtWords, txtSeconds, objSeconds)
  void OnStart() override;
  void OnClosePopup(bool isRunAnim) override;
  void OnDestroy() override;

  Advert advert;
  Action<> onWatched, onClosed;  // the second one comes in any case

  Ref<Image> imgPicture;
  Ref<LocalizedText> txtWords;
  Ref<Label> txtSeconds;
  Ref<Object> objSeconds;

 private:
  void ShowSeconds();
};
