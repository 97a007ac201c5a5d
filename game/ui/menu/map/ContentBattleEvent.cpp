/*
 * Shows the map of one event mode and what surrounds it. The tabs write the chosen chapter into a
 * value shared by mode, and each change starts Build anew, which waits for the picture, places the
 * stages and, a frame later, lays the dots between them. The stars come through a subscription,
 * the remaining time is asked for once a second, and OnUpdate fits the map whenever its part of
 * the screen changes size.
 */
#include "game/ui/menu/map/ContentBattleEvent.h"

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "game/app/AssetManager.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/meta/TimeController.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/UIMainGeneral.h"

COMPONENT(ContentBattleEvent);

namespace {

Rx<int> selectedChapterFrozen{1}, selectedChapterNormal{1};

// These values are static and outlive any panel, so a game that starts again in the same process
// would otherwise begin with the last one's chapter and way back.
const AtGameEnd forget([] {
  selectedChapterFrozen = 1;
  selectedChapterNormal = 1;
  ContentBattleEvent::returnMode = PartType::undefined;
  ContentBattleEvent::returnLocation = -1;
});

int PartOf(PartType mode) { return StageUtils::GetPart(StageController::GetLocationValue(mode)); }

}  // namespace

// Every mode other than event_frozen gets the normal event's value, so a further event mode would
// share its chapter.
Rx<int>& ContentBattleEvent::SelectedChapter(PartType mode) {
  return mode == PartType::event_frozen ? selectedChapterFrozen : selectedChapterNormal;
}

void ContentBattleEvent::OnStart() {
  ContentBattleBase::OnStart();
  for (Ref<Button> button : btnCloses) button->onClick.Subscribe(subs, [this] { CloseContent(); });
  ShowTime();
  Interval(subs, 1, [this] { ShowTime(); });
  const int part = PartOf(mode);
  const auto& row = *GetConfig<StagePartConfig>().GetConfigByPart(mode, part);
  for (int chapter = StageController::MinChapter(row); chapter <= StageController::MaxChapter(row); ++chapter)
    Instantiate<TabChapterEvent>(templateTabChapter, *parentTabChapter).Setup(chapter, SelectedChapter(mode));
  // A chapter chosen while another is still loading takes over from that build.
  SelectedChapter(mode).Subscribe(subs, [this](int chapter) { build_.Start([=, this] { return Build(chapter); }); });
  StageController::GetTotalStarCollectedObservable(mode, part).Subscribe(subs, [this](int stars) { ShowStars(stars); });
}

// Asks only for the chapter that the panel would open with. The result is dropped here; Build
// repeats the same call until it is true.
void ContentBattleEvent::ExpectMap() const {
  if (ModeOpening::IsOpen(mode) && ContentController::IsUnlocked(ContentIndex::event_mode_open))
    AssetManager::instance->ExpectMap(mapPart, MapOf(SelectedChapter(mode).Get()));
}

void ContentBattleEvent::OnUpdate() {
  isContentOpen = true;  // also when the panel of a stage has closed above it
  if (screen_ != rtMapScreen->Size()) FitMap();
}

// The map

Task<> ContentBattleEvent::Build(int chapter) {
  // Chapters count from 1, hence the - 1 in MapOf: with mapChapter 4, chapter 1 has map 4 and
  // chapter 3 has 4 + 3 - 1 = 6.
  const int part = PartOf(mode), land = MapOf(chapter);
  // Unless there would be nothing to see meanwhile.
  if (imgBackgroundMap->picture || !UIMainGeneral::isStoryMapInitialized)
    co_await Until([=, this] { return AssetManager::instance->ExpectMap(mapPart, land); });
  // Nothing of the chapter shown before is touched until the wait is over, so it stays whole on
  // the screen while the next one loads.
  imgBackgroundMap->SetPicture(AssetManager::instance->LoadSpriteBackgroundMapChapter(mapPart, land));
  chapterAchievement->Setup(mode, part, chapter);
  // Copies are used again: all are hidden, then as many as needed are taken by number and shown.
  // After a chapter of 10 stages, one of 8 leaves two hidden. The count of dots has to start over
  // together with them.
  stages_.HideAll();
  dots_.HideAll();
  dotCount_ = 0;
  std::vector<Ref<ItemStageEvent>> stages;
  for (int location : StageController::GetStages(mode, part, chapter)) {
    const int index = static_cast<int>(stages.size());
    Object& node = stages_.Take(templateStage, *parentStage, index);
    node.SetPosition(mapData->GetLocalPositionStage(land, index));
    node.SetActive(true);
    stages.emplace_back(node.Get<ItemStageEvent>())->SetupEvent(mode, location);
  }
  co_await Frames(1);  // places are known by then
  // Starts at the second stage and looks back, so a chapter with one stage or none gets no path.
  for (size_t i = 1; i < stages.size(); ++i) LayPath(*stages[i - 1], *stages[i]);
}

void ContentBattleEvent::LayPath(const ItemStageEvent& from, const ItemStageEvent& to) {
  constexpr int stagesOfAPath = 5;
  // No path leaves a stage whose number divides by 5: stage 4 is joined to 5, but 5 isn't joined
  // to 6.
  if (StageUtils::GetStage(from.Location()) % stagesOfAPath == 0) return;
  for (Vec2 point : path_.Dots(from, to)) {
    // The number runs on through all paths of the chapter. Counting from 0 for each path would
    // move the dots of the one before.
    Object& dot = dots_.Take(itemDot, *parentDot, dotCount_++);
    dot.SetPosition(point);
    dot.SetActive(true);
    dot.Get<ItemDotLinePath>()->Setup(mode, to.Location(), false);
  }
}

void ContentBattleEvent::FitMap() {
  screen_ = rtMapScreen->Size();
  dragParent->SetScale(myMapDragHandler->FitMap(imgBackgroundMap->object().Size(), screen_));
  // The limits of dragging are renewed after the scale, since a new scale changes how much of the
  // map fits on the screen.
  myMapDragHandler->UpdateLimitPos();
}

// Around it

void ContentBattleEvent::ShowStars(int stars) {
  const int all = StageController::GetMaxStar(mode, PartOf(mode));
  txtStars->SetText(fmt::format("{} / {}", stars, all));
  // With 12 of 48 stars the bar stands at 0.25. The lower bound of 1 keeps an event without stars
  // from dividing by zero.
  sldStarProgress->SetValueSilently(static_cast<float>(stars) / static_cast<float>(std::max(all, 1)));
}

void ContentBattleEvent::ShowTime() {
  const auto* times = ModeOpening::GetTimes(mode);
  const auto left = ModeOpening::TimeRemaining(mode);
  // Testing left first means that times is followed only when there is a remaining time.
  objTimeRemaining->SetActive(left && times->IsEventHappening(TimeController::UtcNow()));
  if (!left) return;
  const bool isOpen = ModeOpening::IsOpen(mode);
  txtTimeRemaining->SetStyle(TextStyle::Named(isOpen ? "small" : "small bad"));
  txtTimeRemaining->SetText(StringHelper::FormatTime(*left));
}
