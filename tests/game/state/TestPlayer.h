#pragma once
#include <filesystem>

#include "engine/test/TestWorld.h"
#include "engine/test/Variable.h"
#include "game/state/PlayerModelManager.h"
#include "tests/game/TestTables.h"

/// A player with files of his own, which go with the test. The tables are empty at first; `Start` loads his models.
/// He has all tutorials behind him, unless the test says otherwise.
class TestPlayer {
 public:
  TestPlayer();
  ~TestPlayer();

  /// As at the start of the program, again and again: what was in memory is gone, the files are there.
  PlayerModelManager& Start();
  PlayerModelManager& NewManager();
  /// All that his files would hold now, as text.
  static std::string Everything();
  /// The same without the records that come of looking: all in them is at its beginning.
  static std::string Holdings(const std::string& everything = Everything());
  /// He was told of all features: nothing new comes between him and the menu.
  void KnowsTheNews();
  /// All tutorials are still to come.
  void KnowsNoTutorial();
  /// One of his files has a layout that only a later version of the game knows.
  void WasInANewerGame();
  /// Below the folder of saves.
  std::filesystem::path File(const std::string& name) const { return folder_ / "PlayerModels" / name; }

  TestWorld world;
  TestTables tables;

 private:
  const Variable nowhere_{"LANG", "C"};  // whose language and law would ask him something
  std::filesystem::path folder_, before_;
};

/// Takes the place of a manager.
template <class T, class Old>
T& Replace() {
  Object& object = Old::instance->object();
  object.Remove(*Old::instance);
  return object.Add<T>();
}
