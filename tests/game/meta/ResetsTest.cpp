/*
 * Checks what comes back or counts up when a minute, hour, day, week, month or year is over. Most
 * tests move the game's clock with PassDays and then call GameloopController::Run, since the clock
 * alone changes nothing. Run compares the time with the due dates in TimeModel, and its first call
 * merely sets them, which is why many tests call it once before preparing their state. The last
 * tests call the hourly shop reset and the attendance calendar directly.
 */
#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/MissionConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/GameloopController.h"
#include "game/meta/MissionController.h"
#include "game/meta/ShopController.h"
#include "game/meta/StageController.h"
#include "game/state/AttendanceModel.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/MissionModel.h"
#include "game/state/SettingModel.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {

class Resets : public RulesTest {
 protected:
  static int64_t Progress(const char* mission) { return GetPlayerModel<MissionModel>().GetItem(mission).GetProgress(); }
  // Bound after the RulesTest constructor has started the player, so the model exists by then.
  TimeModel& time = GetPlayerModel<TimeModel>();
};

constexpr const char *dailyLogin = "daily_login_daily", *weeklyLogin = "weekly_login_daily",
                     *monthlyLogin = "monthly_login_daily", *connected = "daily_stay_connected";

}  // namespace

TEST_F(Resets, TheFirstLookOnlySetsWhenEachIsDue) {
  // A value below the full limit shows whether the first call refills anything. It has to stay 1,
  // although the login and the first minute already count.
  GetPlayerModel<ShopModel>().GetShopItem(19).buyLeftRx = 1;
  GameloopController::Run();
  EXPECT_EQ(time.nextDayReset, DateTime::Of(2026, 1, 6));
  EXPECT_EQ(time.nextWeekReset, DateTime::Of(2026, 1, 12));
  EXPECT_EQ(time.nextMonthReset, DateTime::Of(2026, 2, 1));
  EXPECT_EQ(time.nextMinuteReset, DateTime::Of(2026, 1, 5, 0, 1));
  EXPECT_EQ(time.nextYearReset, DateTime::Of(2027, 1, 1));
  EXPECT_EQ(time.dayLoggedInRx.Get(), 1);
  EXPECT_EQ(GetPlayerModel<ShopModel>().GetShopItem(19).buyLeftRx.Get(), 1);
  EXPECT_EQ(Progress(connected), 1);
}

TEST_F(Resets, GoodsComeBackWithTheirOwnPeriod) {
  // The number is the count of days from Monday, 5 January 2026 until the goods return: 7 to the
  // next Monday, 27 to 1 February and 361 to 1 January 2027.
  const std::pair<ShopIndex, int> goods[] = {{ShopIndex::shop_daily_summon_package_01, 1},
                                             {ShopIndex::shop_weekly_summon_package_01, 7},
                                             {ShopIndex::shop_monthly_summon_package_01, 27},
                                             {ShopIndex::shop_yearly_summon_package_01, 361}};
  // The due dates must be set before the goods are emptied, or the first turn in the loop would be
  // the one that sets them.
  GameloopController::Run();
  // Returns the stored value itself by reference, so the same lambda empties it and reads it.
  auto left = [](ShopIndex index) -> Rx<int>& {
    return GetPlayerModel<ShopModel>().GetShopItem(GetConfig<ShopConfig>().GetConfig(index)->index_num).buyLeftRx;
  };
  for (const auto& [index, days] : goods) left(index) = 0;
  for (int day = 0; day <= 361; ++day, PassDays(1)) {
    GameloopController::Run();
    for (const auto& [index, days] : goods) EXPECT_EQ(left(index).Get(), day < days ? 0 : 1) << day;
  }
}

TEST_F(Resets, TheFirstEveningsOfAWeekBringAPresentEachWheneverTheyAreCollected) {
  std::vector<size_t> presents;
  for (int day = 0; day < 14; ++day, PassDays(1)) {
    GameloopController::Run();
    // The first week is collected daily and the second on its last day alone. That makes eight
    // entries: one present on each of the first four days, none on the next three, then all four
    // together.
    if (day < 7 || day == 13)
      presents.push_back(MissionController::ClaimAllRewards(MissionCategoryType::weekly_mission).size());
  }
  EXPECT_EQ(presents, (std::vector<size_t>{1, 1, 1, 1, 0, 0, 0, 4}));
}

