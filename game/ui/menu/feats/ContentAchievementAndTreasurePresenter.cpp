/*
 * Ties the panel to the rest of the menu: it chooses the treasure page, closes the panel and gives
 * the tabs' badges their sources. The page depends on both the chapter on the map and the current
 * tutorial, so a change of either works it out anew. The close buttons, the static close event and
 * the treasures' onLeave all end in CloseContent.
 */
#include "game/ui/menu/feats/ContentAchievementAndTreasurePresenter.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/TutorialConfig.h"
#include "game/meta/TutorialController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ContentAchievementAndTreasurePresenter);

namespace {

bool BeginsWithReward(const std::string& tutorial) {
  // A tutorial without a row or a first step counts as one that doesn't begin with a reward.
  const auto* row = GetConfig<TutorialConfig>().GetConfig(tutorial);
  const auto* first = row ? row->GetInitStep() : nullptr;
  return first && first->script_open_type == TutorialScriptOpenType::treasure_buff_unlock;
}

/// A tutorial may show a reward; otherwise the treasures are those of the chapter on the map.
int PageOf(const MapChapter& map, const std::string& tutorial) {
  if (TutorialController::InTutorial() && BeginsWithReward(tutorial))
    if (const auto* tier = TreasureController::AnyTreasureItemCollectionCanClaimReward()) return tier->page;
  return GetConfig<TreasureBuffConfig>().GetBuffAttribute(map.part, map.chapter).page;
}

}  // namespace

void ContentAchievementAndTreasurePresenter::OnStart() {
  MenuController& menu = *MenuController::instance;
  Combine(menu.selectedMapRx(), TutorialController::tutorialIndexRx)
      .Subscribe(subs, [&menu](const MapChapter& map, const std::string& tutorial) {
        menu.treasurePageSelectRx = PageOf(map, tutorial);
      });
  for (Ref<Button> button : btnCloses) button->onClick.Subscribe(subs, [this] { CloseContent(); });
  OnEventCloseContent.Subscribe(subs, [this] { CloseContent(); });
  contentTreasure->onLeave.Subscribe(subs, [this] { CloseContent(); });
  RedDotController& badges = *RedDotController::instance;
  // The numbers follow the order of the tabs; at() throws if fewer than three badges are wired.
  redDotTabs.at(0)->Set(badges.achievementStoryModeNotify);
  redDotTabs.at(1)->Set(badges.treasureBuffState);
  redDotTabs.at(2)->Set(badges.bonusChestState);
}
