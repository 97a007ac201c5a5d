/*
 * Plays an account day by day through the game's controllers and keeps separate books of what it
 * should hold. PlayDay runs the habits in the order of their table, and each habit enters its
 * gains and costs with Get, Pay or Grant. After each one the books are compared with the game, so
 * a difference is found right behind the habit that caused it. Get is for rewards that a
 * controller has already handed out, while Grant also hands them out. Prices are read before the
 * purchase they belong to, as levels and costs may change with it.
 */
#include "tests/game/meta/SimulatedPlayer.h"

#include "engine/base/Random.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/data/StageUtils.h"
#include "game/data/StatEnums.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/BuffController.h"
#include "game/meta/CollectionController.h"
#include "game/meta/GameloopController.h"
#include "game/meta/GrowthPassController.h"
#include "game/meta/ItemController.h"
#include "game/meta/MissionController.h"
#include "game/meta/RandomBoxController.h"
#include "game/meta/RewardController.h"
#include "game/meta/ShopController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/SweepController.h"
#include "game/meta/TimeController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UnitController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/BuffModel.h"
#include "game/state/MissionModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/TimeModel.h"
#include "game/state/TowerModel.h"

namespace {

constexpr PartType story = PartType::mode_story;
constexpr const char *gem = "item_resource_gem", *gold = "item_resource_gold",
                     *points = "item_resource_endless_wave_point";

// Moves the clock and runs the resets once, however long the step. Callers that need each minute
// to count have to go minute by minute.
void PassMinutes(int minutes) {
  GetPlayerModel<TimeModel>().cheatMinuteRx += minutes;
  GameloopController::Run();
}

/// Money, tickets, pieces and the castle's cards; food is only had in battles.
bool IsInBooks(const ItemConfigItem& item) {
  return IsOneOf(item.item_type, {ItemType::resource, ItemType::unitpiece, ItemType::share_unitpiece,
                                  ItemType::towercard, ItemType::towerpiece}) &&
         item.index_name != "item_resource_food";
}

}  // namespace

// The order matters within a day: battles come before the chests, stars and missions that they
// open, and units and the castle come last, to spend what the others brought in. The names appear
// in failure messages and are passed to afterHabit.
const SimulatedPlayer::NamedHabit SimulatedPlayer::habits[] = {
    {"staying", &SimulatedPlayer::StayForAWhile},
    {"daily gifts", &SimulatedPlayer::TakeDailyGifts},
    {"battles", &SimulatedPlayer::WinBattles},
    {"chests", &SimulatedPlayer::PickFromChests},
    {"stars", &SimulatedPlayer::ClaimStars},
    {"sweeps", &SimulatedPlayer::Sweep},
    {"the endless mode", &SimulatedPlayer::PlayEndless},
    {"treasures", &SimulatedPlayer::ClaimTreasures},
    {"the shop", &SimulatedPlayer::Shop},
    {"boosters and skills", &SimulatedPlayer::BuyBoostersAndSkills},
    {"a hero from a box", &SimulatedPlayer::TakeAHero},
    {"missions", &SimulatedPlayer::ClaimMissions},
    {"passes", &SimulatedPlayer::ClaimPasses},
    {"summons", &SimulatedPlayer::Summon},
    {"the collection", &SimulatedPlayer::FillCollection},
    {"units", &SimulatedPlayer::RaiseUnits},
    {"the castle", &SimulatedPlayer::RaiseCastle},
};

SimulatedPlayer::SimulatedPlayer(uint64_t seed) {
  // Both generators are seeded before the player starts, so that one seed leads to the same draws
  // in each run.
  Chance().Seed(seed);
  ShownChance().Seed(seed);
  player_.tables.ReadShipped();
  player_.Start();
  GetPlayerModel<StatisticModel>().installDate = DateTime::Of(2026, 1, 5);  // it is that of the real clock
  GetPlayerModel<StatisticModel>().Save();
  // The books open with what a new player already holds, so that the starting gifts do not show up
  // as differences.
  for (const ItemConfigItem& item : GetConfig<ItemConfig>())
    if (IsInBooks(item)) books_.Add(item.index_name, ItemController::GetAmount(item.index_name));
}

