#pragma once
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Task.h"

/// What shows reminders while the game is away. This one shows none: scripts and tests leave the desktop alone.
struct ISystemNotificationImplementation {
  virtual ~ISystemNotificationImplementation() = default;
  /// Shown after each of these seconds from now, in place of what was planned under that name before.
  virtual void SendNotification(const std::string& /*name*/, const std::string& /*title*/, const std::string& /*text*/,
                                const std::vector<int64_t>& /*seconds*/) {}
  /// Those that are planned and those on display.
  virtual void CancelAllNotifications() {}
};

/// The player's desktop: its notification service, and timers of his systemd, which survive the game, a logout and a
/// restart. A reminder is a pair of unit files.
class SystemNotificationImplementation_desktop : public Component, public ISystemNotificationImplementation {
 public:
  /// Whether this desktop can do it.
  static Task<bool> IsThere();

  void SendNotification(const std::string& name, const std::string& title, const std::string& text,
                        const std::vector<int64_t>& seconds) override;
  void CancelAllNotifications() override;

 private:
  void TellDesktop();
  Task<> FollowFiles();
  bool isStale_ = false, isFollowing_ = false;
};
