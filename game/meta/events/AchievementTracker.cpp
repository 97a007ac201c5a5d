/*
 * Subscribes to the player's models and turns their changes into achievement events. Once the
 * outbox is open and the models are loaded, OnUpdate sets up the subscriptions a single time. Most
 * handlers look through all their milestones on a change and hand those reached to ReportOnce,
 * which drops the ones whose key is already in StatisticModel. Keys newly remembered are saved
 * together by OnUpdate. Infinite and endless rewards and rankings skip the keys and go out
 * directly.
 */
#include "game/meta/events/AchievementTracker.h"

#include "engine/base/Json.h"
#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/MissionConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/SummonLevelConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/GrowthPassController.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/LogReason.h"
#include "game/meta/MissionController.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/services/CloudServicesController.h"
#include "game/services/EventOutbox.h"
#include "game/services/ServerAPIController.h"
#include "game/state/AttendanceModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/StatisticModel.h"
#include "game/state/SummonModel.h"
#include "game/state/TimeModel.h"
#include "game/state/TowerModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/UnitModel.h"

COMPONENT(AchievementTracker);

namespace {

using PassType = GrowthPassRequirementType;

/// What such a pass grows with.
const Rx<int>& ValueOf(PassType type) {
  // Any type other than story and attendance falls through to the summon count. SlotOf treats the
  // remaining types as summon passes in the same way, so a new type needs a branch in both.
  if (type == PassType::clear_storymode) return GetPlayerModel<GameModeStoryModel>().storyModeLocationRx;
  if (type == PassType::user_attendance) return GetPlayerModel<TimeModel>().dayLoggedInRx;
  return GetPlayerModel<SummonModel>().countRx;
}

AchievementLog SlotOf(const std::string& pass, const GrowthPassConfigItem::Attribute& slot) {
  auto text = [](int number) { return fmt::format("{}", number); };
  if (slot.requirement_type == PassType::user_attendance)
    return {"AttendancePass", "", pass, text(slot.requirement_unlock_value_integer())};
  if (slot.requirement_type != PassType::clear_storymode)
    return {"SummonPass", "Summon", pass, text(slot.requirement_unlock_value_summon().second)};
  // A story slot is split in two: part 2, stage 15 gives "2" as the subcategory and "15" as the
  // result.
  const StagePoint stage = slot.GetFormatStage();
  return {"StagePass", text(stage.part), pass, text(stage.stage)};
}

/// A set has several tiers of some ranks. Those behind the first one have their part in the key, too.
std::string KeyOf(const TreasureBuffConfigItem& set, const TreasureBuffConfigItem::BuffAttribute& tier) {
  std::string key = fmt::format("{}_{}", set.index_name, EnumName(tier.rankType));
  // Compares addresses, so `tier` must be an element of `set.buffAttributes` and not a copy. With
  // two tiers of rank R in set S, the first gets S_R and the second, of part 2, gets S_R_2.
  // Without the part both would share a key and the second would never be told.
  const auto* first = FirstWhere(set.buffAttributes, [&](const auto& one) { return one.rankType == tier.rankType; });
  return first == &tier ? key : fmt::format("{}_{}", key, tier.part);
}

}  // namespace

void AchievementTracker::OnUpdate() {
  // Subscribing waits for both: the handlers read the models, and an event offered to a closed
  // outbox would be turned down.
  if (!EventOutbox::IsOpen() || !PlayerModelManager::AreModelsLoaded()) return;
  if (!std::exchange(isWatching_, true)) InitAchievementLogging();
  // Comes after the setup, so keys remembered during it are saved in the same update. However many
  // milestones were reported since the last update, there is one save.
  if (std::exchange(isUnsaved_, false)) GetPlayerModel<StatisticModel>().Save();
}

void AchievementTracker::InitAchievementLogging() {
  for (auto type : {MissionCategoryType::daily_mission, MissionCategoryType::weekly_mission,
                    MissionCategoryType::monthly_mission, MissionCategoryType::achievement})
    TrackingMission(type);
  TrackingBattlePass();
  TrackingCheckin();
  TrackingStars(PartType::mode_story);
  TrackingTreasureBuff();
  TrackingStageCollection();
  TrackingUnitCollection();
  TrackingTreasureCollection();
  TrackingResourceCollection();
  TrackingAchievementTowerLevel();
  TrackingAchievementSummonLevel();
  TrackingAchievementInifinite();
  TrackingAchievementEndless();
  TrackingStars(PartType::event_frozen);
  TrackingStars(PartType::event_normal);
}

