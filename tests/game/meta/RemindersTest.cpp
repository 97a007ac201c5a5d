/*
 * Checks which reminders are planned when the player leaves the game, and that they are cancelled
 * on return. A recorder stands in for the platform's notifications and keeps the planned seconds
 * under each name. LeaveAndReturn sets a time zone and the two settings, sends the game to the
 * background and back, and compares the plan in between. The remaining tests look at the date of a
 * season's end and at the settings screen.
 */
#include <ctime>

#include "engine/app/Script.h"
#include "engine/core/Clock.h"
#include "engine/test/Variable.h"
#include "game/meta/SystemNotificationController.h"
#include "game/meta/TimeController.h"
#include "game/state/SettingModel.h"
#include "game/state/TimeModel.h"
#include "tests/game/ui/MenuTest.h"

namespace {

// Holds the plan as it stands: cancelling empties it, and planning the same name again replaces
// the earlier times.
struct WrittenReminders : ISystemNotificationImplementation {
  void SendNotification(const std::string& name, const std::string&, const std::string&,
                        const std::vector<int64_t>& seconds) override {
    planned[name] = seconds;
  }
  void CancelAllNotifications() override { planned.clear(); }
  std::map<std::string, std::vector<int64_t>> planned;
};

class RemindersTest : public MenuTest {
 protected:
  RemindersTest() { SystemNotificationController::instance->Use(reminders); }
  /// The game's time is a Monday, 00:00 UTC.
  void LeaveAndReturn(const char* zone, bool notice, bool night, decltype(WrittenReminders::planned) expected) {
    SCOPED_TRACE(zone);
    // Night is judged by local time, so the zone must be in place before anything is planned.
    // tzset makes the C library take it up.
    const Variable here("TZ", zone);
    tzset();
    // Expected times count from midnight, but planned ones count from the moment of leaving. If 5
    // seconds have passed by now, two days become 172800 - 5.
    const int64_t late = static_cast<int64_t>(Clock::Now());
    for (auto& [name, seconds] : expected)
      for (int64_t& after : seconds) after -= late;
    GetPlayerModel<SettingModel>().notice = notice;
    GetPlayerModel<SettingModel>().noticeNight = night;
    World::TellBackground(true);
    World::TellQuit();  // plans nothing twice
    EXPECT_EQ(reminders.planned, expected);
    World::TellBackground(false);
    EXPECT_TRUE(reminders.planned.empty());
  }
  WrittenReminders reminders;
};

constexpr int64_t hour = 3600, day = 24 * hour;

}  // namespace

TEST_F(RemindersTest, ComeAtTheirTimeAndAtNightOnlyWhenAsked) {
  const std::vector<int64_t> login{9 * day + 21 * hour, 19 * day + 21 * hour, 29 * day + 21 * hour};
  const std::vector<int64_t> reset{2 * day, 5 * day, 8 * day};
  const std::vector<int64_t> play{2 * day + 18 * hour + 1800, 5 * day + 18 * hour + 1800, 8 * day + 18 * hour + 1800};
  // THREE-15 is 15 hours ahead of UTC, as POSIX zones give the offset with the sign turned round.
  // The game starts at 15:00 there, so 18:30 two days later is 2 * 86400 + 3.5 * 3600 = 185400
  // seconds away.
  const std::vector<int64_t> playFromThree{185'400, 444'600, 703'800};
  LeaveAndReturn("UTC0", true, true, {{"game_login", login}, {"game_play", play}, {"daily_mission_reset", reset}});
  // Without the night setting the login reminder at 21:00 and the reset at 00:00 are both left
  // out.
  LeaveAndReturn("UTC0", true, false, {{"game_play", play}});
  LeaveAndReturn("UTC0", false, true, {});
  // The reset at 00:00 UTC is 15:00 in this zone, so it is no longer at night and stays in the
  // plan.
  LeaveAndReturn("THREE-15", true, false, {{"game_play", playFromThree}, {"daily_mission_reset", reset}});
  // With no reset date set there is no time to count to, so that reminder alone is missing.
  GetPlayerModel<TimeModel>().nextDayReset = {};
  LeaveAndReturn("UTC0", true, true, {{"game_login", login}, {"game_play", play}});
}

TEST_F(RemindersTest, ASeasonEndsOnTheNextSuchDay) {
  // Weekdays count from Sunday as 0. Asked for on a Monday, Monday itself means the next one, 7
  // days on and not 0, and Sunday is 6 days on.
  const DateTime monday = TimeController::UtcNow().Date();
  for (const auto& [weekday, days] : {std::pair(1, 7), {2, 1}, {6, 5}, {0, 6}})
    EXPECT_EQ(SystemNotificationController::GetTimeInfiniteDay(weekday), monday.AddDays(days)) << weekday;
}

TEST_F(RemindersTest, CanBeChosenAlsoWhereNothingShowsThemYet) {
  // The recorder was given to the earlier instance. This new one has been given none, and both
  // switches must still appear in the settings.
  Replace<SystemNotificationController, SystemNotificationController>();
  ASSERT_TRUE(world.Play("tap btnSetting\nuntil PopupSettingMenu\nwait 0.5"));
  EXPECT_FALSE(FindShown("tgNotice").empty() || FindShown("tgNoticeNight").empty());
}
