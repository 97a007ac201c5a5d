/*
 * Builds the map of a story chapter: stages, bosses, the dotted path between them and the
 * character who stands on the current stage. Show starts Build, which lays everything out over
 * several frames, then either plays the unlocking of a new stage or just places the character, and
 * finally fits the zoom, whose end raises onReady. Stages and dots are reused copies, so whatever
 * still animates them has to end before they are handed out again.
 */
#include "game/ui/menu/map/ChapterMap.h"

#include "game/app/AssetManager.h"
#include "game/app/BaseContentPresenter.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/StageController.h"
#include "game/meta/UnitController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/UIMainGeneral.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ChapterMap);

namespace {

constexpr PartType story = PartType::mode_story;
constexpr Vec2 FIXED_UNIT_POS{-44, 14};  // from the middle of a stage to the character's feet
constexpr double walkSeconds = 3;

Vec2 PlaceOfCharacter(const ItemStageStory& stage) { return stage.object().Position() + FIXED_UNIT_POS; }

bool CanBeSeen() { return UIMainGeneral::isStoryMapInitialized && !BaseContentPresenter::isContentOpen; }

}  // namespace

void ChapterMap::Show(int part, int chapter) {
  build_.Start([this, part, chapter] { return Build(part, chapter); });
}

Task<> ChapterMap::Build(int part, int chapter) {
  // Waiting comes before the clearing, so the old chapter stays in view until the new map's assets
  // are there.
  co_await Until([=] { return AssetManager::instance->ExpectMap(part, chapter); });
  // The walk and the dots of an earlier unlocking hold references to stages that are reused below,
  // so they are dropped first.
  unlocking_.Clear();
  bosses_.HideAll();
  stages_.HideAll();
  dots_.HideAll();
  characterGraphic->object().SetActive(false);
  imgBackgroundMap->SetPicture(AssetManager::instance->LoadSpriteBackgroundMapChapter(part, chapter));
  dotCount_ = 0;
  center_.reset();

  const int next = StageController::GetLocationValue(story);
  // Once the unlocking has been shown, 0 stands for no new stage, and later builds treat all
  // stages alike.
  const int opened = wasUnlockShown_ ? 0 : MenuController::nextLocationStoryModeRx.Get();
  const std::vector<int> locations = StageController::GetStages(story, part, chapter);
  // Takes the first stage without a test: a chapter must have at least one.
  AssetManager::instance->ExpectStage(StageController::GetStage(story, locations.front())->resource_background);
  const ItemStageStory* current = nullptr;
  Ref<ItemStageStory> previous;
  NewStage news;
  for (int i = 0; i < static_cast<int>(locations.size()); ++i) {
    constexpr int stagesInAFrame = 4;
    // Gives up a frame before stages 0, 4, 8 and so on, which spreads the work: ten stages take
    // three waits.
    if (i % stagesInAFrame == 0) co_await Frames(1);
    const int location = locations[static_cast<size_t>(i)];
    ItemStageStory& stage = PlaceStage(chapter, i, location);
    std::vector<Ref<ItemDotLinePath>> path;
    if (previous) path = LayPath(*previous, stage, location == opened);
    // If the new stage is the first of its chapter, previous is still null and the path empty;
    // DoNewStage then leaves out the walk.
    if (location == opened) news = {previous, &stage, std::move(path)};
    if (location == next) current = &stage;
    previous = &stage;
  }

  // Stays empty when the player's current stage lies in another chapter; the zoom then starts from
  // where the panel already is.
  if (current) center_ = current->object().Position();
  if (news.to) {
    // Set only when the new stage is on this map. If it lies in another chapter, the unlocking
    // waits until that one is built.
    wasUnlockShown_ = true;
    Bound(unlocking_, DoNewStage(std::move(news)));
  } else {
    StandAt(current);
  }
  UpdateMapZoom(MenuController::instance->mapZoomRx.Get());
}

ItemStageStory& ChapterMap::PlaceStage(int chapter, int index, int location) {
  Object& node = stages_.Take(itemStage, *parentMap, index);
  node.SetPosition(mapData->GetLocalPositionStage(chapter, index));
  node.SetActive(true);
  auto& stage = *node.Get<ItemStageStory>();
  stage.Setup(location);
  Guarded(this, "a boss", [&] { PlaceBoss(stage); });  // the menu stays covered until the map is there
  return stage;
}

void ChapterMap::PlaceBoss(const ItemStageStory& stage) {
  const UnitEnemyConfigItem* boss = StageController::FindMonster(story, CharacterType::boss, stage.Location(), -1);
  if (!boss) return;
  // Bosses are taken by the name of their resource, not by number as stages and dots are.
  Object& graphic = bosses_.Take(itemGraphicStage, *stage.parentBossAnim, boss->resource_char);
  graphic.Get<ItemGraphicStage>()->Setup(boss->resource_char, *stage.parentBossAnim);
}

