/*
 * Takes the places where ICU allows a line to end and keeps those that read well, each with a
 * cost. FindLineBreaks() walks them in order, turns UTF-16 units into letter indices and picks a
 * rule of Judge by the letters on both sides; a verdict of `never` drops the place. Chinese needs
 * a second walk over words, in step with the first. The ICU iterators are shared between calls, so
 * one text has to be finished before the next is opened.
 */
#include "engine/text/LineBreaks.h"

#include <unicode/ubrk.h>
#include <unicode/uchar.h>

#include "engine/base/Log.h"
#include "engine/text/FontFace.h"
#include "engine/text/IcuText.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"

namespace {

// Lower is better. `never` is a mark and no cost: it is compared for equality and left out of the
// result.
constexpr float behindSentence = 0, behindPart = 0.04f, usual = 0.1f, weak = 0.16f, poor = 0.4f, never = -1;

bool Has(std::u32string_view set, char32_t code) { return set.find(code) != set.npos; }
bool IsLetter(char32_t code) { return u_isUAlphabetic(static_cast<UChar32>(code)); }
bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }
bool IsThai(char32_t code) { return code >= 0xe00 && code < 0xe80; }
bool IsHiragana(char32_t code) { return code >= 0x3041 && code <= 0x3096; }
// The middle dot lies inside the range but parts words, so it has to count as a mark.
bool IsKatakana(char32_t code) { return code >= 0x30a1 && code <= 0x30fc && code != U'・'; }
bool IsHan(char32_t code) { return (code >= 0x3400 && code <= 0x9fff) || code == U'々'; }
bool IsEastern(char32_t code) { return IsHan(code) || IsHiragana(code) || IsKatakana(code); }

constexpr std::u32string_view openings = U"\"'“„”«‘¿¡(（「『", closings = U"\"'”“»’)）」』", number = U"0123456789.,";

/// Judges the places where the standard lets a line end. `at` is the letter that would begin the next one.
class Judge {
 public:
  explicit Judge(std::u32string_view text) : text_(text) {}

  float BehindBlank(size_t at) const {
    size_t end = at;
    while (end > 0 && IsBlank(text_[end - 1])) --end;
    // The word before the blanks, then without its opening marks; it is empty when blanks begin a
    // paragraph.
    size_t start = end;
    while (start > 0 && !IsBlank(text_[start - 1]) && text_[start - 1] != '\n') --start;
    while (start < end && Has(openings, text_[start])) ++start;
    const std::u32string_view word = text_.substr(start, end - start);
    if (word.empty()) return usual;
    const char32_t last = word.back(), next = text_[at];
    if (Has(U"–—ๆ", next)) return never;
    if (last == U'ๆ') return weak;  // says the word before it once more
    if (word.size() == 1 && (IsLetter(last) || last == MarkedText::spriteCode)) return never;
    // "25 stages" stays whole, but behind "A25" the other rules decide, as that isn't all number.
    if (IsDigit(last) && IsLetter(next) && word.find_first_not_of(number) == word.npos) return never;
    // "stage 25" may part at a higher cost, while the 25 in "from 25 stages" counts what follows,
    // so the word before it decides.
    if (IsDigit(next) && !CountsSomething(at)) return weak;
    if (!IsLetter(last) && !IsAccent(last)) return BehindMark(end);
    if (IsThai(last)) return IsThai(next) ? behindPart : weak;  // its sentences end in a blank
    const bool isArticle = word.size() <= 3 && last < 0x500;    // or another short word that leads to the next one
    return isArticle || LeansBack(at) ? weak : usual;
  }

  /// "veux-tu" and "E-mail" stay whole.
  float BehindHyphen(size_t at) const {
    size_t start = at - 1, end = at;
    while (start > 0 && IsLetter(text_[start - 1])) --start;
    while (end < text_.size() && IsLetter(text_[end])) ++end;
    // "well-known" has 4 letters before the hyphen and 5 behind, so it may part at a high cost;
    // "veux-tu" has only 2 behind, "E-mail" only 1 before.
    return end - at <= 2 || at - 1 - start <= 1 ? never : poor;
  }

  /// Phrases end in a particle, but not every letter that looks like one is.
  float InJapanese(size_t at) const {
    const char32_t last = text_[at - 1], next = text_[at];
    if (IsHiragana(next) && IsHiragana(last)) {
      // Between two hiragana a line ends only behind one of these, and not if the rest begins with
      // a piece from the list below.
      if (!Has(U"はがをにへともでのばてらくるたなうすいだ", last)) return never;
      for (const char32_t* inside : {U"さい", U"しょ", U"て", U"ぞ", U"ます", U"ませ", U"まし", U"すぎ", U"しく",
                                     U"つけ", U"ほうび", U"しま", U"でき"})
        if (text_.substr(at).starts_with(inside)) return never;
      return usual;
    }
    if (IsHiragana(next) && (IsLetter(last) || IsDigit(last) || Has(U"%）」』", last))) return never;
    if (!IsEastern(last) && !IsDigit(last)) return BehindMark(at);
    if (Has(openings, next)) return behindPart;
    if (IsHiragana(last)) return Has(U"きしちみりぎじびえけせねめれげぜべ", last) ? poor : usual;  // "取り戻す"
    return IsKatakana(last) || IsKatakana(next) ? poor : never;
  }

