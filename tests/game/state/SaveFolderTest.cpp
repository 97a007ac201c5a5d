/*
 * Checks that a SaveFolder gives back a consistent set of files after kills, failed writes, links
 * and unreadable files. The tests lay out real files under a temporary folder, open a SaveFolder
 * on them and compare what it reads with what is on disk. The folders next to and inside saves
 * record how far a change had come, and from them the class decides whether to finish or drop it.
 * The folder name contains the process id, so test runs at the same time don't meet.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/Files.h"
#include "engine/test/TestWorld.h"
#include "game/state/SaveFolder.h"

namespace fs = std::filesystem;

/// A kill between two steps of saving some files, or of replacing all, leaves these folders.
TEST(SaveFolder, HoldsWhatBelongsTogetherWheneverItIsKilled) {
  // What decides is whether the new set was complete. saves.incoming counts only once saves is
  // gone, and files in gathering are dropped, whereas a file in moving belongs to a change that
  // has begun to take its place and must be finished.
  struct {
    const char* moment;
    std::vector<std::pair<const char*, const char*>> files;
    // The contents of a and b, one after the other; a missing file adds nothing.
    const char* expected;
  } cases[] = {
      {"the new files are being written",
       {{"saves/a", "old"}, {"saves/b", "old"}, {"saves.incoming/a", "ne"}},
       "oldold"},
      {"the old folder has gone",
       {{"saves.replaced/a", "old"}, {"saves.incoming/a", "new"}, {"saves.incoming/b", "new"}},
       "newnew"},
      {"all is done", {{"saves.replaced/a", "old"}, {"saves/a", "new"}, {"saves/b", "new"}}, "newnew"},
      {"all was cleared", {{"saves.cleared/a", "old"}}, ""},
      {"some changes are complete", {{"saves/a", "old"}, {"saves/b", "old"}, {"saves/gathering/a", "new"}}, "oldold"},
      {"one change has its place", {{"saves/a", "new"}, {"saves/b", "old"}, {"saves/moving/b", "new"}}, "newnew"},
  };
  fs::path root = fs::temp_directory_path() / fmt::format("folder-{}", getpid());
  for (const auto& c : cases) {
    fs::remove_all(root);
    for (auto [name, bytes] : c.files) Files::Write(root / name, bytes);
    SaveFolder folder(root / "saves");
    std::string found;
    for (const char* name : {"a", "b"}) folder.Read(name, [&](auto& bytes) { return found += bytes, true; });
    EXPECT_EQ(found, c.expected) << c.moment;
    EXPECT_FALSE(fs::exists(root / "saves.incoming")) << c.moment;

    // Replacing has to work from each of these states, leftovers included. b isn't in the new set,
    // so it must vanish rather than be merged in.
    folder.ReplaceAll({{"a", "next"}});
    EXPECT_EQ(Files::Read(root / "saves/a"), "next") << c.moment;
    EXPECT_FALSE(folder.Contains("b")) << c.moment;
  }
  fs::remove_all(root);
}

TEST(SaveFolder, TakesNothingFromWhereALinkLeads) {
  const fs::path root = fs::temp_directory_path() / fmt::format("folder-{}", getpid());
  for (const char* name : {"precious/a", "saves/b"}) Files::Write(root / name, "1");
  // The target is relative to saves, so it leads to precious. Finishing a change through this link
  // would move a out of a folder that isn't part of the saves.
  fs::create_symlink("../precious", root / "saves/moving");
  SaveFolder folder(root / "saves");
  folder.Write({{"b", "2"}});
  EXPECT_EQ(*Files::Read(root / "precious/a") + *Files::Read(root / "saves/b"), "12");
  fs::remove_all(root);
}

/// Half of what belongs together has its place when the disk gives up; the rest comes before anything newer.
TEST(SaveFolder, FinishesASaveThatFailedHalfway) {
  const fs::path root = fs::temp_directory_path() / fmt::format("folder-{}", getpid()), saves = root / "saves";
  fs::remove_all(root);
  SaveFolder folder(saves);
  folder.Write({{"a", "1"}, {"b", "1"}});
  // Without a flush the files would be too fresh to be kept as .old, and the blocked names below
  // wouldn't be touched.
  folder.Flush();
  for (const char* blocked : {"a.old", "b.old"}) {
    fs::remove(saves / blocked);
    // A directory with something in it can't be replaced by a renamed file, so the save fails at
    // this step.
    fs::create_directories(saves / blocked / "in the way");
    EXPECT_ANY_THROW(folder.Write({{"a", "2"}, {"b", "2"}}));
    fs::remove_all(saves / blocked);
    // Writing only c must first complete the failed change of a and b.
    folder.Write({{"c", "1"}});
    EXPECT_EQ(*Files::Read(saves / "a") + *Files::Read(saves / "b"), "22") << blocked;
    folder.Flush();
  }
  fs::remove_all(root);
}

/// Rights, or a bad sector. Here a link to itself can't be read.
TEST(SaveFolder, ReadsTheOlderFileWhenTheNewestCantBeRead) {
  const fs::path root = fs::temp_directory_path() / fmt::format("folder-{}", getpid()), file = root / "saves/a";
  const auto read = [&](SaveFolder& folder) {
    std::string found;
    const auto which = folder.Read("a", [&](const std::string& bytes) { return found = bytes, true; });
    EXPECT_EQ(which, SaveFolder::Found::older);
    return found;
  };
  fs::remove_all(root);
  TestWorld world;
  SaveFolder folder(root / "saves");
  Files::Write(root / "saves/a.old", "older");
  fs::create_symlink("a", file);
  world.ExpectError("can't be read");
  EXPECT_EQ(read(folder), "older");
  // The newest file is a broken link here. Setting it aside as a.old would destroy the only copy
  // that can still be read.
  folder.Write("a", "next");
  EXPECT_EQ(Files::Read(root / "saves/a.old"), "older") << "nothing that can't be read takes its place";

  for (const char* name : {"a", "a.old"}) {
    fs::remove(root / "saves" / name);
    fs::create_symlink(name, root / "saves" / name);
    // One error is expected for each file, as both are tried before the read gives up.
    world.ExpectError("can't be read");
  }
  EXPECT_ANY_THROW(read(folder)) << "to begin anew would hide what is there";
  EXPECT_TRUE(fs::is_symlink(file));
  fs::remove_all(root);
}

TEST(SaveFolder, KeepsAnOlderFileThatTheDiskSurelyHas) {
  const fs::path root = fs::temp_directory_path() / fmt::format("folder-{}", getpid()), file = root / "saves/a";
  fs::remove_all(root);
  SaveFolder folder(root / "saves");
  folder.Write("a", "1");
  folder.Write("a", "2");
  EXPECT_FALSE(fs::exists(root / "saves/a.old")) << "a power cut might take both";
  // Setting the time back by five minutes stands in for waiting until the system has written the
  // file out.
  fs::last_write_time(file, fs::last_write_time(file) - std::chrono::minutes(5));
  folder.Write("a", "3");
  EXPECT_EQ(Files::Read(root / "saves/a.old"), "2") << "the system has written it by itself";
  fs::remove_all(root);
}