// Passes on whether the event was taken; ReportOnce relies on that answer.
bool CloudServicesController::LogEventAchievement(const AchievementLog& log) {
  return LogEvent("achievement", {{"tag", "Achieve"},
                                  {"u_achv_id", IdOr(log.logId)},
                                  {"achv_category", log.category},
                                  {"achv_category_sub", log.subCategory},
                                  {"achv_id", log.achieveId},
                                  {"achv_result", log.achieveResult},
                                  {"achv_result_detail", log.achieveResultDetail}});
}

void AchievementTracker::ReportOnce(const std::string& key, const AchievementLog& achievement) {
  auto& statistics = GetPlayerModel<StatisticModel>();
  // The key is checked first, so a known milestone sends nothing. If the event isn't taken, the
  // key isn't remembered, and the milestone is offered again the next time its handler runs.
  if (statistics.IsAchievementLogged(key) || !CloudServicesController::LogEventAchievement(achievement)) return;
  // Keys are kept with the player's statistics, so changing how a key is built makes milestones
  // already told count as new.
  statistics.AddAchievementLogged(key);
  isUnsaved_ = true;
}

// Categories other than the three periodic ones are reported as "AchievementMission". The key is
// the bare mission index, so a daily mission is told once, not once a day.
void AchievementTracker::TrackingMission(MissionCategoryType type) {
  using M = MissionCategoryType;
  const char* category = Match<M, const char*>(type,
                                               {{M::daily_mission, "DailyMission"},
                                                {M::weekly_mission, "WeeklyMission"},
                                                {M::monthly_mission, "MonthlyMission"}},
                                               "AchievementMission");
  for (const auto* row : GetConfig<MissionConfig>().GetConfigs(type))
    GetPlayerModel<MissionModel>().GetItem(row->index).progressRx.Subscribe(subs, [=, this] {
      // Progress alone doesn't decide: the mission is told when its reward can be claimed. A row
      // is captured as a pointer, so the config must outlive the subscription.
      if (MissionController::CanClaimReward(row->index)) ReportOnce(row->index, {category, "", row->index, "1"});
    });
}

void AchievementTracker::TrackingBattlePass() {
  for (const auto* row : GetConfig<GrowthPassConfig>().GetConfigs())
    ValueOf(row->Requirement()).Subscribe(subs, [=, this] {
      // All slots are tried on each change, since one step of the value may unlock several. Only
      // the free reward's unlocking counts here.
      for (const auto* slot : row->lAttributesOutput())
        if (GrowthPassController::IsUnlocked(row->index_type, slot->slot, PassReward::free))
          ReportOnce(fmt::format("{}_{}", row->index_type, slot->slot), SlotOf(row->index_type, *slot));
    });
}

/// A new day begins before its gift can be claimed, so the day alone doesn't tell.
void AchievementTracker::TrackingCheckin() {
  for (const AttendanceConfigItem& row : GetConfig<AttendanceConfig>()) {
    // A calendar whose first day gives nothing isn't watched at all. `at` throws if a row has no
    // days.
    if (row.attributes.at(0).output_csv_data == OutputDataType::none) continue;
    // `row` is a reference to the config's own element, so capturing it by reference stays valid
    // after the loop, as long as the config stays in place.
    AttendanceController::CanClaimRx(row.index).Subscribe(subs, [&row, this](bool canClaim) {
      if (!canClaim) return;
      const int day = GetPlayerModel<AttendanceModel>().GetAttendance(row.index_num).dayRx.Get();
      const bool isRegular = row.index == AttendanceIndex::regular_attendance_day;
      // The day is part of the key, so day 5 of calendar 3 gives attendance_3_5. If the same day
      // number comes round again, it isn't told again.
      ReportOnce(fmt::format("attendance_{}_{}", row.index_num, day),
                 {isRegular ? "14DaysCheckIn" : "NewPlayerCheckIn", "", EnumName(row.index), fmt::format("{}", day)});
    });
  }
}

