#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

/// What a pointer does to an object. Positions are on the canvas.
struct PointerEvent {
  Vec2 position, start, moved;  // moved: since the last event
  Object* target = nullptr;
};

/// On any object that wants to be touched: the topmost in drawing order gets the pointer. Up goes to whoever got down,
/// wherever it happens, and comes before the end of a drag; hiding the object ends the hold at once, without an up.
/// Beyond 12 canvas units a press is a drag for the nearest object above that takes drags, and no click any more.
class PointerTarget : public Component {
  FIELDS(Component, takesDrags, dragAxes, swallows, reach, repeats)
  void OnHide() override;
  Event<PointerEvent> onDown, onUp, onClick, onBeginDrag, onDrag, onEndDrag;
  /// In notches, to the right and up; goes to the nearest object above that listens to it.
  Event<Vec2> onWheel;
  bool takesDrags = false;
  Vec2 dragAxes{1, 1};   // 0 on an axis that it leaves to others above: a strip of cards in a list
  bool swallows = true;  // off: what lies below is touched too
  Vec2 reach;            // answers on at least that much, however small it is
  bool repeats = false;  // goes on while it is held: letting go after a long hold is no click then

  bool IsHeld() const { return held_; }
  /// Held, the pointer still on it and no drag begun: how a button knows that it looks pressed.
  bool IsPressed() const;
  bool IsDragged() const;

 private:
  friend struct PointerState;
  bool held_ = false;
};

/// The object's own, made when it has none.
PointerTarget& PointerOf(Object& object);

/// What the keyboard writes into, one at a time: a text field in use.
class Writing {
 public:
  virtual void OnText(const std::string& text) = 0;
  /// What an input method has not settled yet; empty when it has.
  virtual void OnComposing(const std::string& text) = 0;
  virtual void OnKey(const std::string& name, int modifiers) = 0;
  /// Which the next letters replace; for the clipboard.
  virtual std::string MarkedText() const = 0;
  /// Since it began. Until then the back key also does what it does when nobody writes.
  virtual bool HasChanged() const = 0;
  /// Another one writes now, or the player pressed elsewhere or the back key.
  virtual void OnEndWriting() = 0;
  /// On the canvas: where an input method opens its list.
  virtual Rect WritingArea() const = 0;

 protected:
  ~Writing() = default;
};

/// The raw state of this frame, which ignores widgets.
namespace Input {

constexpr float dragThreshold = 12;  // canvas units
constexpr double longHold = 0.75;    // seconds

// Mouse buttons: 0 is the left one or the first finger, to which widgets answer, 1 the right one, 2 the middle one.
bool IsDown(int button = 0);  // went down in this frame
bool IsHeld(int button = 0);
bool IsUp(int button = 0);  // was let go in this frame
Vec2 Position();            // on the canvas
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

/// Null: nobody writes.
void SetWriting(Writing* writing);
Writing* CurrentWriting();

// What the window or a script feeds in, once for each event, so that a quick tap inside one frame counts.
enum Modifier { control = 1, alt = 2, shift = 4 };
void Feed(Vec2 canvas, bool held, Vec2 wheel = {});
void FeedButton(int button, bool held);  // any but 0
/// Whoever is held is let go without a click: somebody else will hear of the release.
void FeedLoss();
void FeedBack();
void FeedKey(const std::string& name, int modifiers = 0);
void FeedText(const std::string& text);
void FeedComposing(const std::string& text);
/// Turns what was fed into pointer events: in each frame between Loop::Begin and Loop::Run.
void Step();
/// For tests: as at the program's start.
void Reset();

}  // namespace Input
