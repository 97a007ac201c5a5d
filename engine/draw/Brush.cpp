#include "engine/draw/Brush.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdlib>
#include <cstring>

// Nobody else is handed these vectors, so it doesn't matter how.
#pragma GCC diagnostic ignored "-Wpsabi"

namespace {

using Vertex = Painter::Vertex;

// ---- Four pixels at a time

using Four = uint32_t __attribute__((vector_size(16)));
using Bytes = uint8_t __attribute__((vector_size(16)));
using Words = uint16_t __attribute__((vector_size(32)));  // the same parts, with room for a product
using Floats = float __attribute__((vector_size(16)));    // the parts of one pixel

Words Wide(Four pixels) { return __builtin_convertvector(std::bit_cast<Bytes>(pixels), Words); }
Four Narrow(Words parts) { return std::bit_cast<Four>(__builtin_convertvector(parts, Bytes)); }

Four Load(const uint32_t* from) {
  Four pixels;
  std::memcpy(&pixels, from, sizeof pixels);
  return pixels;
}
void Store(uint32_t* to, Four pixels) { std::memcpy(to, &pixels, sizeof pixels); }
bool IsClear(Four pixels) { return !(pixels[0] | pixels[1] | pixels[2] | pixels[3]); }
bool IsOpaque(Four pixels) { return (pixels[0] & pixels[1] & pixels[2] & pixels[3]) >> 24 == 255; }

/// Of a product of two bytes, as if 255 were one.
Words Share(Words product) {
  product += 128;
  return (product + (product >> 8)) >> 8;
}
Words Alphas(Words pixels) {
  return __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15);
}
/// `share` of 256.
Words Mixed(Words from, Words to, Words share) { return (from * (256 - share) + to * share + 128) >> 8; }

// ---- Reading a page

constexpr int one = 1 << 16;  // a pixel of the page, in the steps of a walk

struct Walk {
  int x, y, stepX, stepY;
};

/// A pixel of the page and the one on its right.
uint64_t PairAt(const uint32_t* at) {
  uint64_t pair;
  std::memcpy(&pair, at, sizeof pair);
  return pair;
}

/// At four places of a row.
struct Pairs {
  explicit Pairs(const uint32_t* const (&at)[4], int below = 0)
      : first{PairAt(at[0] + below), PairAt(at[1] + below)}, second{PairAt(at[2] + below), PairAt(at[3] + below)} {}
  Words Between(Words share) const {
    const Four a = std::bit_cast<Four>(first), b = std::bit_cast<Four>(second);
    return Mixed(Wide(__builtin_shufflevector(a, b, 0, 2, 4, 6)), Wide(__builtin_shufflevector(a, b, 1, 3, 5, 7)),
                 share);
  }
  uint64_t __attribute__((vector_size(16))) first, second;
};

/// How far each of four places, `step` apart, lies behind a pixel: of `one`, whose multiples fall away.
Words Behind(int first, int step) {
  Words parts;
  for (int i = 0; i < 16; ++i) parts[i] = static_cast<uint16_t>(first + i / 4 * step);
  return parts;
}

constexpr int longest = 256;  // pixels at once: they stay in the nearest memory

/// What lies between the pixels of the page along the way. May write three pixels more.
void Read(const Brush::Sheet& page, Walk walk, uint32_t* to, int count) {
  Words right = Behind(walk.x, walk.stepX), down = Behind(walk.y, walk.stepY);
  for (int i = 0; i < count; i += 4) {
    const uint32_t* at[4];
    for (int k = 0; k < 4; ++k) {
      at[k] = page.pixels.get() + static_cast<ptrdiff_t>(walk.y >> 16) * page.width + (walk.x >> 16);
      if (i + k + 1 < count) walk.x += walk.stepX, walk.y += walk.stepY;
    }
    const Pairs upper(at), lower(at, page.width);
    const auto any = upper.first | upper.second | lower.first | lower.second;
    const bool isClear = !(any[0] | any[1]);
    Store(to + i, isClear ? Four{} : Narrow(Mixed(upper.Between(right >> 8), lower.Between(right >> 8), down >> 8)));
    right += static_cast<uint16_t>(4 * walk.stepX);
    down += static_cast<uint16_t>(4 * walk.stepY);
  }
}