void SimulatedPlayer::PlayDay() {
  // Counted before the habits run, so the first day is 1. Several habits choose what to do by the
  // remainder of this number.
  ++day_;
  for (const auto& [name, habit] : habits) {
    (this->*habit)();
    // A failed ASSERT leaves PlayDay at once. The later habits do not run and the clock stays
    // where it is, so the state can be looked at as it was.
    ASSERT_TRUE(AreBooksRight()) << "on day " << day_ << ", after " << name;
    if (afterHabit) afterHabit(name);
    // An ASSERT in a habit or in afterHabit leaves just that function, so the failure has to be
    // asked for here to end the day as well.
    if (testing::Test::HasFatalFailure()) return;
  }
  PassMinutes(24 * 60);
}

// Goes through all items instead of stopping at the first difference, since a wrong price often
// shows in two of them.
bool SimulatedPlayer::AreBooksRight() const {
  bool right = true;
  for (const auto& [item, amount] : books_)
    if (int64_t held = ItemController::GetAmount(item); held != amount) {
      ADD_FAILURE() << item << ": " << held << " held, " << amount << " in the books";
      right = false;
    }
  // The statistics keep spending in two counters, one of them for paid currency. The books make no
  // such distinction, so the sums are compared.
  const auto& statistics = GetPlayerModel<StatisticModel>();
  EXPECT_EQ(statistics.gemSpendRx.Get() + statistics.gemPaidSpendRx.Get(), gemsSpent_);
  EXPECT_EQ(statistics.goldSpendRx.Get() + statistics.goldPaidSpendRx.Get(), goldSpent_);
  return right;
}

void SimulatedPlayer::Get(const std::string& item, int64_t amount) {
  // Items outside the books, food among them, are not found and are passed over. For the others
  // the gain is cut at the maximum: 95 held and 10 gained with a maximum of 100 gives 100.
  int64_t* held = books_.Find(item);
  if (held) *held = std::min<int64_t>(*held + amount, GetConfig<ItemConfig>().GetConfig(item)->amount_max);
}
void SimulatedPlayer::Get(const Rewards& rewards) {
  for (const auto& [item, amount] : rewards) Get(item, amount);
}
// The totals of gems and gold spent only ever grow and are compared with the statistics, apart
// from the amount still held.
void SimulatedPlayer::Pay(const std::string& item, int64_t amount) {
  if (item == gem) gemsSpent_ += amount;
  if (item == gold) goldSpent_ += amount;
  if (int64_t* held = books_.Find(item)) *held -= amount;
}
// Hands the item out in the game and enters it in the books. Using it for a reward that a
// controller has already paid would give the item twice.
void SimulatedPlayer::Grant(const std::string& item, int64_t amount) {
  RewardController::Reward(item, static_cast<double>(amount));
  RewardController::Save();
  Get(item, amount);
}

// The reset has already taken place when PlayDay moved the clock, so the books follow it here. The
// first day is a Monday too, but it resets nothing.
void SimulatedPlayer::StayForAWhile() {
  // Points go at the start of a week.
  if (day_ > 1 && TimeController::UtcNow().Parts().weekday == 1) books_.Set(points, int64_t{0});
  // Minute by minute, so that the resets run 25 times and the missions for staying connected move
  // on. One step of 25 minutes would run them once.
  for (int minute = 0; minute < 25; ++minute) PassMinutes(1);
}

void SimulatedPlayer::TakeDailyGifts() {
  // The second claim of the day should bring nothing. If it did hand something out without
  // reporting it, the books would show it.
  for (auto calendar : {AttendanceIndex::regular_attendance_day, AttendanceIndex::new_user_attendance_day})
    for (int i = 0; i < 2; ++i) Get(AttendanceController::Claim(calendar));
}

void SimulatedPlayer::WinBattles() {
  // The location is read again for each battle, since WinStage moves it on.
  for (int battle = 0; battle < 4; ++battle) WinStage(StageController::GetLocationValue(story));
}

