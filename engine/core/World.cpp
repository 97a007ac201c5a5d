/*
 * Keeps the tree of objects below three roots and takes components through their steps: created,
 * shown, started, updated, hidden, destroyed. Changes in the tree only mark the update list and
 * layouts as stale; RunUpdates and LayOut catch up when they run, and reading a size lays out
 * first. Destroying runs the last steps at once but leaves the memory to FreeDestroyed, so lists
 * of plain pointers stay valid while steps run. FreeDestroyed must therefore not be called from
 * inside a step.
 */
#include "engine/core/World.h"

#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "engine/core/Tween.h"

namespace {

struct State {
  // By Lifetime, the longest first; made when first asked for.
  Object* roots[3] = {};
  Vec2 rootSize{1920, 1080};
  // May hold a component twice when it was hidden and shown again before its start; `started_`
  // sorts that out.
  std::vector<Component*> starting;  // shown and not started yet, in order
  std::vector<Component*> updating;  // what is below comes first
  // Set by whatever changes the tree or what is shown, so the list isn't collected anew in every
  // frame.
  bool updatingStale = true;
  std::vector<Object*> destroyed;
  // Components taken off objects that live on.
  std::vector<Component*> removed;
  std::vector<Object*> layoutStale;
  std::vector<Ref<Object>> sceneBound;
  bool layingOut = false;
  bool inBackground = false;
  int objects = 0;
};

State& All() {
  static auto* all = new State;
  return *all;
}

// Children before their parent. With `shownOnly` a branch that is switched off is left out whole;
// whether something above `object` is off isn't asked.
void CollectUp(Object& object, std::vector<Component*>& found, bool shownOnly) {
  if (shownOnly && !object.IsActive()) return;
  for (Object* child : object.Children()) CollectUp(*child, found, shownOnly);
  found.insert(found.end(), object.Components().begin(), object.Components().end());
}

std::vector<Component*> Everybody(bool shownOnly) {
  std::vector<Component*> found;
  for (Object* root : All().roots)
    if (root) CollectUp(*root, found, shownOnly);
  return found;
}

// Parents before their children, the other way round than for creating and showing.
void CollectDown(Object& object, std::vector<Component*>& components, std::vector<Object*>& objects) {
  objects.push_back(&object);
  components.insert(components.end(), object.Components().begin(), object.Components().end());
  for (Object* child : object.Children()) CollectDown(*child, components, objects);
}

}  // namespace

Object& World::Root(Lifetime lifetime) {
  constexpr const char* names[] = {"application", "game", "scene"};
  Object*& root = All().roots[static_cast<int>(lifetime)];
  if (!root) {
    root = new Object(names[static_cast<int>(lifetime)]);
    root->SetSize(All().rootSize);
  }
  return *root;
}

void World::SetRootSize(Vec2 size) {
  All().rootSize = size;
  for (Object* root : All().roots)
    if (root) root->SetSize(size);
}

// Ends this lifetime and all shorter ones, the shortest first: for game the scene goes before the
// game. What was bound to the scene goes before the roots, whichever lifetime ends.
void World::End(Lifetime lifetime) {
  std::vector<Object*> ending;
  // The root is taken out first, so a step that asks for it during the end gets a new one and not
  // the dying one.
  for (int i = static_cast<int>(lifetime); i <= static_cast<int>(Lifetime::scene); ++i)
    if (Object* root = std::exchange(All().roots[i], nullptr)) ending.insert(ending.begin(), root);
  for (Ref<Object> object : std::exchange(All().sceneBound, {}))
    if (object) ending.insert(ending.begin(), object.Get());
  DestroyTogether(ending);
}

void World::EndWithScene(Object& object) {
  // Drops those that are gone already, so the list doesn't grow over a long scene.
  std::erase_if(All().sceneBound, [](Ref<Object> one) { return !one; });
  All().sceneBound.emplace_back(&object);
}

// Runs no step yet, so fields can be set before OnCreate. The object is known only after the
// constructor, which can't use it.
Component& World::AddUnbound(Object& object, const ComponentClass& type) {
  Component* component = type.make(type);
  component->object_ = &object;
  object.components_.push_back(component);
  All().updatingStale = true;
  object.MarkLayout();
  return *component;
}

