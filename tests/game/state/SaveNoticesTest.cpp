#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "game/app/Game.h"
#include "game/state/SettingModel.h"
#include "tests/game/state/TestPlayer.h"

namespace fs = std::filesystem;

/// What a player hears of his saves, in the running game.
TEST(SaveNotices, ANewerSaveEndsTheStartWithAWayOut) {
  TestPlayer player;
  player.tables.ReadShipped();
  player.Start();
  PlayerModelManager::instance->object().Destroy();
  std::string pad("\1\0\0\0\0", 5), body("\4\0\0\0\x09\0\0\0", 8);  // version 9 of a model that has one
  Files::Write(player.File("TreasureModel.bin"), pad + body + pad);
  StartGame();
  player.world.Play(
      "until PopupForceUpdate\nwait 0.5\n"
      "expect txtDesc Your save comes from a newer version. Update the game to go on. Nothing was changed.\n"
      "tap btnConfirm");
  EXPECT_EQ(CurrentScene(), "loading");
}

TEST(SaveNotices, APlayerHearsThatTheDiskIsFull) {
  TestPlayer player;
  StartGame();
  player.world.RunUntil([] { return CurrentScene() == "4-menu"; }, 5);
  player.world.ExpectError("can't be saved");
  fs::create_directories(player.File("SettingModel.bin.new") / "in the way");
  GetPlayerModel<SettingModel>().Save();
  player.world.Play("until imgBanner 15\nwait 0.5\nexpect txt The game can’t save. Is the disk full?");
}