// Does what a won battle would do, without the battle: special rewards, stars, the way to the next
// stage and the counts for missions.
void SimulatedPlayer::WinStage(int location) {
  for (const auto& reward : StageController::GetBattleRewards(story, location)) {
    // Asked before the draw, as a special reward is paid once for a stage. The claim below records
    // that, and Grant hands the item out.
    if (StageController::IsStageSpecialRewardClaimed(story, location, reward.index)) continue;
    if (!Chance().Chance(reward.rewardAtt->reward_rate)) continue;
    StageController::ClaimStageSpecialReward(story, location, reward);
    Grant(reward.rewardAtt->reward_item_ref, reward.rewardAtt->reward_item_value);
  }
  for (int star = 0; star < 3; ++star)
    if (!StageController::IsStarCollected(story, location, star) && Chance().Chance(70))
      StageController::SaveStageAchievementReward(story, location, star);
  // After the last stage there is no next one, so the location stays and the remaining battles are
  // fought there again.
  if (auto next = StageController::TryGetNextStage(story, location)) StageController::SetLocation(story, *next);
  StageController::SaveGameModeModel(story);
  for (auto [type, count] : {std::pair(MissionType::stage_clear, 1),
                             {MissionType::kill_monster, 40},
                             {MissionType::kill_boss, 1},
                             {MissionType::kill_tower, 1},
                             {MissionType::battle_skill_use, 3},
                             {MissionType::unit_skill_use, 5}})
    MissionController::UpdateProgress(type, count, false);
  // Saved once after all six counts, not after each of them.
  GetPlayerModel<MissionModel>().Save();
}

void SimulatedPlayer::PickFromChests() {
  for (int location : StageController::GetStages(story)) {
    // Stages are taken in order, so the first one that is not clear ends the search.
    if (!StageController::IsStageClear(story, location)) break;
    const auto& chest = StageController::GetChapterAttribute(story, location)->stageAchievesBonus;
    RandomBoxController::Box box{RandomBoxLocationType::stage_bonus_reward, story, location,
                                 chest.achieve_additional_reward_item_ref};
    // Opens the chest until it is empty. Open hands the item out, so the books need Get and not
    // Grant.
    while (auto item = RandomBoxController::Draw(box)) {
      EXPECT_TRUE(RandomBoxController::Open(box, *item, ""));
      Get(item->item, item->value);
    }
  }
}

void SimulatedPlayer::ClaimStars() {
  // Looks at the chapter of the current location and not at earlier ones.
  auto [part, chapter] = StageUtils::GetLocationPartChapter(StageController::GetLocationValue(story));
  const auto& achievements = StageController::GetPartAttribute(story, part, chapter)->chapterAchievements;
  for (int i = 0; i < static_cast<int>(achievements.size()); ++i) {
    // The position in the list is also the number under which the claim is stored, so skipped
    // entries must still be counted.
    const auto& achievement = achievements[static_cast<size_t>(i)];
    if (achievement.chapter_achieve_condition != ChapterAchieveConditionType::chap_star_num ||
        StageController::IsChapterAchievementClaimed(story, part, chapter, i) ||
        StageController::GetTotalStarCollected(story, part, chapter) < achievement.chapter_achieve_condition_value)
      continue;
    StageController::SaveChapterReward(story, part, chapter, i);
    Grant(achievement.chapter_achieve_reward_item_ref, achievement.chapter_achieve_reward_count);
  }
}

void SimulatedPlayer::Sweep() {
  const std::string& ticket = CurrencyTypeExtension::ToItemIndex(CurrencyType::sweep_ticket);
  int location = StageController::GetLocationValue(story);
  // Goes back up to five cleared stages from the current one, so the sweep is not always of the
  // newest stage.
  for (int i = 0; i < 5; ++i) location = StageController::GetClearedLocation(story, location);
  // Half of the tickets, rounded down: 5 give 2, and a single ticket gives 0.
  int tickets = static_cast<int>(ItemController::GetAmount(ticket) / 2);
  Rewards rewards = SweepController::Reward(story, location, tickets);
  if (rewards.empty()) return;
  // Paid before the rewards are entered, because Get cuts at the maximum. With 100 held of at most
  // 100, paying 10 and gaining 20 leaves 100, while the other order would leave 90.
  Pay(ticket, tickets);
  Get(rewards);
}

void SimulatedPlayer::PlayEndless() {
  // The points are not a price. They stay in the books after the claim and go with Monday's reset
  // in StayForAWhile.
  Grant(points, Chance().NextInt(0, 200));
  Get(StageController::ClaimScoreRewardEndlessMode());
}

