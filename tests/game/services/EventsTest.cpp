/*
 * Plays the game against a test backend and checks which events it tells, with which values, and
 * that they arrive without loss or repetition. Events pass through EventOutbox, which keeps them
 * in a file, one JSON object per line, until the backend accepts them. The fixture breaks the
 * event/log call from the start, so events pile up in that file, where Waiting, News and Told read
 * them. Tests of delivery repair the call with Break("") and count rows in the backend's database.
 * News relies on a file that only grows, so it has to be used before delivery is repaired.
 */
#include <gmock/gmock.h>

#include <map>
#include <sstream>

#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "engine/test/Variable.h"
#include "game/app/Game.h"
#include "game/app/GameReloader.h"
#include "game/battle/flow/EndlessGameController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ShopConfig.h"
#include "game/meta/AdManager.h"
#include "game/meta/BuffController.h"
#include "game/meta/IAPController.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/ShopController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/meta/UnitController.h"
#include "game/services/AttributionController.h"
#include "game/services/CloudServicesController.h"
#include "game/services/EventOutbox.h"
#include "game/services/UserReportManager.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/TutorialModel.h"
#include "game/ui/account/TermAndConditionManager.h"
#include "game/ui/summon/SummonOrder.h"
#include "tests/backend/TestBackend.h"
#include "tests/game/state/TestPlayer.h"
#include "tests/game/tutorial/GuidedPlayer.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// What each event holds, in its order. s: text, i: whole number, r: real number, n: nothing.
const std::map<std::string, std::string> layouts = {
    {"funnel", "funnel_step:s"},
    {"playend",
     "tag:s u_play_id:s play_category:s play_result:s stage:i ranking:i replay:s sweep:i mode:s score:i elixir:i "
     "attack:i "
     "buff:s booster:s skill:s get_gold:i get_gem:i playtime:i"},
    {"resource",
     "tag:s u_play_id:s u_achv_id:s u_sale_id:s u_ad_id:s resource_category:s resource_name:s resource_id:s "
     "resource_class:s resource_grade:s resource_grade_before:s resource_level:i resource_level_before:i "
     "resource_result:s resource_hold:i resource_delta:s reason:s reason_detail:s"},
    {"money",
     "tag:s u_play_id:s u_achv_id:s u_sale_id:s u_ad_id:s money_category:s money_hold:i money_delta:s reason:s "
     "reason_detail:s"},
    {"saleshistory",
     "u_sale_id:s product_id:s product_name:s category:s category_sub:s revenue:r discount:i first_conversion:s "
     "place:s"},
    {"purchase", "transaction_id:s currency:s value:r"},
    {"advertisement",
     "tag:s u_ad_id:s ad_type:s ad_placement:s ad_network:s ad_unit_id:s ad_revenue:r reward:s error_code:s "
     "error_info:s"},
    {"buff", "tag:s u_buff_id:s buff_category:s buff_id:s buff_name:s reason:s reason_detail:s bufftime:i"},
    {"achievement",
     "tag:s u_achv_id:s achv_category:s achv_category_sub:s achv_id:s achv_result:s achv_result_detail:s"},
};
const std::string properties =
    "server:s install_date:s install_version:s login_day_count:s total_playtime:s best_stage:s total_purchase_amount:s "
    "total_purchase_count:s total_ad_amount:s total_ad_view_count:s total_gold_spent:s total_paid_gold_spent:s "
    "total_gem_spent:s total_paid_gem_spent:s first_purchase:s last_purchase:s";

// Gives name:type pairs in the order of the members, so {"a":"x","b":2} becomes a:s b:i. The order
// is part of the check, which needs a Json that keeps members as they were added: the layouts
// above are not alphabetical.
std::string LayoutOf(const Json& members) {
  std::string layout;
  for (const auto& [name, value] : members.items())
    layout += (layout.empty() ? "" : " ") + name + ":" +
              (value.is_string()           ? "s"
               : value.is_number_integer() ? "i"
               : value.is_number_float()   ? "r"
                                           : "n");
  return layout;
}

