#pragma once
#include <string>

#include "game/app/BasePopup.h"

/// Where a box stands whose contents the player may take.
struct BoxSelection {
  PartType partType = PartType::undefined;
  int location = 0;
  std::string random_box_ref;
  RandomBoxLocationType type = {};
  int index = 0;
};

class PopupBoxSelection : public BasePopup {
 public:
  void Setup(BoxSelection newBox) { box = std::move(newBox); }
  BoxSelection box;
};