void SimulatedPlayer::ClaimTreasures() {
  // Each tier is tried every day. One that is incomplete or already claimed gives an empty result
  // and changes nothing in the books.
  for (const auto& set : GetConfig<TreasureBuffConfig>())
    for (const auto& tier : set.buffAttributes) Get(TreasureController::ClaimTreasureReward(tier));
}

void SimulatedPlayer::Shop() {
  for (const auto* row : GetConfig<ShopConfig>().GetConfigs()) {
    bool isCash = row->purchase_item == ShopPurchaseType::cash;
    // Spreads the purchases for money over 20 days by their index: row 45 is bought on days 5, 25
    // and 45.
    if (isCash && day_ % 20 != row->index_num % 20) continue;
    Rewards rewards = ShopController::BuyShop(row->index_num);
    if (rewards.empty()) continue;
    // Gems are the one price entered here. It is stored as text and has to be converted.
    if (row->purchase_item == ShopPurchaseType::item_resource_gem)
      Pay(gem, StaticUtils::StringToLong(row->purchase_price));
    Get(rewards);
  }
}

void SimulatedPlayer::BuyBoostersAndSkills() {
  for (const auto* skill : GetConfig<BattleSkillLevelConfig>().GetConfigs(ContentType::battle_skill_sale)) {
    for (int i = 0; i < 3; ++i) {
      // Price and item belong to the next purchase, so both are read before it. Afterwards the
      // skill may already ask for another price.
      auto price = SkillController::GetPurchaseCost(skill->index_name);
      std::string item = SkillController::GetPurchaseAttribute(skill->index_name).purchase_item_ref;
      if (SkillController::BuyBattleSkill(skill->index_name)) Pay(item, price);
    }
  }
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop)) {
    // The option is the one the booster's record currently points to. The result is not needed, as
    // nothing is entered in the books for it.
    int option = GetPlayerModel<BuffModel>().GetBuff(row->index_num).groupIndexRx.Get();
    BuffController::BuyBooster(row->index_num, option);
  }
  if (day_ % 7 == 0 && BuffController::BuyRefreshTime()) Pay(gem, 20);
}

void SimulatedPlayer::TakeAHero() {
  const auto cards = UnitController::GetSortUnit(FilterType::all_unit);
  // The day picks the card, and the remainder keeps it within the list: with 10 cards, days 4, 8
  // and 12 take numbers 4, 8 and 2.
  if (day_ % 4 == 0) Grant(cards.at(static_cast<size_t>(day_) % cards.size())->index_name, 1);
}

void SimulatedPlayer::ClaimMissions() {
  // Daily missions come first, because claiming them counts for a weekly one, which can then be
  // claimed on the same day.
  for (auto category : {MissionCategoryType::daily_mission, MissionCategoryType::weekly_mission,
                        MissionCategoryType::monthly_mission, MissionCategoryType::achievement})
    Get(MissionController::ClaimAllRewards(category));
}

void SimulatedPlayer::ClaimPasses() {
  for (const auto* pass : GetConfig<GrowthPassConfig>().GetConfigs())
    Get(GrowthPassController::ClaimAll(pass->index_type));
}

void SimulatedPlayer::Summon() {
  const auto& offer = GetRow<SummonDetailConfig>(day_ % 2 == 0 ? 2 : 1);  // for gold or gems
  // Enters a summon only if it took place. A ticket goes before the price: 10 summons with tickets
  // cost 10 of them and no currency, and an advert costs neither.
  auto summon = [&](int count, bool isAdvert) {
    auto result = SummonController::Summon(offer, count, isAdvert);
    if (result.rewards.empty()) return;
    auto [item, price] = offer.GetCost(count);
    if (result.useTicket)
      Pay("item_resource_summon_ticket", count);
    else if (!isAdvert)
      Pay(item, price);
    for (const auto& [reward, data] : result.rewards) Get(reward, data.value);
  };
  // The advert's summon first, then two paid ones of 10. Those that cannot be afforded give no
  // rewards and are left out of the books.
  summon(offer.summon_ad_value, true);
  for (int i = 0; i < 2; ++i) summon(10, false);
  Get(SummonController::TakeLevelReward(1));
}