/// The same along a row of the page, most of all that is drawn: its two rows become one before.
void ReadLevel(const Brush::Sheet& page, Walk walk, uint32_t* to, int count) {
  uint32_t row[2 * longest + 8];
  const uint32_t* from = page.pixels.get() + static_cast<ptrdiff_t>(walk.y >> 16) * page.width + (walk.x >> 16);
  walk.x &= one - 1;
  const Words down = Behind(walk.y, 0) >> 8;
  const int last = (walk.x + (count - 1) * walk.stepX) >> 16;
  Four any{};
  for (int i = 0; i <= last + 1; i += 4) {
    const Four upper = Load(from + i), lower = Load(from + page.width + i);
    any |= upper | lower;
    Store(row + i, Narrow(Mixed(Wide(upper), Wide(lower), down)));
  }
  if (IsClear(any)) return void(std::fill_n(to, count, 0));
  Words right = Behind(walk.x, walk.stepX);
  if (walk.stepX == one) {  // as in most backgrounds: the same mixture of neighbours all the way
    for (int i = 0; i < count; i += 4)
      Store(to + i, Narrow(Mixed(Wide(Load(row + i)), Wide(Load(row + i + 1)), right >> 8)));
    return;
  }
  for (int i = 0; i < count; i += 4) {
    const uint32_t* at[4];
    for (int k = 0; k < 4; ++k, walk.x += walk.stepX) at[k] = row + (walk.x >> 16);
    Store(to + i, Narrow(Pairs(at).Between(right >> 8)));
    right += static_cast<uint16_t>(4 * walk.stepX);
  }
}

// ---- Colouring and covering

/// Premultiplied, from 0 to 255.
Floats TintOf(uint32_t color) {
  const float alpha = static_cast<float>(color >> 24), share = alpha / 255;
  auto part = [&](int i) { return static_cast<float>(color >> (8 * i) & 255) * share; };
  return {part(0), part(1), part(2), alpha};
}

/// What all pixels of a quad share.
struct Tone {
  Tone(const Vertex& vertex, bool isShaded) {
    const Floats color = TintOf(isShaded ? 0xffffffff : vertex.color);
    for (int i = 0; i < 16; ++i) {
      tint[i] = static_cast<uint16_t>(color[i % 4] + 0.5f);
      light[i] = i % 4 == 3 ? 0 : vertex.added >> (8 * (i % 4)) & 255;
    }
    isTinted = !isShaded && vertex.color != 0xffffffff;
    isLit = vertex.added << 8 != 0;
    isAdditive = vertex.added >> 31 != 0;
    grey = static_cast<uint16_t>((vertex.added >> 24 & 127) * 255 / 127);
    isPlain = !isTinted && !isLit && !isAdditive && grey == 0;
  }
  Words tint, light;
  uint16_t grey;
  bool isTinted, isLit, isAdditive, isPlain;
};

/// A little darker than the colours were: what is grey is told from what isn't by weak eyes and on weak screens, too.
Words Greyed(Words pixels, uint16_t share) {
  Words parts = pixels * Words{63, 124, 23, 0, 63, 124, 23, 0, 63, 124, 23, 0, 63, 124, 23, 0};
  parts += __builtin_shufflevector(parts, parts, 1, 2, 0, 3, 5, 6, 4, 7, 9, 10, 8, 11, 13, 14, 12, 15) +
           __builtin_shufflevector(parts, parts, 2, 0, 1, 3, 6, 4, 5, 7, 10, 8, 9, 11, 14, 12, 13, 15);
  const Words grey =
      __builtin_shufflevector((parts + 128) >> 8, pixels, 0, 1, 2, 19, 4, 5, 6, 23, 8, 9, 10, 27, 12, 13, 14, 31);
  return Share(pixels * static_cast<uint16_t>(255 - share) + grey * share);
}