/// A player whose game has a backend that listens.
class EventsTest : public testing::Test {
 protected:
  EventsTest() {
    server.WriteSettings();
    server.Break("event/log");
  }
  void Start() {
    StartGame();
    world.RunUntil([] { return CurrentScene() == "4-menu" && EventOutbox::IsOpen(); }, 10);
    world.RunFrames(2);
  }
  /// All that waits, the oldest first.
  static std::vector<Json> Waiting() {
    std::vector<Json> events;
    // A missing file gives no events. A line that isn't whole JSON makes the parse throw, so a
    // test that calls this also proves that no half-written line is left.
    std::istringstream lines(Files::Read(Files::Data() / EventOutbox::fileName).value_or(""));
    for (std::string line; std::getline(lines, line);) events.push_back(Json::parse(line));
    return events;
  }
  /// What came since it was asked last.
  std::vector<Json> News() {
    std::vector<Json> events = Waiting();
    // The exchange stores the new total and returns the old one: with 5 events seen and 8 in the
    // file, the first 5 go and 3 remain. The file must not have shrunk since the last call, or the
    // range would run past the end.
    events.erase(events.begin(), events.begin() + static_cast<std::ptrdiff_t>(std::exchange(seen_, events.size())));
    return events;
  }
  /// Of the events called so, the values of some of their members.
  static std::vector<std::string> Told(const std::vector<Json>& events, const std::string& name,
                                       const std::vector<std::string>& members) {
    std::vector<std::string> told;
    for (const Json& event : events) {
      if (event.at("name") != name) continue;
      std::string text;
      for (const std::string& member : members) {
        // A member that the event lacks makes at throw, so a misspelt name can't pass as an empty
        // value. An empty text still gets its space unless nothing came before it, which is why
        // some expected texts hold two spaces in a row.
        const Json& value = event.at("parameters").at(member);
        text += (text.empty() ? "" : " ") + (value.is_string() ? value.get<std::string>() : value.dump());
      }
      told.push_back(text);
    }
    return told;
  }
  static void ExpectLayouts() {
    // Goes through everything still in the file, not just the news, so one call at the end of a
    // test is enough. A name without a layout makes layouts.at throw.
    for (const Json& event : Waiting()) {
      if (!event.contains("properties")) continue;  // for whoever sells adverts
      const std::string& name = event.at("name");
      EXPECT_EQ(LayoutOf(event.at("parameters")), layouts.at(name)) << name;
      EXPECT_EQ(LayoutOf(event.at("properties")), properties);
    }
  }
  size_t CountArrived() { return static_cast<size_t>(server.db.Run("select count(*) from event").Int(0, 0)); }

  TestPlayer player;
  TestWorld& world = player.world;
  TestBackend server;

 private:
  size_t seen_ = 0;
};

}  // namespace

