/*
 * Opens the popup first and then writes the message into it. ShowNoticePUSH() adds the date and
 * the game's name and doesn't wait, while ShowOk() can be awaited.
 */
#include "game/ui/account/PopupPushNotification.h"

#include "game/app/PopupManager.h"
#include "game/meta/TimeController.h"

COMPONENT(PopupPushNotification);

void PopupPushNotification::ShowNoticePUSH(std::string msgKey) {
  // The date is the player's local one: 23:30 UTC is already the next day at UTC+9.
  const DateParts today = TimeController::UtcNowNoCheat().UtcToLocal().Parts();
  ShowOk(std::move(msgKey),
         {std::to_string(today.year), today.month, today.day, LocalizedParameter{"name_text_app", {}}})
      .Detach();
}

Task<> PopupPushNotification::ShowOk(std::string msgKey, TextParameters parameters) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupPushNotification>();
  popup->txtMessage->SetKeyAndParameters(std::move(msgKey), std::move(parameters));
}