Four Covered(Four below, Four pixels, const Tone& tone) {
  Words above = Wide(pixels);
  if (tone.isTinted) above = Share(above * tone.tint);
  if (tone.isLit) above += Share(tone.light * (Alphas(above) - above));
  if (tone.grey > 0) above = Greyed(above, tone.grey);
  const Words sum = above + (tone.isAdditive ? Wide(below) : Share(Wide(below) * (255 - Alphas(above))));
  return Narrow(sum > 255 ? Words{} + 255 : sum);
}

void Cover(uint32_t* to, const uint32_t* from, int count, const Tone& tone) {
  for (int i = 0; i < count; i += 4) {
    const Four pixels = Load(from + i);
    if (IsClear(pixels)) continue;
    if (i + 4 <= count) {
      Store(to + i, tone.isPlain && IsOpaque(pixels) ? pixels : Covered(Load(to + i), pixels, tone));
      continue;
    }
    uint32_t last[4]{};
    std::copy(to + i, to + count, last);
    Store(last, Covered(Load(last), pixels, tone));
    std::copy_n(last, count - i, to + i);
  }
}

void Shade(uint32_t* pixels, int count, Floats tint, Floats step) {
  using Parts = uint8_t __attribute__((vector_size(4)));
  for (int i = 0; i < count; ++i, tint += step) {
    const Floats product = __builtin_convertvector(std::bit_cast<Parts>(pixels[i]), Floats) * tint / 255.f + 0.5f;
    pixels[i] = std::bit_cast<uint32_t>(__builtin_convertvector(product, Parts));
  }
}

// ---- Shapes

/// Changes evenly over the screen. `Value` is known at three corners.
template <class Value>
struct Slope {
  Slope(const Vertex& a, const Vertex& b, const Vertex& c, Value atA, Value atB, Value atC) {
    const Vec2 toB{b.x - a.x, b.y - a.y}, toC{c.x - a.x, c.y - a.y};
    const float size = toB.x * toC.y - toB.y * toC.x;
    perX = ((atB - atA) * toC.y - (atC - atA) * toB.y) / size;
    perY = ((atC - atA) * toB.x - (atB - atA) * toC.x) / size;
    origin = atA - perX * a.x - perY * a.y;
  }
  Value At(float x, float y) const { return origin + perX * x + perY * y; }
  Value perX, perY, origin;
};

/// The first pixel whose middle lies behind the edge.
int FirstFrom(float edge) { return static_cast<int>(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f)); }

struct Stretch {
  float from, to;
};

/// Corners of a shape without dents.
template <size_t count>
using Corners = std::array<const Vertex*, count>;

template <size_t count>
Stretch Reach(const Corners<count>& corners, float Vertex::* axis) {
  Stretch all{1e6f, -1e6f};
  for (const Vertex* corner : corners) all = {std::min(all.from, corner->*axis), std::max(all.to, corner->*axis)};
  return all;
}

/// Where the row through `y` crosses the shape.
template <size_t count>
Stretch Crossing(const Corners<count>& corners, float y) {
  Stretch all{1e6f, -1e6f};
  for (size_t i = 0; i < count; ++i) {
    const Vertex *upper = corners[i], *lower = corners[(i + 1) % count];
    if (upper->y > lower->y) std::swap(upper, lower);
    if (upper->y > y || lower->y <= y) continue;
    const float x = upper->x + (y - upper->y) * ((lower->x - upper->x) / (lower->y - upper->y));
    all = {std::min(all.from, x), std::max(all.to, x)};
  }
  return all;
}

/// Of a picture that is being drawn.
struct Part {
  Part(Pixels& whole, const Rect& area)
      : picture(whole),
        left(Whole(area.min.x)),
        top(Whole(area.min.y)),
        right(Whole(area.max.x)),
        bottom(Whole(area.max.y)) {}
  bool IsEmpty() const { return left >= right || top >= bottom; }
  static int Whole(float at) { return static_cast<int>(std::lround(at)); }

  Pixels& picture;
  int left, top, right, bottom;
};

