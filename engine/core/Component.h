#pragma once
#include <new>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Subscriptions.h"

class FieldVisitor;
class Object;
class Painter;
struct ComponentClass;

/// Behaviour on a scene object. The order of its steps is a promise:
/// OnCreate (and OnShow) inside the call that makes it, with all objects of its template there and its fields bound;
/// OnStart once before its first OnUpdate and before it is first drawn; OnHide and OnDestroy inside the call that
/// destroys it. What is below comes first when things begin and in OnUpdate, last when they end.
class Component : public Tracked {
  Object* object_ = nullptr;
  const ComponentClass* class_ = nullptr;
  Subscriptions* groups_ = nullptr;  // stands before the groups, which enter themselves here
  bool shown_ = false, started_ = false, created_ = false;

 public:
  Component();
  ~Component() override;

  virtual void OnCreate() {}
  virtual void OnShow() {}
  virtual void OnStart() {}
  virtual void OnUpdate() {}
  virtual void OnHide() {}
  virtual void OnDestroy() {}
  /// The window was minimised or hidden, or came back; not a lost focus.
  virtual void OnBackground(bool /*hidden*/) {}
  virtual void OnQuit() {}
  /// Draws itself, below its children. World and canvas units are the object's own.
  virtual void OnDraw(Painter&) {}
  /// After what is below it was drawn: closes a clip, a group.
  virtual void OnDrawn(Painter&) {}
  /// The size or the children of its object changed.
  virtual void OnLayout() {}
  virtual void VisitFields(FieldVisitor&) {}

  Object& object() const { return *object_; }
  const ComponentClass& Class() const { return *class_; }
  bool HasStarted() const { return started_; }

  /// Off: not updated, not drawn, not hit.
  bool enabled = true;

  /// Ends with the component.
  Subscriptions subs;
  /// Of a pooled copy: ends when it returns to its pool.
  Subscriptions showing;

  /// The component whose constructor is running, when `member` lies inside it.
  static Component* BeingMade(const void* member);

 private:
  friend class Object;
  friend class Subscriptions;
  friend struct ComponentClass;
  friend struct World;
};

/// Runs f. An error in it is logged with the component's class and object, and goes no further.
void ReportError(const Component* component, const char* where);
template <class F>
void Guarded(const Component* component, const char* where, F&& f) noexcept {
  try {
    f();
  } catch (...) {
    ReportError(component, where);
  }
}

/// What is known of a class of components. COMPONENT(Name) in its source file registers it.
struct ComponentClass {
  std::string name;
  const std::type_info* type;
  Component* (*make)(const ComponentClass&);
  bool updates, draws, encloses;  // encloses: does something after what is below it was drawn

  static const ComponentClass* Find(const std::string& name);
  static const ComponentClass& Of(const std::type_info& type);
  static const std::vector<const ComponentClass*>& All();

  template <class T>
  static const ComponentClass* Register(const char* name) {
    // A step that a class declares, or inherits from one that does, has another type than the base's.
    constexpr bool updates = !requires { requires std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>; };
    constexpr bool encloses =
        !requires { requires std::is_same_v<decltype(&T::OnDrawn), void (Component::*)(Painter&)>; };
    constexpr bool draws =
        encloses || !requires { requires std::is_same_v<decltype(&T::OnDraw), void (Component::*)(Painter&)>; };
    return Register({name, &typeid(T), Make<T>, updates, draws, encloses});
  }

 private:
  static const ComponentClass* Register(ComponentClass entry);
  template <class T>
  static Component* Make(const ComponentClass& entry) {
    return Made(entry, new (Memory(sizeof(T))) T);
  }
  static void* Memory(size_t size);
  static Component* Made(const ComponentClass& entry, Component* component);
};

/// In the source file of a component, behind its class: scenes and templates can name it, code can add it.
#define COMPONENT(Type) \
  [[maybe_unused]] static const ComponentClass* const componentClass##Type = ComponentClass::Register<Type>(#Type)
