/*
 * Turns the bytes of a PNG into a picture that carries premultiplied pixels, and scales a part of
 * such pixels to the size asked for. Reading goes from a check of the header through SDL_image to
 * one fixed pixel format. Scaling averages what lies under each new pixel; it shares no state
 * between calls and leaves its source untouched.
 */
#include "engine/draw/Photo.h"

#include <SDL_image.h>

#include <algorithm>
#include <iterator>
#include <memory>

#include "engine/draw/PictureData.h"

namespace {

/// As the file says, before anything is made of it: a small file may claim to be huge.
bool IsSmallEnough(const std::string& file) {
  // A PNG has 8 bytes of signature, then 8 for the first chunk's length and name, so the width
  // stands at 16 and the height at 20.
  constexpr size_t sizes = 16;
  if (file.size() < sizes + 8) return false;
  // Highest byte first: 0, 0, 2, 128 is 640.
  auto number = [&](size_t at) {
    uint32_t value = 0;
    for (size_t i = 0; i < 4; ++i) value = value << 8 | static_cast<unsigned char>(file[at + i]);
    return value;
  };
  auto fits = [](uint32_t size) { return size > 0 && size <= Pages::side; };
  return file.starts_with("\x89PNG\r\n") && fits(number(sizes)) && fits(number(sizes + 4));
}

/// The average of the pixels from `begin` to `end` in both directions, at least one.
uint32_t Average(const Pixels& photo, Vec2 begin, Vec2 end) {
  // Staying below `size` leaves room for `left + 1` and `top + 1`, so at least one pixel counts
  // and nothing is divided by zero. From 2.5 to 5 takes pixels 2, 3 and 4; from 2.5 to 2.75 just
  // pixel 2.
  auto first = [](float at, int size) { return std::clamp(static_cast<int>(at), 0, size - 1); };
  const int left = first(begin.x, photo.width), top = first(begin.y, photo.height);
  const int right = std::clamp(static_cast<int>(std::lround(end.x)), left + 1, photo.width);
  const int bottom = std::clamp(static_cast<int>(std::lround(end.y)), top + 1, photo.height);
  uint32_t sums[4]{};
  for (int y = top; y < bottom; ++y)
    for (int x = left; x < right; ++x)
      for (int channel = 0; channel < 4; ++channel)
        sums[channel] += photo.data[static_cast<size_t>(y * photo.width + x)] >> (8 * channel) & 255;
  const auto count = static_cast<uint32_t>((right - left) * (bottom - top));
  uint32_t pixel = 0;
  for (int channel = 0; channel < 4; ++channel) pixel |= (sums[channel] / count) << (8 * channel);
  return pixel;
}

}  // namespace

Picture Photo::Read(const std::string& file) {
  using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
  if (!IsSmallEnough(file)) return {};
  Surface read(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1), SDL_FreeSurface);
  if (!read) return {};
  Surface surface(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
  if (!surface) return {};
  Pixels pixels{surface->w, surface->h, {}};
  for (int y = 0; y < surface->h; ++y) {
    // Rows are `pitch` bytes apart, which can be more than four for each pixel.
    auto* row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
    std::transform(row, row + surface->w, std::back_inserter(pixels.data), Premultiply);
  }
  Picture picture = Picture::FromSvg("", {{}, {static_cast<float>(pixels.width), static_cast<float>(pixels.height)}});
  picture.GetData()->drawing.photo = std::make_shared<const Pixels>(std::move(pixels));
  return picture;
}

Pixels Photo::Draw(const Pixels& photo, const Rect& part, int width, int height, int margin) {
  Pixels drawn{width + 2 * margin, height + 2 * margin, {}};
  drawn.data.resize(static_cast<size_t>(drawn.width) * static_cast<size_t>(drawn.height));
  const Vec2 pixel = part.Size() / Vec2{static_cast<float>(width), static_cast<float>(height)};
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const Vec2 from = part.min + pixel * Vec2{static_cast<float>(x), static_cast<float>(y)};
      // The margin stays clear because resize filled everything with zeros.
      drawn.data[static_cast<size_t>((y + margin) * drawn.width + x + margin)] = Average(photo, from, from + pixel);
    }
  return drawn;
}
