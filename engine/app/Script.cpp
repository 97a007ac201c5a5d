/*
 * Turns script lines into input, frame by frame. Step hands a line to Begin, which returns a
 * function that Step calls once a frame until it gives true; an empty one lets the next line
 * follow within the same frame. FindShown resolves names against the objects active at that
 * moment, and a touch by name is first checked with Input::HitAt, so a covered widget fails the
 * line. LetLoose runs Monkey's lines through the same Begin.
 */
#include "engine/app/Script.h"

#include <algorithm>
#include <charconv>
#include <sstream>

#include "engine/app/Monkey.h"
#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/draw/Stage.h"
#include "engine/text/Label.h"
#include "engine/ui/Pointer.h"

namespace {

// ---- Names

/// One step of a path: a name or a component's class, and which of them.
struct PathStep {
  // "ItemMission[2]" splits into the name ItemMission and the index 2. Without a bracket the name
  // is the whole text and index stays -1, which means no choice.
  explicit PathStep(const std::string& text) : name(text.substr(0, text.find('['))) {
    if (name.size() == text.size()) return;
    const char *from = text.data() + name.size() + 1, *to = text.data() + text.size() - 1;
    auto [end, error] = std::from_chars(from, to, index);
    if (error != std::errc() || end != to || *to != ']') throw Error("\"{}\" has no index from 0", text);
  }
  bool Means(const Object& object) const {
    return object.HasName(name) || std::any_of(object.Components().begin(), object.Components().end(),
                                               [&](Component* each) { return each->Class().name == name; });
  }
  // Goes depth first, a parent before its children, and searches on below a match. An inactive
  // object hides its whole branch.
  void Collect(const Object& above, std::vector<Object*>& found) const {
    for (Object* child : above.Children()) {
      if (!child->IsActive()) continue;
      if (Means(*child)) found.push_back(child);
      Collect(*child, found);
    }
  }
  // An index past the end leaves nothing, which callers see as an object that isn't there.
  void KeepIndex(std::vector<Object*>& found) const {
    if (index < 0) return;
    bool isThere = static_cast<size_t>(index) < found.size();
    found = isThere ? std::vector{found[index]} : std::vector<Object*>{};
  }
  std::string name;
  int index = -1;
};

Object& FirstShown(const std::string& path) {
  std::vector<Object*> found = FindShown(path);
  if (found.empty()) throw Error("there is no {}", path);
  return *found.front();
}

// ---- Places

/// Whether a touch there reaches the object, a part of it, or the widget that it is a part of.
bool Reaches(const Object& object, Vec2 canvas) {
  const Object* hit = Input::HitAt(canvas);
  auto* widget = object.GetAbove<PointerTarget>();
  return hit && (hit->IsBelow(object) || (widget && hit == &widget->object()));
}

/// On the canvas, also of what stands in the world.
Vec2 MiddleOf(const Object& object) {
  for (const Stage::Drawn& drawn : Stage::DrawingOrder())
    if (drawn.object == &object) return drawn.toCanvas * object.Area().Center();
  return object.ToWorld() * object.Area().Center();
}

/// Where to touch it. Names repeat, so the first that can be reached counts.
Vec2 TouchPlace(const std::string& path) {
  // Called for its error alone: a missing object is reported as such, not as one that takes no
  // touch.
  FirstShown(path);
  for (Object* object : FindShown(path))
    if (Vec2 place = MiddleOf(*object); Reaches(*object, place)) return place;
  const Object* hit = Input::HitAt(MiddleOf(FirstShown(path)));
  throw Error("{}", hit ? hit->Path() + " lies above it" : "nothing there takes a touch");
}

// ---- What takes several frames

using Doing = std::function<bool()>;

Doing OneFrame() {
  // False in the frame where the input was fed, true in the next, so the following line starts one
  // frame later.
  return [passed = false]() mutable { return std::exchange(passed, true); };
}

Doing Wait(double seconds) {
  return [end = Clock::Now() + seconds] { return Clock::Now() >= end; };
}

/// Down at one place, up at another so much later, but not in the same frame.
Doing Press(Vec2 from, Vec2 to, double seconds) {
  return [=, start = Clock::Now(), isUp = false]() mutable {
    if (isUp) return true;
    double passed = Clock::Now() - start;
    // With 0 seconds the pointer goes down in the first frame and up in the second; the third call
    // only ends the line.
    isUp = passed > 0 && passed >= seconds;
    // The lower bound keeps a tap's first frame from dividing 0 by 0.
    Input::Feed(isUp ? to : Lerp(from, to, static_cast<float>(passed / std::max(seconds, 0.01))), !isUp);
    return false;
  };
}

Doing Until(const std::string& path, double seconds) {
  return [=, end = Clock::Now() + seconds] {
    // Looked for before the time is checked, so an object that comes in the last frame still
    // counts.
    if (!FindShown(path).empty()) return true;
    if (Clock::Now() >= end) throw Error("it didn't come within {} s", seconds);
    return false;
  };
}

void Expect(const std::string& path, const std::string& text) {
  // Only the first label counts, and its text must match exactly.
  std::vector<Label*> labels = FirstShown(path).GetBelow<Label>();
  if (labels.empty()) throw Error("it has no text");
  if (labels.front()->Text() != text) throw Error("it says \"{}\"", labels.front()->Text());
}

}  // namespace

