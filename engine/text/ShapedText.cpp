/*
 * Shapes a tagged text once and then answers how wide any stretch of it is, where lines may end,
 * and which glyphs a line shows. Read does the work in a fixed order: letters without tags,
 * direction levels, runs, glyphs, and last the running sum `starts_`. It has to come before the
 * const methods, which speak of letters by index and get a width by subtracting two entries of
 * `starts_`. Lines, BestLines and Cut choose ranges of letters, and Place turns such a range into
 * glyphs from left to right.
 */
#include "engine/text/ShapedText.h"

#include <unicode/ubidi.h>

#include <algorithm>
#include <memory>

#include "engine/base/Log.h"
#include "engine/text/IcuText.h"
#include "engine/text/Unicode.h"

namespace {

// ASCII is decided without a lookup: `| 32` maps 'A' to 'a', while '@' and '[' fall just outside
// the range. Inherited and unknown scripts count as common, so that an accent doesn't split a run
// in FindRuns.
hb_script_t ScriptOf(char32_t code) {
  if (code < 0x80) return (code | 32) >= 'a' && (code | 32) <= 'z' ? HB_SCRIPT_LATIN : HB_SCRIPT_COMMON;
  hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), code);
  return script == HB_SCRIPT_INHERITED || script == HB_SCRIPT_UNKNOWN ? HB_SCRIPT_COMMON : script;
}

/// One made for texts, or any icon.
Picture FindSprite(const std::string& name) {
  // A picture in "text/" wins over one of the same name in "ui/".
  return Picture::Load((Picture::Exists("text/" + name) ? "text/" : "ui/") + name);
}

}  // namespace

// Can be called again on the same object: whatever an earlier text left behind is cleared or
// overwritten on the way.
void ShapedText::Read(const std::string& text, bool plain) {
  text_.Read(text, plain);
  sprites_.clear();
  for (const std::string& name : text_.sprites) sprites_.push_back(FindSprite(name));
  codes_.clear();
  for (const MarkedText::Letter& letter : text_.letters) codes_.push_back(letter.code);
  levels_.clear();
  // Without such a letter `levels_` stays empty, which FindRuns, Place and CaretIn take as left to
  // right throughout.
  if (std::any_of(codes_.begin(), codes_.end(), MayTurnDirection)) FindLevels();
  FindRuns();
  glyphs_.clear();
  starts_.assign(codes_.size() + 1, 0);
  for (Run& run : runs_) Shape(run);
  // Shape has left each letter's advance in `starts_`; this turns them into places. Advances 0.5,
  // 0.6 and the spare 0 become 0, 0.5 and 1.1, so the last entry is the width of the whole text.
  float x = 0;
  for (float& start : starts_) {
    float advance = start;
    start = x;
    x += advance;
  }
  // The breaks belong to the text before; Breaks finds the new ones when they are first asked for.
  breaks_.reset();
}

// ICU works on UTF-16 units, so its levels are carried back to letters through `text.letters`. A
// code above 0xffff has two units, and both write the same entry. Each paragraph takes its
// direction from its first letter that has one, and runs left to right without any.
void ShapedText::FindLevels() {
  IcuText text(codes_);
  UErrorCode error = U_ZERO_ERROR;
  std::unique_ptr<UBiDi, decltype(&ubidi_close)> directions(ubidi_open(), ubidi_close);
  ubidi_setPara(directions.get(), text.units.data(), text.Size(), UBIDI_DEFAULT_LTR, nullptr, &error);
  const UBiDiLevel* levels = ubidi_getLevels(directions.get(), &error);
  // One check is enough for both calls, as ICU functions do nothing once the error is set.
  if (U_FAILURE(error)) throw Error("the writing direction can't be found: {}", u_errorName(error));
  levels_.resize(codes_.size());
  for (size_t i = 0; i < text.units.size(); ++i) levels_[text.letters[i]] = levels[i];
}

