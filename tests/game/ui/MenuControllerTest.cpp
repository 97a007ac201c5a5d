/*
 * Checks how the menu finds its way: which tab, map and panel are open after a press, a shortcut,
 * the back key or the return from a battle. Most tests move the story to a location that opens
 * what they need, then act through MenuController or a script and compare its reactive values with
 * the panels on show. Locations are written as part, chapter and stage, so 103001 is stage 1 of
 * chapter 1-3. The MenuController values that tell where to return are static and outlive the
 * scene, which is how they reach the next menu.
 */
#include "engine/app/Script.h"
#include "game/data/ItemConfig.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/ui/menu/ContentUpgradeandDeckPresenter.h"
#include "game/ui/shell/MenuController.h"
#include "tests/game/ui/MenuTest.h"
#include "tools/looks/Looks.h"

namespace {

std::string Text(const MapChapter& map) { return fmt::format("{} {}-{}", EnumName(map.mode), map.part, map.chapter); }

/// As after a battle that left the player there.
void VisitAgain(TestWorld& world) {
  // Loads the scene anew, so the menu chooses its map from the start; the frames let it settle
  // before it is asked.
  LoadScene("4-menu");
  world.RunFrames(3);
}

}  // namespace

TEST_F(MenuTest, ALockedTabStaysClosedAndSaysWhy) {
  world.Play("tap tab_summon\nwait 0.4\nexpect ItemBanner Opens after stage 1-1-4.");
  EXPECT_EQ(Menu().selectedContentType(), MenuContentType::battle);
}

TEST_F(MenuTest, WhoFollowsTheMapNeverSeesHalfAMove) {
  std::vector<std::string> seen;
  Menu().selectedMapRx().OnChange(subs, [&](const MapChapter& map) { seen.push_back(Text(map)); });
  Menu().SelectMap(PartType::event_frozen, 1, 2);
  Menu().selectedChapterIndexRx = 1;
  // SelectMap changes mode, part and chapter but may report only once, with all three in place. A
  // second entry comes from the single index set afterwards; reports in between would make the
  // list longer.
  EXPECT_EQ(seen, (std::vector<std::string>{"event_frozen 1-2", "event_frozen 1-1"}));
}

TEST_F(MenuTest, TheMapOpensWhereTheBattleSaid) {
  // The next stage lies in chapter 1-3 while the battle names 1-2, so the two sources can be told
  // apart.
  StageController::SetLocation(PartType::mode_story, 103001);
  MenuController::returnPartType = PartType::mode_story;
  MenuController::returnPartIndex = 1;
  MenuController::returnChapterIndex = 2;
  VisitAgain(world);
  EXPECT_EQ(Text(Menu().selectedMapRx().Get()), "mode_story 1-2");

  MenuController::returnPartIndex = 3;  // still locked
  VisitAgain(world);
  EXPECT_EQ(Text(Menu().selectedMapRx().Get()), "mode_story 1-3") << "where the next stage is";

  StageController::SetLocation(PartType::mode_story, 201001);
  // Without a mode to return to, the part and chapter still set above must not count, and the
  // story's location decides.
  MenuController::returnPartType = PartType::undefined;
  VisitAgain(world);
  EXPECT_EQ(Text(Menu().selectedMapRx().Get()), "mode_story 2-1");
}

TEST_F(MenuTest, OpensWhenTheSavedStageIsGone) {
  // Chapter 10 of the first part isn't on the map, and the menu must fall back to the first
  // chapter instead of waiting forever.
  StageController::SetLocation(PartType::mode_story, 110001);
  MenuController::returnPartType = PartType::undefined;
  VisitAgain(world);
  world.RunUntil([] { return UIMainGeneral::isStoryMapInitialized; }, 2);
  EXPECT_EQ(Text(Menu().selectedMapRx().Get()), "mode_story 1-1");
}

TEST_F(MenuTest, ShortcutsLeadOnlyWhereItIsOpen) {
  std::vector<TooltipShortcutType> inBattleTab;
  MenuController::OnEventNavigate.Subscribe(subs, [&](TooltipShortcutType type) { inBattleTab.push_back(type); });
  // A refused shortcut returns false and must not send the event either, or the battle tab would
  // open what is still locked.
  EXPECT_FALSE(Menu().OnNavigate(TooltipShortcutType::mode_infinity));
  EXPECT_TRUE(inBattleTab.empty());
  StageController::SetLocation(PartType::mode_story, 205001);
  EXPECT_TRUE(Menu().OnNavigate(TooltipShortcutType::mode_infinity));
  EXPECT_EQ(inBattleTab, std::vector{TooltipShortcutType::mode_infinity});
  EXPECT_TRUE(Menu().OnNavigate(TooltipShortcutType::upgrade_tower));
  // This one leads to an inner tab of the upgrade screen, so its effect is read from the menu's
  // index.
  EXPECT_EQ(Menu().selectedSubTabIndexRx[MenuContentType::upgrade_and_deck].Get(), 2);
}

