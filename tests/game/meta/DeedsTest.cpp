#include "game/data/ItemConfig.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/BuffController.h"
#include "game/meta/PieceExchange.h"
#include "game/meta/RandomBoxController.h"
#include "game/meta/ShopController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/SweepController.h"
#include "game/meta/UnitController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {

constexpr PartType story = PartType::mode_story;
constexpr int squire = 200001, stage = 101001;

/// Something that costs or gives. False when it couldn't be done.
struct Deed {
  const char* name;
  std::function<bool()> run;
  std::function<void()> prepare = [] {};
};

void WinAllStars() {
  for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(story, stage, star);
}
void BreakThrough() {
  GetPlayerModel<UnitModel>().GetUnitGrowth(squire).levelRx = 10;
  UnitController::UpgradeUnit(squire);
}
const RandomBoxController::Box chest{RandomBoxLocationType::stage_bonus_reward, story, stage, "box_stage_part1"};

const Deed deeds[] = {
    {"Hire",
     [] {
       const auto cards = UnitController::GetSortUnit(FilterType::all_unit);
       return std::ranges::any_of(cards, [](auto* card) { return UnitController::UnlockUnit(card->index_num); });
     }},
    {"Promote", [] { return UnitController::PromoteUnit(squire); }, BreakThrough},
    {"Star", [] { return UnitController::UpgradePromoStar(squire, 1, 0); },
     [] {
       BreakThrough();
       UnitController::PromoteUnit(squire);
     }},
    {"PiecesForGems", [] { return UnitController::ExchangeOnUpgrade(squire, 3); },
     [] { *GetPlayerModel<UnitModel>().GetShareUnitPiece(RankType::common) = 0; }},
    {"PiecesForPieces", [] { return PieceExchange::OfUnit(GetRow<ItemConfig>(squire)).Exchange(1); },
     [] { *GetPlayerModel<UnitModel>().GetShareUnitPiece(RankType::common) = 0; }},
    {"Castle", [] { return UpgradeController::UpgradeTower("tower_level_ally_hp_max_0001"); }},
    {"Summon", [] { return !SummonController::Summon(GetRow<SummonDetailConfig>(2), 10, false).rewards.empty(); }},
    {"SummonForAdvert",
     [] {
       const auto& offer = GetRow<SummonDetailConfig>(1);
       return !SummonController::Summon(offer, offer.summon_ad_value, true).rewards.empty();
     },
     [] { SummonController::ResetPeriodAdvertisement(GetRow<SummonDetailConfig>(1)); }},
    {"SummonRank", [] { return !SummonController::SummonGrade(GetRow<SummonDetailConfig>(8), 0).rewards.empty(); }},
    {"ShopForGems", [] { return !ShopController::BuyShop(23).empty(); },
     [] { GetPlayerModel<CurrencyModel>().goldRx = 0; }},
    {"ShopForMoney", [] { return !ShopController::BuyShop(1, "sale").empty(); },
     [] { GetPlayerModel<CurrencyModel>().gemRx = 0; }},
    {"Booster", [] { return BuffController::BuyBooster(101, 0); }},
    {"BuffAfterDefeat", [] { return BuffController::BuffLose(302, 0, 0); }},
    {"OtherBoosters", BuffController::BuyRefreshTime, [] { GetPlayerModel<BuffModel>().repeatCountRx = 2; }},
    {"CastleSkill", [] { return SkillController::BuyBattleSkill("battle_skill_sword_01"); }},
    {"OtherCastleSkills", SkillController::BuyRefreshBattleSkill},
    {"Sweep", [] { return !SweepController::Reward(story, stage, 9).empty(); }, WinAllStars},
    {"Chest", [] { return RandomBoxController::Open(chest, *RandomBoxController::Draw(chest), ""); }, WinAllStars},
    {"ChestWithoutWaiting", [] { return RandomBoxController::BuyTimeStageBox(chest); },
     [] {
       WinAllStars();
       RandomBoxController::Open(chest, *RandomBoxController::Draw(chest), "");
     }},
    {"DailyGift", [] { return !AttendanceController::Claim(AttendanceIndex::regular_attendance_day).empty(); }},
};

struct EveryDeed : RulesTest, testing::WithParamInterface<Deed> {};

}  // namespace

TEST_P(EveryDeed, LiesOnTheDiskWhenItIsDone) {
  GiveEverything();
  GetParam().prepare();
  PlayerModelManager::instance->WriteAllModel();
  const std::string before = TestPlayer::Holdings();
  ASSERT_TRUE(GetParam().run());
  const std::string after = TestPlayer::Holdings();
  EXPECT_NE(after, before);
  player.Start();
  EXPECT_EQ(TestPlayer::Holdings(), after);
}

INSTANTIATE_TEST_SUITE_P(Rules, EveryDeed, testing::ValuesIn(deeds), [](const auto& each) { return each.param.name; });
