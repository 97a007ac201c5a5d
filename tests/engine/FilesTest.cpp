/*
 * Checks who may read the files that Files writes, and that links in their way aren't followed.
 * Each test works in a temporary folder named after the process and removes it at the end.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/Files.h"

namespace fs = std::filesystem;

TEST(Files, SavesAreForThePlayerAndContentIsForEverybody) {
  const fs::path root = fs::temp_directory_path() / fmt::format("files-{}", getpid()), before = Files::Content();
  Files::SetFolders(root / "content", Files::Data());
  Files::Write(root / "save", "1");
  Files::Write(Files::Content() / "tables/all", "2");
  // The folders hold for the whole program, so the old one is put back before anything is checked.
  Files::SetFolders(before, Files::Data());
  auto others = [&](const char* name) { return fs::status(root / name).permissions() & fs::perms::others_read; };
  EXPECT_EQ(others("save"), fs::perms::none);
  EXPECT_EQ(others("content/tables/all"), fs::perms::others_read);
  fs::remove_all(root);
}

TEST(Files, NothingIsWrittenThroughALink) {
  const fs::path root = fs::temp_directory_path() / fmt::format("files-{}", getpid());
  Files::Write(root / "precious", "1");
  // Write goes by way of "save.new", so a link of that name lies in the path of "save".
  for (const char* link : {"save.new", "events"}) fs::create_symlink("precious", root / link);
  EXPECT_ANY_THROW(Files::Append(root / "events", "2"));
  EXPECT_ANY_THROW(Files::Write(root / "save", "2"));
  Files::Write(root / "save", "2");  // the link has gone
  // "1" shows that the linked file was left alone, "2" that the second Write went through.
  EXPECT_EQ(*Files::Read(root / "precious") + *Files::Read(root / "save"), "12");
  fs::remove_all(root);
}
