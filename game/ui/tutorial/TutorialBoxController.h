#pragma once
#include "engine/core/Event.h"
#include "engine/core/Template.h"
#include "game/base/SceneSingleton.h"
#include "game/data/GuideEnums.h"
#include "game/ui/tutorial/MessageBoxItem.h"

/// The one message box of a scene whose widgets the tutorial points at.
class TutorialBoxController : public SceneSingleton<TutorialBoxController> {
  FIELDS(SceneSingleton, messageBoxItem)
  void OnStart() override;

  void ShowMessageBox(Object& target, Vec2 offset, const TutorialScriptConfigItem::Attribute& line);
  void DisableMessageBox();
  bool ContainMessageBox() const { return static_cast<bool>(boxExisted_); }

  /// Raised by screens that have put something new on top: the dialogue comes above it.
  Event<> cmdSibling;
  Template messageBoxItem;

 private:
  bool SkipShowingBox(const TutorialScriptConfigItem::Attribute& line) const;
  Ref<MessageBoxItem> boxExisted_;  // goes with the widget that it lies on
  TutorialTargetNameType lastTargetType_ = {};
};
