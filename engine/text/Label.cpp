/*
 * Keeps a text shaped, arranged and drawn in stages, each redone only when what it depends on has
 * changed. Shaped() reads the text again when the string, `plain` or the fonts' version differs,
 * LaidOut() builds on it and places the glyphs for the current frame, and OnDraw() then gets quads
 * for the scale of the screen. They share one Layout, created on first use, so the const questions
 * about size and caret fill the same cache that drawing uses. Colours stay outside it and are read
 * while drawing.
 */
#include "engine/text/Label.h"

#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/text/LabelLayout.h"
#include "engine/text/Unicode.h"

COMPONENT(Label);
ELEMENT(label, Label);

namespace {

/// From one colour to the other between two heights; what reaches beyond keeps theirs.
void DrawShaded(Painter& painter, const TexturePart& part, const std::array<Vec2, 4>& corners, Vec2 heights,
                const Color& low, const Color& high) {
  // With heights 10 and 20 a corner at 15 gets the even mixture, one at 8 plain `low`.
  auto colorAt = [&](size_t corner) {
    return Lerp(low, high, std::clamp((corners[corner].y - heights.x) / (heights.y - heights.x), 0.f, 1.f));
  };
  const Rect& uv = part.uv;
  painter.DrawQuad(part.page, corners, {Vec2{uv.min.x, uv.max.y}, uv.max, {uv.max.x, uv.min.y}, uv.min},
                   {colorAt(0), colorAt(1), colorAt(2), colorAt(3)});
}

}  // namespace

Label::Label() {
  static const TextStyle usual = TextStyle::Named("label");
  style = usual;
}

void Label::OnCreate() {
  Place place = object().GetPlace();
  // Only an axis with no size of its own and both anchors on one spot gets a new pivot. Pivot 0
  // holds the left or lower edge still while OnLayout() enlarges the object; centred text keeps
  // the pivot it has.
  if (place.size.x == 0 && place.anchorMin.x == place.anchorMax.x && align != TextAlign::center)
    place.pivot.x = align == TextAlign::left ? 0 : 1;
  if (place.size.y == 0 && place.anchorMin.y == place.anchorMax.y && stand != TextStand::middle)
    place.pivot.y = stand == TextStand::bottom ? 0 : 1;
  object().SetPlace(place);
}

void Label::OnLayout() {
  const Place& place = object().GetPlace();
  // An axis is the label's to size as long as it still has the size given last time. Once someone
  // else sets another, the comparison fails and the label leaves that axis alone.
  bool growsX = place.anchorMin.x == place.anchorMax.x && place.size.x == grown_.x;
  bool growsY = place.anchorMin.y == place.anchorMax.y && place.size.y == grown_.y;
  if (!growsX && !growsY) return;
  Vec2 wanted = PreferredSize(growsX || !wrap ? 0 : object().Size().x);
  if (growsX) grown_.x = wanted.x;
  if (growsY) grown_.y = wanted.y;
  object().SetSize({growsX ? wanted.x : place.size.x, growsY ? wanted.y : place.size.y});
}

void Label::SetText(std::string newText) {
  if (text == newText) return;
  text = std::move(newText);
  // Only an object sized by its text needs a new layout; otherwise Shaped() notices the different
  // string at the next use.
  if (grown_ != Vec2{}) object().MarkLayout();
}

void Label::SetStyle(const TextStyle& newStyle) {
  style = newStyle;
  object().MarkLayout();
}

void Label::SetGradient(const Color& above, const Color& below) {
  style.color = above;
  style.colorBelow = below;
}

Label::Layout& Label::Shaped() const {
  if (!layout_) layout_ = std::make_shared<Layout>();
  Layout& layout = *layout_;
  int fonts = CurrentFonts().version;
  Layout::Source& source = layout.source;
  // `shaped` covers the first call, when an empty text could equal the default source though
  // nothing was read yet.
  if (layout.shaped && source.text == text && source.plain == plain && source.fonts == fonts) return layout;
  source = {text, plain, fonts};
  layout.text.Read(text, plain);
  layout.shaped = true;
  // The old lines and glyphs refer to the former letters, so they must go even if the frame stays
  // equal.
  layout.arranged = false;
  return layout;
}

const Label::Layout& Label::LaidOut() const {
  Layout& layout = Shaped();
  Layout::Frame frame{object().Area(), style.size, style.outline, smallest, lineSpacing, align, stand, wrap};
  if (layout.arranged && layout.frame == frame) return layout;
  layout.Arrange(frame);
  layout.arranged = true;
  return layout;
}