// Cuts the text into stretches of one face, script and level, because the shaper takes a single
// one of each per call. A line break belongs to no run, so it gets no glyph and no width. A sprite
// is a run of its own with a null face, which Shape tells apart by that.
void ShapedText::FindRuns() {
  const FontChain& fonts = CurrentFonts();
  runs_.clear();
  bool open = false;  // whether the last run may go on
  for (uint32_t i = 0; i < codes_.size(); ++i) {
    char32_t code = codes_[i];
    if (code == '\n') {
      open = false;
      continue;
    }
    uint8_t level = levels_.empty() ? 0 : levels_[i];
    if (code == MarkedText::spriteCode) {
      runs_.push_back({nullptr, HB_SCRIPT_COMMON, level, i, i + 1, 0, 0});
      open = false;
      continue;
    }
    uint8_t place = fonts.FaceOf(code);
    const FontFace* face = fonts.faces[place == FontChain::none ? 0 : place];
    // An unseen code such as a joiner, or a letter that no font has, stays with the face of the
    // open run. Otherwise it would cut a sequence that must be shaped together.
    if (open && (place == FontChain::none || IsUnseen(code))) face = runs_.back().face;
    hb_script_t script = ScriptOf(code);
    // Common letters fit any script, and a run that began with them takes the first real script
    // that follows. In "(a" the bracket opens a common run that 'a' makes Latin; a Cyrillic letter
    // after that opens a new one.
    if (open && runs_.back().face == face && runs_.back().level == level &&
        (script == runs_.back().script || script == HB_SCRIPT_COMMON || runs_.back().script == HB_SCRIPT_COMMON)) {
      runs_.back().to = i + 1;
      if (script != HB_SCRIPT_COMMON) runs_.back().script = script;
    } else {
      runs_.push_back({face, script, level, i, i + 1, 0, 0});
      open = true;
    }
  }
}

