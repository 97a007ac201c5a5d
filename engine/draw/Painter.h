#pragma once
#include <array>
#include <span>
#include <vector>

#include "engine/draw/Picture.h"

/// How something is coloured: times `color`, then light of the colour `added` (a hit flash, a glow; its alpha is the
/// strength), then towards grey. None of these changes the state of the graphics card.
struct Look {
  Color color;
  Color added{0, 0, 0, 0};
  float grey = 0;
  bool additive = false;  // light that adds to what lies below

  friend bool operator==(const Look&, const Look&) = default;
};

/// Takes what components draw in OnDraw, in their object's own units. Everything becomes one stream of textured quads.
class Painter {
 public:
  /// Stretched over the area; in nine parts when the picture has slices. One without an upper and a lower slice grows
  /// in width only: for another height it is scaled as a whole.
  void Draw(const Picture& picture, const Rect& area, const Look& look = {});
  /// The part of a picture from 0 to 1 on each axis, y upwards: fills and bars. `area` is the whole picture's.
  void DrawPart(const Picture& picture, const Rect& area, const Rect& part, const Look& look = {});
  /// A sector of a picture, with the clock from its upper middle: what is left of a wait.
  void DrawAround(const Picture& picture, const Rect& area, float share, const Look& look = {});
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
  /// What follows until PopGroup lies where its layer and order say, and after what came before at the same ones.
  void PushGroup(int layer, int order);
  void PopGroup();

  /// From the object's units to pixels; how large a picture must be drawn.
  float PixelsPerUnit() const { return transforms_.back().scale; }
  float PixelsPerCanvasUnit() const { return canvasScale_; }
  /// Whether an area can be seen at all.
  bool IsVisible(const Rect& area) const;

  // For the stage that draws the scene; see Stage.h.
  struct Vertex {
    float x, y, u, v;
    uint32_t color;  // multiplied; 8 bits each, red in the lowest
    uint32_t added;  // times its strength; the upper 8 bits: 0 to 127 grey, and 128 for additive
  };
  struct Batch {
    int page;
    Rect clip;            // in pixels
    size_t first, count;  // of vertices, four for each quad
  };
  void Begin(const Transform& toPixels, const Rect& visible);
  /// Takes no quads: only what is pushed counts. For what is touched, not seen.
  void BeginWithoutQuads(const Transform& toPixels, const Rect& visible);
  /// Brings the groups into their order.
  void End();
  std::span<const Vertex> Vertices() const { return {vertices_.data(), used_}; }
  const std::vector<Batch>& Batches() const { return batches_; }
  /// Moves everything until PopTransform, from pixels on: what another layer looks at through another camera.
  void PushTransformFromPixels(const Transform& transform);

  const Transform& ToPixels() const { return transforms_.back().transform; }
  const Rect& ClipInPixels() const { return clips_.back(); }

  /// What was pushed since and not popped ends: an error in one component's drawing harms no other.
  struct Depth {
    size_t transforms, looks, clips, groups;
  };
  Depth GetDepth() const { return {transforms_.size(), looks_.size(), clips_.size(), groups_.size()}; }
  void GoBackTo(const Depth& depth);

 private:
  struct Scaled {
    Transform transform;
    float scale;
  };
  struct Group {
    int layer, order;
  };
  /// Quads in a row with the same page, clip and group.
  struct Run {
    size_t group;
    Batch batch;
  };

  Vertex* Quad(int page);
  void Put(int page, const std::array<Vec2, 4>& corners, const Rect& uv, const Look& look);
  void NineParts(const Picture& picture, const Rect& area, const Look& look);
  void SetColors(const Look& look);

  std::vector<Vertex> vertices_, sorted_;
  size_t used_ = 0;
  std::vector<Run> runs_;
  std::vector<Batch> batches_;
  std::vector<Scaled> transforms_;
  std::vector<Look> looks_;
  std::vector<Rect> clips_;
  std::vector<Group> allGroups_;
  std::vector<size_t> groups_;
  float canvasScale_ = 1;
  bool takesQuads_ = true;
  int page_ = -1;  // of the run that is growing; -1: begin another
  bool hasColors_ = false;
  Look colorsOf_;
  uint32_t color_ = 0, added_ = 0;
};
