#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Template.h"
#include "engine/core/World.h"

/// A fresh world for one test. Any error that is logged meanwhile fails the test, unless it was expected; so does
/// anything that the test leaves behind.
class TestWorld {
 public:
  TestWorld();
  ~TestWorld();

  Object& Root() { return World::Root(Lifetime::scene); }
  /// A copy of what `xml` describes.
  Object& Make(const std::string& xml);
  template <class T>
  T& Make(const std::string& xml) {
    return *Make(xml).Get<T>();
  }
  template <class T>
  T& Add() {
    return Object::Make(Root(), "test").Add<T>();
  }

  void Frame(double seconds = 1.0 / 60);
  void RunFrames(int count, double seconds = 1.0 / 60);
  void RunSeconds(double seconds);
  /// Fails the test when it doesn't come true within that much frame time.
  bool RunUntil(const std::function<bool()>& test, double seconds = 10);
  /// Presses widgets as a player does: see engine/app/Script.h. A failing command fails the test.
  bool Play(const std::string& commands);

  /// The next error with this text in it is right.
  void ExpectError(std::string part) { expected_.push_back(std::move(part)); }

 private:
  std::vector<std::string> expected_, unexpected_;
  int subscriptions_;
};
