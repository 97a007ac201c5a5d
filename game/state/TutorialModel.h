#pragma once
#include "game/state/BasePlayerModel.h"

/// Which tutorials the player has behind him, and which of their steps the statistics have heard of.
class TutorialModel : public BasePlayerModel {
 public:
  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override {
    RequireVersion(version, ModelVersion(), "invalid version tutorial model -- {0}");
    stream.ReadOrWriteRxListString(tutorialCompleted, "tutorialCompleted");
    if (version >= 2) stream.ReadOrWriteListString(tutorialLogged, "tutorialLogged");
  }

  bool IsTutorialCompleted(const std::string& index) const { return tutorialCompleted.Contains(index); }
  void SetTutorialComplete(const std::string& index) { AddOnce(tutorialCompleted, index); }
  bool IsLogged(const std::string& event_name) const { return Contains(tutorialLogged, event_name); }

  RxList<std::string> tutorialCompleted;
  std::vector<std::string> tutorialLogged;
};