// Each OnCreate in the branch runs before the first OnShow, also for parts that are hidden, so
// OnShow can rely on its neighbours.
void World::Begin(Object& branch) {
  std::vector<Component*> components;
  CollectUp(branch, components, false);
  for (Component* component : components) Create(*component);
  if (branch.IsShown()) Show(branch);
}

int World::LiveObjects() { return All().objects; }

void World::Create(Component& component) {
  if (component.created_ || component.object_->destroyed_) return;
  // Set before the step, so a call back into here from OnCreate doesn't create it twice.
  component.created_ = true;
  Guarded(&component, "OnCreate", [&] { component.OnCreate(); });
}

void World::ShowOne(Component& component) {
  // Asked anew for each component, since an OnShow before it may have hidden or destroyed this
  // one.
  if (component.shown_ || !component.created_ || component.object_->destroyed_ || !component.object_->IsShown()) return;
  component.shown_ = true;
  if (!component.started_) All().starting.push_back(&component);
  Guarded(&component, "OnShow", [&] { component.OnShow(); });
}

void World::Show(Object& branch) {
  All().updatingStale = true;
  std::vector<Component*> components;
  CollectUp(branch, components, true);
  for (Component* component : components) ShowOne(*component);
}

void World::Hide(Object& branch) {
  All().updatingStale = true;
  std::vector<Component*> components;
  std::vector<Object*> objects;
  CollectDown(branch, components, objects);
  // Those already hidden are passed over, as are those that an earlier OnHide has brought back.
  for (Component* component : components) {
    if (!component->shown_ || component->object_->IsShown()) continue;
    component->shown_ = false;
    Guarded(component, "OnHide", [&] { component->OnHide(); });
  }
}

void World::RunStartSteps() {
  State& all = All();
  // By index with the size read anew: what an OnStart shows is appended and started in the same
  // run.
  for (size_t i = 0; i < all.starting.size(); ++i) {
    Component* component = all.starting[i];
    if (component->started_ || !component->shown_) continue;  // hidden again: its next showing brings it back
    component->started_ = true;
    Guarded(component, "OnStart", [&] { component->OnStart(); });
  }
  all.starting.clear();
}

void World::RunUpdates() {
  State& all = All();
  if (std::exchange(all.updatingStale, false)) {
    // Only shown components whose class has updates get onto the list.
    std::vector<Component*> components = Everybody(true);
    std::erase_if(components, [](Component* component) { return !component->class_->updates; });
    all.updating = std::move(components);
  }
  for (size_t i = 0; i < all.updating.size(); ++i) {
    Component* component = all.updating[i];
    // Asked at each turn, because an earlier update may have hidden or destroyed it. One shown
    // since the last start steps waits for its OnStart.
    if (component->started_ && component->shown_ && component->enabled)
      Guarded(component, "OnUpdate", [&] { component->OnUpdate(); });
  }
}

void World::LayOut() {
  State& all = All();
  // An OnLayout that reads a size comes back here; it then gets the size as it is now.
  if (std::exchange(all.layingOut, true)) return;
  // The deepest first: what grows with its content is read by what stands above it.
  for (int rounds = 0; !all.layoutStale.empty() && rounds < 8; ++rounds) {
    std::multimap<int, Object*, std::greater<>> byDepth;
    for (Object* object : std::exchange(all.layoutStale, {})) {
      int depth = 0;
      for (Object* above = object->parent_; above; above = above->parent_) ++depth;
      byDepth.emplace(depth, object);
    }
    for (auto& [depth, object] : byDepth) {
      // Cleared before the steps, so a change made by one of them is marked again and not lost.
      object->layoutStale_ = false;
      for (size_t i = 0; i < object->components_.size() && !object->destroyed_; ++i) {
        Component* component = object->components_[i];
        Guarded(component, "OnLayout", [&] { component->OnLayout(); });
      }
    }
  }
  all.layingOut = false;
}

bool World::IsInBackground() { return All().inBackground; }