TEST_F(EventsTest, TellOfAPlayersFirstEvening) {
  player.KnowsNoTutorial();
  StartGame();
  GuidedPlayer guided{world};
  // Waits until the battle's button is there before touching the enemy castle, then takes away
  // exactly the health it has left. The tower is looked up on each call, because this runs in two
  // battles.
  auto win = [&] {
    world.Play("until btnAutoOption\nwait 2");
    auto& castle = TowerController::instance->towerEnemy->stat;
    castle.TakeDamage(castle.hp());
  };
  guided.Follow("first_battle", 600);
  guided.Follow("first_stage", 600);
  guided.Follow("stage_1_1_tutorial_01", 600);
  EXPECT_THAT(
      Told(News(), "funnel", {"funnel_step"}),
      ElementsAre("FirstTitle", "IntroStage", "Demon", "SafeSelectUnit", "TutoSelectElixir", "TutoFire",
                  "TutoUnitSkill", "TutoSkill", "Boss", "TutoStageEnter", "TutoBattleEnter", "FirstStageEnter"));

  win();
  guided.Follow("after_first_win", 600);
  EXPECT_THAT(Told(News(), "playend", {"stage", "replay"}), ElementsAre("1 Y")) << "the tutorial was another battle";
  world.Play("tap tab_battle\nwait 0.5\ntap ItemStageStory[1]/btnStage\nwait 0.5\ntap btnStart");
  guided.Follow("stage_stars", 600);
  CombatBuff& revival = CombatBuffController::instance->GetCacheCombatBuff(
      GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff).at(0)->index_num);
  revival.AddQuantity();
  revival.UsePower();
  win();
  world.Play("until btnHome 300");
  const std::vector<Json> battle = News();
  EXPECT_THAT(Told(battle, "playend", {"play_category", "play_result", "stage", "replay", "mode", "buff"}),
              ElementsAre(R"(Stage Win 2 Y Normal [{"ER":Y,"RSC":N}])"));
  // One id joins the events of a battle: the gold from stage 2 must carry the same u_play_id as
  // the playend.
  const std::string play = Told(battle, "playend", {"u_play_id"}).at(0);
  EXPECT_EQ(play.size(), 10u);
  EXPECT_THAT(Told(battle, "money", {"u_play_id", "tag", "money_category", "reason", "reason_detail"}),
              testing::Contains(play + " Get FreeGold Stage 2"));
  ExpectLayouts();
}

TEST_F(EventsTest, KnowARunThatWasTheBest) {
  Start();
  GameController::InitGameMode(StageController::GetFirstLocation(PartType::mode_endless), PartType::mode_endless);
  LoadScene("10-endless-battle-scene");
  world.Play("until btnAutoOption 20\nwait 5");
  // 110 points beat the best of a new player, so the score is also the new best. The playend of
  // this mode carries category_best_stage, which the layout above lacks, so ExpectLayouts would
  // not accept it.
  static_cast<EndlessGameController&>(*GameController::instance).AddWavePoint(110);
  auto& castle = TowerController::instance->towerAlly->stat;
  castle.TakeDamage(castle.hp());
  world.Play("until PopupLoseStageEndlessMode 20");
  EXPECT_THAT(Told(News(), "playend", {"score", "category_best_stage"}), ElementsAre("110 110"));
}

