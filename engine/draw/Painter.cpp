/*
 * Turns pictures, parts of them and plain areas into quads for a renderer. Begin sets up stacks of
 * transforms, looks, clips and groups; the drawing calls apply the tops of these stacks and append
 * four vertices for each quad, and a new run starts when page, clip or group changes. End sorts
 * the runs by group, copies the vertices in that order and joins neighbouring runs into batches.
 * Drawing belongs between Begin and End, and each push needs its pop or GoBackTo.
 */
#include "engine/draw/Painter.h"

#include <algorithm>
#include <numeric>

#include "engine/draw/PictureData.h"

namespace {

float ScaleOf(const Transform& transform) {
  // The longer axis: a card that turns around is narrow for a moment only.
  return std::sqrt(std::max(Dot(transform.xAxis, transform.xAxis), Dot(transform.yAxis, transform.yAxis)));
}

uint32_t Byte(float part, float full = 255) { return static_cast<uint32_t>(std::clamp(part, 0.f, 1.f) * full + 0.5f); }

uint32_t Pack(const Color& color) {
  return Byte(color.r) | Byte(color.g) << 8 | Byte(color.b) << 16 | Byte(color.a) << 24;
}

Color Strong(const Color& added) { return {added.r * added.a, added.g * added.a, added.b * added.a, 1}; }

/// First `inner`, then `outer`. Light joins as on a screen: it never gets brighter than white.
Look Join(const Look& outer, const Look& inner) {
  // What is drawn inside is tinted by the outer colour, its light too, while the outer light is
  // laid over it. Two lights of 0.5 give 0.5 + 0.5 - 0.25 = 0.75.
  Color in = Strong(inner.added) * outer.color, out = Strong(outer.added);
  auto light = [](float a, float b) { return a + b - a * b; };
  return {outer.color * inner.color,
          {light(in.r, out.r), light(in.g, out.g), light(in.b, out.b), 1},
          light(outer.grey, inner.grey),
          outer.additive || inner.additive};
}

std::array<Vec2, 4> Corners(const Rect& area) {
  return {area.min, {area.max.x, area.min.y}, area.max, {area.min.x, area.max.y}};
}

/// Of a picture in nine parts, along one axis.
struct Strip {
  float from, to, uvFrom, uvTo;
};

/// From `low` to `high` it stretches; the outer strips have the clear pixel `edge` too.
std::array<Strip, 3> Strips(Vec2 room, float low, float high, float size, float edge, float fit, Vec2 uv) {
  // Picture coordinates for one unit of the picture. Negative for rows, whose uv runs the other
  // way, and the insets below then follow in sign.
  float unit = (uv.y - uv.x) / (size + 2 * edge);
  float from = room.x + low * fit, to = room.y - high * fit;
  float uvFrom = uv.x + (edge + low) * unit, uvTo = uv.y - (edge + high) * unit;
  // Stretched far, the neighbouring pixel would show as a wide gradient.
  float half = to - from > 1.1f * fit * (size - low - high) ? edge / 2 * unit : 0;
  return {{{room.x - edge * fit, from, uv.x, uvFrom},
           {from, to, uvFrom + half, uvTo - half},
           {to, room.y + edge * fit, uvTo, uv.y}}};
}

}  // namespace

// ---- Pictures

void Painter::Draw(const Picture& picture, const Rect& area, const Look& look) {
  if (!picture || !IsVisible(area)) return;
  const Picture::Slice& slice = picture.Slices();
  if (slice.left + slice.top + slice.right + slice.bottom > 0)
    NineParts(picture, area, look);
  else
    DrawPart(picture, area, {{0, 0}, {1, 1}}, look);
}

