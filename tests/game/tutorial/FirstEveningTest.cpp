#include "engine/core/Loop.h"
#include "game/app/Game.h"
#include "game/battle/flow/GameController.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/UIMainGeneral.h"
#include "tests/game/state/TestPlayer.h"
#include "tests/game/tutorial/GuidedPlayer.h"

namespace {

class FirstEvening : public testing::Test {
 protected:
  FirstEvening() {
    player.KnowsNoTutorial();
    StartGame();
  }
  void Follow(const std::string& tutorial) {
    guided.heard.clear();
    guided.Follow(tutorial, 600);
    EXPECT_EQ(guided.heard, LinesOf(tutorial));
  }

  TestPlayer player;
  TestWorld& world = player.world;
  GuidedPlayer guided{world};
};

}  // namespace

TEST_F(FirstEvening, LeadsToAHeroWhoHasLearntSomething) {
  Follow("first_battle");
  Follow("first_stage");
  Follow("stage_1_1_tutorial_01");
  world.Play("wait 1\ntap btnAutoOption\nwait 0.1\ntap btnAuto");
  Follow("after_first_win");
  EXPECT_EQ(CurrentScene(), "4-menu");
  world.RunSeconds(0.5);
  EXPECT_EQ(StageController::GetLocationValue(PartType::mode_story), 101002);
}
