#pragma once
#include <map>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"

/// A player who does what nobody expects: presses, holds, drags and writes wherever something takes it, too fast, too
/// often and in any order, goes back and changes the window's size. What he hasn't pressed yet draws him most.
///
/// Each thing that he does is a line for a script, and is logged, so the log of a run plays it again (with the same
/// saves and seed) and can be cut down to the few lines that matter.
class Monkey {
 public:
  explicit Monkey(uint64_t seed) : chance_(seed) {}
  /// Throws when nothing has taken a touch for too long.
  std::string NextLine();

 private:
  std::string Pause();
  std::string Choose();
  std::string Write();
  std::string Touch();
  Vec2 Anywhere();

  Random chance_;
  std::map<std::string, int> pressed_;  // how often, by path and place
  std::string last_;
  double idleSince_ = 0;
  bool pauses_ = false;
};
