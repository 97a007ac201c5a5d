#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/core/Component.h"

/// How long an object lives at most: as the program, as one run of the game in it, or as a scene.
enum class Lifetime { application, game, scene };

/// Where an object stands in its parent. All in canvas units (world units in a battle's field).
struct Place {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};  // the part of the parent's area that it holds on to
  Vec2 pivot{0.5f, 0.5f};                             // the point of the object that `position` places
  Vec2 position;                                      // from the anchors
  Vec2 size;                                          // on a stretched axis: what is added to the anchors' distance
  Vec2 scale{1, 1};                                   // a negative x mirrors
  float rotation = 0;                                 // degrees, against the clock
};

/// A scene object: a name, an active flag, a place, children and components.
class Object : public Tracked {
 public:
  /// Below `parent`, as its last child.
  static Object& Make(Object& parent, std::string name = {});

  /// Counts up from 1 and is never used again.
  const uint64_t id;

  const std::string& Name() const { return names_.front(); }
  void SetName(std::string name) { names_ = {std::move(name)}; }
  void AddName(std::string name) { names_.push_back(std::move(name)); }
  bool HasName(std::string_view name) const;
  /// From the root down, for messages: `menu/bar/btnPlay`.
  std::string Path() const;

  /// Its own flag. A pool tells free copies by it.
  bool IsActive() const { return active_; }
  /// Its own and all those above.
  bool IsShown() const;
  /// Runs OnShow or OnHide below it inside this call.
  void SetActive(bool active);

  Object* Parent() const { return parent_; }
  const std::vector<Object*>& Children() const { return children_; }
  void SetParent(Object& parent, bool keepWorldPlace = false);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  /// The first one below it with that name, or null. A path (`panel/btnClose`) goes down step by step.
  Object* FindBelow(std::string_view path) const;
  bool IsBelow(const Object& other) const;  // also true for itself
  bool IsApplications() const;

  /// At once for everyone who looks: OnHide of the branch, then OnDestroy, then its subscriptions, tweens and bound
  /// tasks end. The memory goes at the frame's end, except what a running task keeps.
  void Destroy();
  void DestroyAllChild();
  bool IsDestroyed() const { return destroyed_; }

  const Place& GetPlace() const { return place_; }
  void SetPlace(const Place& place);
  Vec2 Position() const { return place_.position; }
  void SetPosition(Vec2 position);
  Vec2 Scale() const { return place_.scale; }
  void SetScale(Vec2 scale) { place_.scale = scale; }
  void SetScale(float scale) { place_.scale = {scale, scale}; }
  float Rotation() const { return place_.rotation; }
  void SetRotation(float degrees) { place_.rotation = degrees; }
  /// The area it takes. Reading it lays out what is stale.
  Vec2 Size() const;
  void SetSize(Vec2 size);
  /// Around its pivot, in its own units.
  Rect Area() const;

  /// From its own units to those of the root above it, which are the canvas's or the world's.
  Transform ToWorld() const;
  Transform ToParent() const;
  Vec2 WorldPosition() const { return ToWorld().origin; }
  void SetWorldPosition(Vec2 position);
  float WorldRotation() const;
  void SetWorldRotation(float degrees);
  Vec2 WorldScale() const;

  template <class T>
  T& Add() {
    return static_cast<T&>(Add(ComponentClass::Of(typeid(T))));
  }
  Component& Add(const ComponentClass& type);
  void Remove(Component& component);
  const std::vector<Component*>& Components() const { return components_; }
  /// The first component of that type or one derived from it on this object; null when there is none.
  template <class T>
  T* Get() const {
    for (Component* component : components_)
      if (T* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
  }
  /// On this object or the nearest one above.
  template <class T>
  T* GetAbove() const {
    for (const Object* object = this; object; object = object->parent_)
      if (T* found = object->Get<T>()) return found;
    return nullptr;
  }
  /// On this object and all below, inactive ones too, in the order of the hierarchy.
  template <class T>
  std::vector<T*> GetBelow() const {
    std::vector<T*> found;
    ForEachBelow([&](Object& object) {
      for (Component* component : object.components_)
        if (T* one = dynamic_cast<T*>(component)) found.push_back(one);
    });
    return found;
  }
  template <class F>
  void ForEachBelow(F f) const {
    f(const_cast<Object&>(*this));
    for (size_t i = 0; i < children_.size(); ++i) children_[i]->ForEachBelow(f);
  }

  /// What a running task keeps.
  void Pin() { ++pins_; }
  void Unpin();

  /// A pooled copy goes into use or back: see Ref.
  void BeginShowing();
  void EndShowing();

  /// The layout around or inside it is no longer right. Sizes and places are made anew before anyone reads them.
  void MarkLayout();

 private:
  friend struct World;
  explicit Object(std::string name);
  ~Object() override;
  void Attach(Object& parent);
  void DetachFromParent();
  void MarkResized();

  std::vector<std::string> names_;
  Object* parent_ = nullptr;
  std::vector<Object*> children_;
  std::vector<Component*> components_;
  Place place_;
  int pins_ = 0;
  bool active_ = true, destroyed_ = false, layoutStale_ = false;
};