  /// Behind a word of that length.
  float InChinese(size_t at, size_t length) const {
    const char32_t last = text_[at - 1], next = text_[at];
    if (!IsEastern(last) && !IsDigit(last)) return BehindMark(at);
    if (Has(openings, next)) return behindPart;
    if (IsDigit(last) || Has(U"一二三四五六七八九十百千万萬两兩几幾每第", last)) return never;
    constexpr std::u32string_view endings = U"的了着著過过得们們吗嗎呢吧里裡于於怪堡塔券室者兵员員";
    if (Has(endings, next)) return never;
    // A word of one letter is a poor end for a line, unless it is one of the endings itself.
    return length == 1 && !Has(endings, last) ? poor : usual;
  }

 private:
  // Looks through closing marks: in `Go!"` the quote is skipped, and the exclamation mark makes it
  // the end of a sentence.
  float BehindMark(size_t end) const {
    while (end > 1 && Has(closings, text_[end - 1])) --end;
    if (Has(U".!?…:।。！？：", text_[end - 1])) return behindSentence;
    return Has(U",;–—、，；・", text_[end - 1]) ? behindPart : usual;
  }

  /// "25 stages", not "stage 25".
  bool CountsSomething(size_t at) const {
    const size_t end = text_.find_first_not_of(number, at);
    return end < text_.size() - 1 && IsDigit(text_[end - 1]) && IsBlank(text_[end]) && IsLetter(text_[end + 1]);
  }

  /// Whether the word there belongs to the one before it, as the small ones of Hindi and Russian do.
  bool LeansBack(size_t at) const {
    size_t end = at;
    while (end < text_.size() && IsLetter(text_[end])) ++end;
    for (const char32_t* one : {U"का", U"के", U"की", U"को", U"से", U"में", U"पर", U"ने", U"है", U"हैं", U"же", U"ли", U"бы"})
      if (text_.substr(at, end - at) == one) return true;
    return false;
  }

  std::u32string_view text_;
};

/// Finds where lines may break, or words. Opened once for each language, for that can take milliseconds.
UBreakIterator* Open(UBreakIteratorType type, const IcuText& text) {
  static auto& opened = *new std::map<std::pair<UBreakIteratorType, std::string>, UBreakIterator*>;
  const std::string& language = CurrentFonts().breaks;
  UBreakIterator*& breaker = opened[{type, language}];
  UErrorCode error = U_ZERO_ERROR;
  // ICU calls do nothing once `error` holds a failure, so one test after both is enough. The
  // iterator keeps pointing into `text`, which must outlive its use.
  if (!breaker) breaker = ubrk_open(type, language.c_str(), nullptr, 0, &error);
  ubrk_setText(breaker, text.units.data(), text.Size(), &error);
  if (U_FAILURE(error)) throw Error("line breaks can't be found: {}", u_errorName(error));
  return breaker;
}

}  // namespace

std::vector<LineBreak> FindLineBreaks(const std::vector<uint32_t>& codes) {
  std::vector<LineBreak> breaks;
  const IcuText text(codes);
  const std::u32string letters(codes.begin(), codes.end());
  const Judge judge(letters);
  UBreakIterator* lines = Open(UBRK_LINE, text);
  UBreakIterator* words = CurrentFonts().breaks.starts_with("zh") ? Open(UBRK_WORD, text) : nullptr;
  // Bounds of the current Chinese word, in units. With word ends at 2, 3 and 5, unit 3 finds the
  // word from 2 to 3; unit 4 lies inside the next one and is refused.
  int32_t word = 0, wordEnd = 0;
  auto judged = [&](uint32_t at, int32_t unit) {
    const char32_t last = letters[at - 1], next = letters[at];
    // Has to come before the Korean rule, which would refuse a break at a blank before Hangul too.
    if (IsBlank(last)) return judge.BehindBlank(at);
    if (IsHangul(last) || IsHangul(next)) return next == '(' ? behindPart : never;  // only blanks part Korean words
    if (last == '-') return judge.BehindHyphen(at);
    if (!IsEastern(last) && !IsEastern(next)) return IsThai(last) ? weak : usual;
    if (!words) return judge.InJapanese(at);
    while (wordEnd < unit) word = std::exchange(wordEnd, ubrk_next(words));
    return wordEnd == unit ? judge.InChinese(at, static_cast<size_t>(wordEnd - word)) : never;
  };
  for (int32_t unit = ubrk_next(lines); unit != UBRK_DONE; unit = ubrk_next(lines)) {
    uint32_t at = text.letters[static_cast<size_t>(unit)];
    if (Has(U"おご", letters[at - 1])) --at;  // they begin a polite word
    // Tested after the step back, which can reach 0. A newline ends the line by itself, and an
    // opening bracket stays with what it opens.
    if (at == 0 || at == letters.size() || Has(U"\n（「『", letters[at - 1])) continue;
    if (float cost = judged(at, unit); cost != never) breaks.push_back({at, cost});
  }
  return breaks;
}
