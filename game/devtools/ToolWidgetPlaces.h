#pragma once
#include <string>

#include "engine/ui/Widgets.h"
#include "game/base/SceneSingleton.h"

/// Where the object that it is put on stands: from its parent's own point, and from its anchors, as templates say it.
class MyCustomCheckComponentProperty : public Component {
 public:
  void CheckLocalPosition() { localPos = object().ToParent().origin; }
  void CheckAnchorPosition() { anchorPos = object().Position(); }

  Vec2 localPos, anchorPos;
};

/// Lies over the whole screen: a tap shows where the widget below it stands, further taps there go through all that lie
/// below that one. Nothing else is touched meanwhile, and a battle waits.
class ToolWidgetPlaces : public SceneSingleton<ToolWidgetPlaces> {
  FIELDS(SceneSingleton, txtWidget, txtPlaces, mark, panel, btnClose)
  void OnStart() override;
  void OnShow() override;
  void OnHide() override { battle_.Clear(); }
  static void Open();

  Ref<Label> txtWidget, txtPlaces;
  Ref<Object> mark, panel;
  Ref<Button> btnClose;

 private:
  void Pick(Vec2 point);
  void Show(Object& widget, const Rect& area);

  Vec2 point_;
  size_t below_ = 0;  // how many lie over the one that is shown
  Subscriptions battle_;
};
