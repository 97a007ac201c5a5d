#include "engine/draw/Changes.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace {

constexpr int side = 64;  // of a tile, in pixels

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

}  // namespace

void Changes::Find(const Painter& painter, Pages::PageSize size) {
  SumUp(painter, size);
  FindAreas();
  Collect(painter);
}

void Changes::SumUp(const Painter& painter, Pages::PageSize size) {
  columns_ = TilesFor(static_cast<float>(size.width)), rows_ = TilesFor(static_cast<float>(size.height));
  std::swap(sums_, before_);
  // In another life of the pages, the same places show other pictures.
  sums_.assign(static_cast<size_t>(columns_ * rows_), static_cast<uint64_t>(Pages::Life()));
  before_.resize(sums_.size());
  bounds_.clear();
  for (const Painter::Batch& batch : painter.Batches()) {
    Rect clip = WholePixels(batch.clip, size);
    uint64_t start = Mix(static_cast<uint64_t>(batch.page), std::bit_cast<uint64_t>(clip.min));
    start = Mix(start, std::bit_cast<uint64_t>(clip.max));
    for (size_t i = batch.first; i < batch.first + batch.count; i += 4) {
      const Painter::Vertex* quad = &painter.Vertices()[i];
      bounds_.push_back(BoundsOf(quad, clip));
      Add(SumOf(quad, start), bounds_.back());
    }
  }
}

void Changes::Add(uint64_t quad, const Rect& bounds) {
  int right = TilesFor(bounds.max.x), bottom = TilesFor(bounds.max.y);
  for (int row = static_cast<int>(bounds.min.y) / side; row < bottom; ++row)
    for (int column = static_cast<int>(bounds.min.x) / side; column < right; ++column) {
      uint64_t& sum = sums_[static_cast<size_t>(row * columns_ + column)];
      sum = Mix(sum, quad);
    }
}

void Changes::FindAreas() {
  areas_.clear();
  for (int row = 0; row < rows_; ++row)
    for (int column = 0; column < columns_; ++column) {
      int from = column;
      auto differs = [&](size_t tile) { return sums_[tile] != before_[tile]; };
      while (column < columns_ && differs(static_cast<size_t>(row * columns_ + column))) ++column;
      if (column > from) AddArea({Corner(from, row), Corner(column, row + 1)});
    }
}

/// Stretches of the same width, one below the other, are one area: fewer ones take fewer calls.
void Changes::AddArea(const Rect& stretch) {
  for (Rect& above : areas_)
    if (above.max.y == stretch.min.y && above.min.x == stretch.min.x && above.max.x == stretch.max.x) {
      above.max.y = stretch.max.y;
      return;
    }
  areas_.push_back(stretch);
}

void Changes::Collect(const Painter& painter) {
  vertices_.clear();
  batches_.clear();
  for (const Painter::Batch& batch : painter.Batches())
    for (const Rect& area : areas_) {
      size_t first = vertices_.size();
      for (size_t i = batch.first; i < batch.first + batch.count; i += 4)
        if (const Painter::Vertex* quad = &painter.Vertices()[i]; bounds_[i / 4].Overlaps(area))
          vertices_.insert(vertices_.end(), quad, quad + 4);
      if (size_t count = vertices_.size() - first)
        batches_.push_back({batch.page, Intersection(area, batch.clip), first, count});
    }
}