TEST_F(EventsTest, TellOfWhatIsBoughtAndTaken) {
  Start();
  News();
  // The 1000 gems include the 30 paid ones. A cost of 100 takes those 30 first and 70 of the rest,
  // which leaves 900 free and 0 paid, and each kind gets its own event.
  GetPlayerModel<CurrencyModel>().gemRx = 1000;
  GetPlayerModel<StatisticModel>().gemPaidRx = 30;
  ItemController::Cost("item_resource_gem", 100, "ChangeName");
  EXPECT_THAT(Told(News(), "money", {"tag", "money_category", "money_delta", "money_hold", "reason"}),
              ElementsAre("Use FreeGem -70 900 ChangeName", "Use PaidGem -30 0 ChangeName"));
  // A cost of nothing is still told, and the amount is text, so it keeps its sign as -0.
  ItemController::Cost("item_resource_gem", 0, "ChangeName");
  EXPECT_THAT(Told(News(), "money", {"money_category", "money_delta"}), ElementsAre("FreeGem -0"));

  const SummonOrder order{.offer = &GetRow<SummonDetailConfig>("summon_gem"), .option = 0};
  const auto summoned = order.SummonByPress();
  ASSERT_FALSE(summoned.rewards.empty());
  std::vector<std::string> expected;
  for (const auto& [item, data] : summoned.rewards)
    expected.push_back(fmt::format("Get {} {} Summon summon_gem", item, data.value));
  EXPECT_EQ(Told(News(), "resource", {"tag", "resource_name", "resource_delta", "reason", "reason_detail"}), expected);
  ASSERT_FALSE(order.Summon().rewards.empty());
  EXPECT_THAT(Told(News(), "resource", {"resource_name"}), IsEmpty()) << "as when it repeats by itself";

  // Taking the gift adds no sale and no money event: the checks below find those of the package
  // alone, and the package still counts as first_conversion.
  constexpr int gift = 19;
  ASSERT_FALSE(ShopController::BuyShop(gift).empty());
  IAPController::instance->RewardPlayer("keepwarden.gem_package_2");
  const std::vector<Json> sale = News();
  const std::string id = Told(sale, "saleshistory", {"u_sale_id"}).at(0);
  EXPECT_THAT(Told(sale, "money", {"u_sale_id", "money_category", "money_delta", "reason"}),
              ElementsAre(id + " PaidGem 450 IAPShop"));
  EXPECT_THAT(Told(sale, "purchase", {"transaction_id", "currency"}), ElementsAre(id + " USD"));
  EXPECT_THAT(Told(sale, "saleshistory", {"product_id", "product_name", "category", "first_conversion"}),
              ElementsAre("keepwarden.gem_package_2 name_text_gem_package_2 gem Y"));

  // An advert's goods have its id and come before it.
  AdManager::ShowRewarded(WatchAdsLocation::ShopAd, {{"item_resource_gem", 10}}, [](const std::string& id) {
    // With the advert's id the event's reason becomes SkipAdsReward, and the given reason moves
    // into the detail, so Shop and gift become Shop_gift.
    CloudServicesController::LogEventMoneyItem(
        {.item = "item_resource_gem", .amount = 10, .reason = "Shop", .reason_detail = "gift", .u_ad_id = id});
  });
  const std::vector<Json> advert = News();
  ASSERT_EQ(advert.size(), 2u);
  const std::string ad = Told(advert, "advertisement", {"u_ad_id"}).at(0);
  EXPECT_THAT(Told(advert, "money", {"u_ad_id", "reason", "reason_detail"}),
              ElementsAre(ad + " SkipAdsReward Shop_gift"));
  EXPECT_THAT(Told(advert, "advertisement", {"tag", "ad_type", "ad_placement", "reward"}),
              ElementsAre(R"(Skip Reward ShopAd [{"item_resource_gem": 10,}])"));

  ASSERT_TRUE(SkillController::BuyBattleSkill("battle_skill_sword_01", "12"));
  EXPECT_THAT(Told(News(), "resource", {"tag", "resource_category", "resource_result", "reason", "reason_detail"}),
              ElementsAre("Get HolySword Buy SkipAdsReward Stage_12"));

  // The shared pieces weren't needed.
  const int sword = GetRow<ItemConfig>("item_unit_unitcard_human_sword_01").index_num;
  GetPlayerModel<UnitModel>().GetUnitGrowth(sword).levelRx = 20;
  // The twelve pieces cover the whole price at level 20, so the shared pieces are told of with -0.
  // This call itself adds no resource event, since only the two of the upgrade appear below.
  RewardController::Reward("item_unit_unitpiece_human_sword_01", 12);
  ASSERT_TRUE(UnitController::UpgradeUnit(sword));
  EXPECT_THAT(Told(News(), "resource", {"resource_name", "resource_delta", "resource_level_before", "reason_detail"}),
              ElementsAre("item_unit_unitpiece_human_sword_01 -12 20 UpgradeUnit_item_unit_unitcard_human_sword_01",
                          "item_share_unitpiece_common -0 20 UpgradeUnit_item_unit_unitcard_human_sword_01"));

  const auto& booster = *GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop).at(0);
  ASSERT_TRUE(BuffController::BuyBooster(booster.index_num, 0));
  EXPECT_THAT(
      Told(News(), "buff", {"tag", "buff_category", "buff_id", "buff_name", "reason", "reason_detail", "bufftime"}),
      ElementsAre("On IncreaseAllyAttackSpeed " + booster.index_name +
                  " Increase Ally's Attack Speed FreeTrial Booster 1800"));
  ExpectLayouts();
}

