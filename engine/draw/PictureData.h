#pragma once
#include <optional>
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
  /// better ones are made when it rests, large ones beside the frames. The first ones have at least the size `atLeast`:
  /// what opens starts small.
  const Raster& RasterFor(float scale, float atLeast);
  /// Those of a large picture, beside the frames, before it is shown. Whether it has any by now.
  bool MakeAhead(float scale);

  /// For a picture file: every size suits at once.
  static bool impatient;

 private:
  /// Pixels for a unit. What is enlarged further has no details that more would show, but would fill the memory: a ball
  /// that grows over the whole window.
  float Finest() const;
  /// None is larger than a page: some graphics cards take no more.
  Pages::PageSize PixelsAt(float scale) const;
  const Raster* Best(float scale) const;
  const Raster& Make(float scale);
  const Raster& MakeAlone(float scale, int width, int height);
  Raster PutAlone(float scale, int width, int height, bool hasTime) const;
  /// Gives up what is gone, and takes what has come.
  void Refresh();
  /// Puts it in the place of those at hand.
  const Raster& Take(const Raster& better);

  /// Whether something has kept that size for some frames. It may stand in several sizes at once; a swarm of sparks
  /// only passes through them.
  bool Rests(float scale);

  std::vector<Raster> rasters_;
  std::optional<Raster> coming_;
  struct {
    float scale = 0;
    int frames = 0;    // in a row
    int64_t last = 0;  // of them
  } waiting_[4];
  int nextWaiting_ = 0;
};