TEST_F(Resets, DaysAwayCountOnce) {
  GameloopController::Run();
  GetPlayerModel<ShopModel>().GetShopItem(19).buyLeftRx = 0;
  GetPlayerModel<SettingModel>().battleSpeedBuyLeftRx = 0;
  StageController::SetEntryValue(PartType::mode_infinite, 1);
  StageController::SetLocation(PartType::mode_infinite, 12);
  GetPlayerModel<BattleSkillModel>().GetSkillAttribute("battle_skill_sword_01").purchaseIndexRx = 1;
  // From Monday the 5th to Thursday the 8th, without a call on the days between.
  PassDays(3);
  // The later calls find nothing due. If a missed day were made up for at each call, the logins
  // would go beyond 2.
  for (int second = 0; second < 3; ++second) GameloopController::Run();
  EXPECT_EQ(time.nextDayReset, DateTime::Of(2026, 1, 9));
  EXPECT_EQ(time.dayLoggedInRx.Get(), 2);
  EXPECT_EQ(Progress(dailyLogin), 1);
  // The daily login starts again and stands at 1, while the weekly one goes on from Monday's 1 to
  // 2, as both days lie in the same week.
  EXPECT_EQ(Progress(weeklyLogin), 2);
  EXPECT_EQ(GetPlayerModel<ShopModel>().GetShopItem(19).buyLeftRx.Get(), 3);
  EXPECT_EQ(GetPlayerModel<SettingModel>().battleSpeedBuyLeftRx.Get(), 3);
  EXPECT_EQ(StageController::GetEntryValue(PartType::mode_infinite), 3) << "refilled up to the limit";
  // The location reached in the endless mode, 12, is what the day's wave reward is set to.
  EXPECT_EQ(GetPlayerModel<GameModeInfinityModel>().infiniteModeDailyWaveRewardRx.Get(), 12);
  EXPECT_EQ(GetPlayerModel<BattleSkillModel>().GetSkillAttribute("battle_skill_sword_01").purchaseIndexRx.Get(), 0);
}

TEST_F(Resets, TheFirstDayOfAWeekOrMonthCountsInIt) {
  GameloopController::Run();
  PassDays(7);  // Monday again
  GameloopController::Run();
  // The week is reset before the login counts, so Monday's own login is kept as 1. In the other
  // order it would be wiped to 0. The month has seen two logins, on the 5th and the 12th.
  EXPECT_EQ(Progress(weeklyLogin), 1);
  EXPECT_EQ(Progress(monthlyLogin), 2);
  for (int day = 0; day < 6; ++day) {
    PassDays(1);
    GameloopController::Run();
  }
  EXPECT_EQ(Progress(weeklyLogin), 7);
  // The six days above lead to Sunday, 18 January, and 14 more to 1 February.
  PassDays(14);  // 1 February
  GameloopController::Run();
  EXPECT_EQ(Progress(monthlyLogin), 1);
  EXPECT_EQ(time.nextMonthReset, DateTime::Of(2026, 3, 1));
}

TEST_F(Resets, AStepThatFailsNeitherRepeatsNorStopsTheOthers) {
  GameloopController::Run();
  // Without this item the steps that touch it fail, while the refill of the battle speed has
  // nothing to do with it.
  GetPlayerModel<MissionModel>().missionItems_V2.Remove(connected);
  GetPlayerModel<SettingModel>().battleSpeedBuyLeftRx = 0;
  PassDays(1);
  player.world.ExpectError("a reset");  // the missions
  player.world.ExpectError("a reset");  // the login, which looks at all of them
  player.world.ExpectError("a reset");  // the minute
  GameloopController::Run();
  // Three errors are expected in all. If a failed step stayed due, this second call would report
  // it again.
  GameloopController::Run();
  EXPECT_EQ(time.dayLoggedInRx.Get(), 2);
  EXPECT_EQ(GetPlayerModel<SettingModel>().battleSpeedBuyLeftRx.Get(), 3);
}

TEST_F(Resets, AClockThatWasAheadForAWhileKeepsNothingAway) {
  PassDays(4000);
  GameloopController::Run();
  // The due dates were set some 4000 days ahead. They must be brought back once the clock is right
  // again, or no day would count until then. Coming back is not itself a new day, so the count
  // stays 1.
  PassDays(-4000);
  GameloopController::Run();
  EXPECT_EQ(time.dayLoggedInRx.Get(), 1);
  PassDays(1);
  GameloopController::Run();
  EXPECT_EQ(time.dayLoggedInRx.Get(), 2);
}

