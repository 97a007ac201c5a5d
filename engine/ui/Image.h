#pragma once
#include "engine/core/Fields.h"
#include "engine/draw/Painter.h"

enum class FillKind { none, right, up, around };
ENUM_MEMBERS(FillKind, none, right, up, around)

/// A picture, or none, stretched over its object. One without a size of its own takes its picture's.
class Image : public Component {
  FIELDS(Component, picture, color, grey, fill, fillKind, keepAspect, mirrored)
  void OnCreate() override;
  void OnDraw(Painter& painter) override;
  void SetPicture(Picture newPicture);
  /// Nothing, with a line in the log, when there is none of that address.
  void Load(const std::string& address) { SetPicture(Picture::Load(address)); }
  /// Its picture's own size, in canvas units.
  void SetNativeSize();
  void SetAlpha(float alpha) { color.a = alpha; }

  Picture picture;
  Color color;
  Color added{0, 0, 0, 0};
  float grey = 0;
  float fill = 1;                      // above 1 shows full, not-a-number empty
  FillKind fillKind = FillKind::none;  // `around`: with the clock, from the top
  bool keepAspect = false;
  bool mirrored = false;

  // What a button does to it; the fields above stay as they are.
  Picture over;  // in place of its own
  Vec2 sunk;     // moves what is below it, and itself when nothing lies over it

 private:
  void TakeMissingSize();
  void DrawFilled(Painter& painter, const Picture& shown) const;
  Rect DrawnArea(const Picture& shown) const;
};
