#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/draw/Brush.h"

/// What of a frame is seen, and differs from the one before. Where a processor fills the pixels, they cost far more
/// than all else, and nine of ten stay as they are in a menu, three of four in a battle.
class Changes {
 public:
  /// Compares with the frame of the last call. To a new object, everything is new. The brush knows what hides others.
  void Find(const Painter& painter, Pages::PageSize size, const Brush& brush);

  /// What must be cleared and drawn again: in whole pixels, y downwards, none over another.
  const std::vector<Brush::Area>& Areas() const { return areas_; }
  /// The painter's, as far as they are seen in an area; each batch is clipped to one.
  std::span<const Painter::Vertex> Vertices() const { return vertices_; }
  const std::vector<Painter::Batch>& Batches() const { return batches_; }

 private:
  /// A part of the window. Nothing is seen there of what lies below its first vertex.
  struct Tile {
    uint64_t sum = 0;  // of all that is seen
    size_t first = 0;
  };
  struct Stretch {
    Rect place;
    size_t first;
  };
  void SumUp(const Painter& painter, Pages::PageSize size, const Brush& brush);
  void Add(const Painter::Vertex* quad, size_t index, uint64_t sum, const Brush::Sheet* sheet);
  void FindStretches();
  void AddStretch(const Stretch& stretch);
  void Collect(const Painter& painter);

  int columns_ = 0, rows_ = 0;
  std::vector<Tile> tiles_, before_;
  std::vector<Rect> bounds_;  // of each quad
  std::vector<Stretch> stretches_;
  std::vector<Brush::Area> areas_;
  std::vector<Painter::Vertex> vertices_;
  std::vector<Painter::Batch> batches_;
};
