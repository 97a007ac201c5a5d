/*
 * Checks the story map: which stages, stars and dots it shows, where the hero stands and which
 * panels open. A test sets the progress through the controllers, often reloads the menu as a
 * battle's end would, and compares what is shown. The static helpers collect the visible stages
 * and dots anew at each call, so lists taken before and after a change can be compared.
 */
#include "engine/app/Script.h"
#include "game/app/LocalizationController.h"
#include "game/meta/StageController.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"
#include "tests/game/ui/MenuTest.h"

namespace {

constexpr PartType story = PartType::mode_story;

class StoryMap : public MenuTest {
 protected:
  /// As after a battle.
  void VisitAgain() {
    LoadScene("4-menu");
    world.RunFrames(2);
    // The flag is static and outlives a scene, so two frames pass in the new menu before it is
    // asked.
    world.RunUntil([] { return UIMainGeneral::isStoryMapInitialized; }, 1);
  }
  void SpeakGerman() {
    LocalizationController::instance->LoadLocalizationData(Language::German).Detach();
    world.RunSeconds(0.5);
  }
  template <class T>
  static std::vector<T*> Shown() {
    std::vector<T*> all = World::Root(Lifetime::scene).GetBelow<T>();
    // The search below the root also finds what is hidden, such as parts not in use at the moment.
    std::erase_if(all, [](T* one) { return !one->object().IsShown(); });
    return all;
  }
  static ItemStageStory& Stage(int location) {
    for (ItemStageStory* stage : Shown<ItemStageStory>())
      if (stage->Location() == location) return *stage;
    // There is no stage to refer to, and gtest turns the exception into a failure that names the
    // location.
    throw std::runtime_error(fmt::format("the map doesn't show {}", location));
  }
  static std::vector<int> ShownStages() {
    std::vector<int> locations;
    for (ItemStageStory* stage : Shown<ItemStageStory>()) locations.push_back(stage->Location());
    return locations;
  }
  static std::vector<Vec2> ShownDots() {
    std::vector<Vec2> places;
    // A dot can be shown while its line is not. Only those with a visible line count as part of
    // the path.
    for (ItemDotLinePath* dot : Shown<ItemDotLinePath>())
      if (dot->dotLine->IsShown()) places.push_back(dot->object().Position());
    return places;
  }
  // Needs a story map on the screen, since front() of an empty list is undefined.
  static Vec2 Walker() { return Shown<ContentBattleStoryMode>().front()->map->characterGraphic->object().Position(); }
  static int StarsOf(const ItemStageStory& stage) {
    // A star that was won is told by its picture, as the objects exist for the others too.
    return static_cast<int>(std::count_if(stage.starObjects.begin(), stage.starObjects.end(),
                                          [](Ref<Image> star) { return star->picture.Address() == "ui/star"; }));
  }
};

}  // namespace

TEST_F(StoryMap, AfterAFirstWinTheHeroWalksToTheNextStage) {
  const Vec2 first = Walker();
  // The first and the third star, not the second, so two must be shown.
  StageController::SaveStageAchievementReward(story, 101001, 0);
  StageController::SaveStageAchievementReward(story, 101001, 2);
  StageController::SetLocation(story, 101002);
  MenuController::nextLocationStoryModeRx = 101002;
  VisitAgain();
  EXPECT_EQ(StarsOf(Stage(101001)), 2);
  EXPECT_TRUE(Stage(101002).flagObjects.front()->IsShown());
  EXPECT_FALSE(Stage(101001).flagObjects.front()->IsShown());
  // Right after the visit the flag is already at the new stage, but the hero still stands at the
  // old one and no dots lead away.
  EXPECT_TRUE(ShownDots().empty());
  EXPECT_LT(Distance(Walker(), first), 5);

  world.RunSeconds(4);
  const auto path = ShownDots();
  EXPECT_FALSE(path.empty());
  // Only the distance between the stages is used, added to where he stood. His own place need not
  // be measured from the same point as theirs.
  const Vec2 way = Stage(101002).object().Position() - Stage(101001).object().Position();
  EXPECT_LT(Distance(Walker(), first + way), 1);

  // Away to another chapter and back. A walk that started again would move him or change the dots.
  Menu().SelectMap(story, 1, 2);
  Menu().SelectMap(story, 1, 1);
  world.RunSeconds(0.5);
  EXPECT_LT(Distance(Walker(), first + way), 1) << "he walks once";
  EXPECT_EQ(ShownDots(), path);
}

