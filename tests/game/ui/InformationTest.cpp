#include "game/app/PopupManager.h"
#include "game/ui/guide/PopupInformation.h"
#include "tests/game/battle/TestBattle.h"

TEST(Information, PagesTurnBetweenTheFirstAndTheLast) {
  TestBattle battle;
  PopupInformation::Open(InformationIndexType::story_mode_help_0, 7).Detach();
  ASSERT_TRUE(battle.world.Play("until PopupInformation\nwait 0.5\nexpect txtTitle Story 1/2"));
  auto popup = PopupManager::instance->GetPopup<PopupInformation>();
  EXPECT_FALSE(popup->btnLeft->object().IsActive());
  EXPECT_EQ(popup->contentParent->Children().size(), 6u);
  ASSERT_TRUE(battle.world.Play("tap btnRight\nwait 0.2\nexpect txtTitle Story 2/2\nexpect txtMainTitle In battle"));
  EXPECT_FALSE(popup->btnRight->object().IsActive());
  EXPECT_EQ(popup->contentParent->Children().size(), 4u) << "nothing stays of the page before";
  ASSERT_TRUE(battle.world.Play("tap btnLeft\nwait 0.2\nexpect txtTitle Story 1/2"));
}