void Painter::DrawPart(const Picture& picture, const Rect& area, const Rect& part, const Look& look) {
  if (!picture || !IsVisible(area)) return;
  Vec2 stretch = area.Size() / picture.Size();
  // One raster serves both axes, so the one that needs more pixels decides.
  float larger = std::max(std::abs(stretch.x), std::abs(stretch.y));
  auto& raster = picture.GetData()->RasterFor(PixelsPerUnit() * larger, canvasScale_ * larger);
  // The clear margin belongs to the picture's own edges, not to those of a part.
  Vec2 size = area.Size(), margin = raster.margin * stretch;
  // A part from 0 to 0.5 with an edge of 0.01 is shown from -0.01 to 0.5: the outer side gets its
  // clear margin, the cut stays sharp.
  auto from = [&](float at, float edge) { return at <= 0 ? -edge : at; };
  auto to = [&](float at, float edge) { return at >= 1 ? 1 + edge : at; };
  Vec2 edge = margin / size;
  Rect shown{{from(part.min.x, edge.x), from(part.min.y, edge.y)}, {to(part.max.x, edge.x), to(part.max.y, edge.y)}};
  Vec2 uvSize = raster.part.uv.Size() / (Vec2{1, 1} + edge * 2);
  auto u = [&](float x) { return raster.part.uv.min.x + (x + edge.x) * uvSize.x; };
  auto v = [&](float y) { return raster.part.uv.max.y - (y + edge.y) * uvSize.y; };
  Put(raster.part.page, Corners({area.min + size * shown.min, area.min + size * shown.max}),
      {{u(shown.min.x), v(shown.max.y)}, {u(shown.max.x), v(shown.min.y)}}, look);
}

void Painter::DrawAround(const Picture& picture, const Rect& area, float share, const Look& look) {
  if (!picture || !takesQuads_ || !IsVisible(area)) return;
  Vec2 stretch = area.Size() / picture.Size();
  auto& raster = picture.GetData()->RasterFor(PixelsPerUnit() * std::max(stretch.x, stretch.y), 0);
  Vec2 half = area.Size() / 2 + raster.margin * stretch;
  const Rect& uv = raster.part.uv;
  /// Where the hand of a clock leaves a square from -1 to 1; each eighth ends at a corner or in the middle of a side.
  auto edge = [](float turn) {
    float angle = turn * 6.2831853f, x = std::sin(angle), y = std::cos(angle);
    return Vec2{x, y} / std::max(std::abs(x), std::abs(y));
  };
  // A share of 0.3 takes three pieces: up to 0.125, 0.25 and 0.3. A share of 0 draws nothing.
  for (float from = 0; from < share; from += 0.125f) {
    // The middle stands twice, which makes a triangle of the quad.
    Vec2 ways[] = {{0, 0}, edge(from), edge(std::min(share, from + 0.125f)), {0, 0}};
    std::array<Vec2, 4> corners, uvs;
    for (size_t i = 0; i < 4; ++i) {
      corners[i] = area.Center() + half * ways[i];
      uvs[i] = uv.Center() + uv.Size() / 2 * ways[i] * Vec2{1, -1};
    }
    DrawQuad(raster.part.page, corners, uvs, {}, look);
  }
}

void Painter::Draw(const Picture& picture, const Transform& place, const Look& look) {
  if (!picture || !takesQuads_) return;
  // Must come before the test, which would otherwise see the colour of the quad drawn before.
  SetColors(look);
  if (color_ >> 24 == 0) return;
  Transform toPixels = transforms_.back().transform * place;
  // A little larger than needed, since parts of a character breathe.
  auto& raster = picture.GetData()->RasterFor(ScaleOf(toPixels) * 1.05f, 0);
  Vec2 half = picture.Size() / 2 + raster.margin, x = toPixels.xAxis * half.x, y = toPixels.yAxis * half.y;
  Vec2 left = toPixels.origin - x, right = toPixels.origin + x;
  const Rect& uv = raster.part.uv;
  Vertex* vertex = Quad(raster.part.page);
  vertex[0] = {left.x - y.x, left.y - y.y, uv.min.x, uv.max.y, color_, added_};
  vertex[1] = {right.x - y.x, right.y - y.y, uv.max.x, uv.max.y, color_, added_};
  vertex[2] = {right.x + y.x, right.y + y.y, uv.max.x, uv.min.y, color_, added_};
  vertex[3] = {left.x + y.x, left.y + y.y, uv.min.x, uv.min.y, color_, added_};
}

