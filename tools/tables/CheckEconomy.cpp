// What shop, boxes, missions, passes, gifts and boosters take for granted.
#include <map>

#include "engine/base/Files.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/AttendanceConfig.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/Match.h"
#include "game/data/MissionConfig.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/ModeInfinityConfig.h"
#include "game/data/ModeInfinityRewardConfig.h"
#include "game/data/ProductCatalogue.h"
#include "game/data/RandomBoxConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"
#include "tools/tables/Check.h"

namespace {

/// Numbers that must run from the first to the last.
void CheckNoGaps(const std::set<int32_t>& numbers, const std::function<void(int32_t missing)>& wrong) {
  // The range comes from the set's own ends, so days 1, 2 and 4 report 3, while nothing before the
  // first or after the last is asked for.
  for (int32_t number = *numbers.begin(); number <= *numbers.rbegin(); ++number)
    if (!numbers.contains(number)) wrong(number);
}

void CheckAttendance(Report& report) {
  for (AttendanceIndex index : {AttendanceIndex::regular_attendance_day, AttendanceIndex::new_user_attendance_day}) {
    const AttendanceConfigItem* calendar = GetConfig<AttendanceConfig>().GetConfig(index);
    // The lines below read through this pointer, so a missing calendar is reported and the loop
    // goes on with the next one.
    if (!calendar) {
      report.wrong.push_back(fmt::format("AttendanceConfig has no {}", EnumName(index)));
      continue;
    }
    // A set sorts the days and swallows doubles, so the rows may stand in any order and a day
    // written twice passes.
    std::set<int32_t> days;
    for (const auto& day : calendar->attributes) days.insert(day.day);
    CheckNoGaps(
        days, [&](int32_t day) { report.Wrong("AttendanceConfig", EnumName(index), "day", "day {} is missing", day); });
  }
}

void CheckMissions(Report& report) {
  for (const MissionConfigItem& mission : GetConfig<MissionConfig>()) {
    RowReport wrong(report, "MissionConfig", mission.index);
    // Starting from 0 makes a first step with repeat_num 0 or less count as not rising.
    int32_t before = 0;
    for (const auto& step : mission.attributes) {
      if (step.require() < 1) wrong("play_count", "step {} asks for nothing", step.repeat_num);
      // Every step is held against the first one. Reading attributes[0] is fine here because the
      // loop body runs only if there is a step.
      if (step.mission_type != mission.attributes[0].mission_type)
        wrong("mission_type", "all steps count the same thing");
      if (step.repeat_num <= before) wrong("repeat_num", "the steps must rise");
      // This moves on even after a fault, so each step is compared with its direct neighbour: 5,
      // 3, 4 reports the 3 but not the 4.
      before = step.repeat_num;
    }
  }
  using M = MissionCategoryType;
  for (M category : {M::daily_mission, M::weekly_mission, M::monthly_mission, M::achievement})
    if (GetConfig<MissionConfig>().GetConfigs(category).empty())
      report.wrong.push_back(fmt::format("MissionConfig has no {}", EnumName(category)));
}

void CheckBoxes(Report& report) {
  for (const RandomBoxConfigItem& box : GetConfig<RandomBoxConfig>()) {
    RowReport wrong(report, "RandomBoxConfig", box.index);
    auto rewards = GetConfig<RandomBoxConfig>().GetRewardsWithIndex(box.index);
    // rewards.back() below needs at least one reward, so an empty box ends here.
    if (rewards.empty()) {
      wrong("rewardItem.item_indexs", "the box is empty");
      continue;
    }
    // Places count from 0. Rewards at 0, 1 and 2 give 2 + 1 = 3, which is the size; rewards at 0,
    // 1 and 3 give 4 against a size of 3, and the gap is reported.
    if (rewards.back().index + 1 != static_cast<int32_t>(rewards.size()))
      wrong("rewardItem.item_indexs", "the filled places must stand together at the front");
    for (const auto& reward : rewards)
      if (reward.value < 1 || reward.rate <= 0) wrong("rewardItem.item_counts", "{} never comes out", reward.item);
    // What follows concerns boxes from which the player selects; for all other types the row is
    // done.
    if (box.box_type != RandomBoxType::select_box) continue;
    if (box.condition_type != RandomBoxConditionType::reward_limit)
      wrong("condition_type", "the box could never be opened");
    // The limit must lie between 1 and the number of rewards: 5 out of 4 is reported, 4 out of 4
    // is not.
    if (box.condition_value < 1 || box.condition_value > static_cast<int32_t>(rewards.size()))
      wrong("condition_value", "{} of {} things can't be taken", box.condition_value, rewards.size());
    // The loop covers the openings after the first. With a condition_value of 3 it reads
    // GetBoxTime(0) and GetBoxTime(1) and names them openings 2 and 3. The second bound keeps the
    // index below TOTAL_BOX_TIME, even if the condition_value is too high and has just been
    // reported.
    for (int32_t opening = 1; opening < box.condition_value && opening <= RandomBoxConfigItem::TOTAL_BOX_TIME;
         ++opening)
      if (box.GetBoxTime(opening - 1).select_box_direct_open_item_ref == NONE_STR)
        wrong("boxTime.select_box_direct_open_item_ref", "opening {} has no price", opening + 1);
  }
}

void CheckShop(Report& report) {
  const ShopConfig& shop = GetConfig<ShopConfig>();
  // Keeping the lower of the two prices lets one comparison cover both currencies: 1200 won with 0
  // dollars is kept as 0 and fails below. If the catalogue lists an id twice, the later line
  // replaces the earlier one.
  std::map<std::string, double> prices;  // the lower one
  for (const CatalogueProduct& product : ReadCatalogue(Files::ReadContent("product-catalog.csv")))
    prices[product.id] = std::min(product.won, product.dollars);
  std::set<std::string> products;
  for (const ShopConfigItem* item : shop.GetConfigs()) {
    RowReport wrong(report, "ShopConfig", EnumName(item->index_name));
    // The location is asked for just to see whether it can be read; the result is dropped.
    // NONE_STR stands for no stage and is left alone.
    if (item->buy_stage != NONE_STR) wrong.IfFails("buy_stage", [&] { item->buy_stage_location(); });
    if (item->item_count < 1) wrong("item_count", "it gives nothing");
    using P = ShopPurchaseType;
    // Cash, ads and free things have no amount to compare here. For the other kinds the text is
    // converted inside the lambda, so a failing conversion is reported under the same column as an
    // amount below 1.
    if (!IsOneOf(item->purchase_item, {P::cash, P::ad, P::free}))
      wrong.IfFails("purchase_price", [&] {
        if (StaticUtils::StringToLong(item->purchase_price) < 1) wrong("purchase_price", "it costs nothing");
      });
    // The rest is about store products, which rows sold for cash alone have.
    if (item->purchase_item != P::cash) continue;
    // The second half of insert's result is false if the id was there before, so the later of two
    // rows is reported and the first is not.
    if (!products.insert(item->productId()).second) wrong("purchase_price", "the product is sold twice");
    // Asking the map for an unknown id adds it with 0.0, so a product that the catalogue lacks and
    // one with a price of zero end in the same message.
    if (prices[item->productId()] < 0.01)
      wrong("purchase_price", "product-catalog.csv has no price of \"{}\"", item->productId());
  }
  // The categories that need goods are picked by number, from 0 up to pass. A new member with a
  // number in that range must have a row in ShopConfig, one beyond pass need not.
  for (const EnumMember& category : EnumMembers<ShopCategoryType>())
    if (category.value >= 0 && category.value <= static_cast<int>(ShopCategoryType::pass) &&
        shop.GetConfigs(static_cast<ShopCategoryType>(category.value)).empty())
      report.wrong.push_back(fmt::format("ShopConfig has nothing in {}", category.name));
}

void CheckPasses(Report& report) {
  using G = GroupGrowthPassType;
  for (const GrowthPassConfigItem& pass : GetConfig<GrowthPassConfig>()) {
    RowReport wrong(report, "GrowthPassConfig", pass.index_type);
    int32_t next = 0;
    for (const auto& slot : pass.attributes) {
      // next rises with each row whatever the slot says, so it is the row's place counted from 1.
      // Slots 1, 3, 4 give two reports: 3 stands where 2 belongs, and 4 where 3 belongs.
      if (slot.slot != ++next) wrong("slot", "{} stands where {} belongs", slot.slot, next);
      // The group decides how the unlock value is to be read, so just the getter that fits is
      // tried. GroupType() is asked inside the lambda too, so that its failure also lands in this
      // row's report.
      wrong.IfFails("requirement_unlock_value", [&] {
        G group = pass.GroupType();
        if (group == G::stage_clear) slot.GetFormatStage();
        if (group == G::attendance) slot.requirement_unlock_value_integer();
        if (group == G::summon) slot.requirement_unlock_value_summon();
      });
    }
  }
  for (G group : {G::attendance, G::stage_clear, G::summon})
    if (GetConfig<GrowthPassConfig>().GetIndexByGroupPass(group).empty())
      report.wrong.push_back(fmt::format("GrowthPassConfig has no pass for {}", EnumName(group)));
}

/// Boosters that run at the same time are added up to one layer: none may give what another gives.
void CheckBoosters(Report& report) {
  // Holds the first ad shop booster that gives each stat.
  std::map<StatType, std::string> givenBy;
  std::set<BuffType> kinds;
  std::set<ConditionType> offers;
  for (const BuffShopConfigItem& booster : GetConfig<BuffShopConfig>()) {
    RowReport wrong(report, "BuffShopConfig", booster.index_name);
    kinds.insert(booster.buff_type);
    for (const auto& option : booster.attributes) {
      // Noted before the type filter below, so an offer after a defeat counts whichever type of
      // booster makes it.
      offers.insert(option.condition_type);
      if (option.purchase_max == 0) wrong("purchase_max", "nobody could buy it");
      wrong.IfFails("stats.stat_type", [&] { option.GetStats(0); });
      // Stats are compared among the ad shop boosters; the other types may repeat them.
      if (booster.buff_type != BuffType::buy_buff_adshop) continue;
      for (const auto& stat : option.stats) {
        if (stat.stat_type == StatType::none) continue;
        // try_emplace leaves an existing entry as it is and returns it, so other is the first
        // giver of the stat, which may be this very booster. Two options of one booster may
        // therefore give the same stat, while a second booster with it is reported together with
        // the first.
        const std::string& other = givenBy.try_emplace(stat.stat_type, booster.index_name).first->second;
        if (other != booster.index_name)
          wrong("stats.stat_type", "\"{}\" gives {} too", other, EnumName(stat.stat_type));
      }
    }
  }
  for (BuffType kind : {BuffType::buy_buff_adshop, BuffType::buy_buff_shop, BuffType::buy_buff})
    if (!kinds.contains(kind)) report.wrong.push_back(fmt::format("BuffShopConfig has no {}", EnumName(kind)));
  for (ConditionType offer : {ConditionType::stage_defeat, ConditionType::endless_defeat})
    if (!offers.contains(offer))
      report.wrong.push_back(fmt::format("BuffShopConfig offers nothing after {}", EnumName(offer)));
}

void CheckModes(Report& report) {
  using C = InfinityCardType;
  for (C type : {C::add_install_unit, C::upgrade_install_unit, C::add_unit, C::battle_skill, C::reward, C::unit_limit})
    if (GetConfig<ModeInfinityConfig>().GetConfigs(type).empty())
      report.wrong.push_back(fmt::format("ModeInfinityConfig has no card {}", EnumName(type)));
  using E = ModeEndlessRewardType;
  for (E type : {E::ranking_reward, E::score_point}) {
    const ModeEndlessRewardConfigItem* rewards = GetConfig<ModeEndlessRewardConfig>().GetConfig(type);
    // One step alone is not enough for either type. The null test must come first, as the size is
    // read through the pointer.
    if (!rewards || rewards->attributes.size() < 2)
      report.wrong.push_back(fmt::format("ModeEndlessRewardConfig: {} needs steps", EnumName(type)));
  }
  if (!GetConfig<ModeInfinityRewardConfig>().GetConfig(ModeInfinityRewardType::ranking_reward))
    report.wrong.push_back("ModeInfinityRewardConfig has no ranking_reward");
}

/// A window by the calendar must name days that exist: 2-30 would quietly be in March.
void CheckSchedules(Report& report) {
  // A fixed day gives the same result whenever the check runs. 2024 is a leap year, so 2-29 is a
  // real day in it.
  DateTime today = DateTime::Of(2024, 1, 1);
  for (const ContentsOpenTimeConfigItem& time : GetConfig<ContentsOpenTimeConfig>()) {
    RowReport wrong(report, "ContentsOpenTimeConfig", time.index);
    wrong.IfFails("start_day_str", [&] {
      // Called for its failure alone: a window that can't be read leaves the lambda here, before
      // its days are looked at.
      time.IsOpening(today);
      // Both ends are tested. One that is all stars names no day and is skipped; for the others
      // the date found must have the month and day that were written, which fails for 2-30 as it
      // lands in month 3.
      for (const HomebrewCronExpression& end : {time.startDay(), time.endDay()})
        if (auto date = end.IsAllStar() ? std::nullopt : end.GetDate(today, false))
          if (date->Parts().month != *end.month || date->Parts().day != *end.dayInMonth)
            wrong("start_day_str", "{}-{} is no day", *end.month, *end.dayInMonth);
      // A window is fine if it is open today or can say how long it still takes; with neither
      // there is nothing to wait for.
      if (!time.IsOpening(today) && !time.TimeRemaining(today)) wrong("start_day_str", "it never opens");
    });
  }
}

}  // namespace

// The checks hand nothing to one another and just add to the report, so their order decides no
// more than the order of the messages.
void CheckEconomy(Report& report) {
  CheckAttendance(report);
  CheckMissions(report);
  CheckBoxes(report);
  CheckShop(report);
  CheckPasses(report);
  CheckBoosters(report);
  CheckModes(report);
  CheckSchedules(report);
}