void SimulatedPlayer::FillCollection() {
  CollectionController::UpdateDataForMonsterFoundCollection(0, true);
  for (const ItemConfigItem& item : GetConfig<ItemConfig>()) {
    // The second claim is tried only if the first was refused, so an item's gems are entered once
    // even though two kinds of collection pay them.
    if (CollectionController::ClaimUnitCardCollection(item.index_num, false) ||
        CollectionController::ClaimTreasure(item.index_num, false))
      Get(gem, item.gallery_reward_gem);
    if (CollectionController::ClaimMonsterCollection(item.index_num, false)) Get(gold, item.gallery_reward_gold);
  }
}

// Serves units, promotions, stars and the castle, whose bands share these fields. It must be given
// the level and pieces from before the upgrade, since the cost belongs to the step being made.
template <class Band>
void SimulatedPlayer::PayGrowth(const Band& band, int level, const PieceNeed& pieces) {
  if (band.levelup_item_ref != NONE_STR) Pay(band.levelup_item_ref, static_cast<int64_t>(band.GetLevelCost(level)));
  for (const std::string& item : band.levelup_share_use_item_ref) {
    if (item == NONE_STR) continue;
    // A list may name a unit's own piece and a shared one that fills the gap. Each is charged with
    // its own part of the need.
    bool isShared = GetRow<ItemConfig>(item).item_type == ItemType::share_unitpiece;
    Pay(item, isShared ? pieces.sharePiece : pieces.piece);
  }
}

void SimulatedPlayer::RaiseUnits() {
  auto& units = GetPlayerModel<UnitModel>();
  for (const ItemConfigItem* card : UnitController::GetSortUnit(FilterType::unit_level)) {
    const int unit = card->index_num;
    if (UnitController::CanUnlock(unit)) {
      // Read before unlocking, as the cost belongs to a unit that is still locked.
      int pieces = UnitController::GetTotalPieceCost(unit);
      Pay(UnitController::GetAttribute(unit).unitpiece_item_ref, pieces);
      EXPECT_TRUE(UnitController::UnlockUnit(unit));
    }
    // At most four levels a day for each unit, so that one card does not take everything. The
    // books are charged before UpgradeUnit, while level and remaining pieces still describe this
    // step.
    for (int i = 0; i < 4 && UnitController::CanUpgrade(unit); ++i) {
      PayGrowth(UnitController::GetAttribute(unit), units.GetUnitGrowth(unit).Level(),
                UnitController::GetRemainingPieceToUpgrade(unit));
      EXPECT_TRUE(UnitController::UpgradeUnit(unit));
      RewardController::Save();  // as the screen does a little later
    }
    const auto& promotions = PromotionsOf(card->index_name);
    // A reference, so that the star below sees the level just reached by PromoteUnit. A first
    // promotion from 0 to 1 can thus be followed by a star on the same day.
    auto& promotion = units.GetUnitPromotion(unit);
    if (UnitController::IsCanPromoUnit(unit)) {
      int level = promotion.promoLevelRx.Get();
      PayGrowth(*promotions.GetAttribute(UpgradeLevelType::promotion_lv, level), level, {});
      EXPECT_TRUE(UnitController::PromoteUnit(unit));
    }
    if (int slot = promotion.promoLevelRx.Get(); slot > 0 && UnitController::IsCanUpgradePromoStar(unit, slot, 0)) {
      PayGrowth(*promotions.GetAttributeByPromoLevel(slot, 0), promotion.GetPromoStar(slot).GetLevel(0), {});
      EXPECT_TRUE(UnitController::UpgradePromoStar(unit, slot, 0));
    }
  }
}

void SimulatedPlayer::RaiseCastle() {
  for (const auto& row : GetConfig<TowerBaseLevelConfig>()) {
    // Unlike with units, the upgrade is simply tried and entered if it succeeds. By then the level
    // has moved on, so level and pieces are kept from before.
    int level = GetPlayerModel<TowerModel>().GetStat(row.index_name).levelRx.Get();
    PieceNeed pieces = UpgradeController::GetRemainingPieceToUpgrade(row.index_name);
    if (UpgradeController::UpgradeTower(row.index_name)) PayGrowth(*row.GetAttribute(level), level, pieces);
  }
}
