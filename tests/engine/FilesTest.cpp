#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/Files.h"

namespace fs = std::filesystem;

TEST(Files, SavesAreForThePlayerAndContentIsForEverybody) {
  const fs::path root = fs::temp_directory_path() / fmt::format("files-{}", getpid()), before = Files::Content();
  Files::SetFolders(root / "content", Files::Data());
  Files::Write(root / "save", "1");
  Files::Write(Files::Content() / "tables/all", "2");
  Files::SetFolders(before, Files::Data());
  auto others = [&](const char* name) { return fs::status(root / name).permissions() & fs::perms::others_read; };
  EXPECT_EQ(others("save"), fs::perms::none);
  EXPECT_EQ(others("content/tables/all"), fs::perms::others_read);
  fs::remove_all(root);
}
