/*
 * Runs the whole game on save files that a test has prepared or spoiled, and reads what the player
 * is then told. Each test makes a TestPlayer first, so that the files lie in a folder of its own,
 * and then drives the screen with short scripts through that player's world. What a start has to
 * find on disk is written before the StartGame that should find it.
 */
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/app/Script.h"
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
  player.WasInANewerGame();
  StartGame();
  player.world.Play(
      "until PopupForceUpdate\nwait 0.5\n"
      "expect txtDesc Your save comes from a newer version. Update the game to go on. Nothing was changed.\n"
      "tap btnConfirm");
  // The button leads no further: the scene is still the loading one.
  EXPECT_EQ(CurrentScene(), "loading");
}

TEST(SaveNotices, ASecondGameWaitsUntilTheFirstHasEnded) {
  TestPlayer player;
  // File("") ends in a slash, so parent_path takes off just that slash, and the lock becomes
  // PlayerModels.lock beside the folder.
  const fs::path lock = player.File("").parent_path().string() + ".lock";
  Files::Write(lock, "");
  // A flock belongs to the opened file, not to the process. This second opening can therefore play
  // the first game, though both run in one program.
  const int first = open(lock.c_str(), O_RDWR);
  ASSERT_EQ(flock(first, LOCK_EX | LOCK_NB), 0);
  StartGame();
  const std::string notice =
      "until panelError\nwait 0.5\nexpect txtReason The game is already open. Close the other window and try again.\n"
      "tap btnRetry\nwait 0.5\n";
  // Played twice: a retry while the lock is still held must bring the same notice again.
  ASSERT_TRUE(player.world.Play(notice + notice));
  EXPECT_FALSE(fs::exists(player.File("")));
  // Closing the descriptor lets go of the lock, so the next retry gets through.
  close(first);
  ASSERT_TRUE(player.world.Play("tap btnRetry"));
  player.world.RunUntil([] { return CurrentScene() == "4-menu"; }, 5);
}

TEST(SaveNotices, AfterDamageThePlayerSaysWhetherTheCloudFollows) {
  TestPlayer player;
  for (const bool hasAccount : {false, true}) {
    StartGame();
    player.world.RunUntil([] { return CurrentScene() == "4-menu"; }, 5);
    GetPlayerModel<SettingModel>().needToLogin = hasAccount;
    GetPlayerModel<SettingModel>().Save();
    PlayerModelManager::instance->FlushModels();
    Files::Write(player.File("UnitModel.bin"), "half a fi");
    player.world.ExpectError("UnitModel");
    EndEverything();
    StartGame();
    player.world.Play("until PopupYesNoOk/btnOk\nwait 0.5");
    // The place is kept as numbers, so the second tap lands there even if the button has gone by
    // then.
    const Vec2 answer = FindShown("PopupYesNoOk/btnOk").front()->WorldPosition() + Vec2{90, 0};
    player.world.Play(fmt::format("tap {0} {1}\nwait 0.2\ntap {0} {1}\nwait 1", answer.x, answer.y));
    // With an account the uploads stay held after both taps, and the question with btnYes is still
    // to be answered. Without one nothing is held any more.
    EXPECT_EQ(PlayerModelManager::instance->AreUploadsHeld(), hasAccount) << "a second click is no answer";
    if (hasAccount) player.world.Play("tap PopupYesNoOk/btnYes\nwait 0.5");
    EXPECT_FALSE(PlayerModelManager::instance->AreUploadsHeld());
    EndEverything();
  }
}

TEST(SaveNotices, APlayerHearsThatTheDiskIsFull) {
  TestPlayer player;
  StartGame();
  player.world.RunUntil([] { return CurrentScene() == "4-menu"; }, 5);
  player.world.ExpectError("can't be saved");
  // A folder that isn't empty stands where the new file has to go. It can't be opened for writing,
  // so the save fails much as it would on a full disk.
  fs::create_directories(player.File("gathering/SettingModel.bin.new") / "in the way");
  GetPlayerModel<SettingModel>().Save();
  player.world.Play("until imgBanner 15\nwait 0.5\nexpect txt The game can’t save. Is the disk full?");
}
