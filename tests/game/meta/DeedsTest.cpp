/*
 * Runs one table of deeds, things a player can buy, open or claim, through two tests. The first
 * does the deed with plenty of everything, starts the player again and expects the same changes in
 * his holdings, so the deed must have saved itself. The second takes away all items and expects a
 * refusal that names what is lacking and changes nothing. In both, GiveEverything comes before a
 * deed's prepare, since prepare may spend things or set some of them to zero.
 */
#include <set>

#include "game/app/LocalizedHelper.h"
#include "game/data/ItemConfig.h"
#include "game/data/ShopConfig.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/BuffController.h"
#include "game/meta/DeckController.h"
#include "game/meta/ItemController.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/PieceExchange.h"
#include "game/meta/RandomBoxController.h"
#include "game/meta/RewardController.h"
#include "game/meta/SettingController.h"
#include "game/meta/ShopController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/SweepController.h"
#include "game/meta/UnitController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/BuffModel.h"
#include "game/state/DeckModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {

constexpr PartType story = PartType::mode_story;
constexpr int squire = 200001, stage = 101001;
constexpr const char *health = "tower_level_ally_hp_max_0001", *tornado = "battle_skill_tornado_01";

// The default for prepare, so that the tests can call it without asking whether there is one.
void Nothing() {}

/// Something that costs or gives. False when it couldn't be done.
struct Deed {
  // Also becomes the name of the test case, so it must be unique and made of letters, digits or
  // underscores.
  const char* name;
  std::function<bool()> run;
  std::function<void()> prepare = Nothing;
  std::function<Refusal()> whyNot = {};  // what its button asks, where it costs something
};

// Finds the first card that isn't hired yet. It looks anew at each call, so after a hire it names
// somebody else. At least one such card must be left, because the result of the search is used
// unchecked.
int Stranger() {
  const auto cards = UnitController::GetSortUnit(FilterType::all_unit);
  return (*std::ranges::find_if(cards, [](auto* card) { return !UnitController::IsUnitUnlock(card->index_num); }))
      ->index_num;
}

void WinAllStars(PartType mode, int location) {
  for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(mode, location, star);
}
void WinStage() { WinAllStars(story, stage); }
// Decks are counted from 0, so the number of unlocked decks is also the index of the next one:
// with 3 unlocked, that is deck 3.
int NextDeck() { return GetPlayerModel<DeckModel>().TotalDeckUnlocked(); }
int FirstOfEvent() { return StageController::GetFirstLocation(PartType::event_normal); }
// Level 10 is one where a unit must break through, and a promotion asks for that. Setting the
// level alone isn't enough; the upgrade from there marks the breakthrough.
void BreakThrough() {
  GetPlayerModel<UnitModel>().GetUnitGrowth(squire).levelRx = 10;
  UnitController::UpgradeUnit(squire);
}
const RandomBoxController::Box chest{RandomBoxLocationType::stage_bonus_reward, story, stage, "box_stage_part1"};
const RandomBoxController::Box towersChest{RandomBoxLocationType::infinite_reward, PartType::mode_infinite, 401001,
                                           "box_infinite"};

