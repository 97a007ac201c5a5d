/*
 * Plays effects: Play starts a run at the emitter, Emit starts runs at a given place, and StepAll
 * moves the clocks of emitters that have something alive. Step then sends the particles that are
 * due and drops those whose life is over, while OnDraw works out from its age where a particle is.
 * Runs, particles and trail points count in State::time, which goes back to 0 only when none of
 * them is left. Runs and particles hold bare pointers into the effect's data, which the cache in
 * Effect::Load keeps alive.
 */
#include "engine/particle/Emitter.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/Template.h"
#include "engine/draw/Pages.h"
#include "engine/particle/Effect.h"

COMPONENT(Emitter);
ELEMENT(effect, Emitter);

namespace {

using Layer = Effect::Data::Layer;
using Kind = Effect::Data::Kind;

/// Where it is follows from its age alone, so nothing needs to be done for it until it is drawn.
struct Particle {
  const Layer* layer;
  Transform frame;  // of its birth; of one that follows, its size alone
  Vec2 start, push;
  double born;
  float life, turn, spin, size;
  float playback = 1;
  Color tint;
  size_t picture;
  size_t depth;  // its layer's place in the effect
  bool follows;

  // Born at 10 with a playback of 2, a particle is 3 seconds old at 11.5. The age of an endless
  // one starts over after aRound, which also keeps the float fine enough for small steps.
  float AgeAt(double time) const {
    constexpr double aRound = 3600;  // seconds, after which whatever turns by tenths of a degree stands as it began
    const double age = (time - born) * playback;
    return static_cast<float>(life > 0 ? age : std::fmod(age, aRound));
  }
  // Turning comes before flattening, which makes the orbit an ellipse: a start at (10, 0) with an
  // orbit of 90 is at (0, 10) after a second, or at (0, 3) with flat 0.3.
  Vec2 PlaceAt(float age) const {
    Vec2 place = start + Way(age);
    if (layer->orbit != 0) place = Transform::Of({}, layer->orbit * age, {1, 1}) * place;
    return {place.x, place.y * layer->flat};
  }
  // The path under gravity and drag in closed form, for whatever age is asked. With drag 1 and no
  // gravity, a push of 10 has covered 6.3 after a second and never gets past 10. Drag 0 needs its
  // own formula, as the other divides by it.
  Vec2 Way(float age) const {
    float drag = layer->drag;
    Vec2 fall{0, -layer->gravity};
    if (drag <= 0) return push * age + fall * (age * age / 2);
    float way = (1 - std::exp(-drag * age)) / drag;
    return push * way + fall * ((age - way) / drag);
  }
  // The speed that belongs to Way, its derivative by age: a change to one needs the same in the
  // other, or `along` turns pictures off their path.
  Vec2 PushAt(float age) const {
    float drag = layer->drag;
    Vec2 fall{0, -layer->gravity};
    if (drag <= 0) return push + fall * age;
    float left = std::exp(-drag * age);
    return push * left + fall * ((1 - left) / drag);
  }
};

struct TrailPoint {
  Vec2 place;
  double time;
};

Vec2 Direction(float degrees) { return Transform::Of({}, degrees, {1, 1}).xAxis; }

// Never destroyed, so an emitter that goes late at the program's end can still take itself off the
// list.
std::vector<Emitter*>& Emitters() {
  static auto* emitters = new std::vector<Emitter*>;
  return *emitters;
}

const Loop::Movement moving([] { Emitter::StepAll(Clock::Delta()); });

}  // namespace

/// One playing of the effect.
struct Emitter::Run {
  const Effect::Data* effect;  // the emitter may get another one meanwhile
  double began;
  float size = 1, playback = 1;
  bool atEmitter = true;  // else at `place`
  Vec2 place;
  std::vector<int> sent;  // of each layer

  // `effect` is declared before `sent`, which takes its size from it. `of` must hold data; Play
  // and Emit look first.
  Run(const Effect& of, double time) : effect(of.GetData().get()), began(time), sent(effect->layers.size()) {}
};

struct Emitter::State {
  double time = 0;  // seconds; the clouds of an open map may drift for days
  std::vector<Run> runs;
  std::vector<Particle> particles;
  std::vector<TrailPoint> trail;  // the newest last
  // Set before a point is added to `trail`, so it isn't null while there are points.
  const Layer* trailLayer = nullptr;

  bool IsEmpty() const { return runs.empty() && particles.empty() && trail.empty(); }
};