TEST_F(Resets, RunByThemselvesOnceASecond) {
  player.world.Add<GameloopController>();
  player.world.Add<TimeController>();
  // The look comes once a second, so after 0.9 seconds no date is set yet.
  player.world.RunSeconds(0.9);
  EXPECT_FALSE(time.nextDayReset.IsSet());
  player.world.RunSeconds(121);
  EXPECT_TRUE(time.nextDayReset.IsSet());
  // The first look counts 1, and the two full minutes within 121.9 seconds add 2. The minutes
  // played have no such head start and stand at 2.
  EXPECT_EQ(Progress(connected), 3);
  EXPECT_EQ(GetPlayerModel<StatisticModel>().minutePlayedRx.Get(), 2);
}

TEST_F(Resets, PurchasesComeBackByTheHour) {
  // A copy of a shipped row, so the changes below do not reach the row it came from.
  auto row = *GetConfig<ShopConfig>().GetConfig(19);
  row.index_num = 500;
  row.buy_limit_type = ShopBuyLimitType::hour;
  row.buy_limit_count = 5;
  row.purchase_waiting_time = 0;
  player.tables.Add(row);
  auto& record = GetPlayerModel<ShopModel>().GetShopItem(500);
  record.buyLeftRx = 5;
  for (int i = 0; i < 3; ++i) EXPECT_FALSE(ShopController::BuyShop(500).empty());
  // Three purchases leave 2 of 5, and 150 minutes hold two full hours, which makes 4.
  PassMinutes(150);
  TimeController::ShopResetBuyLimit(ShopBuyLimitType::hour);
  EXPECT_EQ(record.buyLeftRx.Get(), 4);
  // The 30 minutes left over before are not carried on: with them this would be 89 minutes and
  // another hour. The count starts anew at the last refill.
  PassMinutes(59);
  TimeController::ShopResetBuyLimit(ShopBuyLimitType::hour);
  EXPECT_EQ(record.buyLeftRx.Get(), 4);
  // Seven more hours would lead far beyond the limit, so the value stops at 5.
  PassMinutes(7 * 60);
  TimeController::ShopResetBuyLimit(ShopBuyLimitType::hour);
  EXPECT_EQ(record.buyLeftRx.Get(), 5);
}

TEST_F(Resets, ADailyGiftWaitsUntilItIsTaken) {
  auto& record = GetPlayerModel<AttendanceModel>().GetAttendance(1);
  Subscriptions subs;
  bool isReady = false;
  AttendanceController::CanClaimRx(AttendanceIndex::regular_attendance_day).Subscribe(subs, [&](bool can) {
    isReady = can;
  });
  EXPECT_TRUE(isReady);
  // The gift has not been taken, so the new day does not move the calendar on and no gift is lost
  // by staying away.
  AttendanceController::ResetDaily();
  EXPECT_EQ(record.dayRx.Get(), 1);
  Rewards gift = AttendanceController::Claim(AttendanceIndex::regular_attendance_day);
  EXPECT_EQ(gift, (Rewards{{"item_resource_gold", 5000}}));
  EXPECT_FALSE(isReady);
  EXPECT_TRUE(AttendanceController::Claim(AttendanceIndex::regular_attendance_day).empty()) << "pressed twice";
  // A new player holds 3000 gold, and the 5000 of the one successful claim come on top.
  EXPECT_EQ(Held(CurrencyType::gold), 8000);
  AttendanceController::ResetDaily();
  EXPECT_EQ(record.dayRx.Get(), 2);
  EXPECT_TRUE(isReady);
}

/// One calendar begins again after its last day, the other has nothing more to give.
TEST_F(Resets, CalendarsEndInTheirOwnWay) {
  auto days = [](AttendanceIndex index) {
    int claimed = 0;
    for (int day = 0; day < 30; ++day) {
      // Counts the days with a gift. Each claim is followed by a new day, as a calendar does not
      // move on within one.
      claimed += !AttendanceController::Claim(index).empty();
      AttendanceController::ResetDaily();
    }
    return claimed;
  };
  EXPECT_EQ(days(AttendanceIndex::regular_attendance_day), 30);
  EXPECT_EQ(days(AttendanceIndex::new_user_attendance_day), 7);
}
