#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "tests/game/ui/MenuTest.h"

namespace {

class EventMap : public MenuTest, public testing::WithParamInterface<PartType> {
 protected:
  EventMap() {
    StageController::SetLocation(PartType::mode_story, 201001);  // far enough for events
    stages = StageController::GetStages(mode);
    StageController::SetLocation(mode, stages[2]);
    for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(mode, stages[0], star);
    StageController::SaveStageAchievementReward(mode, stages[1], 0);
  }
  void Says(const std::string& steps) { ASSERT_TRUE(world.Play(steps)); }
  void Open() {
    Says(mode == PartType::event_frozen ? "tap btnEventFrozen\nwait 0.3" : "tap btnEventNormal\nwait 0.3");
  }
  static bool IsShown(const char* name) { return World::Root(Lifetime::scene).FindBelow(name)->IsShown(); }

  const PartType mode = GetParam();
  std::vector<int> stages;
};

INSTANTIATE_TEST_SUITE_P(Both, EventMap, testing::Values(PartType::event_normal, PartType::event_frozen));

}  // namespace

TEST_P(EventMap, AllStarsOfAStageBringGemsOnce) {
  Open();
  const auto gems = [] { return GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem); };
  const int64_t before = gems();
  Says("tap ItemStageEvent[1]/btnReward\nwait 0.5");
  EXPECT_EQ(gems(), before) << "one star isn't enough";
  Says("tap ItemStageEvent[0]/btnReward\nuntil PopupReceiveReward");
  EXPECT_EQ(gems(), before + 10);
  EXPECT_TRUE(StageController::IsStageBonusAchievementClaimed(mode, stages[0]));
}

TEST_P(EventMap, OnlyReachedStagesWithStarsLeftOpen) {
  Open();
  Says("tap ItemStageEvent[0]/btnStage\nwait 0.4\nexpect ItemBanner You have all the stars of this stage.\nwait 3");
  Says("tap ItemStageEvent[3]/btnStage\nwait 0.3");
  EXPECT_FALSE(IsShown("contentSelectStage"));
  Says("tap ItemStageEvent[2]/btnStage\nwait 0.3\nexpect localizedStage Stage 3");
}
