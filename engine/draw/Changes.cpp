/*
 * Cuts the window into square tiles, sums up for each tile what is drawn over it and compares the
 * sums with those of the call before. Tiles that differ are joined into rectangles, and the quads
 * that touch a rectangle are copied out for it, in batches clipped to it. SumUp, FindStretches and
 * Collect must run in this order, as each reads what the one before has left in the members.
 */
#include "engine/draw/Changes.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace {

constexpr int side = 32;  // of a tile, in pixels

Vec2 Corner(int column, int row) { return {static_cast<float>(column * side), static_cast<float>(row * side)}; }

int TilesFor(float pixels) { return static_cast<int>(std::ceil(pixels / side)); }

uint64_t Mix(uint64_t sum, uint64_t value) {
  sum = (sum ^ value) * 0x9E3779B97F4A7C15;
  return sum ^ sum >> 31;
}

uint64_t SumOf(const Painter::Vertex* quad, uint64_t sum) {
  uint64_t words[4 * sizeof(Painter::Vertex) / sizeof(uint64_t)];
  std::memcpy(words, quad, sizeof words);
  for (uint64_t word : words) sum = Mix(sum, word);
  return sum;
}

/// As the renderer cuts it, and within the window.
Rect WholePixels(const Rect& clip, Pages::PageSize size) {
  Rect window{{0, 0}, {static_cast<float>(size.width), static_cast<float>(size.height)}};
  // Kept within the window, so that no quad can lead Add to a tile outside tiles_.
  return Intersection(
      window, {{std::round(clip.min.x), std::round(clip.min.y)}, {std::round(clip.max.x), std::round(clip.max.y)}});
}

/// Of what can be seen of it. The clip stands first: what is no number then counts as being everywhere.
Rect BoundsOf(const Painter::Vertex* quad, const Rect& clip) {
  auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
  auto [top, bottom] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
  Rect bounds = Intersection(clip, {{left, top}, {right, bottom}});
  return bounds.min.x < bounds.max.x && bounds.min.y < bounds.max.y ? bounds : Rect{};
}

/// Upright, and no more transparent than its picture.
bool IsSolid(const Painter::Vertex* quad) {
  auto isUpright = [&](auto x, auto y) {
    return quad[0].*x == quad[3].*x && quad[1].*x == quad[2].*x && quad[0].*y == quad[1].*y && quad[2].*y == quad[3].*y;
  };
  return std::all_of(quad, quad + 4, [](const auto& at) { return at.color >> 24 == 255 && at.added >> 31 == 0; }) &&
         isUpright(&Painter::Vertex::x, &Painter::Vertex::y) && isUpright(&Painter::Vertex::u, &Painter::Vertex::v);
}

/// Nothing shows through a solid quad between these two pixels.
bool Hides(const Painter::Vertex* quad, const Brush::Sheet& sheet, const Rect& pixels) {
  const Vec2 from{quad[0].x, quad[0].y}, uv{quad[0].u, quad[0].v};
  // How far the picture moves for one pixel of the window. A quad without width or height would
  // divide by zero here, but its bounds are empty, so Add never asks about it.
  const Vec2 step = (Vec2{quad[2].u, quad[2].v} - uv) / (Vec2{quad[2].x, quad[2].y} - from);
  auto place = [&](Vec2 pixel) { return (uv + (pixel - from) * step) * sheet.size; };
  return sheet.IsOpaque(place(pixels.min), place(pixels.max));
}

}  // namespace

void Changes::Find(const Painter& painter, Pages::PageSize size, const Brush& brush) {
  SumUp(painter, size, brush);
  FindStretches();
  Collect(painter);
}

void Changes::SumUp(const Painter& painter, Pages::PageSize size, const Brush& brush) {
  columns_ = TilesFor(static_cast<float>(size.width)), rows_ = TilesFor(static_cast<float>(size.height));
  std::swap(tiles_, before_);
  // In another life of the pages, the same places show other pictures.
  tiles_.assign(static_cast<size_t>(columns_ * rows_), {static_cast<uint64_t>(Pages::Life()), 0});
  // Entries that are new hold a sum of 0, while an empty tile of this frame holds the life, which
  // starts at 1: so on the first call even empty tiles differ.
  before_.resize(tiles_.size());
  bounds_.clear();
  for (const Painter::Batch& batch : painter.Batches()) {
    Rect clip = WholePixels(batch.clip, size);
    // Page and clip aren't in the vertices, yet decide what is seen, so they go into the sum
    // first.
    uint64_t start = Mix(static_cast<uint64_t>(batch.page), std::bit_cast<uint64_t>(clip.min));
    start = Mix(start, std::bit_cast<uint64_t>(clip.max));
    const Brush::Sheet* sheet = brush.FindSheet(batch.page);
    for (size_t i = batch.first; i < batch.first + batch.count; i += 4) {
      const Painter::Vertex* quad = &painter.Vertices()[i];
      // One entry for each quad in the order of the vertices: Collect finds it again by i / 4.
      bounds_.push_back(BoundsOf(quad, clip));
      Add(quad, i, SumOf(quad, start), IsSolid(quad) ? sheet : nullptr);
    }
  }
}

