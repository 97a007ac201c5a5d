#include "game/app/PopupManager.h"
#include "game/data/ContentConfig.h"
#include "game/meta/StageController.h"
#include "game/state/MissionModel.h"
#include "game/ui/guide/PopupNotificationContent.h"
#include "game/ui/menu/ContentController.h"
#include "tests/game/ui/MenuTest.h"

TEST_F(MenuTest, WhatHasOpenedIsToldOnce) {
  GetPlayerModel<NotificationModel>().collectionContentNotified.Clear();
  StageController::SetLocation(PartType::mode_story, 101002);
  const size_t news = ContentController::GetNotificationAvailables().size();
  ASSERT_GT(news, 1u);
  ASSERT_TRUE(world.Play("until PopupNotificationContent\nwait 0.5"));
  for (size_t i = 1; i < news; ++i) ASSERT_TRUE(world.Play("tap btnNext\nwait 0.2"));
  EXPECT_TRUE(world.Play("tap PopupNotificationContent/lCloseBtn\nwait 1"));
  StageController::SetLocation(PartType::mode_story, 101003);
  world.RunSeconds(1);
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupNotificationContent>()) << "nothing opens there";
}
