/*
 * Makes up random input as script lines, alternating waits with actions. NextLine gets an action
 * from Choose, which falls through to Touch when no rarer one comes up; Touch weighs what Targets
 * finds by how seldom it was pressed. Every random draw comes from one generator, so an added or
 * reordered draw changes all that follows for the same seed.
 */
#include "engine/app/Monkey.h"

#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "engine/draw/Stage.h"
#include "engine/ui/Pointer.h"

namespace {

constexpr double longestIdle = 30;  // seconds

struct Target {
  Object* object;
  Rect seen;  // on the canvas
  std::string name;
};

bool DoesAnything(const PointerTarget& target) {
  return target.onClick.HasHandlers() || target.onDown.HasHandlers() || target.onDrag.HasHandlers();
}

/// Of what lies below something that covers the whole canvas, nothing.
std::vector<Target> Targets() {
  // The canvas has its origin in the middle, so plus and minus 0.49 of its size are two opposite
  // corners, just inside the edge.
  const Vec2 corner = Stage::CanvasSize() * 0.49f;
  std::vector<Target> targets;
  for (const Stage::Drawn& drawn : Stage::DrawingOrder()) {
    auto* target = drawn.object->Get<PointerTarget>();
    if (!target || !target->enabled) continue;
    const Rect seen = Intersection(drawn.toCanvas.BoundsOf(drawn.object->Area()), drawn.clip);
    // Clearing comes before the checks below, so a cover without handlers of its own still removes
    // what was drawn before it.
    if (target->swallows && seen.Contains(corner) && seen.Contains(-corner)) targets.clear();
    if (!drawn.touchable || !DoesAnything(*target) || seen.Size().x <= 0 || seen.Size().y <= 0) continue;
    // A centre at 120, -260 becomes "2,-5", so a small movement often leaves the name, and with it
    // the count of presses, as it was.
    const Vec2 place = seen.Center() / 50;  // those in a list have the same path
    targets.push_back({drawn.object, seen, fmt::format("{} {:.0f},{:.0f}", drawn.object->Path(), place.x, place.y)});
  }
  return targets;
}

}  // namespace

std::string Monkey::NextLine() {
  pauses_ = !pauses_;
  // Only taps are repeated: a repeated "type" would fail if its field had gone meanwhile.
  const bool again = last_.starts_with("tap") && chance_.Chance(10);
  if (!pauses_ && !again) last_ = Choose();
  const std::string line = pauses_ ? Pause() : last_;
  LogInfo("{}", line);
  return line;
}

std::string Monkey::Pause() {
  constexpr double longest[] = {0.1, 0.6, 3, 20}, weights[] = {40, 45, 14, 1};
  return fmt::format("wait {:.2f}", chance_.NextDouble(0, longest[chance_.Weighted(weights)]));
}

std::string Monkey::Choose() {
  if (Input::CurrentWriting() && chance_.Chance(70)) return Write();
  if (chance_.Chance(3)) return "key back";
  if (chance_.Chance(0.5)) return fmt::format("size {} {}", chance_.NextInt(300, 3000), chance_.NextInt(200, 2000));
  if (chance_.Chance(8)) {
    const Vec2 from = Anywhere(), to = Anywhere();
    if (chance_.Chance(40)) return fmt::format("tap {} {}", from.x, from.y);
    return fmt::format("drag {} {} {} {} {:.2f}", from.x, from.y, to.x, to.y, chance_.NextDouble(0, 1));
  }
  return Touch();
}

std::string Monkey::Write() {
  constexpr const char* lines[] = {"type Rosemary",  "type 99999999999999999999",
                                   "type -1",        "type <b>%s{0}</b>",
                                   "type 용감한 🐉", "key Backspace",
                                   "key Return",     "key back"};
  return lines[chance_.NextInt(0, std::size(lines))];
}

std::string Monkey::Touch() {
  const std::vector<Target> targets = Targets();
  std::vector<double> weights;
  // Three presses weigh 1/4 against 1 for a target never pressed. Looking up a new name adds it
  // with 0.
  for (const Target& target : targets) weights.push_back(1.0 / (1 + pressed_[target.name]));
  for (int tries = 0; tries < 50 && !targets.empty(); ++tries) {
    const auto& [object, seen, name] = targets[chance_.Weighted(weights)];
    const Vec2 size = seen.Size();
    const Vec2 at =
        seen.Center() + Vec2{size.x * chance_.NextFloat(-0.4f, 0.4f), size.y * chance_.NextFloat(-0.4f, 0.4f)};
    // Something else may cover this spot, so another target and place are drawn, up to 50 times.
    if (Input::HitAt(at) != object) continue;
    idleSince_ = Clock::Now();
    ++pressed_[name];
    // Script passes over lines that begin with #, so this names the target without disturbing a
    // replay.
    LogInfo("# {}", name);
    // Both ends are the same place, which makes it a long press.
    if (chance_.Chance(4)) return fmt::format("drag {0} {1} {0} {1} {2:.2f}", at.x, at.y, chance_.NextDouble(0.2, 2));
    return fmt::format("tap {} {}{}", at.x, at.y, chance_.Chance(10) ? " x3" : "");
  }
  if (idleSince_ == 0) idleSince_ = Clock::Now();
  if (Clock::Now() - idleSince_ > longestIdle) throw Error("nothing takes a touch any more");
  return "wait 0.5";
}

Vec2 Monkey::Anywhere() {
  const Vec2 half = Stage::CanvasSize() / 2;
  return {std::round(chance_.NextFloat(-half.x, half.x)), std::round(chance_.NextFloat(-half.y, half.y))};
}
