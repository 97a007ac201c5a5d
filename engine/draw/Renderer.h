#pragma once
#include <memory>
#include <span>

#include "engine/draw/Pages.h"
#include "engine/draw/Painter.h"

/// Draws what a painter holds, with the graphics context that is current.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  /// To the window, whose size this is in pixels.
  void Draw(const Painter& painter, Pages::PageSize size);
  /// To a picture.
  Pixels Shoot(const Painter& painter, Pages::PageSize size);
  /// The machine's processor does it, not a graphics card.
  bool DrawsInSoftware() const;

 private:
  struct Graphics;
  std::unique_ptr<Graphics> graphics_;
};
