#pragma once
#include <string>

#include "engine/draw/Pages.h"

/// Pictures made of pixels, which come from outside: our own are drawings.
namespace Photo {

/// A colour times its alpha.
inline uint32_t Premultiply(uint32_t pixel) {
  uint32_t alpha = pixel >> 24;
  auto times = [&](uint32_t channel) { return (channel * alpha + 127) / 255; };
  return alpha << 24 | times(pixel >> 16 & 255) << 16 | times(pixel >> 8 & 255) << 8 | times(pixel & 255);
}
/// Of a PNG file; empty when the bytes are none, or when it is larger than a texture.
Picture Read(const std::string& file);
/// `part` of it, in its pixels, fills width x height, with `margin` clear ones around it. May run in a thread.
Pixels Draw(const Pixels& photo, const Rect& part, int width, int height, int margin);

}  // namespace Photo