TEST_F(MenuTest, AShortcutIntoTheBattleTabWorksFromEveryOther) {
  StageController::SetLocation(PartType::mode_story, 205001);
  EXPECT_TRUE(world.Play("tap tab_shop\nwait 0.1\ntap CurrencyItemPresenter[0]\nuntil PopupTooltip"));
  EXPECT_TRUE(Menu().OnNavigate(TooltipShortcutType::achievement));
  // The battle tab was closed when the shortcut came, and it gets one frame to show the panel.
  world.RunFrames(1);
  EXPECT_EQ(Menu().selectedContentType(), MenuContentType::battle);
  EXPECT_FALSE(FindShown("ContentAchievementPresenter").empty());
  EXPECT_TRUE(FindShown("PopupTooltip").empty());
  EXPECT_TRUE(Menu().OnNavigate(TooltipShortcutType::treasure_buff));
  world.RunFrames(1);
  EXPECT_FALSE(FindShown("ContentTreasurePresenter").empty());
}

TEST_F(MenuTest, AShortcutToAPopupOpensItAboveTheOthersAndNeverTwice) {
  // Used twice, and the second time works only if the calendar is still open and lies on top.
  const std::string toGems = "tap PopupAttendance/CurrencyItemPresenter[0]\nuntil PopupTooltip\nwait 0.5\n";
  EXPECT_TRUE(world.Play("tap btnAttendance\nuntil PopupAttendance\nwait 0.5\n" + toGems +
                         "tap TooltipNavigateItemPresenter[1]/btnGo\nwait 0.6"));
  EXPECT_EQ(FindShown("PopupAttendance").size(), 1u) << "the calendar leads to itself";
  EXPECT_TRUE(world.Play(toGems + "tap TooltipNavigateItemPresenter[0]/btnGo\nuntil PopupMission\nwait 0.6"));
  EXPECT_TRUE(FindShown("PopupTooltip").empty());
  // The back key closes the uppermost popup only, so the calendar below the missions stays.
  EXPECT_TRUE(world.Play("key back\nwait 0.6"));
  EXPECT_TRUE(FindShown("PopupMission").empty());
  EXPECT_FALSE(FindShown("PopupAttendance").empty());
}

TEST_F(MenuTest, TheBackKeyClosesAllPanelsBeforeItAsksToQuit) {
  StageController::SetLocation(PartType::mode_story, 205001);
  const std::string open = "tap btnEventNormal\nwait 0.5\ntap ItemStageEvent[0]/btnStage\nwait 0.3\n";
  // One press closes both the stage selection and the event panel below it. The next script needs
  // that, as it starts again from the button on the map.
  EXPECT_TRUE(world.Play(open + "key back\nwait 0.1"));
  EXPECT_TRUE(FindShown("ContentSelectStagePresenter").empty() && FindShown("ContentBattleEvent").empty());
  // Here the inner panel is closed by its own button first. The back key must still find the outer
  // one and close it before it offers to quit.
  EXPECT_TRUE(world.Play(open + "tap contentSelectStagePresenter/btnCloses\nwait 0.1\nkey back\nwait 0.1"));
  EXPECT_TRUE(FindShown("ContentBattleEvent").empty());
  EXPECT_TRUE(FindShown("PopupQuitGame").empty());
}

TEST_F(MenuTest, InnerTabsAndTheMenuAgreeWhicheverMovesFirst) {
  StageController::SetLocation(PartType::mode_story, 102001);
  Menu().SelectContent(MenuContentType::upgrade_and_deck);
  world.RunFrames(2);
  auto& tabs = *World::Root(Lifetime::scene).GetBelow<ContentUpgradeandDeckPresenter>().front()->tabPresenter;
  Rx<int>& chosen = Menu().selectedSubTabIndexRx[MenuContentType::upgrade_and_deck];
  EXPECT_EQ(chosen.Get(), tabs.indexRx.Get());
  ASSERT_TRUE(world.Play("tap tabs/btnSelect[2]\nwait 0.1"));
  EXPECT_EQ(chosen.Get(), 2);
  EXPECT_TRUE(tabs.objPanels[2]->IsShown());
  // No frame is run after this, so the tabs must follow the menu's value at once, just as the menu
  // followed the press.
  chosen = 1;
  EXPECT_EQ(tabs.indexRx.Get(), 1);
  EXPECT_TRUE(tabs.objPanels[1]->IsShown() && !tabs.objPanels[2]->IsShown());
}

TEST_F(MenuTest, APurseHasRoomForWhateverHeHolds) {
  // 9'999'999 and 10'000'000 lie on both sides of a new digit, and the last is far larger. The
  // list is one of plain ints; a number above 2'147'483'647 among them would no longer compile.
  for (int64_t gems : {9'999'999, 10'000'000, 2'000'000'000}) {
    GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, gems);
    world.RunFrames(2);
    // Only faults of the currency label count here; those of other parts of the menu are passed
    // over.
    for (const LookFault& fault : FindLookFaults())
      EXPECT_FALSE(fault.path.ends_with("txtCurrency")) << gems << ": " << fault.what;
  }
}
