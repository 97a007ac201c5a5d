/*
 * Fills the banner and the popup from an advert. The popup counts down once a second and holds
 * back its close buttons until the time is up.
 */
#include "game/ui/adverts/PopupAdvert.h"

#include "engine/core/Clock.h"

COMPONENT(PopupAdvert);
COMPONENT(AdvertBanner);

void AdvertBanner::Show(const Advert& advert) {
  imgPicture->SetPicture(Picture::Load(advert.picture));
  txtWords->SetKey(advert.key);
  object().SetActive(true);
}

void PopupAdvert::OnStart() {
  BasePopup::OnStart();
  imgPicture->SetPicture(Picture::Load(advert.picture));
  txtWords->SetKey(advert.key);
  ShowSeconds();
  Interval(subs, 1, [this] {
    --advert.seconds;
    ShowSeconds();
  });
}

void PopupAdvert::ShowSeconds() {
  // With 2 seconds it is locked at 2 and 1 and opens at 0. An advert with 0 can be closed at once.
  allowClose = advert.seconds <= 0;
  txtSeconds->SetText(std::to_string(advert.seconds));
  objSeconds->SetActive(!allowClose);
  for (const Ref<Button>& button : lCloseBtn) button->object().SetActive(allowClose);
}

void PopupAdvert::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  // Closed from elsewhere before the time is up, it gives no reward.
  if (allowClose) onWatched();
}

void PopupAdvert::OnDestroy() {
  BasePopup::OnDestroy();
  onClosed();
}
