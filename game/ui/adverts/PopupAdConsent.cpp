/*
 * Shows the stored consent in a toggle and stores what the toggle says when the popup closes.
 */
#include "game/ui/adverts/PopupAdConsent.h"

#include "game/services/AdConsent.h"
#include "game/services/Pages.h"

COMPONENT(PopupAdConsent);

void PopupAdConsent::OnStart() {
  BasePopup::OnStart();
  toggleYes->SetSilently(AdConsent::IsGiven());
  Pages::Bind(btnLearnMore, Page::personalData);
}

void PopupAdConsent::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  AdConsent::Set(toggleYes->isOn);
  // Ended last, so whoever waits finds the answer stored.
  closeEvent.End(true);
}
