#pragma once
#include <concepts>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/core/Signal.h"

/// Something that has a value and tells when it changes. Others see it through an Observable.
template <class T>
class ValueNode : public Signal {
 public:
  virtual const T& Get() = 0;
  /// A filtered value is not there while the filter says no.
  virtual bool HasValue() { return true; }
  void Tell() {
    if (HasValue()) RaiseValue();
  }
};

namespace detail {

template <class T>
constexpr bool isTuple = false;
template <class... A>
constexpr bool isTuple<std::tuple<A...>> = true;

/// Calls f(), f(value) or, for the value of a combination, f(a, b, ...).
template <class F, class T>
decltype(auto) CallWith(F& f, const T& value) {
  if constexpr (std::invocable<F&>)
    return f();
  else if constexpr (std::invocable<F&, const T&>)
    return f(value);
  else
    return std::apply(f, value);
}

/// Two numbers that are both no number count as equal, so that bindings in both directions come to rest.
template <class T>
bool Same(const T& a, const T& b) {
  if constexpr (std::floating_point<T>)
    return a == b || (a != a && b != b);
  else if constexpr (std::equality_comparable<T>)
    return a == b;
  else
    return false;
}

template <class T, class F>
class ValueHandler : public Handler {
 public:
  ValueHandler(ValueNode<T>* node, F f) : node_(node), f_(std::move(f)) {}
  void Call(const void*) override { CallWith(f_, node_->Get()); }

 private:
  ValueNode<T>* node_;
  F f_;
};

template <class T>
class HeldValue : public ValueNode<T> {
 public:
  explicit HeldValue(T value) : value(std::move(value)) {}
  const T& Get() override { return value; }
  T value;
};

}  // namespace detail

/// A handle to a value that somebody else sets. It can be copied, kept and pointed elsewhere.
template <class T>
class Observable {
 public:
  using value_type = T;

  Observable() = default;
  explicit Observable(Keep<ValueNode<T>> node) : node_(std::move(node)) {}

  explicit operator bool() const { return static_cast<bool>(node_); }
  /// Of a combination: worked out from what its sources hold now.
  const T& Get() const { return node_->Get(); }

  /// f(value) or f(), now and after every change. The answer can be put into a second group with AddToo.
  template <class F>
  Keep<GroupItem> Subscribe(Subscriptions& group, F f) const {
    Keep<Handler> handler = Attach(group, std::move(f));
    if (!handler->IsEnded() && node_->HasValue()) Signal::Run(*handler, nullptr);
    return handler;
  }
  /// After every change only.
  template <class F>
  Keep<GroupItem> OnChange(Subscriptions& group, F f) const {
    return Attach(group, std::move(f));
  }

  template <class F>
  auto Map(F f) const;
  /// Tells only values that pass; without one that passes now there is none yet.
  template <class F>
  Observable Where(F passes) const;

  const Keep<ValueNode<T>>& Node() const { return node_; }

 protected:
  template <class F>
  Keep<Handler> Attach(Subscriptions& group, F f) const {
    Keep<Handler> handler(new detail::ValueHandler<T, F>(node_.Get(), std::move(f)));
    Keep<ValueNode<T>> node = node_;  // the handler may end its owner, and this handle with it
    node->Attach(*handler, group);
    return handler;
  }
  Keep<ValueNode<T>> node_;
};

/// A value that tells. Not copyable: `a = b` between two of them doesn't compile, `a = b.Get()` does.
template <class T>
class Rx : public Observable<T> {
 public:
  Rx() : Rx(T{}) {}
  explicit Rx(T value) : Observable<T>(Keep<ValueNode<T>>(new detail::HeldValue<T>(std::move(value)))) {}
  Rx(Rx&&) noexcept = default;
  Rx& operator=(Rx&&) noexcept = default;
  Rx(const Rx&) = delete;
  Rx& operator=(const Rx&) = delete;

  /// Silent when equal.
  Rx& operator=(T value) {
    if (!detail::Same(Held().value, value)) {
      Held().value = std::move(value);
      Notify();
    }
    return *this;
  }
  Rx& operator+=(const T& more) { return *this = static_cast<T>(this->Get() + more); }
  Rx& operator-=(const T& less) { return *this = static_cast<T>(this->Get() - less); }

