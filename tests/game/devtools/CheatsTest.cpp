/*
 * Works the cheat tool the way a developer does, by tapping tabs and typing into rows, and then
 * asks the player's models whether the change arrived. A table of cheats is run in one game and
 * checked again after a reload, which shows that the changes were saved and that none undid
 * another. Further tests cover odd numbers, rows that follow a mass edit, ranks, the infinite
 * mode's run and the gameplay log. At the end each entry of the developers' list is opened and
 * looked over in three window shapes. Flags and server settings are static, so the tests that
 * change them set them back themselves.
 */
#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/draw/Stage.h"
#include "game/app/GameReloader.h"
#include "game/app/PopupManager.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/result/PopupCardSelection.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"
#include "game/devtools/cheats/CheatToolTabInfiniteModePresenter.h"
#include "game/devtools/cheats/CheatToolTabSetupPresenter.h"
#include "game/devtools/cheats/PopupCheatTool.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/devtools/list/PopupDeveloperTools.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/MissionController.h"
#include "game/meta/StageController.h"
#include "game/meta/TimeController.h"
#include "game/services/ServerAPIConfig.h"
#include "game/state/AttendanceModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/MissionModel.h"
#include "game/state/SettingModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/SummonModel.h"
#include "game/state/TimeModel.h"
#include "game/state/TowerModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/TutorialModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/PostedScores.h"
#include "tests/game/battle/TestBattle.h"
#include "tests/game/ui/MenuTest.h"
#include "tools/looks/Looks.h"
#include "tools/sim/Simulation.h"

