/*
 * Checks the popup that tells of new content in the menu. One test pages through the news and then
 * moves on a stage, where nothing may open again. The other loads the menu anew and expects the
 * popup only once the cover is gone.
 */
#include "game/app/PopupManager.h"
#include "game/data/ContentConfig.h"
#include "game/meta/StageController.h"
#include "game/state/MissionModel.h"
#include "game/ui/guide/PopupNotificationContent.h"
#include "game/ui/menu/ContentController.h"
#include "tests/game/ui/MenuTest.h"

TEST_F(MenuTest, AllNewsAreToldOnce) {
  GetPlayerModel<NotificationModel>().collectionContentNotified.Clear();
  StageController::SetLocation(PartType::mode_story, 101007);
  const size_t news = ContentController::GetNotificationAvailables().size();
  ASSERT_GT(news, 2u);
  std::string others;
  // The last page is left by btnDone, so three news need two taps on btnNext.
  for (size_t i = 1; i < news; ++i) others += "tap btnNext\nwait 0.4\n";
  ASSERT_TRUE(world.Play("until PopupNotificationContent\nwait 0.5\n" + others + "tap btnDone\nwait 1"));
  StageController::SetLocation(PartType::mode_story, 101008);
  world.RunSeconds(1);
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupNotificationContent>()) << "nothing opens there";
}

TEST_F(MenuTest, NewsWaitForTheTitleToFade) {
  StageController::SetLocation(PartType::mode_story, 101007);
  // The told news are forgotten before the scene loads, so that the popup has a reason to open.
  GetPlayerModel<NotificationModel>().collectionContentNotified.Clear();
  LoadScene("4-menu");
  world.RunFrames(2);
  ASSERT_TRUE(UIMainGeneral::isCovered);
  world.RunUntil([] { return static_cast<bool>(PopupManager::instance->GetPopup<PopupNotificationContent>()); }, 5);
  EXPECT_FALSE(UIMainGeneral::isCovered);
}
