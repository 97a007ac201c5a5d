#pragma once
#include "engine/core/Template.h"
#include "game/base/SceneSingleton.h"
#include "game/ui/tutorial/MessageBoxItem.h"

/// The one message box of a scene whose widgets the tutorial points at. It follows them on a layer of its own, so that
/// it neither shrinks nor fades with them.
class TutorialBoxController : public SceneSingleton<TutorialBoxController> {
  FIELDS(SceneSingleton, messageBoxItem)
  void OnUpdate() override;

  Template messageBoxItem;

 private:
  Ref<MessageBoxItem> box_;
};
