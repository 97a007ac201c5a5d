#include "engine/text/ShapedText.h"

#include <unicode/ubidi.h>
#include <unicode/ubrk.h>

#include <algorithm>
#include <memory>

#include "engine/base/Log.h"
#include "engine/text/Unicode.h"

namespace {

void Check(UErrorCode error, const char* what) {
  if (U_FAILURE(error)) throw Error("{}: {}", what, u_errorName(error));
}

/// The letters in the form that ICU reads, and where each unit's letter stands.
struct Units {
  explicit Units(const std::vector<uint32_t>& codes) {
    for (size_t i = 0; i < codes.size(); ++i) {
      if (codes[i] > 0xffff) {
        text += static_cast<char16_t>(0xd7c0 + (codes[i] >> 10));
        letters.push_back(static_cast<uint32_t>(i));
      }
      text += static_cast<char16_t>(codes[i] > 0xffff ? 0xdc00 | (codes[i] & 0x3ff) : codes[i]);
      letters.push_back(static_cast<uint32_t>(i));
    }
    letters.push_back(static_cast<uint32_t>(codes.size()));
  }
  int32_t Size() const { return static_cast<int32_t>(text.size()); }

  std::u16string text;
  std::vector<uint32_t> letters;
};

/// Finds where lines may break. Opened once for each language, for that can take milliseconds.
UBreakIterator* LineBreaker() {
  static auto& opened = *new std::map<std::string, UBreakIterator*>;
  UBreakIterator*& breaker = opened[CurrentFonts().breaks];
  if (!breaker) {
    UErrorCode error = U_ZERO_ERROR;
    breaker = ubrk_open(UBRK_LINE, CurrentFonts().breaks.c_str(), nullptr, 0, &error);
    Check(error, "line breaks can't be found");
  }
  return breaker;
}

hb_script_t ScriptOf(char32_t code) {
  if (code < 0x80) return (code | 32) >= 'a' && (code | 32) <= 'z' ? HB_SCRIPT_LATIN : HB_SCRIPT_COMMON;
  hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), code);
  return script == HB_SCRIPT_INHERITED || script == HB_SCRIPT_UNKNOWN ? HB_SCRIPT_COMMON : script;
}

/// One made for texts, or any icon.
Picture FindSprite(const std::string& name) {
  return Picture::Load((Picture::Exists("text/" + name) ? "text/" : "ui/") + name);
}

}  // namespace

void ShapedText::Read(const std::string& text, bool plain) {
  text_.Read(text, plain);
  sprites_.clear();
  for (const std::string& name : text_.sprites) sprites_.push_back(FindSprite(name));
  codes_.clear();
  for (const MarkedText::Letter& letter : text_.letters) codes_.push_back(letter.code);
  levels_.clear();
  if (std::any_of(codes_.begin(), codes_.end(), MayTurnDirection)) FindLevels();
  FindRuns();
  glyphs_.clear();
  starts_.assign(codes_.size() + 1, 0);
  for (Run& run : runs_) Shape(run);
  float x = 0;
  for (float& start : starts_) {
    float advance = start;
    start = x;
    x += advance;
  }
  breaksKnown_ = false;
}

void ShapedText::FindLevels() {
  Units units(codes_);
  UErrorCode error = U_ZERO_ERROR;
  std::unique_ptr<UBiDi, decltype(&ubidi_close)> directions(ubidi_open(), ubidi_close);
  ubidi_setPara(directions.get(), units.text.data(), units.Size(), UBIDI_DEFAULT_LTR, nullptr, &error);
  const UBiDiLevel* levels = ubidi_getLevels(directions.get(), &error);
  Check(error, "the writing direction can't be found");
  levels_.resize(codes_.size());
  for (size_t i = 0; i < units.text.size(); ++i) levels_[units.letters[i]] = levels[i];
}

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
    if (open && (place == FontChain::none || IsUnseen(code))) face = runs_.back().face;
    hb_script_t script = ScriptOf(code);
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

void ShapedText::Shape(Run& run) {
  run.firstGlyph = run.endGlyph = static_cast<uint32_t>(glyphs_.size());
  bool leftward = run.level & 1;
  if (!run.face) {
    auto sprite = static_cast<uint32_t>(text_.marks[text_.letters[run.from].mark].sprite);
    Vec2 size = sprites_[sprite].Size();
    float width = size.y > 0 ? size.x / size.y * spriteHeight : 0;
    glyphs_.push_back({nullptr, sprite, run.from, 0, 0, width, leftward});
    starts_[run.from] = width;
    ++run.endGlyph;
    return;
  }
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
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
    starts_[glyphs[i].cluster] += advance;
  }
  run.endGlyph += count;
}

