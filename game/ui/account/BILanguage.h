#pragma once
#include "engine/ui/Image.h"

/// Shows the brand as the machine's language writes it.
class BILanguage : public Component {
  FIELDS(Component, imgBi, srKr, srEng)
  void OnStart() override;

  Ref<Image> imgBi;
  Picture srKr, srEng;
};
