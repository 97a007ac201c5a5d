/*
 * Fits a canvas to the window's shape and walks the trees of objects, either to let components
 * draw into a painter or to list the objects from back to front. One walk serves both: it pushes
 * an object's group and transform, calls its components, visits its children, then takes the
 * painter back. The painter has to be begun before its walk is made, because the walk notes the
 * starting transform at once.
 */
#include "engine/draw/Stage.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/Screen.h"

COMPONENT(Sorting);
COMPONENT(Tint);
COMPONENT(Camera);

void Tint::OnDraw(Painter& painter) { painter.PushLook({.color = color, .added = added, .grey = grey}); }
void Tint::OnDrawn(Painter& painter) { painter.PopLook(); }

// ---- Cameras

static std::vector<Camera*>& Cameras() {
  static std::vector<Camera*> cameras;
  return cameras;
}

void Camera::OnCreate() { Cameras().push_back(this); }
void Camera::OnDestroy() { std::erase(Cameras(), this); }
Camera* Camera::Current() { return Cameras().empty() ? nullptr : Cameras().back(); }

Transform Camera::FromCanvas() const {
  // Size 5.4 gives 0.01 world units per canvas unit. A canvas 1440 high therefore shows 7.2 units
  // above its middle, not 5.4.
  float scale = size / 540;  // whatever the window's shape: half of 1080
  return Transform::Of(object().WorldPosition(), object().WorldRotation(), {scale, scale});
}

// ---- The window

namespace {

struct {
  Vec2 window{1920, 1080}, canvas{1920, 1080};
  float pixelsPerUnit = 1;
} size;

Rect Canvas() { return {-(size.canvas / 2), size.canvas / 2}; }

}  // namespace

