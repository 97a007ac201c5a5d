#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

/// What a pointer does to an object. Positions are on the canvas.
struct PointerEvent {
  Vec2 position, start, moved;  // moved: since the last event
  Object* target = nullptr;
};

/// On any object that wants to be touched: the topmost in drawing order gets the pointer. Up goes to whoever got down,
/// wherever it happens, and comes before the end of a drag; hiding the object ends the hold at once. Beyond 12 canvas
/// units a press is a drag: it goes to the nearest object above that takes drags, and is no click any more.
class PointerTarget : public Component {
  FIELDS(Component, takesDrags, swallows)
  void OnHide() override;
  Event<PointerEvent> onDown, onUp, onClick, onBeginDrag, onDrag, onEndDrag;
  Event<float> onWheel;
  bool takesDrags = false;
  bool swallows = true;  // off: what lies below is touched too
  bool IsHeld() const { return held_; }

 private:
  friend struct PointerState;
  bool held_ = false;
};

/// The raw state of this frame, which ignores widgets.
namespace Input {

bool IsDown();  // went down in this frame
bool IsHeld();
bool IsUp();      // was let go in this frame
Vec2 Position();  // on the canvas
float Wheel();
bool IsBack();        // Escape, or the back key of a mouse
bool IsOverWidget();  // blocks a camera drag or the placement of a unit
/// The topmost object there that takes a pointer; null when there is none.
Object* HitAt(Vec2 canvas);

/// A key by SDL's name ("A", "F1") that went down in this frame.
bool IsKeyDown(const std::string& name);
bool HasControl();
bool HasAlt();
bool HasShift();

// What the window or a script feeds in, between Loop::Begin and Loop::Run.
void Feed(Vec2 canvas, bool held, float wheel = 0);
void FeedBack();
void FeedKey(const std::string& name, int modifiers = 0);
void FeedText(const std::string& text);
/// Turns what was fed into pointer events.
void Step();

}  // namespace Input