  /// Tells everyone, changed or not.
  void Notify() {
    Keep<ValueNode<T>> keep = this->node_;
    keep->Tell();
  }
  /// Changes the value in place, then tells.
  template <class F>
  void Change(F f) {
    f(Held().value);
    Notify();
  }
  /// A new value object in place of the old one, whose subscribers hear nothing more: what reading a file does.
  void Renew(T value) { this->node_ = Keep<ValueNode<T>>(new detail::HeldValue<T>(std::move(value))); }

 private:
  detail::HeldValue<T>& Held() { return static_cast<detail::HeldValue<T>&>(*this->node_); }
};

namespace detail {

/// Listens to its sources only while somebody listens to it.
template <class T, class Sources, class F>
class Derived : public ValueNode<T> {
 public:
  Derived(Sources sources, F f) : sources_(std::move(sources)), f_(std::move(f)) {}
  const T& Get() override {
    value_ = f_(sources_);
    return value_;
  }

 private:
  void OnListened(bool listened) override {
    if (!listened) return links_.Clear();
    auto listen = [this](const auto& source) { source.OnChange(links_, [this] { this->Tell(); }); };
    if constexpr (requires { sources_.size(); })
      for (const auto& source : sources_) listen(source);
    else
      std::apply([&](const auto&... each) { (listen(each), ...); }, sources_);
  }
  Sources sources_;
  F f_;
  T value_{};
  Subscriptions links_;
};

template <class T, class F>
class Filtered : public ValueNode<T> {
 public:
  Filtered(Observable<T> source, F passes) : source_(std::move(source)), passes_(std::move(passes)) {}
  const T& Get() override { return source_.Get(); }
  bool HasValue() override { return source_.Node()->HasValue() && CallWith(passes_, source_.Get()); }

 private:
  void OnListened(bool listened) override {
    if (!listened) return links_.Clear();
    source_.OnChange(links_, [this] { this->Tell(); });
  }
  Observable<T> source_;
  F passes_;
  Subscriptions links_;
};

template <class Sources, class F>
auto Derive(Sources sources, F f) {
  using T = std::decay_t<std::invoke_result_t<F&, const Sources&>>;
  return Observable<T>(Keep<ValueNode<T>>(new Derived<T, Sources, F>(std::move(sources), std::move(f))));
}

}  // namespace detail

template <class T>
template <class F>
auto Observable<T>::Map(F f) const {
  return detail::Derive(std::tuple(Observable(*this)), [f = std::move(f)](const auto& sources) mutable {
    return detail::CallWith(f, std::get<0>(sources).Get());
  });
}

template <class T>
template <class F>
Observable<T> Observable<T>::Where(F passes) const {
  return Observable(Keep<ValueNode<T>>(new detail::Filtered<T, F>(*this, std::move(passes))));
}

/// The values of several sources together: once now, then after each change of one of them.
template <class... T>
Observable<std::tuple<T...>> Combine(const Observable<T>&... sources) {
  return detail::Derive(std::tuple(Observable<T>(sources)...), [](const auto& all) {
    return std::apply([](const auto&... each) { return std::tuple<T...>(each.Get()...); }, all);
  });
}

template <class T>
Observable<std::vector<T>> Combine(std::vector<Observable<T>> sources) {
  return detail::Derive(std::move(sources), [](const auto& all) {
    std::vector<T> values;
    values.reserve(all.size());
    for (const auto& each : all) values.push_back(each.Get());
    return values;
  });
}

/// True when all are; all of nothing is true.
inline Observable<bool> AllTrue(std::vector<Observable<bool>> sources) {
  return detail::Derive(std::move(sources), [](const auto& all) {
    for (const auto& each : all)
      if (!each.Get()) return false;
    return true;
  });
}

inline Observable<bool> AnyTrue(std::vector<Observable<bool>> sources) {
  return detail::Derive(std::move(sources), [](const auto& all) {
    for (const auto& each : all)
      if (each.Get()) return true;
    return false;
  });
}

/// The sum of nothing is 0.
template <class T>
Observable<T> Sum(std::vector<Observable<T>> sources) {
  return detail::Derive(std::move(sources), [](const auto& all) {
    T sum{};
    for (const auto& each : all) sum += each.Get();
    return sum;
  });
}

template <class T>
Observable<T> Constant(T value) {
  return Observable<T>(Keep<ValueNode<T>>(new detail::HeldValue<T>(std::move(value))));
}
