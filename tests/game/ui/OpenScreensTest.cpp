/*
 * Compares an open screen that lived through a change with the same screen visited afresh. For
 * each pair of a change and a screen, the test prepares the state, goes there by script, makes the
 * change, and records what is seen. It then goes there again and records once more. The two
 * records must agree in both directions. The rounds share one player, so what a change leaves
 * behind is still there in later rounds.
 */
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ShopConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/RewardController.h"
#include "game/meta/ShopController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/state/TimeModel.h"
#include "game/state/TreasureModel.h"
#include "tests/game/ui/MenuTest.h"
#include "tests/game/ui/SeenScreen.h"

namespace {

constexpr PartType story = PartType::mode_story;

// The name appears only in the trace of a failure. The way is the script that leads from the
// freshly loaded menu to the screen.
struct Screen {
  const char *name, *way;
};
// Each way starts at the menu's first page and can't rely on the entry before it. The map is that
// page itself, so its way only waits.
constexpr Screen screens[] = {
    {"map", "wait 0.1"},
    {"feats", "tap btnAchievement"},
    {"chests", "tap btnAchievement\nwait 0.2\ntap ContentAchievementAndTreasurePresenter/btnSelect[2]"},
    {"treasures", "tap btnTreasure\nuntil PopupTreasure"},
    {"tower", "tap btnInfiniteMode"},
    {"endless", "tap btnEndlessMode"},
    {"event", "tap btnEventNormal"},
    {"stage", "tap ItemStageStory[2]/btnStage"},
    {"sweep", "tap ItemStageStory[2]/btnStage\nwait 0.2\ntap btnSweep\nuntil PopupSweep"},
    {"boosters", "tap btnBooster\nuntil PopupBuffBooster"},
    {"deck", "tap tab_upgrade_and_deck"},
    {"heroes", "tap tab_upgrade_and_deck\nwait 0.2\ntap tabs/btnSelect[1]"},
    {"castle", "tap tab_upgrade_and_deck\nwait 0.2\ntap tabs/btnSelect[2]"},
    {"collection", "tap tab_collection"},
    {"found units", "tap tab_collection\nwait 0.2\ntap redDotTabs[1]"},
    {"calls", "tap tab_summon"},
    {"shop", "tap tab_shop"},
    {"heroes for gems", "tap tab_shop\nwait 0.2\ntap ContentShop/tabPresenter/btnSelect[2]"},
    {"missions", "tap tab_mission\nuntil PopupMission"},
    {"passes", "tap btnPass\nuntil PopupBattlePass"},
    {"calendar", "tap btnAttendance\nuntil PopupAttendance"},
    {"wave points", "tap tab_ranking\nuntil PopupRanking"},
    {"settings", "tap btnSetting\nuntil PopupSettingMenu"},
};

void Give(ItemType kind, int amount) {
  for (const auto* item : GetConfig<ItemConfig>().GetConfigs(kind)) RewardController::Reward(item->index_name, amount);
}

void Call() {
  Give(ItemType::resource, 50'000);
  for (const char* offer : {"summon_gem", "summon_gold"})
    SummonController::Summon(GetRow<SummonDetailConfig>(offer), 30, false);
}

// Offers for cash are left out, and the other rows are tried once each with the resources that
// were just added.
void BuyAll() {
  Give(ItemType::resource, 50'000);
  for (const auto& row : GetConfig<ShopConfig>())
    if (row.purchase_item != ShopPurchaseType::cash) ShopController::BuyShop(row.index_num, "");
}

// A plain function pointer is enough here, because the lambdas in the table below capture nothing.
struct Change {
  const char* name;
  void (*make)();
};
constexpr Change changes[] = {
    {"a week passes", [] { GetPlayerModel<TimeModel>().cheatMinuteRx += 7 * 24 * 60; }},
    {"he gets rich", [] { Give(ItemType::resource, 50'000); }},
    {"he finds treasures", [] { Give(ItemType::treasure_item, 1); }},
    {"he speaks another language", SpeakAnotherLanguage},
    {"he calls", Call},
    {"he buys", BuyAll},
};

class OpenScreens : public MenuTest {
 protected:
  // Popups are closed before the scene loads, so none of the last visit covers the new one. The
  // flag for the story map is static, so it is read only after two frames of the new scene. The
  // news are marked as known, or their popup could stand in the way of the script. A failed assert
  // leaves only this method, not the test that called it.
  void Visit(const Screen& screen) {
    PopupManager::instance->CloseAllPopup();
    LoadScene("4-menu");
    world.RunFrames(2);
    world.RunUntil([] { return UIMainGeneral::isStoryMapInitialized; }, 3);
    player.KnowsTheNews();
    world.RunSeconds(1);
    ASSERT_TRUE(world.Play(screen.way));
    world.RunSeconds(1);
  }
};

}  // namespace

// Whatever happens while a screen is open: it says and shows what a new visit would.
TEST_F(OpenScreens, FollowWhatChanges) {
  StageController::SetLocation(story, 202005);
  // Stages before 202005 get their stars 0, 1 and 2. The location is tested in the inner loop, so
  // later stages are passed over without ending the outer one.
  for (int location : StageController::GetStages(story))
    for (int star = 0; star < 3 && location < 202005; ++star)
      AddOnce(*StageController::GetStageAchievementObject(story, location), star);
  for (const Change& change : changes)
    for (const Screen& screen : screens) {
      SCOPED_TRACE(fmt::format("{} while he sees: {}", change.name, screen.name));
      // These are renewed in every round, since an earlier change may have used them up. Six
      // changes on 23 screens make 138 rounds.
      Give(ItemType::resource, 100);
      for (PartType mode : {PartType::mode_infinite, PartType::mode_endless}) StageController::SetEntryValue(mode, 0);
      BuffController::BuyBooster(103, 0);
      GetPlayerModel<TreasureModel>().listItemTreasure.Clear();  // there are some to find
      Visit(screen);
      change.make();
      world.RunSeconds(2);
      // The record is taken before the second visit, which closes the popups and replaces the
      // scene.
      const auto stayed = Seen();
      Visit(screen);
      world.RunSeconds(2);
      const auto anew = Seen();
      // One direction finds what is outdated and stayed, the other what is new and never appeared.
      // Either alone would miss half of the mistakes.
      EXPECT_EQ(Difference(stayed, anew), "") << "is still there";
      EXPECT_EQ(Difference(anew, stayed), "") << "is missing";
    }
}