void Painter::NineParts(const Picture& picture, const Rect& area, const Look& look) {
  Vec2 size = picture.Size(), room = area.Size();
  Picture::Slice slice = picture.Slices();
  // Without slices above and below, the picture grows to the height of the room and its side
  // margins with it: a room of 80 for a height of 40 gives 2.
  float whole = slice.top + slice.bottom == 0 ? room.y / size.y : 1;
  auto& raster = picture.GetData()->RasterFor(PixelsPerUnit() * whole, canvasScale_ * whole);
  // Where there is too little room, the margins shrink alike.
  float fitX = std::min(whole, room.x / std::max(slice.left + slice.right, 1.f));
  float fitY = std::min(whole, room.y / std::max(slice.top + slice.bottom, 1.f));

  Vec2 edge = raster.margin;
  const Rect& uv = raster.part.uv;
  auto columns = Strips({area.min.x, area.max.x}, slice.left, slice.right, size.x, edge.x, fitX, {uv.min.x, uv.max.x});
  auto rows = Strips({area.min.y, area.max.y}, slice.bottom, slice.top, size.y, edge.y, fitY, {uv.max.y, uv.min.y});
  for (const Strip& row : rows)
    for (const Strip& column : columns)
      if (column.to > column.from && row.to > row.from)
        Put(raster.part.page, Corners({{column.from, row.from}, {column.to, row.to}}),
            {{column.uvFrom, row.uvTo}, {column.uvTo, row.uvFrom}}, look);
}

void Painter::Fill(const Rect& area, const Color& color) {
  // The white patch of the current page is used if there is one, so that no new run is needed.
  DrawQuad(Pages::White(page_), Corners(area), {.color = color});
}

// ---- Quads

void Painter::DrawQuad(const TexturePart& part, const std::array<Vec2, 4>& corners, const Look& look) {
  Put(part.page, corners, part.uv, look);
}

void Painter::DrawQuad(int page, const std::array<Vec2, 4>& corners, const std::array<Vec2, 4>& uvs,
                       const std::array<Color, 4>& colors, const Look& look) {
  if (!takesQuads_) return;
  SetColors(look);
  Vertex* vertex = Quad(page);
  Color whole = looks_.back().color * look.color;
  for (size_t i = 0; i < 4; ++i) {
    Vec2 at = transforms_.back().transform * corners[i];
    vertex[i] = {at.x, at.y, uvs[i].x, uvs[i].y, Pack(whole * colors[i]), added_};
  }
}

void Painter::Put(int page, const std::array<Vec2, 4>& corners, const Rect& uv, const Look& look) {
  SetColors(look);
  if (color_ >> 24 == 0 || !takesQuads_) return;
  Vertex* vertex = Quad(page);
  const Transform& transform = transforms_.back().transform;
  const Vec2 uvs[] = {{uv.min.x, uv.max.y}, uv.max, {uv.max.x, uv.min.y}, uv.min};
  for (size_t i = 0; i < 4; ++i) {
    Vec2 at = transform * corners[i];
    vertex[i] = {at.x, at.y, uvs[i].x, uvs[i].y, color_, added_};
  }
}

// The pointer holds until the next call, which may move the vertices.
Painter::Vertex* Painter::Quad(int page) {
  if (page != page_) {
    // Each run has one group, page and clip. Where clip or group changes, page_ is set to -1,
    // which no page has, to force a new run.
    runs_.push_back({groups_.back(), {page, clips_.back(), used_, 0}});
    page_ = page;
  }
  runs_.back().batch.count += 4;
  // The vector keeps its length from frame to frame; used_ tells how much of it is filled.
  if (used_ + 4 > vertices_.size()) vertices_.resize(std::max<size_t>(4096, 2 * vertices_.size()));
  used_ += 4;
  return &vertices_[used_ - 4];
}

void Painter::SetColors(const Look& look) {
  // Holds only as long as the outer look stays; PushLook and PopLook therefore clear hasColors_.
  if (hasColors_ && look == colorsOf_) return;  // the parts of a character share theirs
  colorsOf_ = look;
  hasColors_ = true;
  Look joined = Join(looks_.back(), look);
  color_ = Pack(joined.color);
  // Clears the top byte, into which grey goes with 7 bits and the additive mark as the highest: a
  // grey of 0.5 is 64 there.
  joined.added.a = 0;
  added_ = Pack(joined.added) | Byte(joined.grey, 127) << 24 | (joined.additive ? 0x80000000u : 0);
}

