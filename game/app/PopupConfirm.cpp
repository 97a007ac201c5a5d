/*
 * Fills a popup with one button from localization keys, and offers Ask as the short way to open a
 * notice.
 */
#include "game/app/PopupConfirm.h"

#include "game/app/LocalizedHelper.h"

COMPONENT(PopupConfirm);

// Call it once for each popup: another call would subscribe a further action beside the first.
void PopupConfirm::Setup(const std::string& localizeTitleStr, const std::string& localizeDescStr,
                         const std::string& localizeConfirmStr, Action<> OnEventConfirm) {
  btnConfirm->onClick.Subscribe(subs, std::move(OnEventConfirm));
  localizedTitle->SetKey(localizeTitleStr);
  localizedConfirm->SetKey(localizeConfirmStr.empty() ? LocalizedHelper::Confirm : localizeConfirmStr);
  localizedDesc->SetKey(localizeDescStr);
}

Task<> PopupConfirm::Ask(std::string localizeDescStr, std::string localizeConfirmStr, Action<> OnEventConfirm) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupConfirm>();
  auto answer = [popup, OnEventConfirm] {
    // A second press while the popup is closing ends here, so the action runs once.
    if (popup->IsClosing()) return;
    popup->ClosePopup();
    OnEventConfirm();
  };
  popup->Setup(LocalizedHelper::Notice, localizeDescStr, localizeConfirmStr, {popup.Get(), std::move(answer)});
}
