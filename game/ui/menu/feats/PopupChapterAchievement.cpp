/*
 * Fills a popup with the stars of the chapter selected on the map and sets its chests along the
 * bar. The chests are the same tiles as in the chapter list, so they can be claimed here too.
 */
#include "game/ui/menu/feats/PopupChapterAchievement.h"

#include "game/meta/StageController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(PopupChapterAchievement);

void PopupChapterAchievement::Setup(PartType part_type) {
  const MenuController& menu = *MenuController::instance;
  const int part = menu.selectedPartIndexRx.Get(), chapter = menu.selectedChapterIndexRx.Get();
  const StageChapterConfigItem& row = *StageController::GetChapter(part_type, part, chapter);
  localizedChapter->SetKey(row.name_text);
  const int stars = StageController::GetTotalStarCollected(part_type, part, chapter);
  const auto all = static_cast<float>(row.TotalStar());
  txtCollected->SetText(fmt::format("{}/{}", stars, row.TotalStar()));
  sldStarProgress->SetValueSilently(static_cast<float>(stars) / all);
  int index = 0;
  for (const auto* feat :
       StageController::GetPartAttribute(part_type, part, chapter)->GetChapterAchievemntAttributesValid()) {
    auto& chest = Instantiate<ItemStageRewardPresenter>(stageReward, *parentReward);
    // Measured from the middle of the bar. With 30 stars in the chapter, a chest for 15 gets 0 and
    // stands in the middle, and one for 30 gets 0.5, the right end.
    const float place = static_cast<float>(feat->chapter_achieve_condition_value) / all - 0.5f;
    chest.object().SetPosition({place * parentReward->Size().x, 0});
    chest.Setup(part_type, part, chapter, index++, *feat);
  }
}