namespace {

constexpr PartType story = PartType::mode_story;

// Reads the saved model and not the label, so a check can't be satisfied by a row that merely
// shows the typed number.
int64_t Amount(CurrencyType type) { return GetPlayerModel<CurrencyModel>().Get(type); }

/// What is pressed on a tab, and what is true from then on.
struct Cheat {
  // Names the row in a failure, since one test runs the whole table.
  const char* name;
  // Position in the popup's btnSelect.
  int tab;
  std::string commands;
  // Has to be false before the commands run, and must stay true after all later rows and a reload.
  std::function<bool()> isDone;
};

/// Types into a field of the row.
std::string Type(const std::string& row, int field, const std::string& text) {
  // Backspace is pressed once, which empties a field of one character. A longer text has to be
  // removed beforehand, or the new one is added to it.
  return fmt::format("tap {}/listInputModify[{}]\nkey Backspace\ntype {}\n", row, field, text);
}

// Names by which the scripts find the rows. The first two still need an index for the row on the
// open tab; unit has its index already.
const std::string value = "CheatToolSetValuePresenter", currency = "CheatToolSetValueCurrencyPresenter";
const std::string unit = "CheatToolUnitSetValuePresenter[0]";

// The rows run from top to bottom in the same game, so a new one must not spoil what an earlier
// one checks. Conditions count from the fresh player's state: 7 gems are added and 57 expected,
// since 50 were there. Two days on the clock are 2 * 1440 = 2880 minutes.
const Cheat everyCheat[] = {
    {"amounts are set", 0, Type(currency + "[0]", 0, "1234567") + "tap " + currency + "[0]/btnSet",
     [] { return Amount(CurrencyType::gold) == 1'234'567; }},
    {"and added", 0, Type(currency + "[1]", 0, "7") + "tap " + currency + "[1]/btnAdd",
     [] { return Amount(CurrencyType::gem) == 57; }},
    {"the clock goes ahead", 1,
     Type(value + "[0]", 0, "2") + "tap " + value + "[0]/btnSet\nwait 0.1\nexpect txtTotalMinute Cheated 2880 minute",
     [] { return TimeController::UtcNow() - TimeController::UtcNowNoCheat() == 2 * DateTime::secondsToday; }},
    {"a stage is next", 2, Type(value + "[0]", 1, "2") + Type(value + "[0]", 2, "5") + "tap " + value + "[0]/btnSet",
     [] {
       // The typed 2 and 5 make chapter 2, stage 5, which is 102005. Stages before it count as won
       // with three stars, while it has none itself, and a tutorial the player would have passed
       // on the way is complete too.
       return StageController::GetLocationValue(story) == 102005 &&
              StageController::GetTotalStarCollectedInStage(story, 102004) == 3 &&
              StageController::GetTotalStarCollectedInStage(story, 102005) == 0 &&
              GetPlayerModel<TutorialModel>().IsTutorialCompleted("hired_hero");
     }},
    {"waves count", 3, Type(value + "[0]", 0, "12") + "tap " + value + "[0]/btnSet",
     [] { return GetPlayerModel<GameModeInfinityModel>().infiniteModeWaveClearRx.Get() == 12; }},
    {"missions go on", 4, Type(value + "[3]", 0, "5") + "tap " + value + "[3]/btnSet",
     [] { return GetPlayerModel<MissionModel>().GetItem("daily_kill_monster").GetProgress() == 5; }},
    {"an endless run has ended", 5,
     Type(value + "[1]", 0, "0") + Type(value + "[1]", 1, "5000") + "tap " + value + "[1]/btnSet",
     [] {
       // The typed wave 0 is stored as 1, the least there is. The points count twice, as the
       // record of the run and as currency to spend.
       const auto& fire = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(ElementalType::fire);
       return fire.pointRx.Get() == 5000 && fire.highestWaveRx.Get() == 1 &&
              Amount(CurrencyType::endless_wave_point) == 5000;
     }},
    {"summons were many", 6, Type(value + "[0]", 0, "3") + "tap " + value + "[0]/btnSet",
     [] {
       // The model stores how many summons were made, not a level. So the typed level 3 has to
       // become a count that the config translates back into 3.
       const auto& levels = *GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon);
       return levels.GetAttributeLevelByCount(GetPlayerModel<SummonModel>().countRx.Get()).level == 3;
     }},
    {"the castle is at its best", 7, "tap massActionTowerLevel",
     [] {
       // Each stat is compared with the highest level of its own row. all_of is true for an empty
       // map as well, but the check before the commands would then fail.
       return std::ranges::all_of(GetPlayerModel<TowerModel>().stat, [](const auto& stat) {
         return stat.second.levelRx.Get() == GetRow<TowerBaseLevelConfig>(stat.first).MAX_LEVEL();
       });
     }},
    {"and has all its pieces", 7, "tap massActionTowerPieces",
     [] {
       // Pieces are stored under the number of the item, so the name is translated first.
       const int brick = GetRow<ItemConfig>("item_towerpiece_brick_01").index_num;
       return GetPlayerModel<TowerModel>().GetAmountTowerPieceValue(brick) == 99999;
     }},
    {"treasures are found", 8, "tap CheatToolTreasureGroupPresenter[1]/btnGetAll",
     [] { return GetPlayerModel<TreasureModel>().listItemTreasure.size() == 3; }},
    {"a unit has pieces", 9,
     "tap _dropdown\nwait 0.1\ntap DropOption[2]\nwait 0.1\n" + Type(unit, 0, "9") + "tap " + unit + "/btnSet",
     [] {
       // A unit's piece and its card are different items with different numbers; this asks for the
       // piece.
       const int piece = GetRow<ItemConfig>("item_unit_unitpiece_human_sword_01").index_num;
       return GetPlayerModel<UnitModel>().GetUnitPieceValue(piece) == 9;
     }},
    {"a unit rises with its breaks", 9,
     "tap _dropdown\nwait 0.1\ntap DropOption[1]\nwait 0.1\n" + Type(unit, 0, "2") + Type(unit, 1, "30") + "tap " +
         unit + "/btnSet",
     [] {
       // The first field is the amount, the second the level. On the way to 30 the unit has to
       // break through 10 and 20, and a level without these breaks and the promotion would be a
       // state that play can't reach.
       auto& units = GetPlayerModel<UnitModel>();
       const int squire = GetRow<ItemConfig>("item_unit_unitcard_human_sword_01").index_num;
       const auto& growth = units.GetUnitGrowth(squire);
       return growth.Level() == 30 && growth.amountRx.Get() == 2 && growth.levelBroke.Get() == std::vector{10, 20} &&
              units.GetUnitPromotion(squire).promoLevelRx.Get() == 1;
     }},
};

