#include "game/devtools/scenes/ToolAnalyzeMeshSkeleton.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(ToolAnalyzeMeshSkeleton);

static const DeveloperTool meshes("Heavy drawings", DeveloperTool::menu, [] { LoadScene("tool-heavy-drawings"); });

namespace {

/// Of a program with its arguments, no shell between. Nothing when it can't be started.
std::optional<pid_t> Start(std::vector<std::string> words) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t process = 0;
  const bool isStarted = posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0;
  return isStarted ? std::optional(process) : std::nullopt;
}

/// It lies there for as long as somebody reads it, also when the tool is closed before.
Task<> ShowReport(std::filesystem::path filePath, std::vector<std::string> editor) {
  std::vector<std::string> words = editor;
  words.push_back(filePath);
  const std::optional<pid_t> process = Start(words);
  int result = 0;
  if (process) co_await Until([&] { return waitpid(*process, &result, WNOHANG) != 0; });
  if (!process || result != 0) {
    LogInfo("{} can't be opened with {}: it waits there", filePath.string(), fmt::join(editor, " "));
    co_return;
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
  for (const std::string& name : Skeleton::Names()) {
    txtName->SetText(name);
    skeletonAnimation->SetSkeleton(Skeleton::Load(name));
    skeletonAnimation->Play("move", true);
    const int corners = 4 * skeletonAnimation->skeleton.PartCount();
    if (corners >= heavyPerformanceMesh)
      report += fmt::format("\n {}\n Vertex Count : {}\n{:->41}", name, corners, "");
    co_await Seconds(untilTheNext);
  }
  const auto filePath = Files::Data() / "heavy_skeleton_mesh.txt";
  Files::Write(filePath, report);
  ShowReport(filePath, editor).Detach();
}
