#pragma once
#include <tuple>

#include "engine/core/Signal.h"

/// Something that happens and has no value in between. Each raise reaches every handler, also one raised inside a
/// handler. May be class-wide.
template <class... A>
class Event {
 public:
  Event() : signal_(new Signal) {}

  /// f(arguments...) or f().
  template <class F>
  Keep<GroupItem> Subscribe(Subscriptions& group, F f) {
    Keep<Handler> handler(new HandlerOf<F>(std::move(f)));
    signal_->Attach(*handler, group);
    return handler;
  }
  void Raise(A... arguments) { RaiseWith(&Signal::RaiseEvent, arguments...); }
  /// Reaches every handler that there was at the start, also those that an earlier one ended.
  void RaiseToAll(A... arguments) { RaiseWith(&Signal::RaiseToAll, arguments...); }
  bool HasHandlers() const { return signal_->HasHandlers(); }

 private:
  template <class F>
  class HandlerOf : public Handler {
   public:
    explicit HandlerOf(F f) : f_(std::move(f)) {}
    void Call(const void* arguments) override {
      if constexpr (std::invocable<F&>)
        f_();
      else
        std::apply(f_, *static_cast<const std::tuple<A&...>*>(arguments));
    }

   private:
    F f_;
  };
  void RaiseWith(void (Signal::*raise)(const void*), A&... arguments) {
    std::tuple<A&...> all(arguments...);
    Keep<Signal> keep = signal_;
    (keep.Get()->*raise)(&all);
  }
  Keep<Signal> signal_;
};