/// The host takes a while to tell when a season began.
struct SlowSeasons : PostedScores {
  // Answers after a second, so a test can close the popup while the question is still open. The
  // time is 2026-03-02 00:00:00 UTC in seconds since 1970.
  Task<std::optional<LeaderboardInfo>> GetLeaderboardInfo(LeaderboardType) override {
    co_await Seconds(1);
    co_return LeaderboardInfo{.start_time = 1'772'409'600};
  }
};
COMPONENT(SlowSeasons);

class CheatsTest : public MenuTest {
 protected:
  // Opens the popup only if it isn't there, so later calls merely change the tab. The opening runs
  // on by itself after Detach, which is why the script waits for the popup before it taps.
  void Open(int tab) {
    if (!PopupManager::instance->GetPopup<PopupCheatTool>())
      PopupManager::instance->OpenPopup<PopupCheatTool>().Detach();
    ASSERT_TRUE(
        world.Play(fmt::format("until PopupCheatTool\nwait 0.1\ntap PopupCheatTool/btnSelect[{}]\nwait 0.3", tab)));
  }
};

}  // namespace

TEST_F(CheatsTest, EveryTabChangesTheSavesAndTheGamePlaysOn) {
  for (const Cheat& cheat : everyCheat) {
    SCOPED_TRACE(cheat.name);
    // A condition that holds already would prove nothing about the cheat.
    ASSERT_FALSE(cheat.isDone());
    Open(cheat.tab);
    ASSERT_TRUE(world.Play(cheat.commands + "\nwait 0.1"));
    EXPECT_TRUE(cheat.isDone());
  }
  // The second round of checks must see what was written to disk, not what is still in memory.
  GameReloader::instance->Reload();
  // Gives the reload time to begin. Asked at once, the condition below could be met by the menu
  // that is about to go.
  world.RunFrames(2);
  world.RunUntil([] { return MenuController::instance && CurrentScene() == "4-menu"; }, 10);
  for (const Cheat& cheat : everyCheat) EXPECT_TRUE(cheat.isDone()) << cheat.name << ", also on disk";
}

TEST_F(CheatsTest, WhatIsNoNumberCountsAsTheLeastAndWhatIsTooMuchIsHeldBack) {
  Open(0);
  const std::string row = currency + "[0]", set = "tap " + row + "/btnSet\nwait 0.1\n";
  // Separators are dropped and digits joined, so 12.5 counts as 125. With a letter in it the text
  // is no number and counts as 0: 1e3 is neither 1000 nor 13. The field goes on showing what was
  // typed.
  for (const auto& [text, gold] : {std::pair<std::string, int64_t>{"much", 0}, {"12.5", 125}, {"1e3", 0}}) {
    ASSERT_TRUE(world.Play(Type(row, 0, text) + set + "expect " + row + "/listInputModify " + text));
    EXPECT_EQ(Amount(CurrencyType::gold), gold);
    // Removes the text one character at a time, since Type itself presses Backspace only once.
    for (size_t i = 0; i < text.size(); ++i) world.Play("tap " + row + "/listInputModify\nkey Backspace");
  }
  const std::string most = "2,000,000,000";
  // 29 nines don't fit into 64 bits, so the limit has to hold while digits are still being read
  // and not only afterwards.
  ASSERT_TRUE(world.Play(Type(row, 0, std::string(29, '9')) + "expect " + row + "/listInputModify " + most));
  // A small negative number becomes 0 and a plus sign is dropped. The last one has 20 digits, more
  // than 64 bits can hold, and ends at the upper limit.
  for (const auto& [typed, held] :
       {std::pair<std::string, std::string>{"-7", "0"}, {"+7", "7"}, {"-99999999999999999999", most}})
    ASSERT_TRUE(world.Play(Type(currency + "[1]", 0, typed) + "expect " + currency + "[1]/listInputModify " + held));

  // Neither a stage nor a level that doesn't exist gets into the saves.
  Open(2);
  // The point is dropped as above, so this asks for chapter 99 and is held back at 701001.
  ASSERT_TRUE(world.Play(Type(value + "[0]", 0, "9.9") + "tap " + value + "[0]/btnSet\nwait 0.1"));
  EXPECT_EQ(StageController::GetLocationValue(story), 701001);
  Open(9);
  // Here 9.99 asks for level 999, and the unit stops at 100.
  ASSERT_TRUE(world.Play("tap _dropdown\nwait 0.1\ntap DropOption[1]\nwait 0.1\n" + Type(unit, 1, "9.99") + "tap " +
                         unit + "/btnSet\nwait 0.1"));
  const int squire = GetRow<ItemConfig>("item_unit_unitcard_human_sword_01").index_num;
  EXPECT_EQ(GetPlayerModel<UnitModel>().GetUnitGrowth(squire).Level(), 100);
}