/// From the middle of one pixel to that of another, never off the page. A picture has whole pixels, so its own may be a
/// trace larger or smaller than the screen's: over the longest line that makes an eighth of one, which nobody sees.
Walk Way(Vec2 from, Vec2 to, int steps, const Brush::Sheet& page) {
  auto at = [](float place, int size) {
    return static_cast<int>((std::min(std::max(0.f, place), static_cast<float>(size - 2)) + 0.5f) * one);
  };
  const int x = at(from.x, page.width), y = at(from.y, page.height);
  if (steps == 0) return {x, y, 0, 0};
  const int stepX = (at(to.x, page.width) - x) / steps, stepY = (at(to.y, page.height) - y) / steps;
  return {x, y, std::abs(stepX - one) < one / (8 * longest) ? one : stepX, stepY};
}

bool IsShaded(const Vertex* quad) {
  return std::any_of(quad, quad + 4, [&](const Vertex& corner) { return corner.color != quad->color; });
}

template <size_t count>
void Fill(const Corners<count>& corners, bool isShaded, const Brush::Sheet& page, const Part& part) {
  const Stretch rows = Reach(corners, &Vertex::y), columns = Reach(corners, &Vertex::x);
  const int top = std::max(FirstFrom(rows.from), part.top), bottom = std::min(FirstFrom(rows.to), part.bottom);
  if (top >= bottom || FirstFrom(columns.from) >= part.right || FirstFrom(columns.to) <= part.left) return;
  const Vertex &a = *corners[0], &b = *corners[1], &c = *corners[2];
  const Slope<Vec2> place(a, b, c, Vec2{a.u, a.v} * page.size, Vec2{b.u, b.v} * page.size, Vec2{c.u, c.v} * page.size);
  const Slope<Floats> tint(a, b, c, TintOf(a.color), TintOf(b.color), TintOf(c.color));
  const Tone tone(a, isShaded);
  uint32_t line[longest + 4];
  for (int row = top; row < bottom; ++row) {
    const float y = static_cast<float>(row) + 0.5f;
    const Stretch crossing = Crossing(corners, y);
    const int end = std::min(FirstFrom(crossing.to), part.right);
    for (int from = std::max(FirstFrom(crossing.from), part.left); from < end; from += longest) {
      const int length = std::min(end - from, longest);
      const float x = static_cast<float>(from) + 0.5f;
      const Walk way = Way(place.At(x, y), place.At(x + static_cast<float>(length - 1), y), length - 1, page);
      const bool isLevel = way.stepY == 0 && way.stepX >= 0 && way.stepX < 2 * one;
      (isLevel ? ReadLevel : Read)(page, way, line, length);
      if (isShaded) Shade(line, length, tint.At(x, y), tint.perX);
      Cover(&part.picture.data[static_cast<size_t>(row * part.picture.width + from)], line, length, tone);
    }
  }
}

/// One way over the page leads through the whole quad.
bool IsEven(const Vertex* quad) {
  auto isEven = [&](float Vertex::* axis, float tolerance) {
    return std::abs(quad[0].*axis + quad[2].*axis - quad[1].*axis - quad[3].*axis) < tolerance;
  };
  constexpr float pixel = 1.f / Pages::side;
  return isEven(&Vertex::x, 0.01f) && isEven(&Vertex::y, 0.01f) && isEven(&Vertex::u, pixel / 50) &&
         isEven(&Vertex::v, pixel / 50);
}

void DrawQuad(const Vertex* quad, const Brush::Sheet& page, const Part& part) {
  const bool isShaded = IsShaded(quad);
  if (!isShaded && IsEven(quad)) return Fill(Corners<4>{quad, quad + 1, quad + 2, quad + 3}, false, page, part);
  Fill(Corners<3>{quad, quad + 1, quad + 2}, isShaded, page, part);
  Fill(Corners<3>{quad, quad + 2, quad + 3}, isShaded, page, part);
}

}  // namespace

Brush::Sheet::Sheet(int page)
    : size(Pages::IsShared(page)
               ? Vec2{Pages::side, Pages::side}
               : Vec2{static_cast<float>(Pages::SizeOf(page).width), static_cast<float>(Pages::SizeOf(page).height)}),
      width(static_cast<int>(size.x) + 2),
      height(static_cast<int>(size.y) + 2),
      isShared(Pages::IsShared(page)),
      pixels(static_cast<uint32_t*>(std::calloc(static_cast<size_t>(width) * static_cast<size_t>(height) + 3,
                                                sizeof(uint32_t))),  // they are read in fours
             std::free),
      opaque_(static_cast<size_t>(Across() * ((height - 2 + square - 1) / square))) {
  if (!pixels) throw std::bad_alloc();
}

