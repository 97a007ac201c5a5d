/*
 * Lists the story stages of one part by chapter and keeps those that pass the star filter. A new
 * part or filter runs ShowChapters, which hands the remaining stages of each chapter to a row, and
 * the row hands each location to a tile. Rows and tiles are reused copies, hidden first and then
 * taken again by number. A press on a tile ends in MoveToStage, which selects the map; while stars
 * are missing it also closes the surrounding panel and asks for the stage selection.
 */
#include "game/ui/menu/feats/Content3StarStagePresenter.h"

#include <algorithm>

#include "game/app/LocalizedHelper.h"
#include "game/app/Refusal.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/services/UserReportManager.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/menu/feats/ContentAchievementAndTreasurePresenter.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(Content3StarStagePresenter);
COMPONENT(Item3StarChapterStagePresenter);
COMPONENT(Item3StarStagePresenter);

namespace {

constexpr PartType story = PartType::mode_story;

// The last comparison serves both narrow filters. If the bonus takes 3 stars and 2 are collected,
// hasEnough is false: no_3_star compares false with false and keeps the stage, enough_3_star
// compares false with true and drops it.
bool IsMatchFilter(int location, Filter3StarType filter) {
  const bool hasEnough =
      StageController::GetTotalStarCollectedInStage(story, location) >=
      StageController::GetChapterAttribute(story, location)->stageAchievesBonus.achieve_additional_reward_star_count;
  return filter == Filter3StarType::all || hasEnough == (filter == Filter3StarType::enough_3_star);
}

}  // namespace

void Content3StarStagePresenter::OnStart() {
  dropFilter->Setup(filter3StarTypeRx,
                    {Filter3StarType::all, Filter3StarType::enough_3_star, Filter3StarType::no_3_star},
                    LocalizedHelper::GetKey3StarFilter);
  Combine(partTabs->partIndexRx, filter3StarTypeRx).Subscribe(subs, [this](int part, Filter3StarType filter) {
    ShowChapters(part, filter);
  });
}

void Content3StarStagePresenter::ShowChapters(int part, Filter3StarType filter) {
  chapters_.HideAll();
  int shown = 0;
  const auto* row = GetConfig<StagePartConfig>().GetConfigByPart(story, part);
  // A part without a row never enters the loop, so the list stays hidden and objEmpty is shown.
  for (int chapter = 1; row && chapter <= StageController::MaxChapter(*row); ++chapter) {
    std::vector<int> stages = StageController::GetStages(story, part, chapter);
    std::erase_if(stages, [filter](int location) { return !IsMatchFilter(location, filter); });
    if (stages.empty()) continue;
    // The copy's number counts the chapters shown, not the chapters passed. If the filter empties
    // chapter 1, chapter 2 takes copy 0 and the list has no gap.
    Object& copy = chapters_.Take(itemChapter, *parentChapter, shown++);
    copy.SetActive(true);
    UserReportManager::Watch(StageController::GetPartAttribute(story, part, chapter)->chapter_ref,
                             [&] { copy.Get<Item3StarChapterStagePresenter>()->Setup(chapter, stages); });
  }
  objEmpty->SetActive(shown == 0);
}

void Item3StarChapterStagePresenter::Setup(int chapter, const std::vector<int>& locations) {
  localizedPartTitle->SetKeyAndParameters(LocalizedHelper::Chapter, {chapter});
  stages_.HideAll();
  int place = 0;
  for (int location : locations) {
    Object& copy = stages_.Take(item3StarStagePresenter, *parentStage, place++);
    copy.SetActive(true);
    copy.Get<Item3StarStagePresenter>()->Show(location);
  }
}

void Item3StarStagePresenter::Show(int location) {
  txtChapterStage->SetKeyAndParameters("name_text_chapter_stage_collection",
                                       {StageUtils::GetChapter(location), StageUtils::GetStage(location)});
  Setup(story, location);
  // The grey is only a look; OnStarsMissing tests the lock again when the tile is pressed.
  UIGrayscale::Apply(*objLock, StageController::IsUnlockedLocation(story, location) ? 0 : 1);
  redDotPresenter->Set(RedDotController::instance->GetBonusChest(story, location));
}

/// The map will be there when the panel closes.
void Item3StarStagePresenter::MoveToStage(PartType partType, int location) {
  MenuController::instance->SelectMap(partType, StageUtils::GetPart(location), StageUtils::GetChapter(location));
}

void Item3StarStagePresenter::OnStarsMissing(PartType partType, int location) {
  // Refuse is asked only for a locked stage, and the move stops only if it returns true.
  if (!StageController::IsUnlockedLocation(partType, location) && Refuse("uitext_go_map_not_unlocked")) return;
  // The map is selected before the panel closes, and the stage selection is asked for last, so
  // that it comes up over the right chapter.
  MoveToStage(partType, location);
  ContentAchievementAndTreasurePresenter::OnEventCloseContent.Raise();
  ContentBattleStoryMode::OnEventOpenSelectStage.Raise(location, partType);
}
