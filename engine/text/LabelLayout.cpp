/*
 * Fits shaped text into a label's area and turns it into textured quads. Arrange() settles size
 * and lines first, since the positions depend on them, then evens the lines out and places the
 * glyphs; DrawLetters() makes quads from these later, when the scale of the screen is known.
 * Widths from the shaped text count in letter sizes, placed glyphs and bounds in the label's
 * units, and pixels appear only where letter images are looked up.
 */
#include "engine/text/LabelLayout.h"

#include "engine/draw/Pages.h"
#include "engine/draw/PictureData.h"

namespace {

constexpr float tolerance = 0.01f;  // so that a text fits into the size that it asked for

}  // namespace

float Label::Layout::Height(size_t lines, float size, float spacing) {
  // Needs at least one line, for `lines - 1` is unsigned. Three lines with spacing 0.82 take 1 + 2
  // * 0.82 = 2.64 line heights.
  return (1 + static_cast<float>(lines - 1) * spacing) * ShapedText::lineHeight * size;
}

float Label::Layout::Room(float width, float size, float outline) {
  // A width too small for the outline yields `tolerance` instead of 0 or less, for 0 would mean
  // endless room.
  return width > 0 ? std::max((width + tolerance - 2 * outline) / size, tolerance) : 0;
}

bool Label::Layout::Fits() const {
  if (Room() != 0 && ShapedText::WidthOf(lines) > Room()) return false;
  // The air above the first line's capitals and below the last line may be missing.
  constexpr float letterHeight = 0.92f;
  float height = frame.area.Size().y, air = (ShapedText::lineHeight - letterHeight) * size;
  return height <= 0 || lines.size() == 1 || Height(lines.size(), size, lineSpacing) - air <= height + tolerance;
}

void Label::Layout::ChooseLines() {
  constexpr float step = 0.05f;  // few sizes, so that few letters have to be drawn anew
  isCut = false;
  lineSpacing = frame.lineSpacing;
  // With `smallest` 0.8 the sizes tried are about 1, 0.95, 0.9, 0.85 and 0.8 of the full one.
  // `size` must be set before Room() and Fits(), which both reckon with it.
  for (float share = 1;; share = std::max(share - step, frame.smallest)) {
    size = frame.size * share;
    lines = text.Lines(frame.wrap ? Room() : 0);
    if (Fits()) return;
    if (share <= frame.smallest) break;
  }
  constexpr float tight = 0.82f;  // accents and letters that hang down just don't touch
  lineSpacing = std::min(lineSpacing, tight);
  // Now it breaks even without `wrap`, at the last size tried, and gives up lines from the end
  // until the rest fits; one line stays in any case.
  lines = text.Lines(Room(), true);
  size_t count = lines.size();
  while (lines.size() > 1 && !Fits()) lines.pop_back();
  if (lines.size() < count) CutTo(lines.size());
}

void Label::Layout::CutTo(size_t count) {
  isCut = true;
  ShapedText::Line& last = lines[count - 1];
  // Takes in the rest of the paragraph, so that the room decides where to cut and not the break
  // found before.
  last.to = text.ParagraphEnd(last.from);
  text.Cut(last, Room());
}

void Label::Layout::Balance() {
  if (isCut || lines.size() < 2 || Room() == 0) return;
  std::vector<ShapedText::Line> best = text.BestLines(Room(), frame.align == TextAlign::center);
  if (!best.empty()) lines = std::move(best);
}