void Changes::Add(const Painter::Vertex* quad, size_t index, uint64_t sum, const Brush::Sheet* sheet) {
  const Rect& bounds = bounds_.back();
  const int right = TilesFor(bounds.max.x), bottom = TilesFor(bounds.max.y);
  auto hides = [&](int column, int row) {
    // From the middle of its first pixel to that of the last one, which must lie within the quad, not on its edge.
    const Rect pixels{Corner(column, row) + Vec2{0.5f, 0.5f}, Corner(column + 1, row + 1) - Vec2{0.49f, 0.49f}};
    return bounds.Contains(pixels.min) && bounds.Contains(pixels.max) && Hides(quad, *sheet, pixels);
  };
  // Bounds from 40 to 70 give the columns 1 and 2: 40 / 32 is 1, and 70 needs 3 tiles, where the
  // loop ends.
  for (int row = static_cast<int>(bounds.min.y) / side; row < bottom; ++row)
    for (int column = static_cast<int>(bounds.min.x) / side; column < right; ++column) {
      Tile& tile = tiles_[static_cast<size_t>(row * columns_ + column)];
      // All that was summed up before lies hidden, so the tile starts again as if empty, and
      // drawing it can begin with this quad.
      if (sheet && hides(column, row)) tile = {static_cast<uint64_t>(Pages::Life()), index};
      tile.sum = Mix(tile.sum, sum);
    }
}

void Changes::FindStretches() {
  stretches_.clear();
  for (int row = 0; row < rows_; ++row)
    for (int column = 0, next; column < columns_; column = next) {
      const size_t first = static_cast<size_t>(row * columns_ + column);
      // A stretch has one first vertex for all its tiles, so it ends where that changes. With
      // tiles 2, 3 and 4 changed and starting at 0, 0 and 8, tiles 2 and 3 make one stretch and 4
      // the next.
      auto goesOn = [&](size_t tile) {
        return tiles_[tile].sum != before_[tile].sum && tiles_[tile].first == tiles_[first].first;
      };
      for (next = column; next < columns_ && goesOn(first + static_cast<size_t>(next - column));) ++next;
      if (next > column)
        AddStretch({{Corner(column, row), Corner(next, row + 1)}, tiles_[first].first});
      else
        ++next;
    }
}

/// Those of the same width, one below the other, are one: fewer ones take fewer calls.
void Changes::AddStretch(const Stretch& stretch) {
  for (auto& [above, first] : stretches_)
    if (above.max.y == stretch.place.min.y && above.min.x == stretch.place.min.x &&
        above.max.x == stretch.place.max.x && first == stretch.first) {
      above.max.y = stretch.place.max.y;
      return;
    }
  stretches_.push_back(stretch);
}

void Changes::Collect(const Painter& painter) {
  areas_.clear();
  vertices_.clear();
  batches_.clear();
  for (const auto& [place, from] : stretches_) {
    const size_t firstBatch = batches_.size();
    for (const Painter::Batch& batch : painter.Batches()) {
      const size_t first = vertices_.size();
      // Batches that end before `from` are passed over without a step. A quad over two areas is
      // copied for both.
      for (size_t i = std::max(from, batch.first); i < batch.first + batch.count; i += 4)
        if (const Painter::Vertex* quad = &painter.Vertices()[i]; bounds_[i / 4].Overlaps(place))
          vertices_.insert(vertices_.end(), quad, quad + 4);
      if (size_t count = vertices_.size() - first)
        batches_.push_back({batch.page, Intersection(place, batch.clip), first, count});
    }
    // Also without any batch: where something has vanished, the area must still be cleared.
    areas_.push_back({place, firstBatch, batches_.size()});
  }
}
