#pragma once
#include <vector>

#include "engine/ui/Widgets.h"

/// Two buttons that move a view by one card. Each is there while the view can go its way.
class ScrollArrows : public Component {
  FIELDS(Component, view, arrows)
  void OnStart() override;
  void OnUpdate() override;

  Ref<ScrollView> view;
  std::vector<Ref<Button>> arrows;  // to the left, to the right

 private:
  void Step(float way);
};
