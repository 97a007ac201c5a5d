#include "engine/text/LabelLayout.h"

namespace {

constexpr float tolerance = 0.01f;  // so that a text fits into the size that it asked for

}  // namespace

float Label::Layout::Height(size_t lines, float size, float lineSpacing) {
  return (1 + static_cast<float>(lines - 1) * lineSpacing) * ShapedText::lineHeight * size;
}

float Label::Layout::Room(float width, float size, float outline) {
  return width > 0 ? std::max((width + tolerance - 2 * outline) / size, tolerance) : 0;
}

bool Label::Layout::Fits() const {
  if (Room() != 0 && ShapedText::WidthOf(lines) > Room()) return false;
  // The air above the first line and below the last may be missing.
  float height = frame.area.Size().y, air = (ShapedText::lineHeight - 1) * size;
  return height <= 0 || lines.size() == 1 || Height(lines.size(), size, frame.lineSpacing) - air <= height + tolerance;
}

void Label::Layout::ChooseLines() {
  constexpr float step = 0.05f;  // few sizes, so that few letters have to be drawn anew
  isCut = false;
  for (float share = 1;; share = std::max(share - step, frame.smallest)) {
    size = frame.size * share;
    lines = text.Lines(frame.wrap ? Room() : 0);
    if (Fits()) return;
    if (share <= frame.smallest) break;
  }
  lines = text.Lines(Room(), true);
  size_t count = lines.size();
  while (lines.size() > 1 && !Fits()) lines.pop_back();
  if (lines.size() < count) CutTo(lines.size());
}

void Label::Layout::CutTo(size_t count) {
  isCut = true;
  ShapedText::Line& last = lines[count - 1];
  last.to = text.ParagraphEnd(last.from);
  text.Cut(last, Room());
}

/// Lines of similar length look calmer than a full one above a single word.
void Label::Layout::Balance() {
  if (frame.align != TextAlign::center || isCut || lines.size() < 2 || lines.size() > 4) return;
  float low = ShapedText::WidthOf(lines) / 2, high = ShapedText::WidthOf(lines);
  for (int i = 0; i < 6; ++i) {
    float middle = (low + high) / 2;
    std::vector<ShapedText::Line> narrower = text.Lines(middle);
    if (narrower.size() > lines.size() || ShapedText::WidthOf(narrower) > middle) {
      low = middle;
    } else {
      high = middle;
      lines = std::move(narrower);
    }
  }
}

void Label::Layout::Arrange(const Frame& newFrame) {
  frame = newFrame;
  ChooseLines();
  Balance();
  starts.clear();
  glyphs.clear();
  float step = ShapedText::lineHeight * frame.lineSpacing * size;
  float height = Height(lines.size(), size, frame.lineSpacing);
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
}
