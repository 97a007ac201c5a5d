/*
 * Plays the whole game with seeded monkey scripts, once as a new player and once with everything
 * owned, and then checks that a restart gives back what the player had. For that last part Goods()
 * turns the player models into one text, taken before EndEverything() and again after a new start.
 * The window belongs to no single test, so each one sets it to 1920 by 1080 at its end.
 */
#include "engine/core/Loop.h"
#include "engine/draw/Stage.h"
#include "game/app/Game.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/RewardController.h"
#include "game/state/DeckModel.h"
#include "tests/game/state/TestPlayer.h"
#include "tools/sim/Simulation.h"

namespace {

// Needs a started game, since it reads the current ItemConfig and pays through RewardController.
// Resources come by 50000 each, unit cards and treasures one of each.
void OwnEverything(const char* account = "raised") {
  UseAccount(account);
  const auto& items = GetConfig<ItemConfig>();
  for (const auto& [kind, amount] : {std::pair(items.GetConfigs(ItemType::resource), 50000),
                                     {items.GetConfigs(ContentType::upgrade, ItemType::unitcard), 1},
                                     {items.GetConfigs(ItemType::treasure_item), 1}})
    for (const auto* item : kind) RewardController::Reward(item->index_name, amount);
}

// The models are joined in a fixed order, so two of these texts can be compared directly.
std::string Goods() {
  std::string all;
  for (const char* name : {"CurrencyModel", "UnitModel", "TowerModel", "TreasureModel", "ShopModel", "DeckModel"})
    all += PlayerModelManager::ModelToString(PlayerModelManager::instance->GetPlayerModel(name));
  return TestPlayer::Holdings(all);
}

}  // namespace

// Whatever somebody presses, in whatever order: nothing fails, and there is always a way on.
TEST(Monkey, GetsAlongAsANewPlayer) {
  TestPlayer player;
  player.KnowsNoTutorial();
  StartGame();
  player.world.Play("monkey 600 1");
  Stage::SetWindowSize(1920, 1080);
}

TEST(Monkey, GetsAlongWithAllThereIs) {
  TestPlayer player;
  StartGame();
  player.world.RunUntil([] { return CurrentScene() == "4-menu"; }, 5);
  player.KnowsTheNews();
  OwnEverything();
  player.world.Play("monkey 600 2");
  Stage::SetWindowSize(1920, 1080);
}

// What he has paid, taken and chosen lies on the disk soon after, whichever screen did it.
TEST(Monkey, LosesNothingWhenTheGameIsKilled) {
  TestPlayer player;
  for (int seed : {3, 4, 5, 6, 7}) {
    SCOPED_TRACE(seed);
    StartGame();
    player.world.RunUntil([] { return CurrentScene() == "4-menu"; }, 5);
    player.KnowsTheNews();
    OwnEverything("chapter_3");
    // What was just given is written here, so only what the script changes depends on the game's
    // own saving.
    PlayerModelManager::instance->WriteAllModel();
    player.world.Play(fmt::format("monkey 120 {}\nwait 6", seed));
    // Set before Goods() reads the models; otherwise the text would hold a value that the restart
    // resets, and the comparison below would fail.
    GetPlayerModel<DeckModel>().deckUseRx = 0;  // as after each start
    const std::string goods = Goods();
    EndEverything();
    TestTables tables;
    tables.ReadShipped();
    player.Start();
    EXPECT_EQ(Goods(), goods);
    EndEverything();
  }
  Stage::SetWindowSize(1920, 1080);
}
