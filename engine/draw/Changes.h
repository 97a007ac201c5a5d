#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/draw/Pages.h"
#include "engine/draw/Painter.h"

/// What of a frame differs from the one before. Where a processor fills the pixels, they cost far more than all else,
/// and nine of ten stay as they are in a menu, three of four in a battle.
class Changes {
 public:
  /// Compares with the frame of the last call. To a new object, everything is new.
  void Find(const Painter& painter, Pages::PageSize size);

  /// What must be cleared and drawn again: in whole pixels, y downwards, none over another.
  const std::vector<Rect>& Areas() const { return areas_; }
  /// The painter's, as far as they reach into an area; each batch is clipped to one.
  std::span<const Painter::Vertex> Vertices() const { return vertices_; }
  const std::vector<Painter::Batch>& Batches() const { return batches_; }

 private:
  void SumUp(const Painter& painter, Pages::PageSize size);
  void Add(uint64_t quad, const Rect& bounds);
  void FindAreas();
  void AddArea(const Rect& stretch);
  void Collect(const Painter& painter);

  int columns_ = 0, rows_ = 0;
  std::vector<uint64_t> sums_, before_;  // of all quads in a tile, tile by tile
  std::vector<Rect> bounds_;             // of each quad
  std::vector<Rect> areas_;
  std::vector<Painter::Vertex> vertices_;
  std::vector<Painter::Batch> batches_;
};