// The path

std::vector<Ref<ItemDotLinePath>> ChapterMap::LayPath(const ItemStageStory& from, const ItemStageStory& to,
                                                      bool isNew) {
  std::vector<Ref<ItemDotLinePath>> path;
  for (Vec2 point : path_.Dots(from, to)) {
    // The count runs on through the whole chapter, so paths don't take each other's dots: after a
    // path of 5, the next one begins with dot 5.
    Object& dot = dots_.Take(itemDotLinePath, *parentDot, dotCount_++);
    dot.SetPosition(point);
    dot.SetActive(true);
    path.emplace_back(dot.Get<ItemDotLinePath>())->Setup(story, to.Location(), isNew);
  }
  return path;
}

// The character

void ChapterMap::StandAt(const ItemStageStory* stage) {
  characterGraphic->object().SetActive(stage != nullptr);
  if (!stage) return;
  characterGraphic->mirrored = false;
  characterGraphic->Play("idle", true);
  characterGraphic->object().SetPosition(PlaceOfCharacter(*stage));
}

Task<> ChapterMap::DoNewStage(NewStage news) {
  // Until the map can be seen, the character waits on the old stage and the new one keeps its
  // locked flag, so the player misses nothing of the change.
  StandAt(news.from ? news.from.Get() : news.to.Get());
  if (news.from) news.to->SetFlagLock();
  co_await Until(CanBeSeen);
  news.to->DoBigger();
  // Not awaited: the dots below appear while the character is walking.
  if (news.from) Walk(*news.from, *news.to);
  for (Ref<ItemDotLinePath> dot : news.path) {
    // Used as the pause before each dot, not as a rate: a larger value makes the path appear more
    // slowly.
    co_await Seconds(dotAppearPerSecond);
    dot->DoEnableDot();
  }
}

void ChapterMap::Walk(const ItemStageStory& from, ItemStageStory& to) {
  const Vec2 begin = PlaceOfCharacter(from), end = PlaceOfCharacter(to);
  // Mirrored only on the way left, as from x 100 to x 40; the end of the walk turns the character
  // back.
  characterGraphic->mirrored = end.x < begin.x;
  characterGraphic->Play("move", true);
  Animate(
      unlocking_, walkSeconds, Ease::inOutSine,
      [this, begin, end](float way) { characterGraphic->object().SetPosition(Lerp(begin, end, way)); },
      [this, &to] {
        characterGraphic->mirrored = false;
        characterGraphic->Play("idle", true);
        to.DoAnimationUnlock();
      });
}

void ChapterMap::UpdateGraphicCharacter() {
  auto& deck = GetPlayerModel<DeckModel>();
  const auto slot = DeckController::TryGetSlotRepresentativeUnit(deck.SelectedDeck());
  // Without a representative unit the character keeps the skeleton it had.
  if (!slot) return;
  const auto [character, skin] = UnitController::GetResourceCharAlly(deck.GetDeckItemValue(deck.SelectedDeck(), *slot));
  characterGraphic->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(character), skin);
}

// Zoom

void ChapterMap::OnUpdate() {
  // The size is zero until the first fit, so nothing is done before Build has reached its zoom;
  // after that, a resized screen is fitted again.
  if (screen_ != Vec2{} && screen_ != rtMapScreen->Size()) UpdateMapZoom(MenuController::instance->mapZoomRx.Get());
}

void ChapterMap::UpdateMapZoom(MapZoomType type) {
  screen_ = rtMapScreen->Size();
  const float scale =
      myMapDragHandler->FitMap(rtMapBackground->Size(), screen_, MapZoomTypeExtension::ToZoomValue(type));
  Object& panel = *myMapDragHandler->tfHandler;
  // Moves the panel against the stage to bring it to the middle: a stage at x 200 with scale 1.5
  // asks for -300, which LimitPos may still change.
  const Vec2 goal = myMapDragHandler->LimitPos(center_ ? -*center_ * scale : panel.Position());
  zoom_.Clear();
  // Before the first map is shown the duration is 0, so the menu doesn't wait for a zoom nobody
  // sees. Position and scale are read at this moment, so a zoom that replaces another goes on from
  // where that one stood.
  Animate(
      zoom_, UIMainGeneral::isStoryMapInitialized ? durationEffectZoom : 0, Ease::outQuad,
      [this, &panel, goal, scale, position = panel.Position(), before = dragParent->Scale().x](float way) {
        panel.SetPosition(Lerp(position, goal, way));
        dragParent->SetScale(Lerp(before, scale, way));
      },
      [this] { onReady.Raise(); });
}
