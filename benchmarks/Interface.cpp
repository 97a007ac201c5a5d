#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "engine/core/Loop.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"

// A frame of rules while the player scrolls through 100 heroes: up to 30 cards are seen, five come in with each line.
static void ScrollThroughUnitCards(benchmark::State& state) {
  Object& root = Instantiate(ParseTemplate(R"(
    <list size="1050 600" columns="5" gap="24 24">
      <use template="ui/unit-card" name="cell"/>
    </list>)"),
                             World::Root(Lifetime::scene));
  auto& list = *root.Get<ListView>();
  list.SetCount(100, [](Object& cell, int index) {
    cell.FindBelow("level")->Get<Label>()->SetText(fmt::format("Lv. {}", index));
    cell.FindBelow("portrait")
        ->Get<Image>()
        ->SetPicture(Picture::Load(index % 2 ? "portrait/archer" : "portrait/mage"));
  });
  Loop::Frame();
  for (float at = 0; auto _ : state) {
    at = at < list.scroll->Range().y ? at + 20 : 0;
    list.scroll->ScrollTo(Vec2{0, at});
    Input::Step();
    Loop::Frame();
  }
  EndEverything();
}
BENCHMARK(ScrollThroughUnitCards)->Unit(benchmark::kMicrosecond);

static void FindWhatIsTouched(benchmark::State& state) {
  Instantiate(LoadSceneFile("kit"), World::Root(Lifetime::scene));
  Loop::Frame();
  for (auto _ : state) benchmark::DoNotOptimize(Input::HitAt({0, 0}));
  EndEverything();
}
BENCHMARK(FindWhatIsTouched)->Unit(benchmark::kMicrosecond);
