/*
 * Plays through the treasure screens by script and compares them with the player's models. The
 * tests set the story location first, because it decides which stages and parts are within reach,
 * and then tap their way to the popup or to the feats. Treasures are put straight into
 * TreasureModel by Collect instead of being won in a stage. What is checked afterwards is how the
 * open presenters, the wallet, the red dot and the tutorial respond.
 */
#include "engine/app/Script.h"
#include "engine/draw/Stage.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/TutorialModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/menu/treasures/PopupTreasure.h"
#include "tests/game/ui/MenuTest.h"

TEST_F(MenuTest, ACompleteSetOfTreasuresPaysOnce) {
  StageController::SetLocation(PartType::mode_story, 101005);
  ASSERT_TRUE(world.Play("wait 0.5\ntap btnTreasure\nuntil PopupTreasure\nwait 0.5"));
  auto& wallet = GetPlayerModel<CurrencyModel>();
  // The payment is measured against this starting amount, so the test does not depend on what the
  // player owns at first.
  const int64_t gems = wallet.Get(CurrencyType::gem);
  const auto popup = PopupManager::instance->GetPopup<PopupTreasure>();
  // The reference is kept to the end of the test, so the row has to follow the model while it
  // stays open.
  auto& row = *popup->contentTreasure->parentGroupBuff->Children().front()->Get<ItemTreasureGroupPresenter>();
  auto find = [](const char* treasure) {
    GetPlayerModel<TreasureModel>().Collect(GetRow<ItemConfig>(std::string(treasure)).index_num);
  };
  // No frame runs between these calls and the checks that follow, so the presenter must update
  // itself within Collect. With two of the three found the total reads +2.00%, and the third
  // brings it to +3.00%.
  find("item_treasure_0101_1");
  find("item_treasure_0101_2");
  EXPECT_FALSE(row.parent->Children()[1]->Get<ItemTreasureSelectPresenter>()->objLock->IsActive());
  EXPECT_TRUE(row.objLocks->IsActive());
  EXPECT_EQ(row.txtTotalValue->Text(), "+2.00%");
  EXPECT_EQ(row.txtValue->Text(), "+3.00%");
  // Tapping the reward of an incomplete set must bring the banner and leave the gems as they were.
  ASSERT_TRUE(world.Play("tap btnReward\nwait 0.3\nexpect ItemBanner Find every treasure of this row first.\nwait 2"));
  EXPECT_EQ(wallet.Get(CurrencyType::gem), gems);

  find("item_treasure_0101_3");
  EXPECT_FALSE(row.objLocks->IsActive());
  EXPECT_EQ(row.txtTotalValue->Text(), "+3.00%");
  // The red dot is lit from the moment the set is complete until its reward has been taken.
  EXPECT_TRUE(RedDotController::instance->treasureBuffState.Get());
  // The button is tapped twice on purpose. A set pays 20 gems, so a second payment would show as
  // 40 more than at the start.
  ASSERT_TRUE(world.Play("tap btnReward x2\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(wallet.Get(CurrencyType::gem), gems + 20);
  EXPECT_FALSE(RedDotController::instance->treasureBuffState.Get());
}

TEST_F(MenuTest, AMissingTreasureLeadsToItsStage) {
  StageController::SetLocation(PartType::mode_story, 101005);
  ASSERT_TRUE(world.Play(
      "wait 0.5\ntap btnTreasure\nuntil PopupTreasure\nwait 0.5\ntap ItemTreasureSelectPresenter[1]\nwait 0.1"));
  // The shortcut belongs to the treasure chosen last. The one at index 1 lies in stage 6, beyond
  // location 101005, so its button is off, while the one at index 0 lies in stage 3 and can be
  // reached.
  const auto& go = PopupManager::instance->GetPopup<PopupTreasure>()->contentTreasure->btnShortcut;
  EXPECT_FALSE(go->interactable) << "stage 6 lies ahead";
  ASSERT_TRUE(
      world.Play("tap ItemTreasureSelectPresenter[0]\nwait 0.1\nexpect localizedTextTip It lies in stage 1-1-3."));
  // The treasure is collected while it is still the chosen one. Owning it must not switch the way
  // to its stage off.
  GetPlayerModel<TreasureModel>().Collect(GetRow<ItemConfig>(std::string("item_treasure_0101_1")).index_num);
  EXPECT_TRUE(go->interactable) << "the stage is still there";
  ASSERT_TRUE(world.Play("tap btnShortcut\nwait 0.5\nexpect localizedStage Stage 3"));
}

TEST_F(MenuTest, TheFeatsShowTheTreasuresOfOpenPartsOnly) {
  StageController::SetLocation(PartType::mode_story, 201001);
  ASSERT_TRUE(world.Play(
      "wait 0.5\ntap btnAchievement\nwait 0.3\ntap contentAchievementAndTreasurePresenter/btnSelect[1]\nwait 0.3"));
  // With the story at 201001 the feats list two groups, while the popup below lists seven at the
  // same location. The feats are left with the back key before the popup is opened and counted.
  EXPECT_EQ(FindShown("ItemTreasureGroupPresenter").size(), 2u);
  ASSERT_TRUE(world.Play("key back\nwait 0.3\ntap btnTreasure\nuntil PopupTreasure\nwait 0.5"));
  EXPECT_EQ(FindShown("ItemTreasureGroupPresenter").size(), 7u) << "all that there is to find";
}

TEST_F(MenuTest, ALessonPointsAtTheSetWhoseRewardWaits) {
  using TutorialController::UpdateTutorialProgress;
  StageController::SetLocation(PartType::mode_story, 201001);
  // This completes the set 0201 and leaves the other shown set without a treasure from here, so
  // one reward waits and the other cannot be taken.
  for (int treasure : {1, 2, 3})
    GetPlayerModel<TreasureModel>().Collect(
        GetRow<ItemConfig>(fmt::format("item_treasure_0201_{}", treasure)).index_num);
  ASSERT_TRUE(world.Play(
      "wait 0.5\ntap btnAchievement\nwait 0.3\ntap contentAchievementAndTreasurePresenter/btnSelect[1]\nwait 0.3"));
  const auto sets = FindShown("ItemTreasureGroupPresenter");
  ASSERT_EQ(sets.size(), 2u);

  // The lesson has to be struck from the completed ones before it is set up again.
  GetPlayerModel<TutorialModel>().tutorialCompleted.Remove("treasure_set");
  ASSERT_TRUE(TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_clear_screen, 101009));
  // These reports stand in for what the player would do, and their order matters: they walk the
  // lesson forward until it points at a reward button.
  UpdateTutorialProgress(TutorialScriptOpenType::clear_stage, 101009);
  UpdateTutorialProgress(ScriptActionType::click, 1);
  UpdateTutorialProgress(TutorialScriptOpenType::notification_enable, 1);
  UpdateTutorialProgress(TutorialScriptOpenType::treasure_buff_unlock, 1);
  UpdateTutorialProgress(ScriptActionType::click, 1);
  UpdateTutorialProgress(ScriptActionType::click, 1);
  // A button counts as lit when its object carries a Sorting component.
  auto isLit = [](Object& set) {
    return set.Get<ItemTreasureGroupPresenter>()->btnReward->object().Get<Sorting>() != nullptr;
  };
  EXPECT_FALSE(isLit(*sets[0])) << "nobody can take that yet";
  EXPECT_TRUE(isLit(*sets[1]));
}
