/*
 * Plays battles to their end and checks the result popups: what they pay and show, where their
 * buttons lead, and what happens when they are pressed twice or left alone. The fixture enters a
 * stage and brings down a tower, then a script waits for the popup that follows. Many checks
 * compare the purse before and after, or look at a popup shortly after it was told to close. The
 * tests of ranks use a server that answers late, and some popups are built from their templates to
 * be looked at alone.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "engine/app/Script.h"
#include "engine/core/Loop.h"
#include "game/app/GameReloader.h"
#include "game/app/PopupManager.h"
#include "game/battle/result/PopupCompleteInfiniteMode.h"
#include "game/battle/result/PopupCompleteNormalMode.h"
#include "game/battle/result/PopupLoseStage.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "game/meta/RandomBoxController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/services/ServerAPIController.h"
#include "game/spare/PopupSettingBattle.h"
#include "game/state/CurrencyModel.h"
#include "game/state/LeaderboardModel.h"
#include "game/state/SettingModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/TutorialModel.h"
#include "game/ui/rewards/MyNewItemDisplay.h"
#include "game/ui/rewards/PopupBoxSelection.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "tests/game/battle/TestBattle.h"
#include "tools/sim/Simulation.h"

namespace {

constexpr PartType story = PartType::mode_story;
constexpr int firstStage = 101001;

// An empty Ref comes back when no such popup is open, so the result also serves as a yes or no.
template <class T>
Ref<T> Popup() {
  return PopupManager::instance->GetPopup<T>();
}

/// The player is seventh there, which takes a while to learn.
class SlowBoard : public ServerAPIController {
 public:
  SlowBoard() { userTokenRx = "token"; }
  Task<std::optional<LeaderboardInfo>> GetLeaderboardInfo(LeaderboardType) override { co_return LeaderboardInfo{}; }
  Task<std::optional<LeaderboardPlayerData>> GetMyRankLeaderboard(LeaderboardType, int) override {
    // One second is long enough for a test to close the result before the rank is known.
    co_await Seconds(1);
    co_return LeaderboardPlayerData{.rank = 7, .score = 30};
  }
};
COMPONENT(SlowBoard);

// The popup is made from its template and not opened through PopupManager, so whoever calls this
// has to close or destroy it.
PopupCompleteInfiniteMode& TowerResult() {
  auto& popup = Instantiate<PopupCompleteInfiniteMode>(LoadTemplate("popups/PopupCompleteInfiniteMode"),
                                                       World::Root(Lifetime::scene));
  popup.Setup(1, false);
  return popup;
}

/// As the result of a run in the tower shows it.
std::string LocalRank() {
  auto& popup = TowerResult();
  // The text is copied, because the label is gone once its popup is destroyed in the next line.
  const std::string text = popup.txtLocalRanking->Text();
  popup.object().Destroy();
  return text;
}

// Win and Lose return as soon as the tower is hit. The result popups come later, so each test
// waits for them in its script.
class Results : public testing::Test {
 protected:
  void Win(int stage) {
    battle.Enter(stage);
    battle.HitTower(TeamType::enemy);
  }
  void Lose(int stage) {
    battle.Enter(stage);
    battle.HitTower(TeamType::team);
  }
  /// All that can be counted, so that a second payment shows.
  static std::vector<int64_t> Purse() {
    std::vector<int64_t> held;
    for (CurrencyType type : {CurrencyType::gold, CurrencyType::gem, CurrencyType::star_piece_common})
      held.push_back(GetPlayerModel<CurrencyModel>().Get(type));
    return held;
  }

  TestBattle battle;
};

}  // namespace

TEST_F(Results, AWinIsPaidOnceAndLeadsOnOnce) {
  Win(firstStage);
  // The purse is read right after the tower falls. Neither the closing of the chests nor any
  // button of the result may change it afterwards.
  const auto paid = Purse();
  battle.world.Play(
      "until PopupBoxSelection 10\nwait 0.5\ntap PopupBoxSelection/lCloseBtn\nuntil btnNextStage\nwait 2");
  EXPECT_EQ(Purse(), paid);
  auto popup = Popup<PopupCompleteNormalMode>();
  int loads = 0;
  Subscriptions watch;
  GameController::OnEventLoadStage.Subscribe(watch, [&] { ++loads; });
  // The clicks come without a frame between them, so the popup is still there for all four. Only
  // the first may count: one load, and the next stage instead of a restart or the menu.
  popup->btnNextStage->Click();
  popup->btnNextStage->Click();
  popup->btnRestart->Click();
  popup->btnHome->Click();
  battle.RunSeconds(2);
  EXPECT_EQ(loads, 1);
  EXPECT_EQ(GameController::location(), 101002);
  EXPECT_EQ(CurrentScene(), "5-story-mode");
  EXPECT_EQ(Purse(), paid);
}

TEST_F(Results, EachRewardHasAPlaceAndASecondHelpingItsMark) {
  Win(firstStage);
  battle.world.Play("until PopupBoxSelection 10\nwait 0.5\ntap PopupBoxSelection/lCloseBtn\nuntil btnNextStage");
  EXPECT_EQ(FindShown("parentReward/ItemCompleteStageRewardPresenter").size(), 6u) << "two stars, gold, a piece, again";
  EXPECT_EQ(FindShown("parentReward/objWatchAds").size(), 2u);
}

TEST_F(Results, WhatAStarCountedHasRoom) {
  UseAccount("part_5");
  battle.Enter(501001);  // "Use at most 2,250 food"
  // The count is far above the limit of 2,250, which fails the condition and makes the text long
  // enough to test the room.
  battle.game().UpdateProgressAchievement(StageAchieveConditionType::stage_use_food_less, 12812);
  auto isWhole = [] {
    // A label may shrink to its smallest scale. The text fits if its preferred width at that scale
    // is no wider than the label's area.
    const Label& amount = *FindShown("ItemStarCondition[2]/txtAmount").at(0)->Get<Label>();
    return amount.PreferredSize().x * amount.smallest <= amount.object().Area().Size().x;
  };
  battle.world.Play("tap btnStar\nwait 0.5");
  EXPECT_TRUE(isWhole());
  std::vector<float> bars;  // full where a condition is met
  for (const Object* bar : FindShown("ItemStarCondition/sliderProgress")) bars.push_back(bar->Get<Slider>()->Share());
  // The last bar belongs to the food condition and is empty, since 12812 is over the limit.
  EXPECT_EQ(bars, (std::vector<float>{0, 1, 0}));
  battle.HitTower(TeamType::enemy);
  battle.world.Play("until btnNextStage\nwait 1");
  EXPECT_TRUE(isWhole());
}

TEST_F(Results, WhatTheStarsCountedStaysWhileTheResultCloses) {
  battle.Enter(101002);  // "Win within 75 seconds"
  // Three seconds have to pass, or the counted time could be zero and the check below for a value
  // other than 0 would mean nothing.
  battle.RunSeconds(3);
  battle.HitTower(TeamType::enemy);
  battle.world.Play("until btnNextStage 20\nwait 1");
  auto time = [] {
    return FindShown("PopupCompleteNormalMode/ItemStarCondition[1]/txtAmount").at(0)->Get<Label>()->Text();
  };
  const std::string counted = time();
  EXPECT_THAT(counted, testing::AllOf(testing::HasSubstr("/75"), testing::Not(testing::HasSubstr(">0<"))));
  Popup<PopupCompleteNormalMode>()->btnNextStage->Click();
  // After a tenth of a second the popup is still closing while the next stage is on its way. The
  // label must keep the old time and not follow the new battle.
  battle.RunSeconds(0.1);
  EXPECT_EQ(time(), counted);
}

TEST_F(Results, ALessonBeginsAtOnceWithAllStarsInPlace) {
  // The lesson is marked as not yet seen, so that winning 101008 starts it.
  GetPlayerModel<TutorialModel>().tutorialCompleted.Remove("booster");
  Win(101008);
  battle.world.Play(
      "until PopupBoxSelection 10\nwait 0.5\ntap PopupBoxSelection/lCloseBtn\nuntil btnNextStage\nwait 0.3");
  EXPECT_TRUE(TutorialController::InTutorial());
  // An earned star is recognised by its picture. All three must have it as soon as the lesson
  // begins, even if they would otherwise appear one by one.
  auto isEarned = [](Ref<Image> star) { return star->picture == Picture::Load("ui/star"); };
  EXPECT_EQ(std::ranges::count_if(Popup<PopupCompleteNormalMode>()->starObjects, isEarned), 3);
}

TEST_F(Results, ChestsOpenInTurnAndEachOnce) {
  Win(firstStage);
  battle.world.Play("until PopupBoxSelection 10\nwait 0.5");
  const RandomBoxController::Box box{RandomBoxLocationType::stage_bonus_reward, story, firstStage, "box_stage_part1"};
  int taken = 0;
  // The command is counted at its source, so a second click in the same frame would show even if
  // the popup looked right.
  Subscriptions watch;
  PopupBoxSelection::cmdReceiveBox.Subscribe(watch, [&](int, PartType) { ++taken; });
  Ref<Button> first = FindShown("btnOpen").at(0)->Get<Button>();
  first->Click();
  first->Click();
  EXPECT_EQ(taken, 1);
  // The other button takes the next chest. With two taken, both buttons disappear and a further
  // draw from the box yields nothing.
  battle.world.Play("wait 1\ntap btnOpenChest\nwait 1");
  EXPECT_EQ(taken, 2);
  EXPECT_EQ(RandomBoxController::GetBoxOpened(box), 2);
  EXPECT_TRUE(FindShown("btnOpen").empty() && FindShown("btnOpenChest").empty());
  EXPECT_FALSE(RandomBoxController::Draw(box));
}

TEST_F(Results, TheBattlesFollowOneAnotherByThemselves) {
  battle.Enter(firstStage);
  // With this flag set nobody taps anything: the chests and then the result must each close by
  // themselves within 5.5 seconds.
  battle.game().isBreakthroughRx = true;
  battle.HitTower(TeamType::enemy);
  battle.world.Play("until PopupBoxSelection 10");
  EXPECT_TRUE(battle.RunUntil([] { return !Popup<PopupBoxSelection>(); }, 5.5));
  battle.world.Play("until PopupCompleteNormalMode 1");
  EXPECT_TRUE(battle.RunUntil([] { return GameController::location() == 101002; }, 5.5));
  // Two more seconds show that the game stays in the second stage and doesn't skip ahead from it.
  battle.RunSeconds(2);
  EXPECT_EQ(GameController::location(), 101002);
  EXPECT_FALSE(battle.game().IsOver());
}

TEST_F(Results, WhoTouchesAChestTakesHisTime) {
  battle.Enter(firstStage);
  battle.game().isBreakthroughRx = true;
  battle.HitTower(TeamType::enemy);
  // Eight seconds are longer than the 5.5 within which untouched chests close, so the popup is
  // still open only because one of them was tapped.
  battle.world.Play("until PopupBoxSelection 10\nwait 0.5\ntap btnOpen\nwait 8");
  EXPECT_TRUE(Popup<PopupBoxSelection>());
}

TEST_F(Results, NewTreasuresComeBeforeTheStars) {
  // The cleared location and the current one are both set before the win, since the result decides
  // by them whether there is something new to show.
  GetPlayerModel<GameModeStoryModel>().storyModeClearedLocationRx = 101003;
  StageController::SetLocation(story, 101003);
  Win(101003);
  battle.world.Play("until PopupBoxSelection 10\nwait 0.5\ntap PopupBoxSelection/lCloseBtn\nuntil btnOpenUnitUnlocked");
  auto popup = Popup<PopupCompleteNormalMode>();
  // The main part with the stars stays hidden while new items are displayed. The back key
  // dismisses that display and not the popup itself.
  EXPECT_FALSE(popup->parentMain->IsShown());
  battle.world.Play("wait 1\nkey back\nwait 0.5");
  EXPECT_TRUE(popup->parentMain->IsShown());
  EXPECT_FALSE(popup->myNewItemDisplay->StillContainNewItem());
}

TEST_F(Results, TheEndOfAPartShowsItsPrize) {
  StageController::SetLocation(story, 105010);
  // The reference follows the live amount, so the earlier one has to be copied before the win.
  const auto& held = GetPlayerModel<CurrencyModel>().unitSelectTicketLegendRx;
  const auto before = held.Get();
  Win(105010);
  battle.world.Play("until btnNextStage 12");
  ASSERT_EQ(held.Get(), before + 1);
  // The prize is appended after the other special rewards, so it is looked for at the end.
  const Object& last = *Popup<PopupCompleteNormalMode>()->parentSpecialReward->Children().back();
  EXPECT_EQ(last.Get<RewardCell>()->imgIcon->picture, LoadItemIcon("item_resource_unitcard_select_ticket_legend"));
}

TEST_F(Results, ATreasureThatCompletesItsSetIsFollowedByTheSet) {
  const auto& set = GetConfig<TreasureBuffConfig>().begin()->buffAttributes.front();
  int last = 0;
  // The whole first set is handed out, leaving out parts that have no item. The last one given is
  // the treasure that completes the set.
  for (const auto& part : set.items) {
    const auto* item = GetConfig<ItemConfig>().GetConfig(part.item_ref);
    if (!item) continue;
    RewardController::Reward(item->index_name, 1);
    last = item->index_num;
  }
  const int unit = GetRow<ItemConfig>("item_unit_unitcard_elf_archer_01").index_num;
  auto& display = Instantiate<MyNewItemDisplay>(LoadTemplate("rewards/new-item"), battle.world.Root());
  // The display takes its items from the end. Given the unit and the treasure, it shows the
  // treasure, then the set it completes, then the unit.
  display.Setup({unit, last});
  using Type = MyNewItemDisplay::NotifyType;
  std::vector<Type> seen;
  for (; display.StillContainNewItem(); display.NextItem()) {
    // The entry at the back is the one on display. It is noted before NextItem moves on.
    seen.push_back(display.newItems[display.newItems.size() - 1].type);
    battle.RunSeconds(0.2);
  }
  EXPECT_EQ(seen, (std::vector{Type::normal_item, Type::treasure_buff, Type::normal_item}));
}

TEST_F(Results, ADefeatLeadsWhereThePlayerGrowsStronger) {
  const auto before = Purse();
  Lose(firstStage);
  // Treasures aren't open yet at this point of the story, so the button must neither close the
  // popup nor end the pause.
  battle.world.Play("until PopupLoseStage 10\nwait 1\ntap btnTreasureBuffGo\nwait 0.5");
  EXPECT_TRUE(Popup<PopupLoseStage>()) << "treasures are still locked";
  EXPECT_TRUE(battle.game().isGamePausedRx().Get());
  StageController::SetLocation(story, 103001);
  battle.world.Play("wait 2\ntap btnUnitUpgradeGo");
  // The target is set by the tap itself and is read here before the menu has loaded.
  EXPECT_EQ(MenuController::moveToContent, ContentIndex::upgrade_unit_open);
  EXPECT_TRUE(battle.RunUntil([] { return CurrentScene() == "4-menu"; }));
  EXPECT_FALSE(GameController::inBattle);
  EXPECT_EQ(Purse(), before);
}

TEST_F(Results, ADefeatLeadsNobodyToACastleAndTreasuresThatAreComplete) {
  UseAccount("raised");
  // Every treasure is collected and the account's castle has nothing left to raise, so of the
  // three suggestions only the one for units remains.
  for (const auto* treasure : GetConfig<ItemConfig>().GetConfigs(ItemType::treasure_item))
    GetPlayerModel<TreasureModel>().Collect(treasure->index_num);
  Lose(firstStage);
  battle.world.Play("until PopupLoseStage 10\nwait 1");
  EXPECT_FALSE(FindShown("btnUnitUpgradeGo").empty());
  EXPECT_TRUE(FindShown("btnTowerUpgradeGo").empty());
  EXPECT_TRUE(FindShown("btnTreasureBuffGo").empty());
}

TEST_F(Results, WhoStillTapsOnTheBattleDoesntLeaveItByTheDefeat) {
  Lose(firstStage);
  // The tap and the back key come 0.4 seconds after the button appears and must be ignored. The
  // same tap at the same place closes the popup 0.6 seconds later.
  battle.world.Play("until btnRestart 10\nwait 0.4\ntap -266 -412\nkey back\nwait 0.6");
  ASSERT_TRUE(Popup<PopupLoseStage>());
  battle.world.Play("tap -266 -412\nwait 0.5");
  EXPECT_FALSE(Popup<PopupLoseStage>()) << "there is the button home";
}

TEST_F(Results, WhoStillTapsOnTheBattlePassesNoLineAboutTheDefeat) {
  GetPlayerModel<TutorialModel>().tutorialCompleted.Remove("first_defeat");
  Lose(firstStage);
  battle.world.Play("until PopupDialogue 10");
  // Ten quick taps last about a second. If any of them counted, the lesson would have left the
  // line that points at the unit upgrade.
  for (int tap = 0; tap < 10; ++tap) battle.world.Play("tap 600 200\nwait 0.1");
  const auto* line = TutorialController::TryGetCurrentLine();
  EXPECT_TRUE(line && line->target_ui_name_type == TutorialTargetNameType::defeat_unit_upgrade);
}

TEST_F(Results, WhatWasTakenStaysTakenWhileADefeatCloses) {
  constexpr int revival = 301;
  battle.Enter(firstStage);
  // The buff is counted as taken before the defeat, so the first card already has its mark when
  // the popup opens.
  CombatBuffController::instance->GetCacheCombatBuff(revival).AddQuantity();
  battle.HitTower(TeamType::team);
  battle.world.Play("until PopupLoseStage 10\nwait 0.5");
  auto isTaken = [] { return !FindShown("ItemBuffRetry[0]/objClaimed").empty(); };
  ASSERT_TRUE(isTaken());
  // The restart makes the cards available again for the new try, but the closing popup must not
  // show that.
  Popup<PopupLoseStage>()->btnRestart->Click();
  battle.RunSeconds(0.1);
  EXPECT_TRUE(isTaken());
}

TEST_F(Results, AnEndlessDefeatLeadsToItsResult) {
  StageController::SetLocation(story, 301001);
  // The lesson is still open here, so only the endless mode can be the reason that it isn't told.
  GetPlayerModel<TutorialModel>().tutorialCompleted.Remove("first_defeat");
  battle.Enter(StageController::GetFirstLocation(PartType::mode_endless), PartType::mode_endless);
  battle.HitTower(TeamType::team);
  // The suggestion leads to the result of the run and not to the upgrades, which is why no target
  // for the menu is set below.
  battle.world.Play(
      "until PopupLoseStageEndlessMode 10\nwait 1\nexpect localizedStage Plain Dusk\n"
      "tap btnUnitUpgradeGo\nuntil PopupCompleteEndlessMode 2");
  EXPECT_FALSE(GetPlayerModel<TutorialModel>().IsTutorialCompleted("first_defeat")) << "nobody says it there";
  EXPECT_EQ(MenuController::moveToContent, ContentIndex::undefined);
}

TEST_F(Results, WhoLosesABoughtBuffGoesWhereOthersGo) {
  StageController::SetLocation(story, 301001);
  // An endless run ends with its own result, an event goes back to its map. The bought buff only
  // adds the warning before either.
  for (const auto& [mode, next] : {std::pair(PartType::mode_endless, "PopupCompleteEndlessMode 2"),
                                   {PartType::event_normal, "ContentBattleEvent 10"}}) {
    GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, 100);
    battle.Enter(StageController::GetFirstLocation(mode), mode);
    battle.world.Play("wait 3\ntap btnShop\nuntil PopupBuffCombat\nwait 0.5\ntap ItemBuffShop[0]/btnItem\nkey back");
    battle.HitTower(TeamType::team);
    battle.world.Play(
        "until btnHome 10\nwait 1\ntap btnHome\nuntil PopupWarningLeaveStage\nwait 0.5\ntap btnExit\nuntil " +
        std::string(next));
  }
}

TEST_F(Results, ABattleOfAnEventLeadsBackToItsMap) {
  for (PartType mode : {PartType::event_normal, PartType::event_frozen}) {
    const int stage = StageController::GetFirstLocation(mode);
    // The pass without stars has to come first, because saved stars stay with the player for the
    // next pass.
    for (bool hasAllStars : {false, true}) {
      for (int star : {0, 1, 2})
        if (hasAllStars) StageController::SaveStageAchievementReward(mode, stage, star);
      battle.Enter(stage, mode);
      battle.HitTower(TeamType::team);
      battle.world.Play("until PopupLoseStage 10\nwait 1\ntap btnHome\nuntil ContentBattleEvent 10\nwait 0.5");
      const Object& menu = World::Root(Lifetime::scene);
      // Only the page of the event that was played may be open. The choice of its stages opens as
      // well while there are stars left to win.
      EXPECT_EQ(menu.FindBelow("contentEventFrozen")->IsShown(), mode == PartType::event_frozen);
      EXPECT_EQ(menu.FindBelow("contentEventNormal")->IsShown(), mode == PartType::event_normal);
      EXPECT_EQ(menu.FindBelow("contentSelectStagePresenter")->IsShown(), !hasAllStars)
          << "nothing is left to win there";
    }
  }
}

TEST_F(Results, ClosingAnEventsResultLeadsToTheMenusFirstPage) {
  battle.Enter(StageController::GetFirstLocation(PartType::event_normal), PartType::event_normal);
  battle.HitTower(TeamType::enemy);
  // The back key is used instead of the home button, and it leads to the first page and not to the
  // event's map.
  ASSERT_TRUE(battle.world.Play("until PopupCompleteEventNormalMode 12\nwait 1\nkey back"));
  ASSERT_TRUE(battle.RunUntil([] { return CurrentScene() == "4-menu"; }));
  battle.RunSeconds(1);
  EXPECT_FALSE(World::Root(Lifetime::scene).FindBelow("contentEventNormal")->IsShown());
}

TEST_F(Results, OfTheRankInTheTowerThatIsKeptHereOnlyAFallIsTold) {
  battle.Enter(firstStage, PartType::mode_infinite);
  auto& record = GetPlayerModel<LeaderboardModel>().GetItem(LeaderboardType::infinite_mode);
  // Each row holds the last rank, the present one and the text. No rank gives "--", while a first,
  // better or equal rank is shown as a bare number.
  for (auto [before, now, told] : {std::tuple(0, 0, "--"), {0, 120, "120"}, {150, 120, "120"}, {120, 120, "120"}}) {
    record.lastRankRx = before;
    record.myRankRx = now;
    EXPECT_EQ(LocalRank(), told);
  }
  // A larger number is a worse rank. From 120 to 150 the player fell by 30, and that number ends
  // the text.
  record.lastRankRx = 120;
  record.myRankRx = 150;
  EXPECT_THAT(LocalRank(), testing::AllOf(testing::StartsWith("120 "), testing::EndsWith(" 30)")));
}

TEST_F(Results, WhatAnEarlierRunChangedIsNotToldAgain) {
  battle.Enter(firstStage, PartType::mode_infinite);
  Replace<SlowBoard, ServerAPIController>();
  auto& record = GetPlayerModel<LeaderboardModel>().GetItem(LeaderboardType::infinite_mode);
  // The points equal the score on the server, and the stored rank is already its 7. The step from
  // 9 to 7 belongs to an earlier run, so only the 7 is expected after the wait.
  record.myPointRxV2 = 30;
  record.lastRankRx = 9;
  record.myRankRx = 7;
  battle.HitTower(TeamType::team);
  battle.world.Play("until PopupCompleteInfiniteMode 10\nwait 1.5\nexpect txtWorldRanking 7");
}

TEST_F(Results, ARankIsKeptAlsoWhenNobodyWaitsForIt) {
  battle.Enter(firstStage, PartType::mode_infinite);
  Replace<SlowBoard, ServerAPIController>();
  // The popup closes before the server has answered. The rank must reach the model all the same,
  // within the two seconds that follow.
  TowerResult().ClosePopup();
  battle.RunSeconds(2);
  EXPECT_EQ(GetPlayerModel<LeaderboardModel>().GetItem(LeaderboardType::infinite_mode).myRankRx.Get(), 7);
}

TEST_F(Results, AnExitByThePausePopupPaysNothing) {
  const auto before = Purse();
  battle.Enter(firstStage);
  battle.world.Play("wait 3\ntap btnPause\nuntil PopupPause\nwait 0.5\ntap btnBackToHome");
  EXPECT_TRUE(battle.RunUntil([] { return CurrentScene() == "4-menu"; }));
  EXPECT_FALSE(GameController::inBattle);
  EXPECT_EQ(Purse(), before);
  // Leaving doesn't count as a win either, so the story stays at the stage that was entered.
  EXPECT_EQ(StageController::GetLocationValue(story), firstStage);
}

TEST_F(Results, WhatIsMutedInAPauseStaysSo) {
  battle.Enter(firstStage);
  battle.world.Play("wait 3\ntap btnPause\nuntil PopupPause\nwait 0.5\ntap btnMute\nkey back\nwait 1");
  // The reload shows that the muted music is a stored setting and not just the state of the battle
  // that was left.
  GameReloader::instance->Reload();
  battle.RunSeconds(1);
  EXPECT_EQ(GetPlayerModel<SettingModel>().musicVolume.Get(), 0);
}

TEST_F(Results, AStageBeginsAnewFromItsSettings) {
  battle.Enter(firstStage);
  battle.RunSeconds(5);
  PopupManager::instance->OpenPopup<PopupSettingBattle>().Detach();
  ASSERT_TRUE(battle.world.Play("until PopupSettingBattle\nwait 0.5\ntap PopupSettingBattle/btnRestart\nwait 0.5"));
  EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 1);
  EXPECT_TRUE(battle.RunUntil([&] { return !battle.game().isGamePausedRx().Get(); }));
  // The battle had run for five seconds, so a time below 1 can only come from a new beginning.
  EXPECT_LT(battle.game().timeStart, 1);
  EXPECT_EQ(battle.game().retryCount, 1);
}

TEST_F(Results, RewardsComeInTurnUntilThePopupCloses) {
  Ref<PopupReceiveReward> popup;
  Subscriptions watch;
  battle.GoToMenu();
  PopupManager::instance->OpenPopup<PopupReceiveReward>().Detach();
  // The predicate assigns the Ref while it waits, so the popup is at hand in the very frame it
  // opens.
  battle.RunUntil([&] { return static_cast<bool>(popup = Popup<PopupReceiveReward>()); });
  int closed = 0;
  popup->OnEventClosePopup.Subscribe(watch, [&] { ++closed; });
  Rewards many;
  for (const char* item : {"item_resource_gem", "item_resource_gold", "item_resource_summon_ticket"}) many[item] = 1000;
  popup->Setup(many);
  battle.RunSeconds(0.03);
  // The cells appear one after another: a single one after 0.03 seconds, all three half a second
  // later.
  EXPECT_EQ(popup->parentItem->Children().size(), 1u);
  battle.RunSeconds(0.5);
  EXPECT_EQ(popup->parentItem->Children().size(), 3u);
  popup->Setup("item_resource_gem", 2.5);
  // Fractions are cut off in the text, so 2.5 is shown as 2. The new cell is added at the end and
  // is there at once.
  EXPECT_EQ(popup->parentItem->Children().back()->Get<ItemReceiveReward>()->txtAmount->Text(), "2");
  // The popup is closed while cells are still due. None may appear afterwards, and closing it
  // twice must raise the event only once.
  popup->Setup(many);
  popup->ClosePopup();
  popup->ClosePopup();
  battle.RunSeconds(0.1);
  EXPECT_TRUE(popup->parentItem->Children().empty());
  EXPECT_EQ(closed, 1);
}
