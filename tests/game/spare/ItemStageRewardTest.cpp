/*
 * Makes a reward cell from a node tree and checks its name, amount and picture after Setup.
 */
#include "engine/test/TestWorld.h"
#include "game/app/AssetManager.h"
#include "game/spare/ItemStageReward.h"
#include "tests/game/meta/RulesTest.h"

TEST_F(RulesTest, ARewardInPlainWordsIsNeverShortened) {
  player.world.Root().Add<AssetManager>();
  auto& reward = player.world.Make<ItemStageReward>(
      "<node><ItemStageReward/><image name='imageReward'/><label name='txtReward'/><label name='txtName'/></node>");
  // More than a 32-bit int can hold (2147483647), so a narrower amount on its way to the label
  // would show.
  reward.Setup("item_resource_gold", 3'000'000'000);
  EXPECT_EQ(reward.txtName->Text() + " " + reward.txtReward->Text(), "item_resource_gold 3000000000");
  EXPECT_TRUE(reward.imageReward->picture);
}
