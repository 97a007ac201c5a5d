#pragma once
#include <array>
#include <vector>

#include "engine/draw/Picture.h"

/// How something is coloured: times `color`, plus `added` (a hit flash, a glow), then towards grey. None of these
/// changes the state of the graphics card.
struct Look {
  Color color;
  Color added{0, 0, 0, 0};
  float grey = 0;
  bool additive = false;  // light that adds to what lies below
};

/// Takes what components draw in OnDraw, in their object's own units. Everything becomes one stream of textured quads.
class Painter {
 public:
  /// Stretched over the area; in nine parts when the picture has slices.
  void Draw(const Picture& picture, const Rect& area, const Look& look = {});
  /// The part of a picture from 0 to 1 on each axis, y upwards: fills and bars.
  void DrawPart(const Picture& picture, const Rect& area, const Rect& part, const Look& look = {});
  /// At its own size around its middle, moved by `place`: parts of skeletons, particles.
  void Draw(const Picture& picture, const Transform& place, const Look& look = {});
  void Fill(const Rect& area, const Color& color);
  /// Four corners against the clock from the lower left, with their places on the page.
  void DrawQuad(const TexturePart& part, const std::array<Vec2, 4>& corners, const Look& look = {});
  void DrawQuad(int page, const std::array<Vec2, 4>& corners, const std::array<Vec2, 4>& uvs,
                const std::array<Color, 4>& colors, const Look& look = {});

  /// Nothing outside this area is drawn until PopClip; clips lie within each other.
  void PushClip(const Rect& area);
  void PopClip();
  /// Colours everything until PopLook, on top of its own look: a faded popup, a greyed row.
  void PushLook(const Look& look);
  void PopLook();
  /// Moves everything until PopTransform.
  void PushTransform(const Transform& transform);
  void PopTransform();

  /// From the object's units to pixels; how large a picture must be drawn.
  float PixelsPerUnit() const;
  /// Whether an area can be seen at all.
  bool IsVisible(const Rect& area) const;

  // For the stage that draws the scene; see Stage.h.
  struct Vertex {
    float x, y, u, v;
    uint32_t color, added;  // premultiplied, 8 bits each; the alpha of `added` is the grey amount
  };
  struct Batch {
    int page;
    Rect clip;  // in pixels
    size_t first, count;
  };
  void Begin(const Transform& toPixels, Vec2 pixels);
  const std::vector<Vertex>& Vertices() const { return vertices_; }
  const std::vector<Batch>& Batches() const { return batches_; }

 private:
  std::vector<Vertex> vertices_;
  std::vector<Batch> batches_;
  std::vector<Transform> transforms_;
  std::vector<Look> looks_;
  std::vector<Rect> clips_;
  Vec2 pixels_;
};