void Brush::Sheet::Put(int x, int y, const Pixels& part) {
  for (int row = 0; row < part.height; ++row)
    std::copy_n(&part.data[static_cast<size_t>(row * part.width)], part.width, At(x, y + row));
  FindOpaque(x, y, x + part.width, y + part.height);
  if (isShared) return;
  // Beyond a picture of its own, the outermost pixels go on.
  const int right = width - 2, bottom = height - 2;
  for (int row = y; row < y + part.height; ++row) *At(-1, row) = *At(0, row), *At(right, row) = *At(right - 1, row);
  if (y == 0) std::copy_n(At(-1, 0), width, At(-1, -1));
  if (y + part.height == bottom) std::copy_n(At(-1, bottom - 1), width, At(-1, bottom));
}

void Brush::Sheet::FindOpaque(int left, int top, int right, int bottom) {
  // Only the page's own end may cut a square.
  auto first = [](int at) { return (at + square - 1) / square; };
  auto end = [&](int at, float whole) { return at == static_cast<int>(whole) ? first(at) : at / square; };
  // Where a drawing ends exactly at the last pixel, a trace may be missing there.
  auto hides = [](uint32_t pixel) { return pixel >> 24 >= 254; };
  for (int row = first(top); row < end(bottom, size.y); ++row)
    for (int column = first(left); column < end(right, size.x); ++column) {
      const int x = column * square, wide = std::min(square, right - x);
      bool all = true;
      for (int y = row * square; y < std::min((row + 1) * square, bottom); ++y)
        all = all && std::all_of(At(x, y), At(x, y) + wide, hides);
      opaque_[static_cast<size_t>(row * Across() + column)] = all;
    }
}

bool Brush::Sheet::IsOpaque(Vec2 from, Vec2 to) const {
  // With the neighbours, of which a place between pixels is mixed.
  auto first = [](float a, float b) { return std::max(static_cast<int>(std::min(a, b)) - 1, 0) / square; };
  auto last = [](float a, float b, float whole) {
    return static_cast<int>(std::min(std::max(a, b) + 1, whole - 1)) / square;
  };
  const int left = first(from.x, to.x), right = last(from.x, to.x, size.x);
  for (int row = first(from.y, to.y); row <= last(from.y, to.y, size.y); ++row) {
    const char* line = &opaque_[static_cast<size_t>(row * Across())];
    if (std::memchr(line + left, 0, static_cast<size_t>(right - left + 1))) return false;
  }
  return true;
}

void Brush::Draw(std::span<const Vertex> vertices, const std::vector<Painter::Batch>& batches,
                 const std::vector<Area>& areas, Pixels& to, Workers& workers) const {
  constexpr float high = 64;
  const Rect whole{{0, 0}, {static_cast<float>(to.width), static_cast<float>(to.height)}};
  std::vector<Area> bands;
  for (const auto& [area, first, end] : areas)
    for (float top = area.min.y; top < area.max.y; top += high)
      bands.push_back(
          {Intersection(whole, {{area.min.x, top}, {area.max.x, std::min(top + high, area.max.y)}}), first, end});
  workers.Share(bands.size(), [&](size_t i) { DrawArea(vertices, batches, bands[i], to); });
}

void Brush::DrawArea(std::span<const Vertex> vertices, const std::vector<Painter::Batch>& batches, const Area& area,
                     Pixels& to) const {
  const Part all(to, area.place);
  for (int row = all.top; row < all.bottom; ++row)
    std::fill_n(&to.data[static_cast<size_t>(row * to.width + all.left)], all.right - all.left, 0xff000000);
  for (const Painter::Batch& batch : std::span(batches).subspan(area.first, area.end - area.first)) {
    const Part part(to, Intersection(area.place, batch.clip));
    const Sheet* sheet = FindSheet(batch.page);
    if (part.IsEmpty() || !sheet) continue;
    for (size_t i = batch.first; i < batch.first + batch.count; i += 4) DrawQuad(&vertices[i], *sheet, part);
  }
}