void Label::Layout::Arrange(const Frame& newFrame) {
  frame = newFrame;
  ChooseLines();
  Balance();
  starts.clear();
  glyphs.clear();
  // Makes DrawLetters() renew its quads, whose indices belong to the glyphs just cleared.
  drawnFor_ = 0;
  float step = ShapedText::lineHeight * lineSpacing * size;
  float height = Height(lines.size(), size, lineSpacing);
  float outline = frame.outline * size / frame.size;
  Vec2 room = frame.area.Size();
  float above = frame.stand == TextStand::top      ? 0
                : frame.stand == TextStand::bottom ? room.y - height
                                                   : (room.y - height) / 2;
  // Capitals stand in the middle of their line.
  float base = frame.area.max.y - above - (ShapedText::lineHeight + ShapedText::capHeight) / 2 * size;
  for (const ShapedText::Line& line : lines) {
    bool dots = isCut && &line == &lines.back();
    float width = (line.width + (dots ? ShapedText::Dots(0).advance : 0)) * size;
    float x = frame.area.min.x + outline;
    if (frame.align == TextAlign::center) x = frame.area.Center().x - width / 2;
    if (frame.align == TextAlign::right) x = frame.area.max.x - outline - width;
    size_t first = glyphs.size();
    text.Place(line, glyphs);
    if (dots) {
      glyphs.push_back(ShapedText::Dots(line.width));
      // The dots take the place of the last letter kept: a line from 5 to 9 gives 8. An empty one,
      // 5 to 5, gives 5 and not the letter before it.
      glyphs.back().letter = std::max(line.to, line.from + 1) - 1;
    }
    for (size_t i = first; i < glyphs.size(); ++i) {
      ShapedText::Glyph& glyph = glyphs[i];
      glyph.x = x + glyph.x * size;
      glyph.y = base + (glyph.y + text.MarkOf(glyph).raise) * size;
      glyph.advance *= size;
    }
    starts.push_back({x, base});
    base -= step;
  }
  bounds = {frame.area.Center(), frame.area.Center()};
  for (size_t i = 0; i < lines.size(); ++i) {
    bounds.min = {std::min(bounds.min.x, starts[i].x), starts[i].y};
    bounds.max = {std::max(bounds.max.x, starts[i].x + lines[i].width * size), std::max(bounds.max.y, starts[i].y)};
  }
  bounds = {bounds.min - Vec2{size, size},
            bounds.max + Vec2{2 * size, 2 * size}};  // with dots, accents and raised letters
}

std::vector<Label::Layout::Quad> Label::Layout::QuadsFor(float pixelsPerUnit, float outlineInPixels) const {
  std::vector<Quad> quads;
  quads.reserve(glyphs.size());
  for (uint32_t i = 0; i < glyphs.size(); ++i) {
    const ShapedText::Glyph& glyph = glyphs[i];
    if (!glyph.face) continue;
    const GlyphImage& image = FindGlyph(*glyph.face, glyph.id, size * pixelsPerUnit, outlineInPixels);
    if (image.IsEmpty()) continue;
    Vec2 origin{glyph.x, glyph.y}, low = origin + image.area.min / pixelsPerUnit,
                                   high = origin + image.area.max / pixelsPerUnit;
    quads.push_back({image.part, {low, {high.x, low.y}, high, {low.x, high.y}}, i});
  }
  return quads;
}

void Label::Layout::DrawLetters(float pixelsPerUnit, float atLeast) {
  constexpr int patience = 4;  // frames in a row
  bool impatient = Picture::Data::impatient, lost = life_ != Pages::Life();
  float fit = drawnFor_ / pixelsPerUnit;
  if (!lost && std::abs(fit - 1) < 0.005f) return;
  bool rests = std::abs(pixelsPerUnit - lastAsked_) < 0.005f * pixelsPerUnit;
  lastAsked_ = pixelsPerUnit;
  // Drawn for 2 and asked for 3, `fit` is 0.67: the old quads are stretched until the fourth call
  // at a steady scale. Asked for 5, it is 0.4 and they are renewed at once.
  if (!lost && drawnFor_ != 0 && !impatient && fit > 0.5f && (!rests || ++unfit_ < patience)) return;
  drawnFor_ = drawnFor_ == 0 && !impatient ? std::max(pixelsPerUnit, atLeast) : pixelsPerUnit;
  unfit_ = 0;
  // Read before the lookups: if the pages change during them, the next call sees another life and
  // draws again.
  life_ = Pages::Life();
  letters = QuadsFor(drawnFor_, 0);
  outlines.clear();
  if (frame.outline > 0) outlines = QuadsFor(drawnFor_, frame.outline * size / frame.size * drawnFor_);
}
