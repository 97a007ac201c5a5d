/*
 * Edits one line of text while this object is the current writing target. Typing, composing and
 * deleting meet in OnText, which filters the input, replaces the marked range and passes the
 * result to Change; that stores it, redraws and raises the event. The caret and mark are byte
 * offsets into the value and must stay on letter boundaries. Text still being composed is only
 * displayed at the caret and joins the value through OnText.
 */
#include "engine/ui/TextInput.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/core/Template.h"
#include "engine/text/Unicode.h"

COMPONENT(TextInput);
ELEMENT(input, Image, TextInput);

namespace {

/// Of what was typed or pasted: what may stand in one line.
std::string Kept(const std::string& text, bool digitsOnly) {
  std::string kept;
  for (char each : text) {
    // Where char is signed, the bytes of letters beyond ASCII are negative and would be dropped as
    // control characters.
    auto byte = static_cast<unsigned char>(each);
    if (digitsOnly ? byte >= '0' && byte <= '9' : byte >= ' ' && byte != 127) kept += each;
  }
  return kept;
}

std::string FirstLetters(const std::string& text, size_t count) {
  size_t end = 0;
  for (size_t i = 0; i < count && end < text.size(); ++i) end = NextLetter(text, end);
  return text.substr(0, end);
}

}  // namespace

void TextInput::OnCreate() {
  label->plain = true;
  caret_ = mark_ = value.size();
  Show();
  PointerOf(object()).onClick.Subscribe(subs, [this](const PointerEvent& click) {
    constexpr double doubleClick = 0.4;
    // Each click stores its time and compares with the one before.
    if (Clock::Now() - std::exchange(clicked_, Clock::Now()) < doubleClick && IsWriting()) return MarkAll();
    BeginWriting();
    // The label may also show composed letters, so the place it finds is held to the length of the
    // value.
    caret_ = mark_ = std::min(value.size(), label->PlaceAt(label->object().ToWorld().Inverse() * click.position));
    Show();
  });
}

void TextInput::BeginWriting() {
  // Kept from the start of writing, so a repeated call doesn't reset what HasChanged compares
  // with.
  if (!IsWriting()) before_ = value;
  Input::SetWriting(this);
  MarkAll();
}

void TextInput::MarkAll() {
  mark_ = 0;
  caret_ = value.size();
  Show();
}

void TextInput::OnHide() {
  if (IsWriting()) Input::SetWriting(nullptr);
}

void TextInput::SetText(std::string text) {
  size_t end = text.size();
  Change(std::move(text), end);
}

void TextInput::Change(std::string text, size_t caret) {
  bool differs = text != value;
  value = std::move(text);
  caret_ = mark_ = caret;
  Show();
  if (differs) onChange.Raise(value);
}

void TextInput::Show() {
  since_ = Clock::Now();
  std::string shown = value;
  // The insertion changes `shown` itself, so the placeholder also hides while the first letters
  // are being composed.
  label->SetText(shown.insert(caret_, composing_));
  if (placeholder) placeholder->object().SetActive(shown.empty());
}

std::string TextInput::MarkedText() const {
  const auto [from, to] = Marked();
  return value.substr(from, to - from);
}

/// Without any, it takes away what is marked.
void TextInput::OnText(const std::string& text) {
  composing_.clear();
  std::string typed = Kept(text, digitsOnly);
  // Input made up only of refused characters leaves the marked text alone; empty input goes on and
  // deletes it.
  if (typed.empty() && !text.empty()) return;
  const auto [from, to] = Marked();
  std::string whole = value;
  whole.erase(from, to - from);
  if (limit > 0) {
    // SetText doesn't apply the limit, so the text may already exceed it; the min stops the
    // unsigned subtraction from wrapping.
    size_t room = static_cast<size_t>(limit) - std::min(CountLetters(whole), static_cast<size_t>(limit));
    typed = FirstLetters(typed, room);
  }
  whole.insert(from, typed);
  size_t place = from + typed.size();
  Change(whole, place);
  if (value == whole) return;
  // A handler has written it otherwise: he goes on before the same letters.
  caret_ = value.size();
  // Typing 5 into 12|34 gives 12534 with two letters after the caret; if the handler writes
  // 12,534, two steps back from its end give 12,5|34.
  for (; place < whole.size(); place = NextLetter(whole, place)) caret_ = PreviousLetter(value, caret_);
  mark_ = caret_;
  Show();
}

void TextInput::OnComposing(const std::string& text) {
  if (!text.empty() && caret_ != mark_) OnText({});
  composing_ = text;
  Show();
}

void TextInput::OnKey(const std::string& name, int modifiers) {
  if (!composing_.empty()) return;  // the input method's own
  if (name == "A" && (modifiers & Input::control)) return MarkAll();
  if (name == "Return" || name == "Keypad Enter") return Input::SetWriting(nullptr);
  const size_t before = PreviousLetter(value, caret_), after = NextLetter(value, caret_);
  const auto [from, to] = Marked();
  // With bytes 2 to 5 marked, Left without shift goes to 2 and Right to 5.
  const bool isMarking = modifiers & Input::shift, leavesMarked = from != to && !isMarking;
  if (name == "Backspace" || name == "Delete") {
    const std::string whole = value;
    const size_t next = name == "Delete" ? after : before;
    // With nothing marked, the neighbouring letter is marked so that OnText deletes it.
    if (from == to) mark_ = next;
    OnText({});
    if (value == whole) caret_ = mark_ = next;  // a comma that comes back isn't in the way
    return Show();
  }
  if (name == "Left")
    caret_ = leavesMarked ? from : before;
  else if (name == "Right")
    caret_ = leavesMarked ? to : after;
  else if (name == "Home")
    caret_ = 0;
  else if (name == "End")
    caret_ = value.size();
  else
    return;
  if (!isMarking) mark_ = caret_;
  Show();
}

// The exchange is needed because OnText clears composing_ first: passed by reference, the text
// would be empty before it was read.
void TextInput::OnEndWriting() {
  // Whoever presses elsewhere has finished his last syllable; the input method says so too late.
  if (!composing_.empty()) OnText(std::exchange(composing_, {}));
  mark_ = caret_;
  Show();
  onEndEdit.Raise(value);
}

Vec2 TextInput::CaretPoint(size_t place) const {
  return object().ToWorld().Inverse() * (label->object().ToWorld() * label->CaretAt(place));
}

Rect TextInput::WritingArea() const {
  Rect area = object().Area();
  Transform toCanvas = object().ToWorld();
  return {toCanvas * area.min, toCanvas * area.max};
}

void TextInput::OnDrawn(Painter& painter) {
  if (!IsWriting()) return;
  const TextStyle& style = label->style;
  Vec2 caret = CaretPoint(caret_ + composing_.size()), half{2, style.size * 0.55f};
  if (const auto [from, to] = Marked(); from != to) {
    constexpr Color marked{0.4f, 0.7f, 1, 0.4f};  // it lies over the text
    painter.Fill({CaretPoint(from) - Vec2{0, half.y}, CaretPoint(to) + Vec2{0, half.y}}, marked);
  }
  // Visible for 0.6 of each second; Show restarts the count, so the caret stays lit during typing.
  if (std::fmod(Clock::Now() - since_, 1.0) < 0.6) painter.Fill({caret - half, caret + half}, style.color);
  Vec2 start = CaretPoint(caret_) - Vec2{0, half.y};
  if (!composing_.empty()) painter.Fill({start, {caret.x, start.y + 3}}, style.color);
}
