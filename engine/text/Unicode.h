#pragma once
#include <string>
#include <string_view>

/// What is no UTF-8 becomes U+FFFD.
std::u32string FromUtf8(std::string_view text);
/// The next code point; moves `at` behind it.
char32_t NextCode(std::string_view text, size_t& at);

/// Line breaks, joiners and the like, for which no font needs a glyph.
bool IsUnseen(char32_t code);
bool IsBlank(char32_t code);
/// Of mathematics, currencies and the like, and pictures.
bool IsSymbol(char32_t code);
/// Stands above, below or on the letter before it.
bool IsAccent(char32_t code);
bool IsHangul(char32_t code);
/// From right to left, or a sign that turns the direction.
bool MayTurnDirection(char32_t code);

// Letters as people see them: an accent, a vowel sign or an emoji of several parts belongs to its letter. Places are
// bytes of the text.
size_t CountLetters(std::string_view text);
size_t NextLetter(std::string_view text, size_t at);      // the end when there is none
size_t PreviousLetter(std::string_view text, size_t at);  // 0 when there is none
