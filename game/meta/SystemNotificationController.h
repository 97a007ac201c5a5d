#pragma once
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/services/SystemNotificationImplementation.h"

/// Reminders outside of the game: planned when the player leaves it, taken back when he returns.
class SystemNotificationController : public SceneSingleton<SystemNotificationController> {
 public:
  void Init();
  void Use(ISystemNotificationImplementation& implementation);

  void OnBackground(bool hidden) override;
  void OnQuit() override { SendNotification(); }
  void SendNotification();

  /// Midnight of the next such day, for seasons that end on one; today is a week away. 0 is Sunday.
  static DateTime GetTimeInfiniteDay(int weekday);

  static inline bool usesDesktop = false;  // when somebody plays

 private:
  Task<> FindDesktop();
  /// The first time is a local one.
  void CreateSendNotication(PushNotificationType type, int dayDelay, DateTime first, int amountSend);

  ISystemNotificationImplementation* impl_ = nullptr;
};
