/*
 * Decodes UTF-8, sorts code points into kinds, and steps through a text by the letters people see.
 * The kinds come from ICU's tables, mostly after a comparison that settles the common low codes.
 * Counting and stepping set up a Letters for each call, with byte offsets going in and out.
 */
#include "engine/text/Unicode.h"

#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <memory>

#include "engine/base/Log.h"

namespace {

/// Walks over the letters of one text.
class Letters {
 public:
  // All calls share one iterator, which is set to the new text here, so two of these must not be
  // in use at once. ICU reads the text in place: it has to outlive this object.
  explicit Letters(std::string_view text) {
    UErrorCode error = U_ZERO_ERROR;
    static UBreakIterator* iterator = [&] { return ubrk_open(UBRK_CHARACTER, "", nullptr, 0, &error); }();
    iterator_ = iterator;
    text_ = utext_openUTF8(text_, text.data(), static_cast<int64_t>(text.size()), &error);
    ubrk_setUText(iterator_, text_, &error);
    if (U_FAILURE(error)) throw Error("letters can't be told apart: {}", u_errorName(error));
  }
  ~Letters() { utext_close(text_); }
  Letters(const Letters&) = delete;

  UBreakIterator* operator*() const { return iterator_; }

 private:
  UBreakIterator* iterator_;
  UText* text_ = nullptr;
};

bool IsPlain(std::string_view text) {
  return std::all_of(text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) < 0x80; });
}

}  // namespace

// `at` must be inside the text. Malformed bytes also move it on by at least one, so a loop over
// the text ends.
char32_t NextCode(std::string_view text, size_t& at) {
  auto first = static_cast<unsigned char>(text[at]);
  if (first < 0x80) {
    ++at;
    return first;
  }
  auto place = static_cast<int64_t>(at), end = static_cast<int64_t>(text.size());
  UChar32 code;
  U8_NEXT_OR_FFFD(text.data(), place, end, code);
  at = static_cast<size_t>(place);
  return static_cast<char32_t>(code);
}

std::u32string FromUtf8(std::string_view text) {
  std::u32string codes;
  codes.reserve(text.size());
  for (size_t at = 0; at < text.size();) codes += NextCode(text, at);
  return codes;
}

bool IsUnseen(char32_t code) {
  if (code < 0x7f) return code < ' ';
  auto letter = static_cast<UChar32>(code);
  return u_hasBinaryProperty(letter, UCHAR_DEFAULT_IGNORABLE_CODE_POINT) || u_iscntrl(letter);
}

// The no-break space U+00A0 is not blank here, so ShapedText keeps it at the end of a line.
bool IsBlank(char32_t code) {
  return code == ' ' || code == '\t' || (code >= 0x2000 && u_isWhitespace(static_cast<UChar32>(code)));
}

bool IsSymbol(char32_t code) { return (U_GET_GC_MASK(static_cast<UChar32>(code)) & U_GC_S_MASK) != 0; }

// Marks that take room of their own (category Mc) don't count.
bool IsAccent(char32_t code) {
  return code >= 0x300 && (U_GET_GC_MASK(static_cast<UChar32>(code)) & (U_GC_MN_MASK | U_GC_ME_MASK)) != 0;
}

bool IsHangul(char32_t code) {
  return (code >= 0xac00 && code <= 0xd7a3) || (code >= 0x1100 && code <= 0x11ff) || (code >= 0x3130 && code <= 0x318f);
}

// The ranges are coarse: '…' (U+2026) lies in one of them. A needless yes only costs ShapedText a
// search for levels.
bool MayTurnDirection(char32_t code) {
  if (code < 0x590) return false;
  return code <= 0x8ff || (code >= 0x200f && code <= 0x2067) || (code >= 0xfb1d && code <= 0xfdff) ||
         (code >= 0xfe70 && code <= 0xfefc) || (code >= 0x10800 && code <= 0x10fff) ||
         (code >= 0x1e800 && code <= 0x1efff);
}

size_t CountLetters(std::string_view text) {
  if (IsPlain(text)) return text.size();
  Letters letters(text);
  size_t count = 0;
  while (ubrk_next(*letters) != UBRK_DONE) ++count;
  return count;
}

// From the middle of a letter it goes to that letter's end. With 'e' and U+0301, three bytes, both
// 0 and 1 lead to 3. As `at` is before the end, there is always a boundary to find.
size_t NextLetter(std::string_view text, size_t at) {
  if (at >= text.size()) return text.size();
  Letters letters(text);
  return static_cast<size_t>(ubrk_following(*letters, static_cast<int32_t>(at)));
}

size_t PreviousLetter(std::string_view text, size_t at) {
  if (at == 0) return 0;
  Letters letters(text);
  // A place behind the end counts as the end.
  int32_t before = ubrk_preceding(*letters, static_cast<int32_t>(std::min(at, text.size())));
  return before == UBRK_DONE ? 0 : static_cast<size_t>(before);
}
