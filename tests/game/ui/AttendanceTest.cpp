#include "game/app/PopupManager.h"
#include "game/meta/AttendanceController.h"
#include "game/state/CurrencyModel.h"
#include "game/ui/attendance/PopupAttendance.h"
#include "game/ui/menu/RedDotController.h"
#include "tests/game/ui/MenuTest.h"

TEST_F(MenuTest, TheGiftOfTheDayIsTakenOnce) {
  world.RunSeconds(0.5);
  auto& wallet = GetPlayerModel<CurrencyModel>();
  const int64_t gold = wallet.Get(CurrencyType::gold);
  ASSERT_TRUE(world.Play("tap btnAttendance\nuntil PopupAttendance\nwait 0.5\ntap ItemAttendance[1]\nwait 0.3"));
  EXPECT_EQ(wallet.Get(CurrencyType::gold), gold) << "tomorrow's can't be had today";
  ASSERT_TRUE(world.Play("tap ItemAttendance[0] x2\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(wallet.Get(CurrencyType::gold), gold + 5000);
  EXPECT_FALSE(AttendanceController::CanClaim(AttendanceIndex::regular_attendance_day));
  EXPECT_TRUE(RedDotController::instance->attendanceState.Get()) << "the newcomers' calendar has one too";
}

TEST_F(MenuTest, CalendarAndPassLeadToTheSettings) {
  for (const char* popup : {"tap btnAttendance\nuntil PopupAttendance\nwait 0.5\ntap PopupAttendance/btnSetting",
                            "tap btnPass\nuntil PopupBattlePass\nwait 0.5\ntap PopupBattlePass/btnSetting"})
    EXPECT_TRUE(
        world.Play(popup + std::string("\nuntil PopupSettingMenu\nwait 0.5\nkey back\nwait 0.5\nkey back\nwait 0.5")));
}
