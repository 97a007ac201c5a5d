/*
 * Builds sprite tags and moves a wave through the letters of a label. The wave is a coroutine
 * bound to the caller's group: at each step it rebuilds the label's text from an untagged copy,
 * with every letter in its own voffset tag. It remembers what it wrote last, which is how it
 * notices a text set by others.
 */
#include "game/app/RichTextHelper.h"

#include <cctype>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/core/Clock.h"
#include "engine/core/Task.h"

namespace {

/// A text with each letter raised as the wave stands when it has come to `position`.
std::string Raised(const std::string& plain, const std::vector<size_t>& places, size_t position, float height,
                   const Curve& curve) {
  size_t count = places.size();
  std::string text = plain.substr(0, places.front());
  for (size_t i = 0; i < count; ++i) {
    size_t end = i + 1 < count ? places[i + 1] : plain.size();
    // The wave's start sits one letter behind `position` and wraps around: with 4 letters and
    // position 1, the letters get t = 0, 0.75, 0.5 and 0.25.
    float t = static_cast<float>((count - 1 - i + position) % count) / static_cast<float>(count);
    text += "<voffset=" + NumberText(std::round(height * curve.Evaluate(t) * 1000) / 1000) + "em>" +
            plain.substr(places[i], end - places[i]) + "</voffset>";
  }
  return text;
}

Task<> Wave(Ref<Label> label, float delay, float height, int repeat, Curve curve) {
  std::string plain, shown;
  std::vector<size_t> places;
  size_t position = 0;
  float waited = 0;
  for (int passes = 0; repeat == -1 || passes < repeat;) {
    co_await Frames(1);
    if (!label) co_return;
    // Without this check the next step would overwrite the new text with the old one. The letters
    // start over, but passes already made still count.
    if (plain.empty() || label->Text() != shown) {  // somebody wrote another text, in another language perhaps
      plain = shown = label->Text();
      places = label->LetterPlaces();
      position = 0;
    }
    if (places.empty()) co_return;
    if (position == places.size()) {
      position = 0;
      ++passes;
      continue;
    }
    waited += Clock::Delta();
    // A space would show no movement, so it is passed in one frame without a new text.
    if (std::isspace(static_cast<unsigned char>(plain[places[position]]))) {
      waited = 0;
      ++position;
    } else if (waited >= delay) {
      waited = 0;
      shown = Raised(plain, places, position++, height, curve);
      label->SetText(shown);
    }
  }
}

}  // namespace

std::string RichTextHelper::GetSpriteName(const std::string& spriteTag, const std::string& customize) {
  return "<sprite name=\"" + spriteTag + "\" " + customize + ">";
}

void RichTextHelper::SubscribeWaveText(Subscriptions& group, Label& label, float delayWord, float meterWord, int repeat,
                                       Curve curve) {
  Bound(group, Wave(&label, delayWord, meterWord, repeat, std::move(curve)));
}

void RichTextHelper::StartWave(Subscriptions& group, Label& label) {
  label.SetText("<voffset=1em>" + label.Text() + "</voffset>");
  SubscribeWaveText(group, label, 0.05f, 1);
}
