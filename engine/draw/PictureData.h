#pragma once
#include <vector>

#include "engine/draw/Svg.h"

/// What copies of a picture share: its drawing, and the pixels made of it for the sizes in use.
struct Picture::Data {
  /// The drawing at one size.
  struct Raster {
    float scale;       // pixels for a unit
    Vec2 margin;       // units: the clear pixel around the box
    TexturePart part;  // with the margin
    int life;
  };

  std::string address;
  SvgDrawing drawing;

  /// Pixels that suit `scale` (pixels for a unit). While something grows or shrinks, those at hand are stretched, and
  /// better ones are made when it rests. The first ones have at least the size `atLeast`: what opens starts small.
  const Raster& RasterFor(float scale, float atLeast);

  /// For a picture file: every size suits at once.
  static bool impatient;

 private:
  const Raster* Best(float scale) const;
  const Raster& Make(float scale);

  /// Whether something has kept that size for some drawings. It may stand in several sizes at once.
  bool Rests(float scale);

  std::vector<Raster> rasters_;
  struct {
    float scale = 0;
    int drawings = 0;
  } waiting_[4];
  int nextWaiting_ = 0;
};
