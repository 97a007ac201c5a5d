#pragma once

/// While one of these lives, a program that ends waits for it, 3 s at most: a started upload.
class Unfinished {
 public:
  Unfinished() { ++count; }
  Unfinished(const Unfinished&) { ++count; }
  ~Unfinished() { --count; }
  Unfinished& operator=(const Unfinished&) = default;
  static inline int count = 0;
};