void AchievementTracker::TrackingStars(PartType mode) {
  // Story stars share one category, and other modes use the name their log reason has. The string
  // is copied into each handler, because this function returns before they run.
  const std::string category = mode == PartType::mode_story ? "Achievement" : LogReasonOf(mode);
  for (const auto* row : GetConfig<StagePartConfig>().GetConfigs(mode))
    StageController::GetNotifyChangedStar(mode, row->Part()).Subscribe(subs, [=, this] {
      for (const auto& chapter : row->attributes) {
        const auto* chapterCfg = GetConfig<StageChapterConfig>().GetConfig(chapter.chapter_ref);
        // A chapter reference without a config row is passed over, and the other chapters still
        // count.
        if (!chapterCfg) continue;
        const int stars = StageController::GetTotalStarCollected(mode, row->Part(), chapterCfg->Chapter());
        // Sent only for the story, where it becomes the subcategory. The event modes leave that
        // field empty.
        const std::string place = fmt::format("{}-{}", row->Part(), chapterCfg->Chapter());
        for (const auto* goal : chapter.GetChapterAchievemntAttributesValid()) {
          const int value = goal->chapter_achieve_condition_value;
          // Each goal within reach is reported, not just the highest. With 20 stars and goals of
          // 10, 20 and 30, the first two go to ReportOnce and the third waits.
          if (stars < value) continue;
          ReportOnce(fmt::format("{}_{}_{}_{}", row->index_name, row->Part(), chapterCfg->Chapter(), value),
                     {category, mode == PartType::mode_story ? place : "", row->index_name, fmt::format("{}", value)});
        }
      }
    });
}

void AchievementTracker::TrackingTreasureBuff() {
  // A change in the number of treasures is only the signal; which tiers are complete is asked
  // again for each. `buff` must stay a reference for KeyOf to recognise the first tier of its
  // rank.
  GetPlayerModel<TreasureModel>().listItemTreasure.Count().Subscribe(subs, [this] {
    for (const TreasureBuffConfigItem& row : GetConfig<TreasureBuffConfig>())
      for (const auto& buff : row.buffAttributes)
        if (TreasureController::IsBuffCollected(buff))
          ReportOnce(KeyOf(row, buff), {"TreasureBuff", buff.stat_ref, row.index_name, fmt::format("{}", buff.part)});
  });
}

/// The next stage to play counts.
void AchievementTracker::TrackingStageCollection() {
  // Goes through the whole list up to the reached location, so stages passed in a single jump are
  // told as well.
  GetPlayerModel<GameModeStoryModel>().storyModeLocationRx.Subscribe(subs, [this](int reached) {
    for (const int location : StageController::GetStages(PartType::mode_story))
      if (location <= reached)
        ReportOnce(fmt::format("StageCollection_{}", location),
                   {"StageCollection", fmt::format("{}", StageUtils::GetPart(location)), "",
                    fmt::format("{}", StageUtils::GetStage(location))});
  });
}

void AchievementTracker::TrackingUnitCollection() {
  const auto& items = GetConfig<ItemConfig>();
  std::vector<const ItemConfigItem*> units;
  // The list of units is gathered once, without towers and without cards whose content isn't an
  // upgrade, and a copy of it travels with the handler.
  for (const RankType rank : items.GetRankTypes(ItemType::unitcard))
    for (const auto* unit : items.GetConfigWithRanks(ItemType::unitcard, rank))
      if (unit->subcontent_type != SubContentType::tower && unit->content_type == ContentType::upgrade)
        units.push_back(unit);
  // The signal doesn't say which unit is new, so the whole list is checked and ReportOnce drops
  // those already told.
  GetPlayerModel<UnitModel>().notifyNewUnitRx.Subscribe(subs, [units, this] {
    for (const auto* unit : units)
      if (GetPlayerModel<UnitModel>().IsUnitCollected(unit->index_num))
        ReportOnce(fmt::format("UnitCollection_{}", unit->index_num),
                   {"UnitCollection", EnumName(GetRow<UnitAllyConfig>(unit->ally_unit_detail_ref).class_type),
                    unit->index_name, unit->index_name});
  });
}

void AchievementTracker::TrackingTreasureCollection() {
  GetPlayerModel<TreasureModel>().listItemTreasure.Count().Subscribe(subs, [this] {
    for (const TreasureBuffConfigItem& row : GetConfig<TreasureBuffConfig>())
      for (const auto& buff : row.buffAttributes)
        for (size_t i = 0; i < buff.items.size(); ++i) {
          const std::string& item = buff.items[i].item_ref;
          if (item == NONE_STR || !TreasureController::IsTreasureItemCollected(item)) continue;
          ReportOnce(fmt::format("TreasureCollection_{}_{}_{}_item_{}", buff.part, buff.chapter, buff.page, i),
                     {"TrasureCollection",  // so spelled in every report since the first
                      fmt::format("{}-{}", EnumName(buff.rankType), buff.stat_ref), item, item});
        }
  });
}