void Stage::SetWindowSize(int width, int height) {
  // At least 1, because the height and later pixelsPerUnit are divisors.
  size.window = {static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
  // 1280 x 1024 has shape 1.25, raised to 4:3: the canvas becomes 1920 x 1440, and the smaller
  // ratio, 1280 / 1920, gives 0.667 pixels per unit. That fills 960 pixels of the height and
  // leaves bars of 32 above and below.
  float shape = std::clamp(size.window.x / size.window.y, 4.f / 3, 2.4f);
  size.canvas = {std::max(1920.f, 1080 * shape), std::max(1080.f, 1920 / shape)};
  size.pixelsPerUnit = std::min(size.window.x / size.canvas.x, size.window.y / size.canvas.y);
  World::SetRootSize(size.canvas);
}

Vec2 Stage::WindowSize() { return size.window; }
Vec2 Stage::CanvasSize() { return size.canvas; }

Vec2 Stage::ToCanvas(Vec2 pixel) {
  Vec2 fromMiddle = pixel - size.window / 2;
  return Vec2{fromMiddle.x, -fromMiddle.y} / size.pixelsPerUnit;
}

Vec2 Stage::ToPixel(Vec2 canvas) { return size.window / 2 + Vec2{canvas.x, -canvas.y} * size.pixelsPerUnit; }

// ---- All objects in their order

/// From the world, and from the canvas, to the canvas.
struct View {
  View() {
    if (const Camera* camera = Camera::Current())
      world = camera->FromCanvas().Inverse();
    else
      world = Transform::Of({}, 0, {100, 100});
  }
  static bool IsWorld(Layer layer) { return layer <= Layer::worldCanvas; }
  const Transform& Of(Layer layer) const { return IsWorld(layer) ? world : canvas; }

  Transform world, canvas;
};

namespace {

/// The longest lived lie on top.
constexpr Lifetime fromBelow[] = {Lifetime::scene, Lifetime::game, Lifetime::application};

/// Of one object: what decides about all below it.
struct Parts {
  // Disabled ones don't count; of several enabled ones the last wins.
  explicit Parts(const Object& object) {
    static const ComponentClass &sortings = ComponentClass::Of(typeid(Sorting)),
                                &tints = ComponentClass::Of(typeid(Tint));
    for (Component* component : object.Components()) {
      if (!component->enabled) continue;
      if (&component->Class() == &sortings) sorting = static_cast<Sorting*>(component);
      if (&component->Class() == &tints) tint = static_cast<Tint*>(component);
    }
  }
  Sorting* sorting = nullptr;
  Tint* tint = nullptr;
};

/// Goes through all objects as they lie in the hierarchy. The painter, or who collects, brings them into their order.
class SceneWalk {
 public:
  struct Found {
    Stage::Drawn drawn;
    Layer layer;
    int order;
    int group;  // counts up with the hierarchy
    size_t place = 0;
  };

  /// Draws.
  explicit SceneWalk(Painter& painter) : painter_(painter), canvas_(painter.ToPixels()) {}
  /// Collects: only what moves, clips or tints others runs.
  SceneWalk(Painter& painter, std::vector<Found>& found) : SceneWalk(painter) { found_ = &found; }

  void Run() {
    painter_.PushGroup(static_cast<int>(Layer::hud), 0);
    for (Lifetime lifetime : fromBelow) Visit(World::Root(lifetime), {{nullptr, {}, {}, true}, Layer::hud, 0, 0});
  }

 private:
  // `found` is a copy, so a new layer or lost touchability reaches the objects below but not the
  // siblings.
  void Visit(Object& object, Found found) {
    if (!object.IsActive()) return;
    Painter::Depth depth = painter_.GetDepth();
    Parts parts(object);
    // Has to come before the object's own transform, as the new base it may push ends at the
    // parent.
    if (parts.sorting) Change(object, *parts.sorting, found);
    painter_.PushTransform(object.ToParent());
    const auto& components = object.Components();
    // The tint comes first and ends last: it colours its own object too.
    if (parts.tint) Call(*parts.tint, &Component::OnDraw);
    for (size_t i = 0; i < components.size(); ++i)
      if (components[i] != parts.tint) Call(*components[i], &Component::OnDraw);
    if (parts.tint) found.drawn.touchable &= parts.tint->touchable;
    // After OnDraw, so that a clip or transform from its own components counts for the object;
    // before the children, so that they get later places.
    if (found_ && !components.empty()) Collect(object, found);
    for (size_t i = 0; i < object.Children().size(); ++i) Visit(*object.Children()[i], found);
    for (size_t i = components.size(); i-- > 0;)
      if (components[i] != parts.tint) Call(*components[i], &Component::OnDrawn);
    // This also ends the tint's look, since its OnDrawn isn't called here, and what a component
    // disabled in between has left pushed.
    painter_.GoBackTo(depth);
  }

  void Change(const Object& object, const Sorting& sorting, Found& found) {
    painter_.PushGroup(static_cast<int>(sorting.layer), sorting.order);
    // Only a step between world and canvas needs a new base. It applies from right to left: with
    // the default view, a parent at (2, 1) in the world is at (200, 100) on the canvas and at
    // pixel (1160, 440) of a 1920 x 1080 window.
    if (View::IsWorld(sorting.layer) != View::IsWorld(found.layer))
      painter_.PushTransformFromPixels(canvas_ * view_.Of(sorting.layer) *
                                       (object.Parent() ? object.Parent()->ToWorld() : Transform{}));
    found.layer = sorting.layer;
    found.order = sorting.order;
    // Starts at 1: group 0 is left to objects with no Sorting on or above them, which DrawingOrder
    // puts before other groups at hud, order 0.
    found.group = ++groups_;
  }

  void Collect(Object& object, Found& found) {
    found.drawn.object = &object;
    found.drawn.toCanvas = painter_.ToPixels();
    found.drawn.clip = painter_.ClipInPixels();
    found_->push_back(found);
  }

  void Call(Component& component, void (Component::*step)(Painter&)) {
    const ComponentClass& type = component.Class();
    if ((found_ ? type.encloses : type.draws) && component.enabled && component.HasStarted())
      Guarded(&component, "drawing", [&] { (component.*step)(painter_); });
  }

  Painter& painter_;
  Transform canvas_;
  View view_;
  std::vector<Found>* found_ = nullptr;
  int groups_ = 0;
};

}  // namespace

bool Stage::Expect(const Picture& picture, float scale) {
  return !picture || !Screen::IsSeen() || picture.GetData()->MakeAhead(scale * size.pixelsPerUnit);
}

void Stage::Paint(Painter& painter) {
  float scale = size.pixelsPerUnit;
  Transform toPixels{{scale, 0}, {0, -scale}, size.window / 2};
  painter.Begin(toPixels, toPixels.BoundsOf(Canvas()));
  SceneWalk(painter).Run();
  painter.End();
}

// The list is static: the next call overwrites what the reference shows.
const std::vector<Stage::Drawn>& Stage::DrawingOrder() {
  static Painter painter;
  static std::vector<SceneWalk::Found> found;
  static std::vector<Drawn> order;
  // With an empty transform the painter's pixels are canvas units, so Collect can take its
  // transform and clip as they are.
  painter.BeginWithoutQuads({}, Canvas());
  found.clear();
  SceneWalk(painter, found).Run();
  // std::sort doesn't keep the order of equals; the place in the walk decides within a group, so a
  // parent comes before its children.
  for (size_t i = 0; i < found.size(); ++i) found[i].place = i;
  std::sort(found.begin(), found.end(), [](const auto& a, const auto& b) {
    return std::tie(a.layer, a.order, a.group, a.place) < std::tie(b.layer, b.order, b.group, b.place);
  });
  order.clear();
  for (const auto& one : found) order.push_back(one.drawn);
  return order;
}
