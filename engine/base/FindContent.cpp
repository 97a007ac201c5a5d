/*
 * Climbs from the running program's path towards the root, stopping at the first "content" folder
 * that holds "assets".
 */
#include "engine/base/FindContent.h"

#include "engine/base/Log.h"

namespace fs = std::filesystem;

fs::path FindContent() {
  for (fs::path folder = fs::canonical("/proc/self/exe"); folder != folder.root_path(); folder = folder.parent_path())
    if (fs::exists(folder / "content/assets")) return folder / "content";
  throw Error("the folder \"content\" is neither beside the program nor above it");
}
