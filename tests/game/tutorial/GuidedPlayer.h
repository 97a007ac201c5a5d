#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/test/TestWorld.h"

/// A player who taps what is lit. Between the lines he closes what lies in his way, and otherwise only watches.
class GuidedPlayer {
 public:
  explicit GuidedPlayer(TestWorld& world) : world_(world) {}

  /// Until that tutorial has begun and is over. Fails the test when it doesn't get there.
  void Follow(const std::string& tutorial, double seconds = 120);
  /// The same, but he leaves one line without an answer: they count from 0.
  void FollowTo(const std::string& tutorial, size_t line);
  /// To the line in progress; false without one.
  bool Answer();
  /// No tutorial keeps him from playing.
  bool IsFree() const;

  /// The keys of the lines in their order. "!" stands before one whose widget wasn't there.
  std::vector<std::string> heard;
  std::function<void()> onLine;  // before he answers

 private:
  void Go(const std::string& tutorial, double seconds, const std::function<bool()>& isThere);
  void Tap(Vec2 place);
  void ClearTheWay();
  TestWorld& world_;
};

/// What it would be if every line of the table came in its place.
std::vector<std::string> LinesOf(const std::string& tutorial);
