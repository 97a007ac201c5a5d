#pragma once
#include <string>
#include <vector>

#include "engine/core/Action.h"
#include "engine/core/Task.h"
#include "engine/draw/Picture.h"
#include "game/base/SceneSingleton.h"

/// Another game of the house.
struct PromotedGame {
  std::string package;
  Picture icon;
};

/// What the page with other games shows.
struct MorePage {
  Picture background, gotIt, iconBack, more, start, close;
  std::vector<PromotedGame> games;
};

/// A page with other games of the house, now and then after the start. What it shows comes from the address in
/// ServerAPIConfig; without one there is no page.
class MoreManager : public SceneSingleton<MoreManager> {
 public:
  /// Loads the page beside the start of the game.
  void Init(std::string packageName);
  /// Whether the player gets it this time: never at the first start, nor when he wanted it no more.
  bool CheckMoreGame();
  /// False when the page isn't ready; then `onClose` is never called.
  bool LoadMoreGameScene(Action<> onClose);
  void Close();
  const MorePage& Page() const { return page_; }
  /// Whether he wants it no more.
  static bool GetAutoIgnore();
  static void SetAutoIgnore(bool value);

 private:
  Task<> Load(std::string packageName);

  MorePage page_;  // with games once it is ready
  Action<> onClose_;
  int viewRate_ = 10;  // per cent of the starts
  bool isFirstRun_ = false, isChecked_ = false;
};