TEST_F(StoryMap, AWonStageOpensAgainAndItsNeighbourIsOneStepAway) {
  StageController::SetLocation(story, 101003);
  // The stage just won opens by itself, so the panel begins at stage 2 although stage 3 is the
  // next one.
  MenuController::locationClearedStoryMode = 101002;
  MenuController::nextLocationStoryModeRx = 101003;
  VisitAgain();
  EXPECT_TRUE(world.Play("expect localizedStage Stage 2\ntap btnNextStage\nwait 0.1\nexpect localizedStage Stage 3"));
}

TEST_F(StoryMap, OnlyStagesThatWereReachedOpen) {
  StageController::SetLocation(story, 101003);
  // Counted from 0, this is stage 4, one beyond what was reached. Stage 3, at index 2, has to
  // open.
  world.Play("tap ItemStageStory[3]/btnStage\nwait 0.4");
  EXPECT_TRUE(FindShown("ContentSelectStagePresenter").empty());
  EXPECT_TRUE(world.Play("tap ItemStageStory[2]/btnStage\nwait 0.4\nexpect localizedStage Stage 3"));
}

TEST_F(StoryMap, QuickChangesOfTheChapterLeaveOneMap) {
  StageController::SetLocation(story, 103004);
  Menu().SelectMap(story, 1, 3);
  world.RunSeconds(0.5);
  const auto stages = ShownStages();
  const auto dots = ShownDots();
  EXPECT_EQ(stages, StageController::GetStages(story, 1, 3));
  // With 0 frames the second change comes before the first has had one. The others interrupt it
  // one to three frames later, when leftovers of chapter 1 could remain.
  for (int frames : {0, 1, 2, 3}) {
    Menu().SelectMap(story, 1, 1);
    world.RunFrames(frames);
    Menu().SelectMap(story, 1, 3);
    world.RunSeconds(0.5);
    EXPECT_EQ(ShownStages(), stages);
    EXPECT_EQ(ShownDots(), dots);
  }
}

TEST_F(StoryMap, AChestOpensForAllStars) {
  StageController::SetLocation(story, 101003);
  for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(story, 101001, star);
  // One star is not enough, so the chest of the second stage stays shut, while the first stage
  // with all three opens its own.
  StageController::SaveStageAchievementReward(story, 101002, 0);
  VisitAgain();
  world.Play("tap ItemStageStory[1]/btnEarnReward\nwait 0.5");
  EXPECT_TRUE(FindShown("PopupBoxSelection").empty());
  world.Play("tap ItemStageStory[0]/btnEarnReward\nuntil PopupBoxSelection 1");
}

TEST_F(StoryMap, AnotherLanguageDoesntTellOfTheLastWinAgain) {
  StageController::SetLocation(story, 101002);
  MenuController::locationClearedStoryMode = 101001;
  VisitAgain();
  // The panel must have come and been closed first, otherwise its absence after the change of
  // language would prove nothing.
  ASSERT_TRUE(world.Play("until ContentSelectStagePresenter 1\nkey back\nwait 0.2"));
  SpeakGerman();
  EXPECT_TRUE(FindShown("ContentSelectStagePresenter").empty());
}

TEST_F(StoryMap, WaysIntoItWorkRightAfterAnotherLanguage) {
  StageController::SetLocation(story, 205001);
  Menu().SelectContent(MenuContentType::shop);
  SpeakGerman();
  // Called from the shop right after the reload. The story map wasn't on the screen then and still
  // has to lead to the other mode.
  EXPECT_TRUE(Menu().OnNavigate(TooltipShortcutType::mode_infinity));
  world.RunFrames(2);
  EXPECT_FALSE(FindShown("ContentBattleInfiniteMode").empty());
}

TEST_F(StoryMap, FillsAWindowThatHasGrown) {
  constexpr Vec2 wide{2400, 1080};
  // Pushes the map to the right before the window grows, so that the old position may be too far
  // for the new size.
  world.Play("drag -300 -250 500 -250 0.5");
  World::SetRootSize(wide);
  world.RunSeconds(0.5);
  const ChapterMap& map = *Shown<ContentBattleStoryMode>().front()->map;
  // A map 3000 wide may be moved by 540 in a window of 1920, but only by 300 in one of 2400.
  // Beyond that, a bare strip would show.
  EXPECT_LE(map.myMapDragHandler->tfHandler->Position().x, (map.imgBackgroundMap->object().Size().x - wide.x) / 2);
  // Set through a static call, so it is put back for the tests that follow.
  World::SetRootSize({1920, 1080});
}
