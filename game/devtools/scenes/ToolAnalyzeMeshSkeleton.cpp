/*
 * Goes through all skeletons by name, shows each for a moment and notes those whose corner count
 * reaches heavyPerformanceMesh. The notes become a text file, which ShowReport opens in an outside
 * program and deletes afterwards. That last step is detached from the check, so it takes copies of
 * all it needs.
 */
#include "game/devtools/scenes/ToolAnalyzeMeshSkeleton.h"

#include "engine/app/RunProgram.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "game/devtools/Tell.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(ToolAnalyzeMeshSkeleton);

static const DeveloperTool meshes("Heavy drawings", DeveloperTool::menu, [] { LoadScene("tool-heavy-drawings"); });

namespace {

/// It lies there for as long as somebody reads it, also when the tool is closed before.
Task<> ShowReport(std::filesystem::path filePath, std::vector<std::string> editor, bool isWorthIt) {
  std::vector<std::string> words = editor;
  words.push_back(filePath);
  // The file is kept only if the program failed and the report names a drawing; in all other cases
  // it is deleted once the program has ended.
  if (co_await RunProgram(std::move(words)) != 0 && isWorthIt) {
    const std::string where = fmt::format("{} can't show the report. It lies in {}", editor.at(0), filePath.string());
    LogInfo("{}", where);  // to be copied
    co_return TellRefused(where);
  }
  const bool isDeleted = std::filesystem::remove(filePath);
  LogInfo("File {}: {}", isDeleted ? "deleted" : "not found", filePath.string());
}

}  // namespace

void ToolAnalyzeMeshSkeleton::OnStart() {
  btnCheck->onClick.Subscribe(subs, [this] { check_.Start([this] { return CheckAllMeshSkeleton(); }); });
  btnHome->onClick.Subscribe(subs, [] { LoadScene("4-menu"); });
}

Task<> ToolAnalyzeMeshSkeleton::CheckAllMeshSkeleton() {
  constexpr double untilTheNext = 0.33;
  std::string report = "[PLEASE GIVE THIS TO ARTIST SO THEY CAN CHECK VERTICES IN SKELETON]";
  bool isAnyHeavy = false;
  for (const std::string& name : Skeleton::Names()) {
    txtName->SetText(name);
    skeletonAnimation->SetSkeleton(Skeleton::Load(name));
    skeletonAnimation->Play("move", true);
    // Counts four corners for each part: at a limit of 300, 75 parts are noted and 74, with 296
    // corners, are not.
    const int corners = 4 * skeletonAnimation->skeleton.PartCount();
    if (corners >= heavyPerformanceMesh) {
      // The last field fills an empty text up to 41 dashes, a line between entries.
      report += fmt::format("\n {}\n Vertex Count : {}\n{:->41}", name, corners, "");
      isAnyHeavy = true;
    }
    co_await Seconds(untilTheNext);
  }
  const auto filePath = Files::Data() / "heavy_skeleton_mesh.txt";
  try {
    Files::Write(filePath, report);
  } catch (const std::exception& error) {
    // Without a file there is nothing to open, so the check ends here.
    co_return TellRefused(error.what());
  }
  if (!isAnyHeavy) TellDone(fmt::format("No drawing has {} corners or more", heavyPerformanceMesh));
  // The report opens also when nothing was heavy; it then holds just its first line.
  ShowReport(filePath, editor, isAnyHeavy).Detach();
}