// Only shown components are told, while TellQuit below reaches hidden ones as well.
void World::TellBackground(bool hidden) {
  All().inBackground = hidden;
  for (Component* component : Everybody(false))
    if (component->created_ && component->shown_)
      Guarded(component, "OnBackground", [&] { component->OnBackground(hidden); });
}

void World::TellQuit() {
  for (Component* component : Everybody(false))
    if (component->created_ && !component->object_->destroyed_)
      Guarded(component, "OnQuit", [&] { component->OnQuit(); });
}

void World::DestroyTogether(const std::vector<Object*>& branches) {
  std::vector<Component*> components;
  std::vector<Object*> objects;
  for (Object* branch : branches)
    if (!branch->destroyed_) CollectDown(*branch, components, objects);
  // Before anything is detached, so OnHide and OnDestroy still see the tree as it was.
  EndAll(components, objects);
  for (Object* branch : branches) {
    // One of two branches may lie in the other: its memory goes with that one.
    bool inner = std::any_of(branches.begin(), branches.end(),
                             [&](Object* other) { return other != branch && branch->IsBelow(*other); });
    if (inner) continue;
    branch->DetachFromParent();
    All().destroyed.push_back(branch);
  }
}

// Goes through all of them in stages: no OnDestroy runs before the last OnHide, and no
// subscription ends before the last OnDestroy. The flags are cleared before each step, so it runs
// once even if a component is listed twice.
void World::EndAll(const std::vector<Component*>& components, const std::vector<Object*>& objects) {
  // First of all, so that destroying, showing or marking these objects from inside a step does
  // nothing.
  for (Object* object : objects) object->destroyed_ = true;
  for (Component* component : components) {
    if (!component->shown_) continue;
    component->shown_ = false;
    Guarded(component, "OnHide", [&] { component->OnHide(); });
  }
  for (Component* component : components) {
    if (!component->created_) continue;
    component->created_ = false;
    Guarded(component, "OnDestroy", [&] { component->OnDestroy(); });
  }
  for (Component* component : components) {
    for (Subscriptions* group = component->groups_; group; group = group->nextOfOwner_) group->End();
    component->EndLife();
  }
  for (Object* object : objects) object->EndLife();
}

// Frees a branch from the bottom up. A pinned object is put back for the next FreeDestroyed with
// all below it, and loses its parent, whose memory may go now.
void World::Free(Object& object) {
  if (object.pins_ > 0) {
    object.parent_ = nullptr;
    All().destroyed.push_back(&object);
    return;
  }
  for (Object* child : std::exchange(object.children_, {})) Free(*child);
  for (Component* component : std::exchange(object.components_, {})) delete component;
  delete &object;
}

void World::FreeDestroyed() {
  State& all = All();
  if (all.destroyed.empty() && all.removed.empty()) return;
  // The lists are cleaned before the first delete, since these tests still read the dead
  // components and objects.
  std::erase_if(all.starting, [](Component* component) { return !component->created_; });
  all.updatingStale = true;
  all.updating.clear();
  std::erase_if(all.layoutStale, [](Object* object) { return object->destroyed_; });
  for (Component* component : std::exchange(all.removed, {})) delete component;
  // Swapped out, as Free may add pinned ones to the list again; they wait for the next call.
  for (Object* object : std::exchange(all.destroyed, {})) Free(*object);
}

// ---- Object

Object::Object(std::string name)
    : id([] {
        static uint64_t last = 0;
        return ++last;
      }()),
      names_{std::move(name)} {
  ++All().objects;
}

Object::~Object() { --All().objects; }

Object& Object::Make(Object& parent, std::string name) {
  auto* object = new Object(std::move(name));
  object->Attach(parent);
  return *object;
}

bool Object::HasName(std::string_view name) const {
  return std::find(names_.begin(), names_.end(), name) != names_.end();
}

std::string Object::Path() const { return (parent_ ? parent_->Path() + "/" : "") + Name(); }

// Its own switch and all those above it must be on.
bool Object::IsShown() const {
  for (const Object* object = this; object; object = object->parent_)
    if (!object->active_) return false;
  return true;
}

