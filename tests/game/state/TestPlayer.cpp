/*
 * Gives a test its own folder of saves and a manager that loads from it, and turns the loaded
 * models into text that can be compared. The constructor points Files at the new folder and the
 * destructor puts the former one back. Those folders, the manager's instance and
 * ExperiencedPlayer::isWanted are shared by the whole process, so one player at a time is the
 * rule. Everything and KnowsTheNews need a manager with its models loaded, as Start leaves it.
 */
#include "tests/game/state/TestPlayer.h"

#include <unistd.h>

#include "engine/base/Files.h"
#include "game/data/ConfigManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/Match.h"
#include "game/devtools/ExperiencedPlayer.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TreasureModel.h"
#include "game/state/TutorialModel.h"

namespace fs = std::filesystem;

namespace {
/// In memory where that can be had: tests save thousands of times.
fs::path Temporary() { return fs::exists("/dev/shm") ? "/dev/shm" : fs::temp_directory_path(); }

// Claims a version one higher, yet hands the real model its own number. If that is 3, the file
// says 4 while its content is laid out as 3.
struct NewerTreasures : TreasureModel {
  int ModelVersion() const override { return TreasureModel::ModelVersion() + 1; }
  void ReadOrWrite(IFileStream& stream, int version) override { TreasureModel::ReadOrWrite(stream, version - 1); }
};
}  // namespace

// The process number in the name keeps tests that run side by side apart. Whatever an earlier
// process of that number left behind is removed first.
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

// The old manager goes before the new one comes, since both would claim the one instance.
PlayerModelManager& TestPlayer::NewManager() {
  if (PlayerModelManager::instance) PlayerModelManager::instance->object().Destroy();
  return world.Add<PlayerModelManager>();
}

PlayerModelManager& TestPlayer::Start() {
  PlayerModelManager& manager = NewManager();
  manager.LoadAllModels();
  return manager;
}

std::string TestPlayer::Everything() {
  std::string all;
  for (const std::string& name : PlayerModelManager::instance->GetListModelNames())
    all += PlayerModelManager::ModelToString(PlayerModelManager::instance->GetPlayerModel(name)) + "\n";
  return all;
}

// Goes from the last line to the first, so that at a heading it is known whether anything below it
// was kept. After "\tlevel=7" (depth 1) the heading "unit{3" (depth 0) stays, as "unit". A heading
// of the same depth just above it has nothing of its own and is dropped. The result is in reverse
// order.
std::string TestPlayer::Holdings(const std::string& everything) {
  std::vector<std::string> lines;
  std::stringstream all(everything);
  for (std::string line; std::getline(all, line);) lines.push_back(line);
  std::string held;
  size_t below = 0;  // how deep the last line is that was kept
  for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
    const size_t depth = line->find_first_not_of('\t'), equals = line->find('=');
    const std::string value = equals == line->npos ? "" : line->substr(equals + 1);
    // Two players who differ in nothing but such values count as equal.
    const bool isEmpty = IsOneOf<std::string>(value, {"0", "1", "False", "[]"}) || line->find("version=") != line->npos;
    if (isEmpty || (value.empty() && below <= depth)) continue;
    below = depth;
    held += line->substr(0, line->find('{')) + "\n";  // its number of records doesn't matter
  }
  return held;
}

void TestPlayer::KnowsTheNews() {
  for (const auto& row : GetConfig<ContentConfig>())
    GetPlayerModel<NotificationModel>().AddContentNotified(EnumName(row.index));
}

// Before the models are loaded the flag alone is changed; afterwards the list of finished
// tutorials is emptied as well.
void TestPlayer::KnowsNoTutorial() {
  ExperiencedPlayer::isWanted = false;
  if (PlayerModelManager::AreModelsLoaded()) GetPlayerModel<TutorialModel>().tutorialCompleted.Clear();
}

void TestPlayer::WasInANewerGame() {
  NewerTreasures model;
  // The manager didn't make this model, so it gets its name by hand.
  model.name = "TreasureModel";
  Files::Write(File("TreasureModel.bin"), PlayerModelFile_binary().WriteModel(model));
}
