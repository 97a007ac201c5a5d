/*
 * Turns glyphs into images on the shared pages and remembers where each one lies. FindGlyph rounds
 * the size and outline, looks for the image and, when it is new, has the drawer of that face make
 * it with FreeType. Drawers stay for good, while images last only as long as the pages that hold
 * them.
 */
#include "engine/text/Glyphs.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/base/Log.h"
#include "engine/draw/Pages.h"

namespace {

constexpr float steps = 8;  // sizes that differ by less than an eighth of a pixel look the same

/// Draws the letters of one face.
class GlyphDrawer {
 public:
  explicit GlyphDrawer(const FontFace& face) {
    static FT_Library library = [] {
      FT_Library made = nullptr;
      Check(FT_Init_FreeType(&made));
      return made;
    }();
    unsigned size = 0;
    auto* bytes = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(face.bytes, &size));
    // FreeType reads these bytes in place, without a copy, so the face's blob must live as long as
    // the drawer.
    Check(FT_New_Memory_Face(library, bytes, size, static_cast<FT_Long>(face.index), &face_));
    Check(FT_Stroker_New(library, &stroker_));
  }

  GlyphImage Draw(uint32_t glyph, float pixels, float outline) {
    // At 72 dots per inch a point is a pixel.
    Check(FT_Set_Char_Size(face_, 0, Units(pixels), 72, 72));
    // Bitmaps inside the font are passed over, because the stroker needs an outline to work on.
    Check(FT_Load_Glyph(face_, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP));
    FT_Glyph drawn = nullptr;
    Check(FT_Get_Glyph(face_->glyph, &drawn));
    if (outline > 0) {
      FT_Stroker_Set(stroker_, Units(outline), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
      // Takes the outer border alone: the result is the whole letter, grown by `outline` on every
      // side, and not a ring. It replaces `drawn`, as does the next call, so one FT_Done_Glyph is
      // enough.
      FT_Glyph_StrokeBorder(&drawn, stroker_, false, true);
    }
    FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, true);
    GlyphImage image = Put(*reinterpret_cast<FT_BitmapGlyph>(drawn));
    FT_Done_Glyph(drawn);
    return image;
  }

 private:
  static void Check(FT_Error error) {
    if (error) throw Error("a font can't be drawn: error {}", error);
  }
  // FreeType counts in 64ths of a pixel: 12.5 becomes 800.
  static FT_F26Dot6 Units(float pixels) { return std::lround(pixels * 64); }

  static GlyphImage Put(const FT_BitmapGlyphRec& glyph) {
    const FT_Bitmap& bitmap = glyph.bitmap;
    auto width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    // A space has no pixels and takes no room on a page.
    if (width == 0 || height == 0) return {};
    std::vector<uint8_t> coverage;
    // Row by row, as `pitch` may be more than the width.
    for (int y = 0; y < height; ++y)
      coverage.insert(coverage.end(), bitmap.buffer + y * bitmap.pitch, bitmap.buffer + y * bitmap.pitch + width);
    Vec2 upperLeft{static_cast<float>(glyph.left), static_cast<float>(glyph.top)};
    Vec2 size{static_cast<float>(width), static_cast<float>(height)};
    constexpr Vec2 gap{1, 1};  // clear pixels that make its edges smooth
    Vec2 lowerLeft = upperLeft - Vec2{0, size.y};
    // For left 1, top 10 and 8 by 12 pixels, the lower left is (1, -2) and the frame with its gap
    // runs from (0, -3) to (10, 11).
    return {Pages::PutLetter(width, height, coverage.data()), {lowerLeft - gap, lowerLeft + size + gap}};
  }

  FT_Face face_ = nullptr;
  FT_Stroker stroker_ = nullptr;
};

struct Key {
  const FontFace* face;
  uint32_t glyph;
  int pixels, outline;
  friend bool operator==(const Key&, const Key&) = default;
};
struct KeyHash {
  size_t operator()(const Key& key) const {
    // Parts that overlap here only cost time, since equality compares the whole key.
    uint64_t parts = key.glyph | uint64_t(key.pixels) << 20 | uint64_t(key.outline) << 40;
    return std::hash<uint64_t>()((parts ^ reinterpret_cast<uintptr_t>(key.face)) * 0x9e3779b97f4a7c15);
  }
};

}  // namespace

const GlyphImage& FindGlyph(const FontFace& face, uint32_t glyph, float pixels, float outline) {
  static auto& drawers = *new std::unordered_map<const FontFace*, GlyphDrawer>;
  static auto& images = *new std::unordered_map<Key, GlyphImage, KeyHash>;
  static int life = 0;
  // New pages no longer hold the old images. A reference from FindGlyph is good until then.
  if (std::exchange(life, Pages::Life()) != Pages::Life()) images.clear();
  // 20.1 pixels become 161 eighths. The glyph is drawn at that rounded size, 20.125, so it doesn't
  // matter who asks first.
  Key key{&face, glyph, static_cast<int>(std::lround(pixels * steps)), static_cast<int>(std::lround(outline * steps))};
  auto [found, isNew] = images.try_emplace(key);
  if (isNew) {
    auto drawer = drawers.try_emplace(&face, face).first;
    found->second =
        drawer->second.Draw(glyph, static_cast<float>(key.pixels) / steps, static_cast<float>(key.outline) / steps);
  }
  return found->second;
}