TEST_F(CheatsTest, DigitsComeAndGoWhereOneWritesInALongNumber) {
  Open(0);
  const std::string row = currency + "[0]", is = "expect " + row + "/listInputModify ", left = "key Left\n";
  // The field shows 1,234,567 with the cursor at its end. Four steps left pass 7, 6, 5 and the
  // comma, so 9 and 8 go in behind the 4. The commas move with each digit, and the cursor has to
  // keep its place among the digits.
  ASSERT_TRUE(
      world.Play(Type(row, 0, "1234567") + left + left + left + left + "type 9\ntype 8\n" + is + "123,498,567"));
  // Right steps over the comma. The first Backspace only gets back across it, and the second takes
  // the 8 away, so two presses remove one digit.
  ASSERT_TRUE(world.Play("key Right\nkey Backspace\nkey Backspace\n" + is + "12,349,567")) << "past the comma";
}

TEST_F(CheatsTest, TheMapBehindShowsAtOnceWhichStagesCountAsWon) {
  Open(2);
  // Stage 8 is next, so seven are won with three stars each: 21 of the 30 that ten stages have.
  ASSERT_TRUE(
      world.Play(Type(value + "[0]", 2, "8") + "tap " + value + "[0]/btnSet\nwait 0.1\nexpect txtCollected 21 / 30"));
  const auto image = [](const char* path) { return FindShown(path).at(0)->Get<Image>(); };
  // Index 6 is the seventh stage, the last one that counts as won. Its third star and its reward
  // must be drawn so without leaving the map.
  EXPECT_EQ(image("ItemStageStory[6]/starObjects[2]")->picture.Address(), "ui/star");
  EXPECT_EQ(image("ItemStageStory[6]/imgIconReward")->grey, 0);
}

TEST_F(CheatsTest, WhatIsSetForAllRowsReachesEachAndClosesItMeanwhile) {
  const std::string widgets =
      R"(<use template="devtools/cheats/number"/><use template="ui/toggle" name="listToggleModify"/>)";
  // The row and the mass action are built by hand from the same number field and toggle, because
  // the one follows the other field by field.
  auto& row = world.Make<CheatToolSetValuePresenter>(
      R"(<node><CheatToolSetValuePresenter/><use template="devtools/cheats/row">)" + widgets + "</use></node>");
  auto& all = world.Make<CheatToolMassActionPresenter>(
      R"(<node><CheatToolMassActionPresenter/><use template="ui/toggle" name="toggleMassEdit"/>)"
      R"(<use template="ui/button-price" name="btnSetAll" text=""/>)" +
      widgets + "</node>");
  std::vector<int64_t> applied;
  // The callback notes the row's value at the moment it is applied, so the list shows both what
  // was applied and in which order.
  row.Set("", {{100}}, [&] { applied.push_back(row.GetValue()); });
  row.FollowMassEdit(all);
  // Set is called twice to show that the second action replaces the first: -1 may appear in the
  // list, -2 may not.
  for (int old = -2; old < 0; ++old) all.Set([&applied, old] { applied.push_back(old); });
  // A closed toggle still shows its state but takes no touch.
  const auto isOpen = [](Ref<Toggle> toggle) { return toggle->object().Get<Tint>()->touchable; };

  // While the mass edit is on, its fields are open and the row's are closed; the row's toggle
  // follows all the same. Switching it off turns this round, so that one of the two can be edited
  // at a time.
  all.toggleMassEdit->Set(true);
  all.listInputModify[0]->SetText("250");
  all.listToggleModify[0]->Set(true);
  EXPECT_TRUE(row.listToggleModify[0]->isOn);
  EXPECT_TRUE(isOpen(all.listToggleModify[0]) && !isOpen(row.listToggleModify[0]));
  all.toggleMassEdit->Set(false);
  EXPECT_TRUE(!isOpen(all.listToggleModify[0]) && isOpen(row.listToggleModify[0]));

  row.OnCompletedSet = {&row, [&] { applied.push_back(0); }};
  row.btnSet->onClick.Raise();
  all.btnSetAll->onClick.Raise();
  // The row applies its own 100, not the 250 typed for all. Then comes its OnCompletedSet with 0,
  // and last the mass button with -1.
  EXPECT_EQ(applied, (std::vector<int64_t>{100, 0, -1}));
}

