#include "game/ui/menu/feats/ContentAchievementAndTreasurePresenter.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/TutorialController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ContentAchievementAndTreasurePresenter);

void ContentAchievementAndTreasurePresenter::OnShow() {
  BaseContentPresenter::OnShow();
  MenuController& menu = *MenuController::instance;
  // The tutorial shows a reward; otherwise it is about the chapter on the map.
  const auto* tier =
      TutorialController::InTutorial() ? TreasureController::AnyTreasureItemCollectionCanClaimReward() : nullptr;
  if (!tier)
    tier = &GetConfig<TreasureBuffConfig>().GetBuffAttribute(menu.selectedPartIndexRx.Get(),
                                                             menu.selectedChapterIndexRx.Get());
  menu.treasurePageSelectRx = tier->page;
}

void ContentAchievementAndTreasurePresenter::OnStart() {
  for (Ref<Button> button : btnCloses) button->onClick.Subscribe(subs, [this] { CloseContent(); });
  OnEventCloseContent.Subscribe(subs, [this] { CloseContent(); });
  contentTreasure->onLeave.Subscribe(subs, [this] { CloseContent(); });
  RedDotController& badges = *RedDotController::instance;
  redDotTabs.at(0)->Set(badges.achievementStoryModeNotify);
  redDotTabs.at(1)->Set(badges.treasureBuffState);
  redDotTabs.at(2)->Set(badges.bonusChestState);
}
