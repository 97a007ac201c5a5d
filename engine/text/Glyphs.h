#pragma once
#include "engine/draw/Picture.h"
#include "engine/text/FontFace.h"

/// A letter on the texture pages.
struct GlyphImage {
  TexturePart part;
  Rect area;  // pixels around its origin, y upwards; empty for a blank

  bool IsEmpty() const { return area.min == area.max; }
};

/// `pixels` is the letter size, `outline` what it is thicker on each side, both in pixels. Drawn once; good until
/// Pages::Life changes.
const GlyphImage& FindGlyph(const FontFace& face, uint32_t glyph, float pixels, float outline);