std::vector<Object*> FindShown(const std::string& path) {
  std::vector<Object*> found;
  std::istringstream steps(path);
  std::string text;
  for (bool isFirst = true; std::getline(steps, text, '/'); isFirst = false) {
    PathStep step(text);
    std::vector<Object*> next;
    // Only the first step starts from the roots, and its index counts across all three together.
    if (isFirst)
      for (Lifetime lifetime : {Lifetime::scene, Lifetime::game, Lifetime::application})
        step.Collect(World::Root(lifetime), next);
    step.KeepIndex(next);
    for (Object* above : found) {
      std::vector<Object*> below;
      step.Collect(*above, below);
      // Here the index counts anew below each object found so far: "Row/btn[1]" gives the second
      // btn of each Row.
      step.KeepIndex(below);
      next.insert(next.end(), below.begin(), below.end());
    }
    found = std::move(next);
  }
  return found;
}

Script::Script(const std::string& text, std::string name) : name_(std::move(name)) {
  std::istringstream lines(text);
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    std::vector<std::string> words = Words(line);
    // The line is kept as written, since type and expect need its blanks, with its number in the
    // file for errors.
    if (!words.empty() && words[0][0] != '#') lines_.push_back({number, line});
  }
}

bool Script::Step() {
  // A line that isn't done leaves next_ and doing_ as they are, so the next call goes on with it.
  while (next_ < lines_.size()) {
    const Line& line = lines_[next_];
    try {
      if (!doing_) doing_ = Begin(line.text);
      if (doing_ && !doing_()) return true;
    } catch (const std::exception& error) {
      throw Error("{}:{}: {}: {}", name_, line.number, line.text, error.what());
    }
    doing_ = nullptr;
    ++next_;
  }
  return false;
}

Script::Doing Script::LetLoose(double seconds, uint64_t seed) {
  return [this, end = Clock::Now() + seconds, monkey = Monkey(seed), doing = Doing()]() mutable {
    while (true) {
      // Time is checked only between lines, so the last one, such as a long wait, still runs to
      // its end.
      if (!doing && Clock::Now() >= end) return true;
      if (!doing) doing = Begin(monkey.NextLine());
      // Monkey must not write expect or quit: Begin returns an empty function for them, and
      // calling that throws.
      if (!doing()) return false;
      doing = nullptr;
    }
  };
}

Script::Doing Script::Begin(const std::string& line) {
  std::vector<std::string> words = Words(line);
  // The limits count the words after the command. The line must have at least one word, which the
  // constructor sees to.
  auto is = [&](const char* command, size_t least, size_t most) {
    if (words[0] != command) return false;
    if (words.size() <= least || words.size() - 1 > most) throw Error("another number of words is needed");
    return true;
  };
  auto number = [&](size_t i) {
    double value = 0;
    ReadField(words[i], value);
    return value;
  };
  auto place = [&](size_t i) { return Vec2{static_cast<float>(number(i)), static_cast<float>(number(i + 1))}; };
  auto from = [&](size_t i) {  // the rest of the line, blanks included
    size_t at = 0;
    // Searches on from the end of the word before: in "type e" the e is found at 5, not at 3
    // within the command.
    for (size_t before = 0; before < i; ++before) at = line.find(words[before], at) + words[before].size();
    return line.substr(line.find(words[i], at));
  };
  constexpr size_t any = SIZE_MAX;

  if (is("tap", 1, 3)) {
    int times = 0;
    // "tap 10 20 x3" shrinks to three words and means a place, "tap NAME x3" to two and means a
    // name.
    if (words.size() > 2 && words.back()[0] == 'x') {
      ReadField(words.back().substr(1), times);
      words.pop_back();
    }
    Vec2 at = words.size() > 2 ? place(1) : TouchPlace(words[1]);
    if (times == 0) return Press(at, at, 0);
    // x3 feeds six times, down and up in turn, before the frame goes on.
    for (int i = 0; i < 2 * times; ++i) Input::Feed(at, i % 2 == 0);
    return OneFrame();
  }
  if (is("hold", 2, 2)) return Press(TouchPlace(words[1]), TouchPlace(words[1]), number(2));
  // At least 0.1 s, about six frames of 1/60 s, so the pointer also passes places in between.
  if (is("drag", 5, 5)) return Press(place(1), place(3), std::max(0.1, number(5)));
  if (is("until", 1, 2)) return Until(words[1], words.size() == 3 ? number(2) : 30);
  if (is("wait", 1, 1)) return Wait(number(1));
  // Clamped first, because converting a negative or too large double to uint64_t is undefined.
  if (is("monkey", 2, 2)) return LetLoose(number(1), static_cast<uint64_t>(std::clamp(number(2), 0., 1e18)));
  if (is("type", 1, any)) {
    if (!Input::CurrentWriting()) throw Error("no text field is in use");
    Input::FeedText(from(1));
  } else if (is("key", 1, 1)) {
    words[1] == "back" ? Input::FeedBack() : Input::FeedKey(words[1]);
  } else if (is("size", 2, 2)) {
    Stage::SetWindowSize(static_cast<int>(number(1)), static_cast<int>(number(2)));
  } else if (is("expect", 2, any)) {
    Expect(words[1], from(2));
    return {};
  } else if (is("shot", 1, 1)) {
    // OneFrame below holds the next line back, so the picture can be taken at the end of this
    // frame.
    if (onShot) onShot(words[1]);
  } else if (is("quit", 0, 0)) {
    // Step still adds 1 afterwards, which its comparison with < allows.
    next_ = lines_.size();
    return {};
  } else {
    throw Error("there is no such command");
  }
  return OneFrame();
}
