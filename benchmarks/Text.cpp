/*
 * Measures what a label costs when its text changes, when it stays the same, and when it has tags
 * or needs lines broken. Page joins a wrapping label to a painter that has already begun; Texts
 * sets one text after another and draws each.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/text/Label.h"

namespace {

/// A label and a painter to draw it with.
struct Page {
  Page() { Begin(); }
  // The label's object belongs to the scene, not to the page, so it has to be destroyed by hand.
  ~Page() { label.object().Destroy(); }
  void Begin() { painter.Begin({}, {{-960, -540}, {960, 540}}); }
  void Draw() { label.OnDraw(painter); }

  Painter painter;
  Label& label =
      *Instantiate(ParseTemplate("<label size='600 400' wrap='true'/>"), World::Root(Lifetime::scene)).Get<Label>();
};

void Texts(benchmark::State& state, const std::vector<std::string>& texts) {
  Page page;
  for (size_t i = 0; auto _ : state) {
    page.label.SetText(texts[++i % texts.size()]);
    // Starts the painter afresh after 1,000 drawings, as its quads would otherwise pile up for as
    // long as the benchmark runs.
    if (i % 1000 == 0) page.Begin();
    page.Draw();
  }
}

}  // namespace

static void LabelNumber(benchmark::State& state) {
  std::vector<std::string> numbers;
  // A thousand different numbers from 10000 to 46963, all of five digits, so the texts are equally
  // long.
  for (int i = 0; i < 1000; ++i) numbers.push_back(std::to_string(10000 + i * 37));
  Texts(state, numbers);
}
BENCHMARK(LabelNumber);

static void LabelUnchanged(benchmark::State& state) {
  Page page;
  page.label.SetText("12,480");
  for (auto _ : state) benchmark::DoNotOptimize(page.label.ShownSize());
}
BENCHMARK(LabelUnchanged);

// With a single text in the list, SetText gets the same one each time.
static void LabelUnchangedAndDrawn(benchmark::State& state) { Texts(state, {"12,480"}); }
BENCHMARK(LabelUnchangedAndDrawn);

static void LabelTags(benchmark::State& state) {
  Texts(state, {"Damage 120 <sprite name=\"stat_arrow\" > <color=#00FFFF>135</color> with 3 swords",
                "Damage 130 <sprite name=\"stat_arrow\" > <color=#00FFFF>145</color> with 4 swords"});
}
BENCHMARK(LabelTags);

static void LabelThaiParagraph(benchmark::State& state) {
  // Thai puts no spaces between words, so finding the line breaks takes more than looking for
  // spaces. The second text differs by one sign, so each pass sets a changed one.
  const std::string text = "ปกป้องปราสาทของคุณจากกองทัพมอนสเตอร์ที่บุกเข้ามาทุกคืน และอัปเกรดฮีโร่ของคุณ";
  Texts(state, {text, text + "!"});
}
BENCHMARK(LabelThaiParagraph);
