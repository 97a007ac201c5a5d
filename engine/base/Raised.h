#pragma once

/// A flag that is up while this lives, on every way out.
template <class Flag>
struct Raised {
  explicit Raised(Flag& of) : flag(of) { flag = true; }
  Raised(const Raised&) = delete;
  ~Raised() { flag = false; }
  Flag& flag;
};
