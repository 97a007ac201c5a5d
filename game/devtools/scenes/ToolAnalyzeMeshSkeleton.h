#pragma once
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/base/SceneSingleton.h"

/// Shows all characters, one after the other, and writes down for the artists whose drawing has too many corners.
class ToolAnalyzeMeshSkeleton : public SceneSingleton<ToolAnalyzeMeshSkeleton> {
  FIELDS(SceneSingleton, btnCheck, btnHome, txtName, skeletonAnimation, heavyPerformanceMesh, editor)
  void OnStart() override;

  Ref<Button> btnCheck, btnHome;
  Ref<Label> txtName;
  Ref<SkeletonView> skeletonAnimation;
  int heavyPerformanceMesh = 300;   // corners from which on one is written down
  std::vector<std::string> editor;  // what shows the report, with its arguments; it must stay until it is closed

 private:
  Task<> CheckAllMeshSkeleton();
  Latest check_;
};
