#pragma once
#include <string>

#include "engine/core/Fields.h"
#include "engine/draw/Picture.h"

/// From the back to the front. The first three are seen through the camera and count in world units; the others are
/// the canvas.
enum class Layer { background, battle, worldCanvas, hud, popups, banners, transition, cover };
ENUM_MEMBERS(Layer, background, battle, worldCanvas, hud, popups, banners, transition, cover)

/// Its object and all below are drawn, and touched, as one group on a layer, at an order on it; the same order keeps
/// the hierarchy's. Inside another group it still stands for itself. What has none above it lies on hud.
class Sorting : public Component {
  FIELDS(Component, layer, order)
  Layer layer = Layer::hud;
  int order = 0;
};

/// Colours its object and all below; `touchable` off lets no pointer in.
class Tint : public Component {
  FIELDS(Component, color, grey, touchable)
  void OnDraw(Painter& painter) override;
  void OnDrawn(Painter& painter) override;
  Color color;
  Color added{0, 0, 0, 0};
  float grey = 0;
  bool touchable = true;
};

/// Orthographic, at its object's place in the world. The newest live one looks at the battle.
class Camera : public Component {
  FIELDS(Component, size)
  void OnCreate() override;
  void OnDestroy() override;
  /// Half the height it sees, in world units: 5.4 shows one world unit as 100 canvas units.
  float size = 5.4f;

  /// Null when there is none.
  static Camera* Current();
  Vec2 ToWorld(Vec2 canvas) const { return FromCanvas() * canvas; }
  Vec2 ToCanvas(Vec2 world) const { return FromCanvas().Inverse() * world; }

 private:
  friend struct View;
  Transform FromCanvas() const;
};

namespace Stage {

/// The window's size in pixels. Layout follows: the canvas is 1920 x 1080 or larger in one direction, up to 4:3 and
/// 12:5, with bars beyond: screens sold as 21:9 are a little wider than that.
void SetWindowSize(int width, int height);
Vec2 WindowSize();
Vec2 CanvasSize();
/// From pixels (y downwards) to the canvas, whose origin is its middle.
Vec2 ToCanvas(Vec2 pixel);
Vec2 ToPixel(Vec2 canvas);

/// A large picture that is about to be shown at `scale` times its own size: its pixels are made beside the frames. Says
/// whether they are there, for whoever can go on showing something else: `co_await Until([=] { return Expect(map); })`.
/// Where nothing is drawn they always are.
bool Expect(const Picture& picture, float scale = 1);

/// Draws all scene objects to the window, if there is one; see Screen.h.
void Draw();
/// To a PNG file of the window's size. Needs neither a window nor a display.
void Shot(const std::string& file);
/// Only the quads: what drawing begins with. Needs no renderer.
void Paint(Painter& painter);

/// Every shown object with components, with its way to the canvas, in drawing order: the last one lies on top.
struct Drawn {
  Object* object;
  Transform toCanvas;
  Rect clip;       // on the canvas
  bool touchable;  // no Tint above it keeps pointers out
};
const std::vector<Drawn>& DrawingOrder();

}  // namespace Stage