namespace {

/// Endless layers keep a run until it is stopped.
bool IsOver(const Layer& layer, double time) {
  if (layer.kind == Kind::trail) return false;
  if (layer.kind == Kind::stream) return layer.seconds > 0 && time > layer.delay + layer.seconds;
  // Step sends before it asks this, so a burst is out once its delay is reached.
  return time >= layer.delay;
}

/// How many particles of a layer should be out by then.
int Due(const Layer& layer, double time, int sent) {
  if (time < layer.delay || layer.kind == Kind::trail) return 0;
  if (layer.kind == Kind::stream) {
    double seconds = time - layer.delay;
    if (layer.seconds > 0) seconds = std::min<double>(seconds, layer.seconds);
    // The first one comes at once: with a rate of 10, 3 are due after 0.25 seconds, and a stream
    // of 2 seconds sends 21 in all.
    return 1 + static_cast<int>(seconds * layer.rate);
  }
  // A burst draws its count once; from then on what was sent is what is due. A fan is one
  // particle, its count being the number of beams.
  if (sent > 0 || layer.kind == Kind::fan) return std::max(sent, 1);
  return std::max(1, static_cast<int>(std::lround(layer.count.Draw())));
}

Particle Born(const Layer& layer, int index, int count) {
  // Spread alike, four over 0 to 360 go to 45, 135, 225 and 315; the half step keeps the first and
  // last apart on a full circle.
  float way = layer.evenly
                  ? Lerp(layer.way.from, layer.way.to, (static_cast<float>(index) + 0.5f) / static_cast<float>(count))
                  : layer.way.Draw();
  Random& chance = ShownChance();
  Vec2 inArea = layer.area * Vec2{chance.NextFloat(-0.5f, 0.5f), chance.NextFloat(-0.5f, 0.5f)};
  auto any = [&](size_t size) { return size > 1 ? static_cast<size_t>(chance.NextInt(0, static_cast<int>(size))) : 0; };
  // Start and push share the one `way`, so particles fly on outwards from the radius. For a fan
  // the radius is the length of its beams and doesn't move its start.
  Particle born{.layer = &layer,
                .start = layer.offset + inArea + Direction(way) * (layer.kind == Kind::fan ? 0 : layer.radius),
                .push = Direction(way) * layer.push.Draw(),
                .life = layer.life.Draw(),
                .turn = layer.turn.Draw(),
                .spin = layer.spin.Draw(),
                .size = layer.size.Draw(),
                .tint = layer.tints.empty() ? Color() : layer.tints[any(layer.tints.size())],
                .picture = any(std::max(layer.pictures.size(), layer.clips.size()))};
  if (!layer.clips.empty()) born.life = layer.clips[born.picture]->length;
  return born;
}

}  // namespace

void Emitter::OnCreate() {
  state_ = std::make_shared<State>();
  Emitters().push_back(this);
}
void Emitter::OnDestroy() { std::erase(Emitters(), this); }
void Emitter::OnShow() {
  if (playsWhenShown && effect) Play();
}
void Emitter::OnHide() { Clear(); }

void Emitter::Play() {
  Stop();
  if (effect) state_->runs.emplace_back(effect, state_->time);
}

// Adds `count` runs beside those under way, each drawing its own chances; below 0 it adds none.
void Emitter::Emit(int count, Vec2 worldPosition, float size, float playback) {
  if (!effect) return;
  Run run(effect, state_->time);
  run.size = size;
  run.playback = playback;
  run.atEmitter = false;
  run.place = worldPosition;
  state_->runs.insert(state_->runs.end(), static_cast<size_t>(std::max(count, 0)), run);
}

// Endless particles have to go here, as Step never drops them. The others and the trail still age
// away by themselves.
void Emitter::Stop() {
  state_->runs.clear();
  std::erase_if(state_->particles, [](const Particle& one) { return one.life <= 0; });
}

void Emitter::Clear() {
  state_->runs.clear();
  state_->particles.clear();
  state_->trail.clear();
  state_->time = 0;
}

bool Emitter::IsAlive() const { return !state_->IsEmpty(); }

void Emitter::StepAll(float seconds) {
  for (Emitter* emitter : Emitters())
    if (!emitter->state_->IsEmpty() && emitter->speed > 0) emitter->Step(seconds * emitter->speed);
}