const Deed deeds[] = {
    {"Hire", [] { return UnitController::UnlockUnit(Stranger()); }, Nothing,
     [] { return UnitController::WhyNotUnlock(Stranger()); }},
    {"Level",
     [] {
       const bool rose = UnitController::UpgradeUnit(squire);
       // Raising a level leaves the saving to the caller, unlike the other deeds here. Without
       // this line the new level would be gone when the player starts again.
       RewardController::Save();
       return rose;
     },
     Nothing, [] { return UnitController::WhyNotUpgrade(squire); }},
    {"Promote", [] { return UnitController::PromoteUnit(squire); }, BreakThrough,
     [] { return UnitController::WhyNotPromote(squire); }},
    {"Star", [] { return UnitController::UpgradePromoStar(squire, 1, 0); },
     [] {
       // Stars open with the first promotion, which in turn needs the breakthrough, so the order
       // matters.
       BreakThrough();
       UnitController::PromoteUnit(squire);
     },
     [] { return UnitController::WhyNotUpgradePromoStar(squire, 1, 0); }},
    {"PiecesForGems", [] { return UnitController::ExchangeOnUpgrade(squire, 3); },
     [] { *GetPlayerModel<UnitModel>().GetShareUnitPiece(RankType::common) = 0; }},
    {"PiecesForPieces", [] { return PieceExchange::OfUnit(GetRow<ItemConfig>(squire)).Exchange(1); },
     [] { *GetPlayerModel<UnitModel>().GetShareUnitPiece(RankType::common) = 0; }},
    {"Castle", [] { return UpgradeController::UpgradeTower(health); }, Nothing,
     [] { return UpgradeController::WhyNotUpgradeTower(health); }},
    {"Summon", [] { return !SummonController::Summon(GetRow<SummonDetailConfig>(2), 10, false).rewards.empty(); },
     Nothing, [] { return SummonController::WhyNotSummon(2, 10, false); }},
    {"SummonForAdvert",
     [] {
       // The number of summons for an advert comes from the offer's own row, so the deed follows
       // the table.
       const auto& offer = GetRow<SummonDetailConfig>(1);
       return !SummonController::Summon(offer, offer.summon_ad_value, true).rewards.empty();
     },
     [] { SummonController::ResetPeriodAdvertisement(GetRow<SummonDetailConfig>(1)); }},
    {"SummonRank", [] { return !SummonController::SummonGrade(GetRow<SummonDetailConfig>(8), 0).rewards.empty(); },
     Nothing, [] { return SummonController::WhyNotSummonGrade(GetRow<SummonDetailConfig>(8), 0); }},
    {"ShopForGems", [] { return !ShopController::BuyShop(23).empty(); },
     [] { GetPlayerModel<CurrencyModel>().goldRx = 0; },
     [] { return ShopController::WhyNotBuy(GetRow<ShopConfig>(23)); }},
    {"ShopForMoney", [] { return !ShopController::BuyShop(1, "sale").empty(); },
     [] { GetPlayerModel<CurrencyModel>().gemRx = 0; }},
    {"Booster", [] { return BuffController::BuyBooster(101, 0); }},
    {"BuffAfterDefeat", [] { return BuffController::BuffLose(302, 0, 0); }, Nothing,
     [] { return BuffController::WhyNotBuffLose(302, 0, 0); }},
    {"OtherBoosters", BuffController::BuyRefreshTime, [] { GetPlayerModel<BuffModel>().repeatCountRx = 2; },
     BuffController::WhyNotRefresh},
    {"CastleSkill", [] { return SkillController::BuyBattleSkill(tornado); },
     [] {  // the first ones are for adverts
       // Buying goes on until the next purchase has a price, because a purchase for an advert
       // could not be refused for lack of anything.
       while (SkillController::GetPurchaseAttribute(tornado).IsAdPurchaseItem())
         SkillController::BuyBattleSkill(tornado);
     },
     [] { return SkillController::WhyNotBuyBattleSkill(tornado); }},
    {"OtherCastleSkills", SkillController::BuyRefreshBattleSkill, [] { SkillController::BuyBattleSkill(tornado); },
     SkillController::WhyNotRefresh},
    {"Sweep", [] { return !SweepController::Reward(story, stage, 9).empty(); }, WinStage,
     [] { return SweepController::WhyNotSweep(story, stage, 9); }},
    {"Chest", [] { return RandomBoxController::Open(chest, *RandomBoxController::Draw(chest), ""); }, WinStage},
    {"TowersChest", [] { return RandomBoxController::Open(towersChest, *RandomBoxController::Draw(towersChest), ""); },
     [] { GetPlayerModel<GameModeInfinityModel>().infiniteModeWaveClearRx = 1000; }},
    {"ChestWithoutWaiting", [] { return RandomBoxController::BuyTimeStageBox(chest); },
     [] {
       WinStage();
       // The chest has to be opened once, since only then is there a wait to buy off.
       RandomBoxController::Open(chest, *RandomBoxController::Draw(chest), "");
     }},
    {"Deck", [] { return DeckController::BuyDeck(NextDeck()); }, Nothing,
     [] { return DeckController::WhyNotBuyDeck(NextDeck()); }},
    {"FirstName", [] { return SettingController::BuyNickName("Rosemary"); }},
    {"OtherName", [] { return SettingController::BuyNickName("Thyme"); }, SettingController::SetNickNameFirstTime,
     [] { return SettingController::WhyNotBuyNickName("Thyme"); }},
    {"StageBonus", [] { return !StageController::ClaimStageBonus(PartType::event_normal, FirstOfEvent()).empty(); },
     [] {
       WinAllStars(PartType::event_normal, FirstOfEvent());
       // The bonus is claimed for a stage that has all its stars and lies behind the player, so
       // his place moves one further.
       StageController::SetLocation(PartType::event_normal, FirstOfEvent() + 1);
     }},
    {"RankingReward",
     [] {
       // The claim gives no answer, so the deed reports true and the tests judge it by the
       // holdings. From 0 points the reward of one makes 1, which is a changed line.
       LeaderboardController::ClaimReward(LeaderboardType::endless_mode, 7, {{"item_resource_endless_wave_point", 1}});
       return true;
     },
     [] { GetPlayerModel<CurrencyModel>().endlessWavePointRx = 0; }},
    {"DailyGift", [] { return !AttendanceController::Claim(AttendanceIndex::regular_attendance_day).empty(); }},
};

