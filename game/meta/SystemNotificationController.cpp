/*
 * Plans reminders on the player's machine when the game is hidden or quits, and withdraws them
 * when it is shown again. Init picks the implementation that does the work; until one is set,
 * leaving and returning do nothing. Each reminder starts as a first local time, is repeated at a
 * distance of days and reaches the implementation as a list of seconds from now.
 */
#include "game/meta/SystemNotificationController.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/app/LocalizationController.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/meta/TimeController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/TimeModel.h"

COMPONENT(SystemNotificationController);

namespace {

constexpr int64_t minute = 60, hour = 60 * minute;

// Hours from 8 to 20 are day, so 20:59 still passes and 21:00 is night.
bool IsNotificationNight(int hourSend) { return hourSend < 8 || hourSend > 20; }

}  // namespace

void SystemNotificationController::Init() {
  // Static because impl_ keeps its address beyond this call.
  static ISystemNotificationImplementation nobody;
  if (impl_) return;
  usesDesktop ? FindDesktop().Detach() : Use(nobody);
}

Task<> SystemNotificationController::FindDesktop() {
  // While the answer is awaited, and when it is no, impl_ stays null.
  if (co_await SystemNotificationImplementation_desktop::IsThere())
    Use(object().Add<SystemNotificationImplementation_desktop>());
}

void SystemNotificationController::Use(ISystemNotificationImplementation& implementation) {
  impl_ = &implementation;
  // Reminders that an earlier run left behind are withdrawn before new ones are planned.
  impl_->CancelAllNotifications();
}

void SystemNotificationController::OnBackground(bool hidden) {
  if (hidden)
    SendNotification();
  else if (impl_)
    impl_->CancelAllNotifications();
}

void SystemNotificationController::SendNotification() {
  if (!impl_ || !PlayerModelManager::AreModelsLoaded() || !GetPlayerModel<SettingModel>().notice.Get()) return;
  const DateTime today = TimeController::UtcNow().UtcToLocal().Date();
  // Counted from local midnight: days 9, 19 and 29 at 21:00, which is night and so needs the
  // player's consent to it.
  CreateSendNotication(PushNotificationType::game_login, 10, today.AddDays(9).AddSeconds(21 * hour), 3);
  CreateSendNotication(PushNotificationType::game_play, 3, today.AddDays(2).AddSeconds(18 * hour + 30 * minute), 3);
  const DateTime reset = GetPlayerModel<TimeModel>().nextDayReset.UtcToLocal();
  CreateSendNotication(PushNotificationType::daily_mission_reset, 3, reset.AddDays(1), 3);
}

DateTime SystemNotificationController::GetTimeInfiniteDay(int weekday) {
  const DateTime today = TimeController::UtcNow().Date();
  // On a Wednesday (3), asking for Monday (1) gives 7 - 2 = 5 days; asking for Wednesday gives 7 -
  // 0.
  return today.AddDays(7 - (today.Parts().weekday - weekday + 7) % 7);
}

void SystemNotificationController::CreateSendNotication(PushNotificationType type, int dayDelay, DateTime first,
                                                        int amountSend) {
  // The first hour decides for all repeats, as they are whole days apart.
  if (IsNotificationNight(first.Parts().hour) && !GetPlayerModel<SettingModel>().noticeNight.Get()) return;
  std::vector<int64_t> seconds;
  for (int i = 0; i < amountSend; ++i) {
    // Days are added to the local time and then converted, so that repeats keep their local hour.
    const DateTime local = first.AddDays(i * dayDelay), utc = local.LocalToUtc();
    const int64_t after = utc - TimeController::UtcNow();
    // A repeat that is already past is dropped, and the later ones still count.
    if (after <= 0) continue;
    seconds.push_back(after);
    const auto date = [](DateTime time) { return FormatDate(time, "yyyy-MM-dd HH:mm:ss"); };
    LogInfo("[PUSH NOTIFICATION] \"{}\" {} times => time remain send: {}s - time send: {} - time utc send : {}",
            EnumName(type), i + 1, after, date(local), date(utc));
  }
  const auto& texts = *LocalizationController::instance;
  if (!seconds.empty())
    impl_->SendNotification(
        EnumName(type), texts.GetLocalizationText(PushNotificationTypeExt::GetLocalizeKeyTitle(type)),
        texts.GetLocalizationText(PushNotificationTypeExt::GetLocalizeKeyDescription(type)), seconds);
}
