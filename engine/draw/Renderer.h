#pragma once
#include <memory>
#include <span>

#include "engine/draw/Pages.h"
#include "engine/draw/Painter.h"

struct SDL_Window;

/// Draws what a painter holds, with the graphics context that is current; where there is none, with a brush.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  /// To the window, whose size this is in pixels.
  void Draw(const Painter& painter, Pages::PageSize size, SDL_Window* window);
  /// The window has lost what it showed.
  void DrawAnew();
  /// To a picture.
  Pixels Shoot(const Painter& painter, Pages::PageSize size);

 private:
  struct Graphics;
  std::unique_ptr<Graphics> graphics_;
};
