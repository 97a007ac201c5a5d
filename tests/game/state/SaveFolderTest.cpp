#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/Files.h"
#include "game/state/SaveFolder.h"

namespace fs = std::filesystem;

/// A kill between two steps of replacing all files leaves these folders.
TEST(SaveFolder, ReplacesAllFilesOrNoneWheneverItIsKilled) {
  struct {
    const char* moment;
    std::vector<std::pair<const char*, const char*>> files;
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

    folder.ReplaceAll({{"a", "next"}});
    EXPECT_EQ(Files::Read(root / "saves/a"), "next") << c.moment;
    EXPECT_FALSE(folder.Contains("b")) << c.moment;
  }
  fs::remove_all(root);
}

TEST(SaveFolder, KeepsAnOlderFileThatTheDiskSurelyHas) {
  const fs::path root = fs::temp_directory_path() / fmt::format("folder-{}", getpid()), file = root / "saves/a";
  fs::remove_all(root);
  SaveFolder folder(root / "saves");
  folder.Write("a", "1");
  folder.Write("a", "2");
  EXPECT_FALSE(fs::exists(root / "saves/a.old")) << "a power cut might take both";
  fs::last_write_time(file, fs::last_write_time(file) - std::chrono::minutes(5));
  folder.Write("a", "3");
  EXPECT_EQ(Files::Read(root / "saves/a.old"), "2") << "the system has written it by itself";
  fs::remove_all(root);
}