void Object::SetActive(bool active) {
  if (active_ == active) return;
  active_ = active;
  if (parent_) parent_->MarkLayout();
  // Below a hidden parent only the switch changes; the parent's next showing takes it into
  // account.
  if (destroyed_ || (parent_ && !parent_->IsShown())) return;
  if (active)
    World::Show(*this);
  else
    World::Hide(*this);
}

// Becomes the last child. An object that has a parent must be detached first, or it would stand in
// two lists.
void Object::Attach(Object& parent) {
  parent_ = &parent;
  parent.children_.push_back(this);
  parent.MarkLayout();
  All().updatingStale = true;
}

void Object::DetachFromParent() {
  if (!parent_) return;
  std::erase(parent_->children_, this);
  parent_->MarkLayout();
  parent_ = nullptr;
  All().updatingStale = true;
}

void Object::SetParent(Object& parent, bool keepWorldPlace) {
  // IsBelow counts the object itself, so being its own parent is refused too.
  if (parent.IsBelow(*this)) throw Error("{} can't move below itself, to {}", Path(), parent.Path());
  // Read before the move, while the old parents still count.
  Vec2 position = WorldPosition();
  Vec2 scale = WorldScale();
  float rotation = WorldRotation();
  DetachFromParent();
  Attach(parent);
  if (keepWorldPlace) {
    Vec2 above = parent.WorldScale();
    // A world scale of 2 below a parent of 4 becomes 0.5. Below a scale of 0 nothing can be kept,
    // so the old world scale is taken as it is.
    SetScale({above.x != 0 ? scale.x / above.x : scale.x, above.y != 0 ? scale.y / above.y : scale.y});
    SetWorldRotation(rotation);
    SetWorldPosition(position);
  }
  // Components whose state doesn't change are passed over in both, so moving from one shown place
  // to another runs no step.
  if (IsShown())
    World::Show(*this);
  else
    World::Hide(*this);
}

int Object::SiblingIndex() const {
  if (!parent_) return 0;
  return static_cast<int>(std::find(parent_->children_.begin(), parent_->children_.end(), this) -
                          parent_->children_.begin());
}

// The object is taken out first and the index counts among the others: A of A, B, C set to 1 gives
// B, A, C, and 9 puts it last.
void Object::SetSiblingIndex(int index) {
  if (!parent_) return;
  auto& all = parent_->children_;
  std::erase(all, this);
  all.insert(all.begin() + std::clamp(index, 0, static_cast<int>(all.size())), this);
  parent_->MarkLayout();
  // Updates follow the order of children.
  All().updatingStale = true;
}

// A name in the path may lie at any depth below the one before it. For "panel/title" the direct
// children called panel are searched for title first; then the whole path is tried below each
// child. Null when nothing fits.
Object* Object::FindBelow(std::string_view path) const {
  std::string_view first = path.substr(0, path.find('/'));
  std::string_view rest = first.size() < path.size() ? path.substr(first.size() + 1) : "";
  for (Object* child : children_) {
    if (child->HasName(first)) {
      if (rest.empty()) return child;
      if (Object* found = child->FindBelow(rest)) return found;
    }
  }
  for (Object* child : children_)
    if (Object* found = child->FindBelow(path)) return found;
  return nullptr;
}

// An object counts as below itself.
bool Object::IsBelow(const Object& other) const {
  for (const Object* object = this; object; object = object->parent_)
    if (object == &other) return true;
  return false;
}

bool Object::IsApplications() const {
  const Object* root = All().roots[static_cast<int>(Lifetime::application)];
  return root && IsBelow(*root);
}

void Object::Destroy() {
  if (!destroyed_) World::DestroyTogether({this});
}

void Object::DestroyAllChild() {
  // A copy, since each Destroy takes the child out of the list.
  for (Object* child : std::vector<Object*>(children_)) child->Destroy();
}

// Frees nothing itself; the next FreeDestroyed does, once no pin is left.
void Object::Unpin() { --pins_; }

// Created and, if the object is shown, shown before this returns. OnStart waits for the next start
// steps.
Component& Object::Add(const ComponentClass& type) {
  Component& component = World::AddUnbound(*this, type);
  World::Create(component);
  World::ShowOne(component);
  return component;
}