TEST_F(CheatsTest, RanksAreLeftAloneWhereRealPlayersAre) {
  const auto& server = Replace<PostedScores, ServerAPIController>();
  // With a live host and no isDev the reward is still paid to the player, but no score may be
  // sent.
  ServerAPIConfig::Use({.liveHost = "https://somewhere"});
  const CheatToolRankInput run{LeaderboardType::endless_mode_fire, 10, 5000};
  run.ClaimReward();
  EXPECT_TRUE(server.scores.empty());
  EXPECT_EQ(Amount(CurrencyType::endless_wave_point), 5000);
  // On a developers' host the same run is posted.
  ServerAPIConfig::Use({.devHost = "https://elsewhere", .isDev = true});
  run.ClaimReward();
  EXPECT_EQ(server.scores, std::vector<int64_t>{11'000'005'000});
  // Without a session and with a login needed, the rank is kept locally instead, and it must come
  // to the same number as the score posted last.
  ServerAPIController::instance->EndSession();
  GetPlayerModel<SettingModel>().needToLogin = true;
  CheatToolRankInput{run.type, 11}.ClaimReward();
  EXPECT_EQ(LeaderboardController::GetMyLeaderboardLocal(run.type).myPointRxV2.Get(), server.scores.back());
  // The settings are static and would otherwise reach the tests that follow.
  ServerAPIConfig::Use({});
}

TEST_F(CheatsTest, TellsWhenSeasonsBeginAsSoonAsTheHostDoes) {
  Replace<SlowSeasons, ServerAPIController>();
  constexpr int setup = 5;
  Open(setup);
  // The popup is closed before the host's answer, which takes a second. The wait runs past that
  // moment, when the answer must not touch a tab that is gone.
  ASSERT_TRUE(world.Play("key back\nwait 3"));  // the answer finds nobody
  Open(setup);
  // The newly opened tab asks again, and 2.2 seconds leave room for the answer and for the label.
  EXPECT_TRUE(
      world.Play("wait 2.2\nexpect txtStartTimeEndlessMode [SERVER TIME]Start Date Endless Mode: 2026-03-02 00:00:00"));
}

TEST_F(CheatsTest, PopupsShowTheirDevelopersButtonWhileItsFlagIsOn) {
  using Setup = CheatToolTabSetupPresenter;
  world.Make("<use template=\"devtools/cheats/services\"/>");
  // These flags are static and outlive the popups and the test, hence the loop at the end that
  // clears them.
  Rx<bool>* flags[] = {&Setup::attendanceNewPlayerRx, &Setup::passStageRx, &Setup::isEnableRandomBoosterRx};
  for (Rx<bool>* flag : flags) *flag = true;

  const auto& newcomer = GetPlayerModel<AttendanceModel>().GetAttendance(2);
  ASSERT_TRUE(
      world.Play("tap btnAttendance\nuntil PopupAttendance\nwait 0.5\ntap PopupAttendance/btnSelect[1]\n"
                 "wait 0.2\ntap btnCheat\nwait 0.1\nkey back\nwait 0.5"));
  EXPECT_EQ(newcomer.dayRx.Get(), 2);
  // The pass is moved on by one stage, so the stage before the tap is needed for comparison.
  const int before = StageController::GetLocationValue(story);
  ASSERT_TRUE(
      world.Play("tap btnPass\nuntil PopupBattlePass\nwait 0.5\ntap ItemTabPass[1]\nwait 0.2\ntap btnCheat\n"
                 "wait 0.1"));
  EXPECT_EQ(StageController::GetLocationValue(story), before + 1);
  // The popup is still open here: its button has to vanish with the flag, not only at the next
  // opening.
  Setup::passStageRx = false;
  EXPECT_TRUE(FindShown("btnCheat").empty());
  for (Rx<bool>* flag : flags) *flag = false;
}

TEST_F(CheatsTest, WhatIsForAllAtOnceReachesAll) {
  constexpr int lost = 8;
  // Read together with tabs below: the button at each position is tapped on the tab at the same
  // position, so both lists must keep the same order and length. The last two share tab 9.
  const std::string all[] = {"massAllValues/btnSetAll", "setMassActionValue",    "massAllMissions",
                             "massActionPresenter",     "massActionUnitLevel20", "massActionShareUnitPieces"};
  constexpr int tabs[] = {0, 2, 4, lost, 9, 9};
  for (size_t i = 0; i < std::size(tabs); ++i) {
    Open(tabs[i]);
    ASSERT_TRUE(world.Play("tap " + all[i] + "\nwait 0.1"));
  }
  EXPECT_EQ(Amount(CurrencyType::gem), 2'000'000'000);
  EXPECT_EQ(Amount(CurrencyType::summon_ticket), 0) << "tickets stay";
  EXPECT_EQ(StageController::GetLocationValue(story), 105010) << "the next part isn't open yet";
  // The event is checked against the last of its own stages, so it needs no fixed number here.
  const int summit = StageController::GetStages(PartType::event_frozen).back();
  EXPECT_EQ(StageController::GetLocationValue(PartType::event_frozen), summit);
  const auto& items = GetConfig<ItemConfig>();
  auto& units = GetPlayerModel<UnitModel>();
  EXPECT_EQ(units.TotalUnitOwned(), items.GetConfigs(ContentType::upgrade, ItemType::unitcard).size());
  EXPECT_EQ(units.shareUnitPieceRareRx.Get(), 99999);
  // Progress that comes after a mission was completed by the cheat must not take the reward away
  // again.
  MissionController::UpdateProgress(MissionType::kill_monster, 1, false);
  EXPECT_TRUE(MissionController::CanClaimReward("daily_kill_monster")) << "also when it goes on";

  Open(2);
  ASSERT_TRUE(world.Play(Type("setValueSpecialReward", 0, "40") + "tap setValueSpecialReward/btnSet\nwait 0.1"));
  // This cheat changes the loaded config and not the player's save.
  EXPECT_EQ(StageController::GetChapterAttribute(story, 101001)->rewards[0].reward_rate, 40);

  auto& stages = GetPlayerModel<GameModeStoryModel>();
  // Remembered before the reset, which must remove one entry here along with all treasures. If
  // only the treasures went, the stage would still count as having given its own.
  const size_t taken = stages.GetSpecialRewards(101003).size();
  EXPECT_EQ(GetPlayerModel<TreasureModel>().listItemTreasure.size(), items.GetConfigs(ItemType::treasure_item).size());
  Open(lost);
  ASSERT_TRUE(world.Play("tap massActionResetLevelPresenter\nwait 0.1"));
  EXPECT_TRUE(GetPlayerModel<TreasureModel>().listItemTreasure.empty());
  EXPECT_EQ(stages.GetSpecialRewards(101003).size(), taken - 1) << "the stage gives its treasure again";
}

TEST(InfiniteCheatsTest, TheRunGoesOnWithAnotherWaveAndChosenCards) {
  TestBattle battle;
  Simulation({.mode = PartType::mode_infinite});
  // The cheats below act on the running waves, so these have to exist first.
  battle.RunUntil([] { return WaveController::instance && !WaveController::instance->waves.empty(); }, 60);
  battle.world.Make("<use template=\"devtools/cheats/infinite-battle\"/>");
  battle.Melee(2);
  // A gatekeeper joins the melee units, so that the check for an empty field covers him too.
  AllyController::instance->SpawnAlly(
      {.item_index = GetConfig<GeneralConfig>().fix_install_archer_index(), .isGateKeeper = true});
  battle.picks.Clear();
  // Chooses the card at position 1 for wave 26. It is set ahead, while the run is only sent to
  // wave 25 by the next line, and shows when 26 is reached.
  CheatToolInfiniteCardInput{1, 26, "card_gem"}.ClaimReward();
  CheatToolInfiniteWaveInput{25}.ClaimReward();
  EXPECT_TRUE(AllyController::instance->GetAllies().empty());
  EXPECT_TRUE(MonsterController::instance->GetMonsters().empty());
  EXPECT_EQ(InfiniteModeGameController::GetWaveReached(), 25);

  // Called again and again by RunUntil, so enemies that appear later in the wave fall too. It ends
  // once the cards are offered.
  const auto clearWave = [] {
    for (Enemy* enemy : MonsterController::instance->GetMonsters()) enemy->stat.SetHP(0);
    return static_cast<bool>(PopupManager::instance->GetPopup<PopupCardSelection>());
  };
  ASSERT_TRUE(battle.RunUntil(clearWave, 120));
  EXPECT_EQ(InfiniteModeGameController::GetWaveReached(), 26);
  EXPECT_EQ(InfinityCardController::instance->cardsPageRx.Get().at(1)->index_name, "card_gem");
  // While cards wait to be chosen, the jump to wave 3 is ignored and the run stays at 26.
  CheatToolInfiniteWaveInput{3}.ClaimReward();
  EXPECT_EQ(InfiniteModeGameController::GetWaveReached(), 26) << "first the cards";
}

TEST_F(CheatsTest, TheGameplayLogHasARowForTenMinutes) {
  auto& minutes = GetPlayerModel<StatisticModel>().minutePlayedRx;
  // Brings in the services that write the log. They get two frames to start before the minutes
  // change, otherwise they could miss it.
  world.Make("<use template=\"devtools/cheats/services\"/>");
  world.RunFrames(2);
  minutes = 9;
  minutes = 10;
  const std::string text = Files::Read(Files::Data() / "LogDatas/STAGE_TIME.csv").value_or("");
  const auto lines = StaticUtils::Split(text, '\n');
  // The text ends with a line break, so splitting leaves an empty piece at the end: 1 + 2 + 1 = 4.
  // The test has to stop if the number differs, because lines are read by index below.
  ASSERT_EQ(lines.size(), 4u) << text;  // names, two rows, the end
  EXPECT_TRUE(lines[0].starts_with("MODE PLAY_TIME(MIN),ST_REACH_STAGE,")) << lines[0];
  // The second row belongs to minute 10 and starts with the mode, the minutes and the stage.
  EXPECT_TRUE(lines[2].starts_with("mode_story,10,101001,")) << lines[2];
  EXPECT_NE(lines[2].find(",3000,0,50,0,0,item_unit_unitcard_human_sword_01,1,"), std::string::npos) << lines[2];
}

TEST_F(MenuTest, WithoutTheSwitchNoKeyOpensTheDevelopersTools) {
  // The wait gives a popup time to open, so that its absence doesn't just mean it was asked for
  // too early.
  world.Play("key F1\nwait 0.5");
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupDeveloperTools>());
}

/// Each line of the developers' list.
class EveryDeveloperTool : public testing::TestWithParam<const DeveloperTool*> {};

TEST_P(EveryDeveloperTool, OpensAndFits) {
  TestBattle battle;
  // Some tools work on a running battle, which must be there before CanOpen is asked.
  if (GetParam()->place == DeveloperTool::battle) battle.Enter(101001);
  battle.world.Make("<use template=\"devtools/cheats/services\"/>");
  ASSERT_TRUE(GetParam()->CanOpen());
  GetParam()->open();
  // Opening takes a moment, and a popup still on its way in shouldn't be measured.
  battle.RunSeconds(1.5);
  // A very wide window, a 4:3 one and last 16:9, so the window is left at 1920x1080.
  for (Vec2 shape : {Vec2{2560, 1080}, Vec2{1024, 768}, Vec2{1920, 1080}}) {
    Stage::SetWindowSize(static_cast<int>(shape.x), static_cast<int>(shape.y));
    // The layout needs some frames to follow the new size. The faults are then reported without
    // stopping, so one run lists them for all three shapes.
    battle.world.RunFrames(3);
    for (const LookFault& fault : FindLookFaults())
      ADD_FAILURE() << fault.path << ": " << fault.what << ", at " << shape.x << "x" << shape.y;
  }
}

// GoogleTest allows only letters, digits and underscores in these names, so spaces and signs are
// taken out. Two tools whose names differ only in such characters would end up with the same name,
// which it refuses.
INSTANTIATE_TEST_SUITE_P(List, EveryDeveloperTool, testing::ValuesIn(DeveloperTool::All()), [](const auto& tool) {
  std::string name = tool.param->name;
  std::erase_if(name, [](char c) { return !std::isalnum(c); });
  return name;
});