TEST_F(EventsTest, TellOfAMilestoneOnce) {
  const std::vector<std::string> all{"achv_category", "achv_category_sub", "achv_id", "achv_result"};
  Start();
  const auto first = Told(News(), "achievement", all);
  EXPECT_THAT(first, testing::Contains("StageCollection 1  1"));
  EXPECT_THAT(first, testing::Contains("AttendancePass  pass_attendance 1"));
  GameReloader::instance->Reload();
  world.RunFrames(3);
  world.RunUntil([] { return CurrentScene() == "4-menu"; }, 10);
  RewardController::Reward("item_unit_unitcard_joan_paladin_01", 1);
  EXPECT_THAT(Told(News(), "achievement", {"achv_category", "achv_result"}),
              ElementsAre("UnitCollection item_unit_unitcard_joan_paladin_01"));
  for (const char* part : {"02", "01"})  // both are tiers of the same set and rank
    for (int i = 1; i <= 3; ++i) RewardController::Reward(fmt::format("item_treasure_{}01_{}", part, i), 1);
  const auto treasures = Told(News(), "achievement", {"achv_category", "achv_id", "achv_result"});
  EXPECT_THAT(treasures, testing::IsSupersetOf({"TreasureBuff treasure_hp_max 2", "TreasureBuff treasure_hp_max 1"}));
  // The restart goes on from this save, with the unit and the treasures in it, and must not tell
  // any milestone again.
  RewardController::Save();
  world.RunFrames(2);
  EndEverything();
  Start();
  EXPECT_THAT(Told(News(), "achievement", all), IsEmpty());
}

TEST_F(EventsTest, ArriveOnceWhateverHappens) {
  Start();
  const size_t all = Waiting().size();
  ASSERT_GT(all, 0u);
  world.RunSeconds(60);
  EXPECT_EQ(CountArrived(), 0u);
  EndEverything();  // still offline
  // Stands for a write that broke off midway. The next start has to drop it, as the counts below
  // are the same as before and Waiting can parse what is left.
  Files::Append(Files::Data() / EventOutbox::fileName, R"({"id":"cut o)");

  // With this fault the backend stores the events but the game doesn't learn of it: all have
  // arrived, and all still wait.
  server.Break("event/log", TestBackend::Fault::lost);
  Start();
  world.RunSeconds(30);
  EXPECT_EQ(CountArrived(), all);
  EXPECT_EQ(Waiting().size(), all);
  // Now the game sends the same events again and hears the answer. The file empties while the
  // number of rows stays the same, so repeated events are not stored twice.
  server.Break("");
  world.RunSeconds(300);
  EXPECT_EQ(CountArrived(), all);
  EXPECT_THAT(Waiting(), IsEmpty());
}

/// It has heard too much from there today.
TEST_F(EventsTest, WhatTheBackendRefusesIsToldLaterAndWithoutHurry) {
  server.Break("event/log", TestBackend::Fault::refused);
  Start();
  world.RunSeconds(600);
  // In 600 seconds of refusals the game asks between two and six times: it does try again, but
  // with long pauses.
  EXPECT_GT(server.Asked("event/log"), 1);
  EXPECT_LT(server.Asked("event/log"), 7);
  const size_t all = Waiting().size();
  ASSERT_GT(all, 0u);
  server.Break("");
  world.RunSeconds(600);
  EXPECT_GE(CountArrived(), all);
  EXPECT_THAT(Waiting(), IsEmpty());
}

TEST_F(EventsTest, OnlyTheGamesOwnFileIsTold) {
  // This is a whole JSON line with an id, so it would show up in the backend under that id if the
  // game read its outbox through the link.
  Files::Write(Files::Data() / "private", R"({"id":"private"})");
  std::filesystem::create_symlink("private", Files::Data() / EventOutbox::fileName);
  server.Break("");
  Start();
  world.RunSeconds(25);
  // Events of the game itself did arrive, so the second check doesn't pass merely because nothing
  // was sent.
  EXPECT_TRUE(server.db.Run("select id from event"));
  EXPECT_FALSE(server.db.Run("select id from event where id='private'"));
}

