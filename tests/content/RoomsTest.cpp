/*
 * Keeps the dependencies between the source folders in one direction. The test walks through the
 * sources, finds each quoted include and compares the places of both files in the list of rooms,
 * whose order is thus the rule itself. Paths are relative, so it has to run in the project's root.
 */
#include <gtest/gtest.h>

#include "engine/base/Files.h"

namespace {

/// Each room uses only those that stand before it, and the game all of the engine.
const std::vector<std::string> rooms = {"engine/base",        "engine/core",   "engine/draw",  "engine/skeleton",
                                        "engine/particle",    "engine/text",   "engine/audio", "engine/ui",
                                        "engine/net",         "engine/app",    "engine/test",  "game/base",
                                        "game/serialization", "game/data",     "game/app",     "game/services",
                                        "game/state",         "game/meta",     "game/ui",      "game/battle",
                                        "game/tutorial",      "game/devtools", "game/spare"};

/// Its place among them; "game/ui/shop/ContentShop.cpp" stands in "game/ui".
size_t RoomOf(const std::string& file) {
  // Cuts at the second slash; without one the whole path remains. What isn't in the list gets
  // rooms.size(), here 23.
  std::string room = file.substr(0, file.find('/', file.find('/') + 1));
  return static_cast<size_t>(std::find(rooms.begin(), rooms.end(), room) - rooms.begin());
}

}  // namespace

TEST(Rooms, UseOnlyThoseBelowThem) {
  int files = 0;
  for (const char* house : {"engine", "game"})
    for (const auto& entry : std::filesystem::recursive_directory_iterator(house)) {
      const std::string file = entry.path();
      // main.cpp lies directly in "game" and so in no room.
      if (!entry.is_regular_file() || file == "game/main.cpp" || !(file.ends_with(".h") || file.ends_with(".cpp")))
        continue;
      ++files;
      ASSERT_LT(RoomOf(file), rooms.size()) << file << " stands in no room";
      const std::string text = *Files::Read(entry.path()), start = "#include \"";
      for (size_t at = text.find(start); at != text.npos; at = text.find(start, at + 1)) {
        size_t from = at + start.size();
        std::string used = text.substr(from, text.find('"', from) - from);
        // The own room is allowed. "game/ui" (18) may include "game/services" (15) but not the
        // reverse, and an include from no room gets 23 and fails too.
        EXPECT_LE(RoomOf(used), RoomOf(file)) << file << " includes " << used;
      }
    }
  // Guards against a walk that finds next to nothing and passes.
  EXPECT_GT(files, 500);
}