void AchievementTracker::TrackingResourceCollection() {
  std::vector<const ItemConfigItem*> currencies =
      GetConfig<ItemConfig>().GetConfigs(ContentType::resource, ItemType::resource);
  // Mileage and food are left out and never reported as collected.
  std::erase_if(currencies, [](const auto* item) {
    return item->index_name == "item_resource_mileage" ||
           item->index_name == CurrencyTypeExtension::ToItemIndex(CurrencyType::food);
  });
  // Watches how many currencies are still uncollected, then asks for each one in the list, because
  // the count doesn't say which was found.
  GetPlayerModel<CurrencyModel>().typeNotCollected.Count().Subscribe(subs, [currencies, this] {
    for (const auto* item : currencies)
      if (GetPlayerModel<CurrencyModel>().IsCollected(CurrencyTypeExtension::ToCurrencyType(item->index_name)))
        ReportOnce(fmt::format("ResourceCollection_{}", item->index_num),
                   {"ResourceCollection", "", item->index_name, item->index_name});
  });
}

void AchievementTracker::TrackingAchievementTowerLevel() {
  // Reports the level it is handed, not those below it. UpgradeTower raises a stat by one at a
  // time, so going from 3 to 5 there passes through 4 and tells both.
  for (const TowerBaseLevelConfigItem& row : GetConfig<TowerBaseLevelConfig>())
    GetPlayerModel<TowerModel>().GetStat(row.index_name).levelRx.Subscribe(subs, [&row, this](int level) {
      ReportOnce(fmt::format("AchievementTower_{}_{}", row.index_name, level),
                 {"TowerLevel", row.index_name, row.index_name, fmt::format("{}", level)});
    });
}

void AchievementTracker::TrackingAchievementSummonLevel() {
  GetPlayerModel<SummonModel>().countRx.Subscribe(subs, [this](int count) {
    const auto* row = GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon);
    if (!row) return;
    // Many counts map to one level, and they give the same key, so a level is told once. Only the
    // level of the present count is reported: a count that jumps over a level leaves that one
    // untold.
    const int level = row->GetAttributeLevelByCount(count).level;
    ReportOnce(fmt::format("AchievementSummonLevel_{}", level),
               {"SummonLevel", "Summon", row->index_name, fmt::format("{}", level)});
  });
}

// Rewards that come again and again are told of each time.

void AchievementTracker::TrackingAchievementInifinite() {
  // No key is used, so a reward is told on each change that finds it claimable. The rank is asked
  // for on each change too, with or without a reward.
  GetPlayerModel<GameModeInfinityModel>().infiniteModeWaveClearRx.Subscribe(subs, [this] {
    if (StageController::IsCanClaimInfiniteMode())
      CloudServicesController::LogEventAchievement({"SuperWave", "Reward", "", "1"});
    Bound(subs, ReportRanking(LeaderboardType::infinite_mode, "SuperWave"));
  });
}

void AchievementTracker::TrackingAchievementEndless() {
  // The handler asks again whether the reward can be claimed, because the signal also comes when
  // it no longer can. The rank is requested in both cases.
  StageController::GetObservableCanClaimScoreRewardEndlessMode().Subscribe(subs, [this] {
    if (StageController::CanClaimScoreRewardEndlessMode())
      CloudServicesController::LogEventAchievement({"Endless", "Reward", "", "1"});
    Bound(subs, ReportRanking(LeaderboardType::endless_mode, "Endless"));
  });
}

// `category` is taken by value because the coroutine goes on after the caller's temporary string
// is gone. An exception ends here as a warning, so a failed request costs only this report.
Task<> AchievementTracker::ReportRanking(LeaderboardType board, std::string category) try {
  if (!ServerAPIController::IsLoggedIn()) co_return;
  const auto answer = co_await LeaderboardController::GetLeaderboardFromServer(board);
  // An empty board or one without the player's own entry gives no event.
  if (answer && !answer->rank_list.empty() && answer->rank_info)
    CloudServicesController::LogEventAchievement({category, "Ranking", "", fmt::format("{}", answer->rank_info->rank)});
} catch (const std::exception& error) {
  LogWarning("the player's rank for the statistics: {}", error.what());
}