TEST_F(EventsTest, AStepThatNobodyTookIsToldLater) {
  // Starts the game and keeps a reference to the list inside the player's model, so each check
  // sees its current state. The return type is written out because the lambda would otherwise
  // return a copy.
  auto& steps = [this]() -> std::vector<std::string>& {
    Start();
    return GetPlayerModel<TutorialModel>().tutorialLogged;
  }();
  // Fills the outbox until it takes nothing more. The shrinking sizes of 262144, 1024 and 1
  // characters close the gap that the larger ones leave, so even a short event is refused.
  for (size_t size : {1 << 18, 1 << 10, 1})
    while (EventOutbox::Take({{"name", std::string(size, 'x')}})) {
    }
  EXPECT_LT(std::filesystem::file_size(Files::Data() / EventOutbox::fileName), 9u << 20);
  // The outbox refuses this step, so it isn't noted in tutorialLogged and can be told again. Once
  // delivery has made room, the same call succeeds and adds SkipButton.
  CloudServicesController::LogEventTutorialSkip();
  EXPECT_THAT(steps, ElementsAre("FirstTitle"));
  server.Break("");
  world.RunSeconds(300);
  CloudServicesController::LogEventTutorialSkip();
  EXPECT_THAT(steps, ElementsAre("FirstTitle", "SkipButton"));
}

TEST_F(EventsTest, BeforeThePlayerAgreesToTheTermsNothingIsKept) {
  StartGame();
  TermAndConditionManager::instance->alwaysShowTerm = true;
  world.Play("until TermAndConditionView\nwait 3");
  // Shows that the game has got far enough to load the player, so the empty outbox isn't just a
  // matter of looking too early.
  EXPECT_TRUE(PlayerModelManager::AreModelsLoaded());
  EXPECT_THAT(Waiting(), IsEmpty());
  world.Play("tap toggleTerm\ntap togglePersonalInfo\ntap btnStartGame\nwait 3");
  EXPECT_THAT(Told(News(), "funnel", {"funnel_step"}), ElementsAre("FirstTitle"));
}

TEST_F(EventsTest, WhereTheLawWantsItAdvertsAreToldOfWithConsentOnly) {
  const Variable here("LANG", "de_DE.UTF-8");
  const auto toldOfAdverts = [this] {
    // Drops older events, then shows an advert, reports advert revenue and logs a gain with advert
    // id 7. The gain is kept with or without consent, so it is the last event, and the others
    // number the size minus one.
    News();
    AdManager::ShowRewarded(WatchAdsLocation::ShopAd, {}, {});
    AttributionController::instance->LogAdRevenue("net", 0.1, "rewarded");
    CloudServicesController::LogEventMoneyItem({.item = "item_resource_gem", .reason = "Shop", .u_ad_id = "7"});
    const std::vector<Json> news = News();
    const std::string views = news.back().at("properties").at("total_ad_view_count");
    const Json& gain = news.back().at("parameters");
    // Without consent this gives 0 events, an empty view count, the plain reason and no id, hence
    // the two spaces before Shop. With consent it gives 2, 1, SkipAdsReward and 7.
    return fmt::format("{} {} {}{}", news.size() - 1, views, gain.at("reason").get<std::string>(),
                       gain.at("u_ad_id").get<std::string>());
  };
  StartGame();
  ASSERT_TRUE(world.Play("until PopupAdConsent\nwait 0.5\nkey back\nuntil btnStoryMode\nwait 0.5"));
  EXPECT_EQ(toldOfAdverts(), "0  Shop") << "he hasn't said yes";
  player.KnowsTheNews();
  ASSERT_TRUE(
      world.Play("tap btnSetting\nuntil PopupSettingMenu\nwait 0.5\ntap btnGDPR\nuntil PopupAdConsent\nwait 0.5\n"
                 "tap toggleYes\ntap PopupAdConsent/lCloseBtn\nwait 0.5"));
  EXPECT_EQ(toldOfAdverts(), "2 1 SkipAdsReward7");
  EndEverything();
  Start();
  EXPECT_EQ(toldOfAdverts(), "2 1 SkipAdsReward7") << "he isn't asked again";
}

