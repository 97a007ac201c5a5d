#pragma once
#include "engine/core/Fields.h"

/// For a screen that was drawn 1080 high: where there is more height it grows, up to `most` times, and shows less in
/// width.
class GrowsWithView : public Component {
  FIELDS(Component, most)
  void OnStart() override { OnUpdate(); }
  void OnUpdate() override;

  float most = 1.3f;

 private:
  Vec2 room_;
};
