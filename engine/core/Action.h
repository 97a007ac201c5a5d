#pragma once
#include <functional>
#include <type_traits>

#include "engine/core/Component.h"

/// A callback to hand to somebody else: {this, [this] { Buy(); }}. Nothing happens once its owner is gone, and a lambda
/// that captures without naming an owner doesn't compile.
template <class... A>
class Action {
 public:
  Action() = default;
  template <class F>
  Action(Component* owner, F f) : owner_(owner), owned_(true), f_(std::move(f)) {}
  template <class F>
    requires(std::is_empty_v<F> && std::invocable<F&, A...>)
  Action(F f) : f_(std::move(f)) {}

  explicit operator bool() const { return f_ && (!owned_ || owner_); }
  void operator()(A... arguments) const {
    if (*this) f_(std::forward<A>(arguments)...);
  }

 private:
  Ref<Component> owner_;
  bool owned_ = false;
  std::function<void(A...)> f_;
};
