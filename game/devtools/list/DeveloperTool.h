#pragma once
#include <functional>
#include <string>
#include <vector>

/// A line of the developers' list, which `--developer` and F1 open. It stands in the tool's source file, and nowhere
/// else is anything to be added:
///
///   static const DeveloperTool console("Battle console", DeveloperTool::battle, [] { ... });
///
/// Texts of these tools are for us alone: plain English, without keys (`DropDown::SetupTexts`).
struct DeveloperTool {
  enum Place { anywhere, menu, battle };  // where it can be opened

  DeveloperTool(std::string name, Place place, std::function<void()> open);
  DeveloperTool(const DeveloperTool&) = delete;
  bool CanOpen() const;

  const std::string name;
  const Place place;
  const std::function<void()> open;

  /// By name.
  static std::vector<const DeveloperTool*> All();
};