void Object::Remove(Component& component) {
  // A component that isn't on this object, or was removed before, is ignored.
  if (std::erase(components_, &component) == 0) return;
  World::EndAll({&component}, {});
  All().updatingStale = true;
  // Not deleted here: the call may come from one of its own steps.
  All().removed.push_back(&component);
}

void Object::BeginShowing() {
  Tracked::BeginShowing();
  for (Component* component : components_) component->BeginShowing();
}

void Object::EndShowing() {
  // A shake that is cut here still puts its object back into its pose.
  KillTweensBelow(*this);
  Tracked::EndShowing();
  ForEachBelow([](Object& object) {
    for (Component* component : object.components_) component->showing.Clear();
  });
  for (Component* component : components_) component->EndShowing();
}

void Object::SetPlace(const Place& place) {
  // Position, rotation, scale and pivot don't change a size, so they don't cause a new layout.
  bool resized =
      place.size != place_.size || place.anchorMin != place_.anchorMin || place.anchorMax != place_.anchorMax;
  place_ = place;
  if (!resized) return;
  MarkResized();
  if (parent_) parent_->MarkLayout();
}

void Object::MarkResized() {
  MarkLayout();
  // Only children stretched between two anchors take their size from this one; the search ends at
  // the others.
  for (Object* child : children_)
    if (child->place_.anchorMin != child->place_.anchorMax) child->MarkResized();
}

void Object::SetPosition(Vec2 position) { place_.position = position; }

void Object::SetSize(Vec2 size) {
  Place place = place_;
  place.size = size;
  SetPlace(place);
}

void Object::MarkLayout() {
  // Without components there is no OnLayout to run. The flag keeps an object from being listed
  // twice.
  if (layoutStale_ || destroyed_ || components_.empty()) return;
  layoutStale_ = true;
  All().layoutStale.push_back(this);
}

// Brings waiting layouts up to date first, so reading a size may run OnLayout steps. A child
// anchored from 0.25 to 0.75 of a parent 1920 wide, with its own size of 10, is 960 + 10 = 970
// wide.
Vec2 Object::Size() const {
  if (!All().layoutStale.empty()) World::LayOut();
  Vec2 stretch = place_.anchorMax - place_.anchorMin;
  if (!parent_ || stretch == Vec2{}) return place_.size;
  return parent_->Size() * stretch + place_.size;
}

// In its own space, where the pivot is at 0: 100 by 50 with the pivot in the middle goes from -50,
// -25 to 50, 25.
Rect Object::Area() const {
  Vec2 size = Size(), min = -(size * place_.pivot);
  return {min, min + size};
}

Transform Object::ToParent() const {
  Vec2 position = place_.position;
  if (parent_) {
    Rect area = parent_->Area();
    // The pivot picks the point between the two anchors. In a parent from -100 to 100, both
    // anchors at 1 and a position of -10 give x = -100 + 200 - 10 = 90.
    Vec2 anchor = place_.anchorMin + (place_.anchorMax - place_.anchorMin) * place_.pivot;
    position += area.min + area.Size() * anchor;
  }
  return Transform::Of(position, place_.rotation, place_.scale);
}

Transform Object::ToWorld() const { return parent_ ? parent_->ToWorld() * ToParent() : ToParent(); }

void Object::SetWorldPosition(Vec2 position) {
  Vec2 local = parent_ ? parent_->ToWorld().Inverse() * position : position;
  // The position counts from the anchor, so only the difference is added: at position 5 with its
  // origin at 105, a wanted 120 gives 5 + 120 - 105 = 20.
  SetPosition(place_.position + local - ToParent().origin);
}

float Object::WorldRotation() const { return place_.rotation + (parent_ ? parent_->WorldRotation() : 0); }

void Object::SetWorldRotation(float degrees) { SetRotation(degrees - (parent_ ? parent_->WorldRotation() : 0)); }

// Multiplied axis by axis; rotations in between are not taken into account.
Vec2 Object::WorldScale() const { return parent_ ? parent_->WorldScale() * place_.scale : place_.scale; }
