#pragma once
#include <optional>

#include "engine/core/Fields.h"

/// Moves a large panel, such as a map, with the finger. Clicks and the ends of a drag are told by the PointerTarget of
/// its object.
class MyDragHandler : public Component {
  FIELDS(Component, tfHandler, directionApplied)
  void OnCreate() override;

  /// How far the panel may go to each side of where it was made. Until this is said it goes anywhere; a panel smaller
  /// than its screen, which would need less than nothing, stays in the middle.
  void InitLimitScreen(Vec2 value);
  /// The scale at which a map of that size fills its screen from top to bottom, and larger by `zoom`. The panel goes as
  /// far as it reaches then.
  float FitMap(Vec2 map, Vec2 screen, float zoom = 1);
  Vec2 LimitPos(Vec2 nextPos) const;
  void UpdateLimitPos() { UpdateLimitPos(tfHandler->Position()); }
  void UpdateLimitPos(Vec2 pos) { tfHandler->SetPosition(LimitPos(pos)); }

  Ref<Object> tfHandler;        // the panel
  Vec2 directionApplied{1, 1};  // -1 goes against the finger, 0 stays

 private:
  Vec2 defaultPos_;
  std::optional<Vec2> offSet_;
};
