#include "tests/game/state/TestPlayer.h"

#include <unistd.h>

#include "engine/base/Files.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentConfig.h"
#include "game/devtools/ExperiencedPlayer.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TreasureModel.h"
#include "game/state/TutorialModel.h"

namespace fs = std::filesystem;

namespace {
/// In memory where that can be had: tests save thousands of times.
fs::path Temporary() { return fs::exists("/dev/shm") ? "/dev/shm" : fs::temp_directory_path(); }

struct NewerTreasures : TreasureModel {
  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int) override { TreasureModel::ReadOrWrite(stream, 1); }
};
}  // namespace

TestPlayer::TestPlayer() : folder_(Temporary() / fmt::format("player-{}", getpid())), before_(Files::Data()) {
  fs::remove_all(folder_);
  Files::SetFolders(Files::Content(), folder_);
  ExperiencedPlayer::isWanted = true;
}

TestPlayer::~TestPlayer() {
  ExperiencedPlayer::isWanted = false;
  Files::SetFolders(Files::Content(), before_);
  fs::remove_all(folder_);
}

PlayerModelManager& TestPlayer::NewManager() {
  if (PlayerModelManager::instance) PlayerModelManager::instance->object().Destroy();
  return world.Add<PlayerModelManager>();
}

PlayerModelManager& TestPlayer::Start() {
  PlayerModelManager& manager = NewManager();
  manager.LoadAllModels();
  return manager;
}

void TestPlayer::KnowsTheNews() {
  for (const auto& row : GetConfig<ContentConfig>())
    GetPlayerModel<NotificationModel>().AddContentNotified(EnumName(row.index));
}

void TestPlayer::KnowsNoTutorial() {
  ExperiencedPlayer::isWanted = false;
  if (PlayerModelManager::AreModelsLoaded()) GetPlayerModel<TutorialModel>().tutorialCompleted.Clear();
}

void TestPlayer::WasInANewerGame() {
  NewerTreasures model;
  model.name = "TreasureModel";
  Files::Write(File("TreasureModel.bin"), PlayerModelFile_binary().WriteModel(model));
}
