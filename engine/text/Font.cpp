/*
 * Loads font faces and chooses which of them draws a letter. A chain lists faces in order of
 * preference and remembers its answers; the faces themselves are loaded once and shared between
 * chains by pointer. Fonts::Use exchanges the current chain as a whole, then has the labels laid
 * out again.
 */
#include "engine/text/Font.h"

#include <hb-ot.h>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/text/FontFace.h"
#include "engine/text/Label.h"
#include "engine/text/Unicode.h"

namespace {

constexpr const char* fontFolder = "/usr/share/fonts/";

/// `name` is a file below the system's fonts, and behind # the place of the face in a collection.
const FontFace& LoadFace(const std::string& name) {
  static auto& loaded = *new std::map<std::string, FontFace>;  // for good: whoever drew with one may still show it
  if (auto found = loaded.find(name); found != loaded.end()) return found->second;
  FontFace face;
  size_t mark = name.find('#');
  face.file = fontFolder + name.substr(0, mark);
  // "a.ttc#2" is face 2 of a.ttc; without a mark it stays face 0.
  if (mark != std::string::npos) face.index = static_cast<unsigned>(std::stoul(name.substr(mark + 1)));
  face.bytes = hb_blob_create_from_file_or_fail(face.file.c_str());
  if (!face.bytes) throw Error("there is no font {}", face.file);
  hb_face_t* source = hb_face_create(face.bytes, face.index);
  face.shaper = hb_font_create(source);
  face.unitsPerEm = static_cast<float>(hb_face_get_upem(source));
  // The shaper holds its own reference to the face, so this one can go.
  hb_face_destroy(source);
  // A map doesn't move its entries, so the pointers in the chains stay good as more faces are
  // added.
  return loaded.emplace(name, face).first->second;
}

FontChain LoadChain(const std::string& set, const std::string& language) {
  Json lists = ReadJsonContent("localization/font/" + set + ".asset");
  FontChain chain;
  for (const std::string name : lists.at(lists.contains(language) ? language : "fonts"))
    chain.faces.push_back(&LoadFace(name));
  if (chain.faces.empty()) throw Error("the character set {} has no font", set);
  chain.language = hb_language_from_string(language.c_str(), -1);
  chain.breaks = language == "ja" ? "ja@lw=phrase" : language;  // Japanese lines break between phrases
  return chain;
}

FontChain& Current() {
  static FontChain chain = LoadChain("Latin", "en");
  return chain;
}

}  // namespace

bool FontFace::Has(char32_t letter) const {
  hb_codepoint_t glyph;
  return hb_font_get_nominal_glyph(shaper, letter, &glyph);
}

// An answer is remembered for letters below 0x10000; those above are searched for each time. 0xff
// means not yet asked and 0xfe that no face has it, so a chain has room for places up to 0xfd.
uint8_t FontChain::FaceOf(char32_t letter) const {
  constexpr uint8_t unknown = 0xff;
  if (known_.empty()) known_.assign(0x10000, unknown);
  uint8_t first = letter < known_.size() ? known_[letter] : unknown;
  if (first != unknown) return first;
  first = none;
  // Runs from the back, so the earliest face with the letter is the last to be written.
  for (size_t i = faces.size(); i-- > 0;)
    if (faces[i]->Has(letter)) first = static_cast<uint8_t>(i);
  if (letter < known_.size()) known_[letter] = first;
  return first;
}

const FontChain& CurrentFonts() { return Current(); }

void Fonts::Use(const std::string& set, const std::string& language) {
  // Loaded on the side first: when this throws, the current chain is still whole.
  FontChain chain = LoadChain(set, language);
  // A loaded chain starts at 0, so the count has to be carried over.
  chain.version = Current().version + 1;
  Current() = std::move(chain);
  for (Lifetime lifetime : {Lifetime::application, Lifetime::game, Lifetime::scene})
    for (Label* label : World::Root(lifetime).GetBelow<Label>()) label->object().MarkLayout();
}

bool Fonts::CanShow(const std::string& text) {
  std::u32string letters = FromUtf8(text);
  // Letters that aren't seen need no glyph. An empty text can be shown.
  return std::all_of(letters.begin(), letters.end(), [](char32_t letter) {
    return IsUnseen(letter) || CurrentFonts().FaceOf(letter) != FontChain::none;
  });
}