/// The lines that are new, so that a failure can be read.
std::string Changes(const std::string& before, const std::string& after) {
  std::stringstream all(before), lines(after);
  std::multiset<std::string> known;
  // A multiset counts equal lines one by one. If "a" stood there twice and now stands three times,
  // one "a" is new. A changed amount shows as its new line; a line that has merely gone isn't
  // told.
  for (std::string line; std::getline(all, line);) known.insert(line);
  std::string changes;
  for (std::string line; std::getline(lines, line);)
    if (auto old = known.find(line); old == known.end())
      changes += line + "\n";
    else
      known.erase(old);
  return changes;
}

struct EveryDeed : RulesTest, testing::WithParamInterface<Deed> {};

}  // namespace

TEST_P(EveryDeed, LiesOnTheDiskWhenItIsDone) {
  GiveEverything();
  GetParam().prepare();
  // The prepared state goes to the disk first, so that after the restart only the deed's own
  // saving is in question.
  PlayerModelManager::instance->WriteAllModel();
  const std::string before = TestPlayer::Holdings();
  ASSERT_TRUE(GetParam().run());
  const std::string changes = Changes(before, TestPlayer::Holdings());
  // A deed that reports success but changes nothing would pass the comparison after the restart,
  // so that is ruled out here.
  EXPECT_NE(changes, "");
  player.Start();
  // Both comparisons start from the same earlier holdings, so a change that was lost or made twice
  // by loading shows up.
  EXPECT_EQ(Changes(before, TestPlayer::Holdings()), changes);
}

TEST_P(EveryDeed, SaysWhatIsShortAndTakesNothingThen) {
  const Deed& deed = GetParam();
  // Deeds without a price have nothing to be short of and pass here.
  if (!deed.whyNot) return;
  GiveEverything();
  deed.prepare();
  // With plenty of everything there must be no refusal. This also shows that the one found below
  // comes from the missing items and not from a poor preparation.
  EXPECT_FALSE(deed.whyNot());
  // Takes away whatever is held, item by item. Those at zero are passed over.
  for (const auto& item : GetConfig<ItemConfig>())
    if (const int64_t held = ItemController::GetAmount(item.index_name); held > 0)
      ItemController::Cost(item.index_name, held, "");
  const Refusal why = deed.whyNot();
  EXPECT_NE(why.lacking, "");
  // The message key must fit the very resource that is named as lacking, so that the player isn't
  // told about another one.
  EXPECT_EQ(why.key, LocalizedHelper::GetKeyNotEnoughResource(why.lacking));
  const std::string before = TestPlayer::Holdings();
  // The deed itself must refuse as well, not only the question its button asks.
  EXPECT_FALSE(deed.run());
  EXPECT_EQ(Changes(before, TestPlayer::Holdings()), "");
}

INSTANTIATE_TEST_SUITE_P(Rules, EveryDeed, testing::ValuesIn(deeds), [](const auto& each) { return each.param.name; });
