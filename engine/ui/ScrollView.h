#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/ui/Pointer.h"

/// Shows a part of `content`, which is larger: dragged with a glide, or rolled with the wheel. Clips all that it holds.
class ScrollView : public Component {
  FIELDS(Component, content, horizontal, vertical, centred)
  void OnCreate() override;
  void OnUpdate() override;
  void OnHide() override;
  void OnLayout() override;
  void OnDraw(Painter& painter) override;
  void OnDrawn(Painter& painter) override;

  /// 0 at the left and lower end, 1 at the right and upper one.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  /// How far the content has moved to the left and up, in canvas units.
  Vec2 Offset() const { return offset_; }
  /// How far it can move.
  Vec2 Range() const;
  void ScrollTo(Vec2 offset, double seconds = 0);
  void Stop();

  Event<Vec2> onChange;   // with the position
  Maybe<Object> content;  // made when there is none
  bool horizontal = false, vertical = true;
  bool centred = false;  // where there is less than the view holds

 private:
  Vec2 Held(Vec2 offset) const;
  void Move(Vec2 offset);
  void Put();
  void Roll(Vec2 notches);

  Ref<PointerTarget> pointer_;
  Vec2 offset_, goal_, pulled_, speed_;
  Subscriptions moving_;
  bool isTold_ = true;
};