TEST_F(EventsTest, WithoutABackendNothingIsKept) {
  std::filesystem::remove(Files::Data() / "services.json");
  StartGame();
  world.RunUntil([] { return CurrentScene() == "4-menu"; }, 10);
  // Reports go into the outbox like other events, so this one would create the file if anything
  // were kept.
  UserReportManager::instance->SendReport({.summary = "Nobody hears it"});
  world.RunFrames(2);
  EXPECT_FALSE(std::filesystem::exists(Files::Data() / EventOutbox::fileName));
}

TEST_F(EventsTest, ReportsAndPurchasesNameWhatHappened) {
  StartGame();
  for (const char* summary : {"one", "two"}) {
    UserReportManager::instance->SendReport(UserReportManager::About(std::runtime_error("no row"), summary, ""));
    world.ExpectError(fmt::format("sending report {} with result=true", summary));
  }
  // The same failure happens twice under the same name: Watch passes the exception on both times
  // but reports it once, as the three reports below show.
  for (int i = 0; i < 2; ++i) EXPECT_ANY_THROW(UserReportManager::Watch("chapter_0", [] { throw Error("no row"); }));
  world.ExpectError("Item Collection Chapter Issue Set Localize");
  world.RunUntil([] { return CurrentScene() == "4-menu"; }, 10);
  const std::vector<Json> events = News();
  EXPECT_THAT(Told(events, "report", {"description"}), ElementsAre("", "", "The config are null chapter_0"));
  EXPECT_THAT(Told(events, "report", {"summary", "dimensions", "attachment"}),
              ElementsAre(R"(one {"version":"1.0.0"} [{"title":"exception.txt","content":"no row"}])",
                          R"(two {"version":"1.0.0"} [{"title":"exception.txt","content":"no row"}])",
                          testing::StartsWith("Item Collection Chapter")));

  // Only the 1200 counts as revenue, in KRW, while 33000.5 goes along as pur. The stage number
  // 201005 is spelled out as Part 2 Chapter 1 Stage 5.
  AttributionController::instance->LogIAP("gem_package_1", 33000.5, 1200, 201005, 90, 12);
  EXPECT_THAT(Told(News(), "attribution_purchase", {"productId", "revenue", "currency", "callbackParameters"}),
              ElementsAre(R"(gem_package_1 1200.0 KRW {"pur":"33000.5","stage":"Part 2 Chapter 1 Stage 5","gem":"12",)"
                          R"("playtime_stack":"90","iap_prod":"gem_package_1"})"));

  CloudServicesController::AdvertisementLog advert;
  // The amount is in millionths: 1250 becomes 0.00125, and adRevenue hands the same value on to
  // the attribution event.
  advert.AdPaid("Reward", "net", "unit", 1250);
  CloudServicesController::LogEventAdvertisement(WatchAdsLocation::Summon, advert, "id");
  AttributionController::instance->LogAdRevenue("net", advert.adRevenue, "rewarded");
  // With three arguments the last one is the placement, and network and unit stay empty. With
  // five, the third is the network and the placement comes last.
  AttributionController::instance->LogAdRevenue("net", 1, "other", "unit", "banner");
  const std::vector<Json> paid = News();
  EXPECT_THAT(Told(paid, "advertisement", {"tag", "ad_revenue"}), ElementsAre("Impression 0.00125"));
  EXPECT_THAT(Told(paid, "attribution_ad_revenue", {"source", "revenue", "currency", "network", "unit", "placement"}),
              ElementsAre("net 0.00125 USD   rewarded", "net 1.0 USD other unit banner"));
}
