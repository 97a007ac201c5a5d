#pragma once
#include <vector>

#include "engine/ui/Widgets.h"

/// Two buttons that move a view by one card. Each is there while the view can go its way, or both as soon as there are
/// more cards than `fits`: then the one that leads nowhere is grey.
class ScrollArrows : public Component {
  FIELDS(Component, view, arrows, fits)
  void OnStart() override;
  void OnUpdate() override;

  Ref<ScrollView> view;
  std::vector<Ref<Button>> arrows;  // to the left, to the right
  int fits = -1;

 private:
  void Step(float way);
};