// ---- What holds for a while

void Painter::PushClip(const Rect& area) {
  // Clips are upright rectangles in pixels: a turned area clips by its bounds, and never reaches
  // outside the clip around it.
  clips_.push_back(Intersection(clips_.back(), transforms_.back().transform.BoundsOf(area)));
  page_ = -1;
}
void Painter::PopClip() {
  clips_.pop_back();
  page_ = -1;
}

void Painter::PushLook(const Look& look) {
  looks_.push_back(Join(looks_.back(), look));
  hasColors_ = false;
}
void Painter::PopLook() {
  looks_.pop_back();
  hasColors_ = false;
}

void Painter::PushTransformFromPixels(const Transform& transform) {
  transforms_.push_back({transform, ScaleOf(transform)});
}
void Painter::PushTransform(const Transform& transform) {
  PushTransformFromPixels(transforms_.back().transform * transform);
}
void Painter::PopTransform() { transforms_.pop_back(); }

void Painter::PushGroup(int layer, int order) {
  // allGroups_ keeps a group after its pop, as runs name it by its index until End.
  groups_.push_back(allGroups_.size());
  allGroups_.push_back({layer, order});
  page_ = -1;
}
void Painter::PopGroup() {
  groups_.pop_back();
  page_ = -1;
}

void Painter::GoBackTo(const Depth& depth) {
  while (transforms_.size() > depth.transforms) PopTransform();
  while (looks_.size() > depth.looks) PopLook();
  while (clips_.size() > depth.clips) PopClip();
  while (groups_.size() > depth.groups) PopGroup();
}

bool Painter::IsVisible(const Rect& area) const {
  return takesQuads_ && transforms_.back().transform.BoundsOf(area).Overlaps(clips_.back());
}

// ---- The whole

void Painter::Begin(const Transform& toPixels, const Rect& visible) {
  used_ = 0;
  runs_.clear();
  batches_.clear();
  transforms_.clear();
  PushTransformFromPixels(toPixels);
  canvasScale_ = transforms_.back().scale;
  looks_ = {Look{}};
  clips_ = {visible};
  allGroups_ = {{0, 0}};
  // Group 0 takes what is drawn outside any pushed group; a negative layer goes below it.
  groups_ = {0};
  page_ = -1;
  hasColors_ = false;
  takesQuads_ = true;
}

void Painter::BeginWithoutQuads(const Transform& toPixels, const Rect& visible) {
  Begin(toPixels, visible);
  takesQuads_ = false;
}

void Painter::End() {
  std::vector<size_t> order(allGroups_.size()), rank(allGroups_.size());
  std::iota(order.begin(), order.end(), size_t{0});
  // The number of the group comes last: with equal layer and order, the one begun first lies
  // below.
  auto key = [&](size_t group) { return std::tuple(allGroups_[group].layer, allGroups_[group].order, group); };
  std::sort(order.begin(), order.end(), [&](size_t a, size_t b) { return key(a) < key(b); });
  for (size_t i = 0; i < order.size(); ++i) rank[order[i]] = i;
  // Within a group the runs stay in the order of drawing, which `first` gives.
  auto place = [&](const Run& run) { return std::pair(rank[run.group], run.batch.first); };
  std::sort(runs_.begin(), runs_.end(), [&](const Run& a, const Run& b) { return place(a) < place(b); });

  sorted_.resize(vertices_.size());
  size_t at = 0;
  for (const Run& run : runs_) {
    Batch batch = run.batch;
    std::copy_n(&vertices_[batch.first], batch.count, &sorted_[at]);
    batch.first = at;
    at += batch.count;
    // Joined only when they are neighbours after sorting, where the vertices lie without a gap, so
    // one range covers both.
    if (!batches_.empty() && batches_.back().page == batch.page && batches_.back().clip == batch.clip)
      batches_.back().count += batch.count;
    else
      batches_.push_back(batch);
  }
  std::swap(vertices_, sorted_);
}