void Emitter::Step(float seconds) {
  State& state = *state_;
  state.time += seconds;
  const Layer* trail = nullptr;
  // Send may add particles here but no runs, for these are being gone through.
  std::erase_if(state.runs, [&](Run& run) {
    double time = (state.time - run.began) * run.playback;
    bool over = true;
    for (size_t i = 0; i < run.sent.size(); ++i) {
      const Layer& layer = run.effect->layers[i];
      for (int due = Due(layer, time, run.sent[i]); run.sent[i] < due; ++run.sent[i]) Send(run, i, run.sent[i], due);
      if (layer.kind == Kind::trail && run.atEmitter) trail = &layer;
      over = over && IsOver(layer, time);
    }
    return over;
  });
  std::erase_if(state.particles,
                [&](const Particle& one) { return one.life > 0 && one.AgeAt(state.time) >= one.life; });
  // One point a step; of several trail layers the last one seen counts. Without a trail layer the
  // old points still age away below.
  if (trail) {
    state.trailLayer = trail;
    state.trail.push_back({object().WorldPosition(), state.time});
  }
  std::erase_if(state.trail,
                [&](const TrailPoint& point) { return state.time - point.time > state.trailLayer->life.to; });
  if (state.IsEmpty()) state.time = 0;
}

void Emitter::Send(const Run& run, size_t depth, int index, int count) {
  const Layer& layer = run.effect->layers[depth];
  Particle one = Born(layer, index, count);
  one.depth = depth;
  one.born = state_->time;
  one.playback = run.playback;
  one.follows = layer.follows && run.atEmitter;  // who was sent elsewhere stays there
  // One that follows keeps its size alone, as OnDraw places it with the emitter. The others keep
  // the emitter's turn and scale of this moment, so its later movement doesn't drag them along.
  if (one.follows)
    one.frame = Transform::Of({}, 0, {run.size, run.size});
  else
    one.frame = Transform::Of(run.atEmitter ? object().WorldPosition() : run.place, object().WorldRotation(),
                              object().WorldScale() * sizeFactor * run.size);
  state_->particles.push_back(one);
}

// ---- Drawing

namespace {

/// Quads of one colour run on the white patch of a page.
void DrawShape(Painter& painter, const std::array<Vec2, 4>& corners, const std::array<Color, 4>& colors, bool light) {
  TexturePart white = Pages::White(-1);
  Vec2 at = white.uv.Center();
  painter.DrawQuad(white.page, corners, {at, at, at, at}, colors, {.additive = light});
}

Color Clear(Color color) {
  color.a = 0;
  return color;
}

/// Beams around a middle; their edges fade over a pixel.
void DrawFan(Painter& painter, const Layer& layer, const Transform& place, const Color& color) {
  Color near = color * (layer.colours.empty() ? Color() : layer.colours.front().value);
  Color far = color * (layer.colours.empty() ? Color() : layer.colours.back().value);
  int count = std::max(1, static_cast<int>(layer.count.from));
  // With 12 beams a step is 30 degrees, half beam and half gap. `soft` is an angle: at a radius of
  // 180 pixels it is half a degree, about 1.6 pixels along the rim.
  float step = 360 / static_cast<float>(count), soft = 90 / std::max(layer.radius * painter.PixelsPerUnit(), 1.f);
  for (int i = 0; i < count; ++i) {
    float from = step * static_cast<float>(i), to = from + step / 2;
    auto corner = [&](float angle) { return place * (Direction(angle) * layer.radius); };
    auto beam = [&](float a, float b, const Color& atA, const Color& atB) {
      DrawShape(painter, {place.origin, corner(a), corner(b), place.origin}, {near, atA, atB, near}, layer.light);
    };
    beam(from, to, far, far);
    beam(from - soft, from, Clear(far), far);
    beam(to, to + soft, far, Clear(far));
  }
}

void DrawParticle(Painter& painter, const Particle& one, const Transform& frame, const Color& color, double time) {
  const Layer& layer = *one.layer;
  // Endless ones stay at share 0, so `grow` and `colours` don't change for them.
  float age = one.AgeAt(time), share = one.life > 0 ? age / one.life : 0;
  Vec2 grown = layer.grow.empty() ? Vec2{1, 1} : ValueAt(layer.grow, share);
  float turn = one.turn + one.spin * age;
  if (layer.along) {
    Vec2 push = one.PushAt(age);
    turn += std::atan2(push.y, push.x) * 57.29578f;
  }
  Color tint = color * one.tint;
  Transform place = frame * Transform::Of(one.PlaceAt(age), turn, grown * one.size);
  // Leaves before the tint by age, for a fan spreads its colours from the middle to the rim.
  if (layer.kind == Kind::fan) return DrawFan(painter, layer, place, tint);
  if (!layer.colours.empty()) tint = tint * ValueAt(layer.colours, share);
  Look look{.color = tint, .additive = layer.light};
  if (!layer.clips.empty()) {
    const Rig::Animation* clip = layer.clips[one.picture];
    const Skeleton::Data& effects = *Skeleton::Load("effects").GetData();
    static std::vector<Transform> bones;
    std::vector<Rig::Local> locals(effects.rig->bones.size());
    clip->Pose(age, locals.data());
    effects.rig->Place(locals.data(), bones);
    SkeletonArt::Of(effects, "").Draw(painter, clip, age, bones, {place.xAxis, -place.yAxis, place.origin}, look);
  } else if (!layer.pictures.empty()) {
    const SkeletonArt::Piece& piece = layer.Piece(one.picture);
    painter.Draw(piece.picture, {place.xAxis, place.yAxis, place * Vec2{piece.middle.x, -piece.middle.y}}, look);
  }
}

}  // namespace

