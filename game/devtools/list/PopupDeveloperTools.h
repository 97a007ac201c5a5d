#pragma once
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"

/// One tool of the list.
class DeveloperToolItem : public Component {
  FIELDS(Component, btnOpen, txtName, txtPlace)
  Ref<Button> btnOpen;
  Ref<Label> txtName, txtPlace;
};

/// All tools of developers, each a press away. A battle waits meanwhile.
class PopupDeveloperTools : public BasePopup {
  FIELDS(BasePopup, tools, tool)
  void OnStart() override;

  Ref<Object> tools;
  Template tool;
};
