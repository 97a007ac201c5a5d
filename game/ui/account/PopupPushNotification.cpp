#include "game/ui/account/PopupPushNotification.h"

#include "game/app/PopupManager.h"

COMPONENT(PopupPushNotification);

Task<> PopupPushNotification::ShowOk(std::string msgKey, TextParameters parameters) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupPushNotification>();
  popup->txtMessage->SetKeyAndParameters(std::move(msgKey), std::move(parameters));
}