void ShapedText::FindBreaks() const {
  breaks_.clear();
  breaksKnown_ = true;
  Units units(codes_);
  UBreakIterator* breaker = LineBreaker();
  UErrorCode error = U_ZERO_ERROR;
  ubrk_setText(breaker, units.text.data(), units.Size(), &error);
  Check(error, "line breaks can't be found");
  for (int32_t at = ubrk_next(breaker); at != UBRK_DONE; at = ubrk_next(breaker)) {
    uint32_t letter = units.letters[static_cast<size_t>(at)];
    // Korean words stay whole, though the standard would part any two syllables.
    bool korean = letter < codes_.size() && (IsHangul(codes_[letter - 1]) || IsHangul(codes_[letter]));
    if (!korean || IsBlank(codes_[letter - 1])) breaks_.push_back(letter);
  }
}

uint32_t ShapedText::ParagraphEnd(uint32_t from) const {
  return static_cast<uint32_t>(std::find(codes_.begin() + from, codes_.end(), U'\n') - codes_.begin());
}

std::vector<ShapedText::Line> ShapedText::Lines(float width, bool breakWords) const {
  std::vector<Line> lines;
  auto trimmed = [&](uint32_t from, uint32_t to) {
    while (to > from && IsBlank(codes_[to - 1])) --to;
    return Line{from, to, Width(from, to)};
  };
  auto end = static_cast<uint32_t>(codes_.size());
  for (uint32_t from = 0; from <= end;) {
    uint32_t paragraphEnd = ParagraphEnd(from);
    Line whole = trimmed(from, paragraphEnd);
    if (width > 0 && whole.width > width) {
      if (!breaksKnown_) FindBreaks();
      uint32_t fits = from;  // the last place up to which the line may go
      for (auto next = std::upper_bound(breaks_.begin(), breaks_.end(), from);; ++next) {
        uint32_t at = next == breaks_.end() ? paragraphEnd : std::min(*next, paragraphEnd);
        if (fits > from && trimmed(from, at).width > width) {
          lines.push_back(trimmed(from, fits));
          from = fits;
        }
        while (breakWords && trimmed(from, at).width > width) {
          uint32_t inside = from + 1;  // one letter at least, with the marks that stand on it
          while (inside < at && (starts_[inside + 1] == starts_[inside] || Width(from, inside + 1) <= width)) ++inside;
          if (inside >= at) break;
          lines.push_back({from, inside, Width(from, inside)});
          from = inside;
        }
        fits = at;
        if (at == paragraphEnd) break;
      }
      whole = trimmed(from, paragraphEnd);
    }
    lines.push_back(whole);
    from = paragraphEnd + 1;
  }
  return lines;
}

float ShapedText::WidthOf(const std::vector<Line>& lines) {
  float widest = 0;
  for (const Line& line : lines) widest = std::max(widest, line.width);
  return widest;
}

ShapedText::Glyph ShapedText::Dots(float x) {
  const FontFace* face = CurrentFonts().faces.front();
  hb_codepoint_t id = 0;
  hb_font_get_nominal_glyph(face->shaper, U'…', &id);
  float advance = static_cast<float>(hb_font_get_glyph_h_advance(face->shaper, id)) / face->unitsPerEm;
  return {face, id, 0, x, 0, advance, false};
}

void ShapedText::Cut(Line& line, float width) const {
  width -= Dots(0).advance;
  while (line.to > line.from && (Width(line.from, line.to) > width || IsBlank(codes_[line.to - 1]))) --line.to;
  line.width = Width(line.from, line.to);
}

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
  if (!levels_.empty()) ubidi_reorderVisual(levels.data(), static_cast<int32_t>(levels.size()), order.data());
  float x = 0;
  for (int32_t place : order) {
    const Run& run = *runs[static_cast<size_t>(place)];
    for (uint32_t i = run.firstGlyph; i < run.endGlyph; ++i) {
      Glyph glyph = glyphs_[i];
      if (glyph.letter < line.from || glyph.letter >= line.to) continue;
      glyph.x += x;
      x += glyph.advance;
      glyphs.push_back(glyph);
    }
  }
}

uint32_t ShapedText::LetterAt(size_t byte) const {
  auto found = std::lower_bound(text_.letters.begin(), text_.letters.end(), byte,
                                [](const MarkedText::Letter& letter, size_t wanted) { return letter.byte < wanted; });
  return static_cast<uint32_t>(found - text_.letters.begin());
}

size_t ShapedText::ByteOf(uint32_t letter) const {
  return letter < text_.letters.size() ? text_.letters[letter].byte : text_.bytes;
}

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
