#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/ui/Pointer.h"

/// Shows a part of `content`, which is larger: dragged with a glide, or rolled with the wheel. Clips all that it holds.
class ScrollView : public Component {
  FIELDS(Component, content, horizontal, vertical)
  void OnCreate() override;
  void OnUpdate() override;
  void OnHide() override;
  void OnLayout() override;
  void OnDraw(Painter& painter) override;
  void OnDrawn(Painter& painter) override;

  /// 0 at the left and lower end, 1 at the right and upper one.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  /// In canvas units from the upper left end: what has moved out of sight there.
  Vec2 Offset() const { return offset_; }
  void SetOffset(Vec2 offset);
  void ScrollTo(Vec2 offset, double seconds);
  /// As little as needed to see it whole.
  void ScrollTo(Object& child, double seconds = 0);
  void Stop();

  Event<Vec2> onChange;   // the position
  Maybe<Object> content;  // made when there is none
  bool horizontal = false, vertical = true;

 private:
  Vec2 Range() const;
  Vec2 Held(Vec2 offset) const;
  void Drag(Vec2 moved);
  void Roll(float notches);
  void Move(Vec2 offset);

  Vec2 offset_, speed_, goal_;
  bool dragged_ = false, homing_ = false;
  double pace_ = 0;
};
