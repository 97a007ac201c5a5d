/*
 * Fills the title of a part and keeps its star and chapter counts up to date. A press only writes
 * the part's number to the Rx it was given; whoever listens there shows the part.
 */
#include "game/ui/menu/feats/ItemPartTitle.h"

#include "game/app/LocalizedHelper.h"
#include "game/meta/StageController.h"

COMPONENT(ItemPartTitle);

namespace {

int ClearedChapters(const StagePartConfigItem& cfg) {
  int cleared = 0;
  // A chapter is looked up by its first location, since IsChapterClear takes a location and not a
  // chapter.
  for (int chapter = 1; chapter <= StageController::MaxChapter(cfg); ++chapter)
    cleared += StageController::IsChapterClear(cfg.part_type,
                                               StageController::GetFirstLocation(cfg.part_type, cfg.Part(), chapter));
  return cleared;
}

}  // namespace

void ItemPartTitle::Setup(const StagePartConfigItem& cfg, Rx<int>& chosen) {
  const int part = cfg.Part();
  if (txtTitle) txtTitle->SetKeyAndParameters(LocalizedHelper::Part, {part});
  if (localizedPartTitle) localizedPartTitle->SetKey(LocalizedHelper::GetKeyTitlePartMode(cfg.part_type, part));
  if (txtInfo) txtInfo->SetText(cfg.name_text);
  // The callbacks hold cfg and chosen by reference, so both must live as long as this component's
  // subscriptions. The cleared chapters are counted anew only when the stars change.
  StageController::GetTotalStarCollectedObservable(cfg.part_type, part).Subscribe(subs, [this, &cfg, part](int stars) {
    txtStar->SetText(fmt::format("{}/{}", stars, StageController::GetMaxStar(cfg.part_type, part)));
    if (txtChapterClear)
      txtChapterClear->SetText(fmt::format("{}/{}", ClearedChapters(cfg), StageController::MaxChapter(cfg)));
  });
  btnPartTile->onClick.Subscribe(subs, [part, &chosen] { chosen = part; });
}