Vec2 Label::PreferredSize(float width) const {
  const ShapedText& shaped = Shaped().text;
  std::vector<ShapedText::Line> lines = shaped.Lines(Layout::Room(width, style.size, style.outline));
  // Widths of lines count in letter sizes: 5 at size 20 with outline 2 gives 5 * 20 + 4 = 104.
  return {ShapedText::WidthOf(lines) * style.size + 2 * style.outline,
          Layout::Height(lines.size(), style.size, lineSpacing)};
}

std::vector<size_t> Label::LetterPlaces() const {
  const ShapedText& shaped = Shaped().text;
  const std::vector<MarkedText::Letter>& letters = shaped.Text().letters;
  std::vector<size_t> places;
  for (uint32_t i = 0; i < letters.size(); ++i)
    if (shaped.BeginsCluster(i) && letters[i].code != MarkedText::spriteCode) places.push_back(letters[i].byte);
  return places;
}

float Label::ShownSize() const { return LaidOut().size; }
int Label::LineCount() const { return static_cast<int>(LaidOut().lines.size()); }

Vec2 Label::CaretAt(size_t place) const {
  const Layout& layout = LaidOut();
  uint32_t letter = layout.text.LetterAt(place);
  size_t line = layout.lines.size() - 1;
  while (line > 0 && layout.lines[line].from > letter) --line;
  return layout.starts[line] +
         Vec2{layout.text.CaretIn(layout.lines[line], letter), ShapedText::capHeight / 2} * layout.size;
}

size_t Label::PlaceAt(Vec2 point) const {
  const Layout& layout = LaidOut();
  // From a line's base down to the lower edge of its box, where the next line's begins.
  float below = (ShapedText::lineHeight - ShapedText::capHeight) / 2 * layout.size;
  size_t line = 0;
  while (line + 1 < layout.lines.size() && point.y < layout.starts[line].y - below) ++line;
  uint32_t best = layout.lines[line].from;
  bool toEnd = line + 1 == layout.lines.size() && !layout.isCut;  // blanks there count too
  uint32_t end = toEnd ? layout.text.ParagraphEnd(best) : layout.lines[line].to;
  float nearest = INFINITY;
  for (uint32_t letter = best; letter <= end; ++letter) {
    if (letter != end && !layout.text.BeginsCluster(letter)) continue;
    float distance =
        std::abs(layout.starts[line].x + layout.text.CaretIn(layout.lines[line], letter) * layout.size - point.x);
    if (distance < nearest) nearest = distance, best = letter;
  }
  return layout.text.ByteOf(best);
}

void Label::OnDraw(Painter& painter) {
  if (text.empty() || alpha_ <= 0) return;
  LaidOut();
  Layout& layout = *layout_;
  if (!painter.IsVisible(layout.bounds)) return;
  layout.DrawLetters(painter.PixelsPerUnit(), painter.PixelsPerCanvasUnit());
  auto faded = [&](Color color) {
    color.a *= alpha_;
    return color;
  };
  // All outlines come before the first letter, so that none covers a neighbouring letter.
  for (const Layout::Quad& quad : layout.outlines)
    painter.DrawQuad(quad.part, quad.corners, {.color = faded(style.underlayColor)});
  Color above = faded(style.color), below = faded(style.colorBelow);
  for (const Layout::Quad& quad : layout.letters) {
    const ShapedText::Glyph& glyph = layout.glyphs[quad.glyph];
    const TextMark& mark = layout.text.MarkOf(glyph);
    if (mark.colored || above == below)
      painter.DrawQuad(quad.part, quad.corners, {.color = mark.colored ? faded(mark.color) : above});
    else
      DrawShaded(painter, quad.part, quad.corners, {glyph.y, glyph.y + ShapedText::capHeight * layout.size}, below,
                 above);
  }
  // Glyphs without a face are sprites: `id` picks the picture, `advance` is its width, and half
  // the difference of the heights centres it on the capitals.
  for (const ShapedText::Glyph& glyph : layout.glyphs) {
    if (glyph.face) continue;
    Vec2 corner{glyph.x, glyph.y + (ShapedText::capHeight - ShapedText::spriteHeight) / 2 * layout.size};
    Rect area{corner, corner + Vec2{glyph.advance, ShapedText::spriteHeight * layout.size}};
    painter.Draw(layout.text.Sprites()[glyph.id], area, {.color = {1, 1, 1, alpha_}});
  }
}
