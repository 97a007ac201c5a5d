#pragma once
#include <map>

#include "engine/text/Label.h"

/// On a list: labels below it that are called alike show letters of one size, that of the label that had to shrink
/// most.
class EvenLabels : public Component {
 public:
  void OnUpdate() override;

 private:
  struct Known {
    float size = 0;  // that it would have alone
    std::string text;
    Vec2 room;
  };
  std::map<uint64_t, Known> known_;  // by the object's number
};