void Emitter::DrawTrail(Painter& painter, const Transform& fromWorld) const {
  const Layer& layer = *state_->trailLayer;
  float width = layer.size.from * sizeFactor * std::abs(object().WorldScale().y) / 2;
  float soft = 1 / std::max(painter.PixelsPerUnit(), 1e-3f);
  struct Edge {
    Vec2 place, side;
    Color color;
  } last;
  const auto& trail = state_->trail;
  for (size_t i = 0; i < trail.size(); ++i) {
    // From the point before to the one after, which smooths bends; at the ends the point itself
    // stands in.
    Vec2 ahead = trail[std::min(i + 1, trail.size() - 1)].place - trail[i == 0 ? 0 : i - 1].place;
    Vec2 way = Normalized(ahead);
    // 0 for a new point, 1 where points are dropped. Without `grow` the ribbon narrows to nothing:
    // at 0.5 of 2 seconds the share is 0.25 and the width 0.75 of the full one.
    float share = static_cast<float>(state_->time - trail[i].time) / layer.life.to;
    float grown = layer.grow.empty() ? 1 - share : ValueAt(layer.grow, share).x;
    Edge edge{fromWorld * trail[i].place, fromWorld.Turn(Vec2{-way.y, way.x} * width * grown),
              color * (layer.colours.empty() ? Color() : ValueAt(layer.colours, share))};
    if (i > 0) {
      // Sides count in half widths: -1 and 1 are the ribbon's edges, -2 and 2 lie one pixel
      // further out, where the colour has faded to clear.
      auto strip = [&](float from, float to, bool clearFrom, bool clearTo) {
        auto at = [&](const Edge& e, float side) {
          return e.place + e.side * std::clamp(side, -1.f, 1.f) +
                 Normalized(e.side) * (side > 1    ? soft
                                       : side < -1 ? -soft
                                                   : 0);
        };
        auto tone = [](const Color& c, bool clear) { return clear ? ::Clear(c) : c; };
        DrawShape(painter, {at(last, from), at(edge, from), at(edge, to), at(last, to)},
                  {tone(last.color, clearFrom), tone(edge.color, clearFrom), tone(edge.color, clearTo),
                   tone(last.color, clearTo)},
                  layer.light);
      };
      strip(-1, 1, false, false);
      strip(-2, -1, true, false);
      strip(1, 2, false, true);
    }
    last = edge;
  }
}

void Emitter::OnDraw(Painter& painter) {
  const State& state = *state_;
  if (state.IsEmpty()) return;
  // Drawing happens in the emitter's own space: particles left in the world go through this
  // inverse, those that follow need just sizeFactor.
  Transform fromWorld = object().ToWorld().Inverse();
  if (state.trail.size() > 1) DrawTrail(painter, fromWorld);
  Transform own = Transform::Of({}, 0, {sizeFactor, sizeFactor});
  size_t deepest = 0;
  for (const Particle& one : state.particles) deepest = std::max(deepest, one.depth);
  // One pass for each layer draws the back ones first, though particles are stored in the order
  // they were sent; within a layer the older ones lie below.
  for (size_t depth = 0; depth <= deepest; ++depth)
    for (const Particle& one : state.particles)
      if (one.depth == depth)
        DrawParticle(painter, one, (one.follows ? own : fromWorld) * one.frame, color, state.time);
}
