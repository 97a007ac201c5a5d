/*
 * Checks the attendance calendars, and the battle pass where it shares their behaviour. The tests
 * open the popups from the menu by script and compare the wallet, the selected tab or the texts
 * shown. Claims go through taps in the first test, and directly through AttendanceController where
 * seven days have to pass.
 */
#include "engine/app/Script.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupManager.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/ui/attendance/PopupAttendance.h"
#include "game/ui/menu/RedDotController.h"
#include "tests/game/ui/MenuTest.h"

TEST_F(MenuTest, TheGiftOfTheDayIsTakenOnce) {
  world.RunSeconds(0.5);
  auto& wallet = GetPlayerModel<CurrencyModel>();
  const int64_t gold = wallet.Get(CurrencyType::gold);
  // Items are counted from 0, so this taps the second day, and the gold must not change.
  ASSERT_TRUE(world.Play("tap btnAttendance\nuntil PopupAttendance\nwait 0.5\ntap ItemAttendance[1]\nwait 0.3"));
  EXPECT_EQ(wallet.Get(CurrencyType::gold), gold) << "tomorrow's can't be had today";
  // Two quick taps on today's gift must pay 5000 once and not 10000.
  ASSERT_TRUE(world.Play("tap ItemAttendance[0] x2\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(wallet.Get(CurrencyType::gold), gold + 5000);
  EXPECT_FALSE(AttendanceController::CanClaim(AttendanceIndex::regular_attendance_day));
  // The regular calendar is used up for today, yet the badge stays for the other one.
  EXPECT_TRUE(RedDotController::instance->attendanceState.Get()) << "the newcomers' calendar has one too";
}

TEST_F(MenuTest, ACalendarThatIsOverPromisesNoOtherDay) {
  // The second button selects the newcomers' calendar, the one that is claimed below.
  ASSERT_TRUE(world.Play("tap btnAttendance\nuntil PopupAttendance\nwait 0.5\ntap PopupAttendance/btnSelect[1]"));
  for (int day = 1; day <= 7; ++day) {
    EXPECT_EQ(FindShown("PopupAttendance/localizedDesc").size(), 1u) << "day " << day;
    // The reset must come first: it begins a new day, without which the next claim would find
    // today's gift already taken. The text is looked for before each claim, so on day 7 it still
    // shows after six gifts and is gone after the seventh.
    AttendanceController::ResetDaily();
    AttendanceController::Claim(AttendanceIndex::new_user_attendance_day);
  }
  EXPECT_TRUE(FindShown("PopupAttendance/localizedDesc").empty());
}

TEST_F(MenuTest, CalendarAndPassLeadToTheSettingsAndToTheShop) {
  // The shop is closed at first.
  for (const auto& [location, tab] :
       {std::pair(101001, MenuContentType::battle), std::pair(102001, MenuContentType::shop)}) {
    StageController::SetLocation(PartType::mode_story, location);
    for (const std::string popup : {"PopupAttendance", "PopupBattlePass"}) {
      const std::string open =
          (popup == "PopupAttendance" ? "tap btnAttendance\nuntil " : "tap btnPass\nuntil ") + popup;
      // The back key may close just the settings, because the next tap needs the popup beneath
      // them to be open still.
      ASSERT_TRUE(world.Play(open + "\nwait 0.5\ntap " + popup +
                             "/btnSetting\nuntil PopupSettingMenu\nwait 0.5\nkey back\n" + "wait 0.5\ntap " + popup +
                             "/CurrencyItemPresenter[0]/btnMoveTo\nwait 0.5"));
      // At 101001 the button can't lead to the closed shop, so the battle tab stays selected. At
      // 102001 it leads there. Either way no popup may be left open.
      EXPECT_EQ(Menu().selectedContentType(), tab);
      EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 0);
      // The next round begins by tapping a button of the battle tab.
      Menu().SelectContent(MenuContentType::battle);
      world.RunSeconds(0.5);
    }
  }
}

TEST_F(MenuTest, AmountsOfCalendarAndPassAreTheSameInEveryLanguage) {
  struct Place {
    std::string way, amount;
  };
  for (const Place& place : {Place{"tap btnAttendance\nuntil PopupAttendance", "ItemAttendance[0]/txtAmount"},
                             Place{"tap btnPass\nuntil PopupBattlePass", "ItemSlotPass[1]/txtAmount"}}) {
    ASSERT_TRUE(world.Play(place.way + "\nwait 0.5\nexpect " + place.amount + " 5000"));
    // The language changes while the popup is open, so the amount is written anew. It must stay
    // 5000, with no separator that German would write differently.
    LocalizationController::instance->LoadLocalizationData(Language::German).Detach();
    EXPECT_TRUE(world.Play("wait 0.1\nexpect " + place.amount + " 5000"));
    // Back to English, so that the second place starts like the first.
    LocalizationController::instance->LoadLocalizationData(Language::English).Detach();
    ASSERT_TRUE(world.Play("key back\nwait 0.5"));
  }
}