// Appends the run's glyphs to `glyphs_` and adds their advances to `starts_`, which still holds
// single advances at this point and not places.
void ShapedText::Shape(Run& run) {
  run.firstGlyph = run.endGlyph = static_cast<uint32_t>(glyphs_.size());
  bool leftward = run.level & 1;
  if (!run.face) {
    auto sprite = static_cast<uint32_t>(text_.marks[text_.letters[run.from].mark].sprite);
    Vec2 size = sprites_[sprite].Size();
    // A sprite twice as wide as high gets 2 * 1.3 = 2.6 letter sizes; one without height takes no
    // room instead of dividing by zero.
    float width = size.y > 0 ? size.x / size.y * spriteHeight : 0;
    glyphs_.push_back({nullptr, sprite, run.from, 0, 0, width, leftward});
    starts_[run.from] = width;
    ++run.endGlyph;
    return;
  }
  // One buffer serves all calls and is emptied first, so texts must be shaped one at a time.
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  // The shaper gets the whole text with the run as a part of it. So it sees the neighbours, which
  // matters for joined scripts, and its clusters are indexes into `codes_` that need no shifting.
  hb_buffer_add_utf32(buffer, codes_.data(), static_cast<int>(codes_.size()), run.from,
                      static_cast<int>(run.to - run.from));
  hb_buffer_set_direction(buffer, leftward ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_script(buffer, run.script);
  hb_buffer_set_language(buffer, CurrentFonts().language);
  // Latin letters stay apart, so that each can have a colour, a height and a caret; other scripts need theirs joined.
  constexpr hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
  hb_shape(run.face->shaper, buffer, &apart, run.script == HB_SCRIPT_LATIN ? 1 : 0);
  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  float unit = 1 / run.face->unitsPerEm;
  for (unsigned i = 0; i < count; ++i) {
    float advance = static_cast<float>(places[i].x_advance) * unit;
    glyphs_.push_back({run.face, glyphs[i].codepoint, glyphs[i].cluster, static_cast<float>(places[i].x_offset) * unit,
                       static_cast<float>(places[i].y_offset) * unit, advance, leftward});
    // Several glyphs of one cluster add up on its first letter. The other letters of the cluster
    // keep an advance of 0, and by that BeginsCluster and Lines know not to part them.
    starts_[glyphs[i].cluster] += advance;
  }
  run.endGlyph += count;
}

const std::vector<LineBreak>& ShapedText::Breaks() const {
  if (!breaks_) breaks_ = FindLineBreaks(codes_);
  return *breaks_;
}

// `from` may be the text's end but not beyond it. On a line break it returns `from` itself, which
// makes an empty line.
uint32_t ShapedText::ParagraphEnd(uint32_t from) const {
  return static_cast<uint32_t>(std::find(codes_.begin() + from, codes_.end(), U'\n') - codes_.begin());
}

// The first break strictly behind the letter, found by halving, so the breaks must be in rising
// order.
std::vector<LineBreak>::const_iterator ShapedText::BreakBehind(uint32_t letter) const {
  return std::upper_bound(Breaks().begin(), Breaks().end(), letter,
                          [](uint32_t from, const LineBreak& next) { return from < next.at; });
}

ShapedText::Line ShapedText::Trimmed(uint32_t from, uint32_t to) const {
  while (to > from && IsBlank(codes_[to - 1])) --to;
  return {from, to, Width(from, to)};
}

// Fills each line as far as it goes. The end itself counts as a start, so an empty text gives one
// empty line and "a\n" gives two lines.
std::vector<ShapedText::Line> ShapedText::Lines(float width, bool breakWords) const {
  std::vector<Line> lines;
  auto end = static_cast<uint32_t>(codes_.size());
  for (uint32_t from = 0; from <= end;) {
    uint32_t paragraphEnd = ParagraphEnd(from);
    Line whole = Trimmed(from, paragraphEnd);
    if (width > 0 && whole.width > width) {
      uint32_t fits = from;  // the last place up to which the line may go
      // With letters of width 1 and room for 10, "aaaa bbbb cccc" has breaks at 5 and 10. Up to 10
      // it measures 9 without the blank and fits; up to 14 it doesn't, so letters 0 to 9 become a
      // line and the next starts at 10. While `fits` equals `from` the line has no word yet, so a
      // word that is too wide isn't sent on to another line.
      for (auto next = BreakBehind(from);; ++next) {
        uint32_t at = next == Breaks().end() ? paragraphEnd : std::min(next->at, paragraphEnd);
        if (fits > from && Trimmed(from, at).width > width) {
          lines.push_back(Trimmed(from, fits));
          from = fits;
        }
        while (breakWords && Trimmed(from, at).width > width) {
          // Taking the first letter even when it is too wide keeps the loop moving. Letters
          // without an advance go along with the one before them.
          uint32_t inside = from + 1;  // one letter at least, with the marks that stand on it
          while (inside < at && (starts_[inside + 1] == starts_[inside] || Width(from, inside + 1) <= width)) ++inside;
          if (inside >= at) break;
          lines.push_back({from, inside, Width(from, inside)});
          from = inside;
        }
        fits = at;
        if (at == paragraphEnd) break;
      }
      whole = Trimmed(from, paragraphEnd);
    }
    lines.push_back(whole);
    from = paragraphEnd + 1;
  }
  return lines;
}

// An empty result can only mean failure, since an empty text still gives one line. One paragraph
// that can't be fitted throws away the lines of those before it.
std::vector<ShapedText::Line> ShapedText::BestLines(float width, bool centred) const {
  std::vector<Line> lines;
  auto end = static_cast<uint32_t>(codes_.size());
  for (uint32_t from = 0; from <= end; from = ParagraphEnd(from) + 1)
    if (!AddBestLines(Trimmed(from, ParagraphEnd(from)), width, centred, lines)) return {};
  return lines;
}

// Finds the cheapest chain of breaks: each place keeps the least cost of the lines up to it and
// where the last of them begins, and the chain is then read backwards from the end.
bool ShapedText::AddBestLines(const Line& paragraph, float width, bool centred, std::vector<Line>& lines) const {
  if (paragraph.width <= width) {
    lines.push_back(paragraph);
    return true;
  }
  struct Place {
    uint32_t at;
    double cost;              // of a line's end there
    double total = INFINITY;  // of the best lines up to there
    size_t previous = 0;      // where the last of them begins
  };
  std::vector<Place> places{{paragraph.from, 0, 0}};
  for (auto next = BreakBehind(paragraph.from); next != Breaks().end() && next->at < paragraph.to; ++next)
    places.push_back({next->at, next->cost});
  places.push_back({paragraph.to, 0});

  // The mean length at the least possible number of lines: a width of 25 in room for 10 needs 3
  // lines of about 8.3.
  const float even = paragraph.width / std::ceil(paragraph.width / width);
  // Squares favour equal lengths when centred: two lines of `even` add 0.8, while 1.5 and 0.5
  // times `even` add 1.0. Otherwise empty room costs, but less in the last line: half empty it
  // adds 0.05, or 0.25 when it is a single word.
  auto costOf = [&](float length, bool isLast, bool isWord) -> double {
    constexpr float aLine = 100;  // more than anything else: no text gets longer
    if (centred) return aLine + 0.4f * length * length / (even * even);
    const float left = 1 - length / width;
    return aLine + left * left * (isLast ? 0.2f : 1) + (isLast && isWord ? 0.4f * left : 0);
  };
  // The start moves backwards, so the line only grows and the first one that is too long ends the
  // search. A place that no line reaches keeps an infinite total, and nothing built on it can
  // become cheaper.
  for (size_t i = 1; i < places.size(); ++i)
    for (size_t j = i; j-- > 0;) {
      const float length = Trimmed(places[j].at, places[i].at).width;
      if (length > width) break;
      const double total = places[j].total + places[i].cost + costOf(length, i + 1 == places.size(), j + 1 == i);
      if (total < places[i].total) places[i].total = total, places[i].previous = j;
    }
  // A piece between two breaks is wider than the room; nothing has been added to `lines` yet.
  if (places.back().total == INFINITY) return false;
  const auto first = static_cast<ptrdiff_t>(lines.size());
  for (size_t i = places.size() - 1; i > 0; i = places[i].previous)
    lines.push_back(Trimmed(places[places[i].previous].at, places[i].at));
  // The walk gave the last line first; only this paragraph's lines are turned round.
  std::reverse(lines.begin() + first, lines.end());
  return true;
}

float ShapedText::WidthOf(const std::vector<Line>& lines) {
  float widest = 0;
  for (const Line& line : lines) widest = std::max(widest, line.width);
  return widest;
}

// The glyph comes from the first font of the chain. If that has no '…', the id stays 0, the font's
// sign for a missing glyph.
ShapedText::Glyph ShapedText::Dots(float x) {
  const FontFace* face = CurrentFonts().faces.front();
  hb_codepoint_t id = 0;
  hb_font_get_nominal_glyph(face->shaper, U'…', &id);
  float advance = static_cast<float>(hb_font_get_glyph_h_advance(face->shaper, id)) / face->unitsPerEm;
  return {face, id, 0, x, 0, advance, false};
}

// The room for the dots is taken off first, so a line that would just fit without them is
// shortened too: call it only for lines that get dots. Blanks before the dots go as well, and in a
// very narrow room the line ends up empty.
void ShapedText::Cut(Line& line, float width) const {
  width -= Dots(0).advance;
  while (line.to > line.from && (Width(line.from, line.to) > width || IsBlank(codes_[line.to - 1]))) --line.to;
  line.width = Width(line.from, line.to);
}

// Appends to `glyphs` without clearing it, and turns the offsets in x into places along the line.
// Glyphs within a leftward run already come from the shaper in order from left to right, so only
// whole runs are reordered here.
void ShapedText::Place(const Line& line, std::vector<Glyph>& glyphs) const {
  std::vector<const Run*> runs;
  std::vector<UBiDiLevel> levels;
  for (const Run& run : runs_) {
    if (run.to <= line.from || run.from >= line.to) continue;
    runs.push_back(&run);
    levels.push_back(run.level);
  }
  std::vector<int32_t> order(runs.size());
  for (size_t i = 0; i < order.size(); ++i) order[i] = static_cast<int32_t>(i);
  // Levels 0, 1, 1, 0 give the order 0, 2, 1, 3: the two leftward runs change places.
  if (!levels_.empty()) ubidi_reorderVisual(levels.data(), static_cast<int32_t>(levels.size()), order.data());
  float x = 0;
  for (int32_t place : order) {
    const Run& run = *runs[static_cast<size_t>(place)];
    for (uint32_t i = run.firstGlyph; i < run.endGlyph; ++i) {
      Glyph glyph = glyphs_[i];
      // A run may reach beyond the line on both sides; the glyphs skipped must not move x.
      if (glyph.letter < line.from || glyph.letter >= line.to) continue;
      glyph.x += x;
      x += glyph.advance;
      glyphs.push_back(glyph);
    }
  }
}

// A byte inside a tag gives the first letter behind the tag, and one behind the last letter gives
// the number of letters.
uint32_t ShapedText::LetterAt(size_t byte) const {
  auto found = std::lower_bound(text_.letters.begin(), text_.letters.end(), byte,
                                [](const MarkedText::Letter& letter, size_t wanted) { return letter.byte < wanted; });
  return static_cast<uint32_t>(found - text_.letters.begin());
}

size_t ShapedText::ByteOf(uint32_t letter) const {
  return letter < text_.letters.size() ? text_.letters[letter].byte : text_.bytes;
}

// The caret stands at the edge where reading of the letter starts: left, or right when it is
// leftward. A letter without a glyph, such as a line break or the text's end, puts it behind the
// closest earlier letter that has one.
float ShapedText::CaretIn(const Line& line, uint32_t letter) const {
  if (levels_.empty()) return Width(line.from, letter);
  std::vector<Glyph> glyphs;
  Place({line.from, ParagraphEnd(line.from), 0}, glyphs);
  const Glyph* before = nullptr;
  for (const Glyph& glyph : glyphs) {
    if (glyph.letter == letter) return glyph.x + (glyph.leftward ? glyph.advance : 0);
    if (glyph.letter < letter && (!before || glyph.letter > before->letter)) before = &glyph;
  }
  return before ? before->x + (before->leftward ? 0 : before->advance) : 0;
}
