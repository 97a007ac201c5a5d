/*
 * Measures skeletons for crowds of 200, 400 and 800: stepping their animations and reading a bone,
 * then turning them into quads. Both benchmarks place the same crowd in the scene. The scene owns
 * the views, so the pointers are of no use after EndEverything.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/skeleton/SkeletonView.h"

namespace {

/// A full battlefield: everybody in the midst of some movement.
std::vector<SkeletonView*> Crowd(int64_t count) {
  static const char* names[] = {"swordsman", "archer", "mage", "goblin", "wolf", "bat", "slime", "paladin"};
  static const char* animations[] = {"idle", "move", "attack"};
  std::vector<SkeletonView*> crowd;
  for (int64_t i = 0; i < count; ++i) {
    Object& object = Object::Make(World::Root(Lifetime::scene));
    // Forty to a row, from -900 to 855; with 800 the twentieth row is at 360.
    object.SetPosition({static_cast<float>(i % 40) * 45 - 900, static_cast<float>(i / 40) * 40 - 400});
    auto& view = object.Add<SkeletonView>();
    view.unitScale = 0.64f;
    view.SetSkeleton(Skeleton::Load(names[i % std::size(names)]));
    // Eight names and three animations share no divisor, so all 24 pairs occur before one repeats.
    view.Play(animations[i % std::size(animations)], true);
    // Shifted by 0.07 seconds each, so that neighbours with the same animation aren't in the same
    // pose.
    view.SetTime(static_cast<float>(i) * 0.07f);
    crowd.push_back(&view);
  }
  return crowd;
}

/// Time and bones of everyone.
void SkeletonUpdate(benchmark::State& state) {
  auto crowd = Crowd(state.range(0));
  for (auto _ : state) {
    SkeletonView::StepAll(1.f / 60);
    for (SkeletonView* view : crowd) benchmark::DoNotOptimize(view->Bone("body"));
  }
  EndEverything();
}
BENCHMARK(SkeletonUpdate)->Arg(200)->Arg(400)->Arg(800)->Unit(benchmark::kMicrosecond);

/// The quads of everyone, without a graphics card.
void SkeletonDrawing(benchmark::State& state) {
  auto crowd = Crowd(state.range(0));
  // Asks for the bones once beforehand, so that their first calculation isn't timed as drawing.
  // Nothing steps time in the loop.
  for (SkeletonView* view : crowd) view->Bone("body");
  Painter painter;
  for (auto _ : state) {
    painter.Begin({{1, 0}, {0, -1}, {960, 540}}, {{0, 0}, {1920, 1080}});
    for (SkeletonView* view : crowd) {
      painter.PushTransform(view->object().ToWorld());
      view->OnDraw(painter);
      painter.PopTransform();
    }
    painter.End();
  }
  state.counters["quads"] = static_cast<double>(painter.Vertices().size() / 4);
  EndEverything();
}
BENCHMARK(SkeletonDrawing)->Arg(200)->Arg(400)->Arg(800)->Unit(benchmark::kMicrosecond);

}  // namespace
