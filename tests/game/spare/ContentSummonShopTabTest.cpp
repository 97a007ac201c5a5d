/*
 * Builds the tab from markup and checks that it follows the menu's chosen sub-tab and the red
 * dots' states.
 */
#include "game/spare/ContentSummonShopTab.h"
#include "game/ui/menu/RedDotController.h"
#include "tests/game/ui/MenuTest.h"

TEST_F(MenuTest, TabsOfCallsAndShopFollowTheMenu) {
  auto& tab = world.Make<ContentSummonShopTab>(
      "<node><ContentSummonShopTab/><node name='multiTabPresenter'><MultiTabPresenter/>"
      "<button name='btnSelect' size='10'/><button name='btnSelect' size='10'/><node name='objSelect'/>"
      "<node name='objSelect'/><node name='objPanels'/><node name='objPanels'/></node>"
      "<use template='menu/red-dot' name='redDotSummonTabPresenter'/>"
      "<use template='menu/red-dot' name='redDotShopTabPresenter'/></node>");
  world.RunFrames(1);
  // Nodes of the same name form a list in the order of the markup, so index 1 shows the second
  // objPanels and hides the first.
  Menu().selectedSubTabIndexRx[MenuContentType::summon] = 1;
  EXPECT_TRUE(tab.multiTabPresenter->objPanels[1]->IsActive() && !tab.multiTabPresenter->objPanels[0]->IsActive());
  RedDotController::instance->summonState = true;
  EXPECT_TRUE(tab.redDotSummonTabPresenter->objRedDot->IsActive());
  // The test leaves the shop's state alone, so the dot is compared with whatever that state is.
  EXPECT_EQ(tab.redDotShopTabPresenter->objRedDot->IsActive(), RedDotController::instance->shopState.Get());
}
