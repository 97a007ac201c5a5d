/*
 * Plays the battle pass popup from the menu and checks what its rewards pay, which passes are open
 * and what the shop says about them. Steps are reached by changing the days logged in or the story
 * location, then tapped by script. Payments are read as differences in the held amounts, and the
 * popup's own labels show the progress. Purchases go through the editor's implementation, which
 * the fixture chooses before each test.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "game/app/LocalizationController.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ShopConfig.h"
#include "game/meta/GrowthPassController.h"
#include "game/meta/IAPImplementation_editor.h"
#include "game/meta/ItemController.h"
#include "game/meta/StageController.h"
#include "game/state/TimeModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/pass/PopupBattlePass.h"
#include "tests/game/ui/MenuTest.h"

namespace {

int64_t Held(const std::string& item) { return ItemController::GetAmount(item); }
const std::string sweepTicket = "item_resource_stage_story_sweep_ticket";

class PassTest : public MenuTest {
 protected:
  PassTest() { IAPController::instance->Use<IAPImplementation_editor>(); }
};

}  // namespace

TEST_F(PassTest, AReachedStepOfAPassPaysOnceAndALaterOneSaysWhyNot) {
  world.RunSeconds(0.5);
  const auto& badge = RedDotController::instance->growthPassState;
  EXPECT_TRUE(badge.Get()) << "the first day counts";
  const int64_t tickets = Held(sweepTicket), gold = Held("item_resource_gold");
  // Only the first step is reached. The second one answers with a banner, the paid reward of the
  // first gives nothing without the pass, and the double tap on the free one must pay 5 tickets
  // and not 10.
  ASSERT_TRUE(
      world.Play("tap btnPass\nuntil PopupBattlePass\nwait 0.5\n"
                 "tap ItemSlotPass[1]/freeReward\nwait 0.3\nexpect ItemBanner You haven’t come this far yet.\nwait 2\n"
                 "tap ItemSlotPass[0]/paidReward\nwait 0.3\n"
                 "tap ItemSlotPass[0]/freeReward x2\n"
                 "until PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(Held(sweepTicket), tickets + 5) << "once, and without the pass only the free one";
  EXPECT_EQ(Held("item_resource_gold"), gold);
  EXPECT_FALSE(badge.Get());

  // The label keeps showing 1 / 30 after the day has changed. Choosing another pass and coming
  // back brings it to 2 / 30, and only then is the second step claimed.
  GetPlayerModel<TimeModel>().dayLoggedInRx = 2;  // midnight, with the popup open
  ASSERT_TRUE(
      world.Play("wait 0.1\nexpect txtAmount 1 / 30\n"  // until the pass is chosen again
                 "tap ItemTabPass[1]\nwait 0.3\ntap ItemTabPass[0]\nwait 0.3\nexpect txtAmount 2 / 30\n"
                 "tap btnClaimAll\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(Held("item_resource_gold"), gold + 5000);
  // Both free rewards that were reached are taken, so there is nothing left for this button to do.
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupBattlePass>()->btnClaimAll->interactable);
}

TEST_F(PassTest, OnlyTheTicketOpensTheSecondRewardsOfAPass) {
  world.RunSeconds(0.5);
  const int64_t tickets = Held(sweepTicket);
  // The paid reward is tapped before and after the purchase. The ticket count may move only the
  // second time, by 20.
  ASSERT_TRUE(world.Play("tap btnPass\nuntil PopupBattlePass\nwait 0.5\ntap ItemSlotPass[0]/paidReward\nwait 0.3"));
  EXPECT_EQ(Held(sweepTicket), tickets);
  ASSERT_TRUE(world.Play("tap btnPurchasePass\nuntil PopupReceiveRewardBattlePass\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupBattlePass>()->btnPurchasePass->object().IsActive());
  ASSERT_TRUE(world.Play("tap ItemSlotPass[0]/paidReward\nuntil PopupReceiveReward"));
  EXPECT_EQ(Held(sweepTicket), tickets + 20);
}

TEST_F(PassTest, TheShopCountsOnlyThePresentsThatNeedThePass) {
  for (const auto& pass : GetConfig<GrowthPassConfig>()) {
    // Steps that can be had by watching an advert aren't counted, since they don't need the pass.
    const auto presents =
        std::ranges::count_if(pass.lAttributesOutput(), [](const auto* step) { return !step->IsWatchAd(); });
    const auto& key = GrowthPassController::GetOffer(pass.index_type)->tooltip_text;
    // The spaces around the number keep a 5 from being found inside a 25.
    EXPECT_THAT(LocalizationController::instance->GetLocalizationText(key),
                testing::HasSubstr(fmt::format(" {} ", presents)));
  }
}

TEST_F(PassTest, PassesStandInGroupsOfWhichCallsOpenLater) {
  world.RunSeconds(0.5);
  ASSERT_TRUE(
      world.Play("tap btnPass\nuntil PopupBattlePass\nwait 0.5\ntap ItemTabPass[2]\nwait 0.3\nexpect ItemBanner Opens "
                 "after stage 1-2-10.\n"
                 "tap ItemTabPass[1]\nwait 0.3\ntap ItemTabSubPass[6]\nwait 0.3"));
  // The reference stays good through the following taps, because they change tabs within the popup
  // and never close it.
  auto& popup = *PopupManager::instance->GetPopup<PopupBattlePass>();
  EXPECT_EQ(Menu().GetSelectedIndexPassRx(GroupGrowthPassType::stage_clear).Get(), "pass_stage_part7");
  EXPECT_EQ(popup.txtAmount->Text(), "0 / 25");
  // The pass has 25 steps: 24 in the list and one in itemLastSlot, which is checked on its own.
  EXPECT_EQ(popup.vListSlotPassPresenter->Items().size(), 24u) << "the last step stands below the list";
  EXPECT_EQ(popup.itemLastSlot->txtProgress->Text(), "5-10");
  // The story moves past the stage named in the banner. Returning to the group then selects its
  // first pass, where 10 of 25 steps are reached, instead of part 7 that was tapped before.
  StageController::SetLocation(PartType::mode_story, 102011);
  ASSERT_TRUE(world.Play("wait 0.1\ntap ItemTabPass[2]\nwait 0.3\ntap ItemTabPass[1]\nwait 0.3"));
  EXPECT_EQ(Menu().GetSelectedIndexPassRx(GroupGrowthPassType::stage_clear).Get(), "pass_stage_part1");
  EXPECT_EQ(popup.txtAmount->Text(), "10 / 25");
}
