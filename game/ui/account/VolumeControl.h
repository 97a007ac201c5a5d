#pragma once
#include "engine/ui/Slider.h"
#include "engine/ui/Widgets.h"

enum class VolumeType { music, sound };
ENUM_MEMBERS(VolumeType, music, sound)

/// How loud the music or the sounds are. Only what the slider says is kept at once.
class VolumeControl : public Component {
  FIELDS(Component, type, slider, btnMute, imgMute, on, off)
  void OnStart() override;

  VolumeType type = VolumeType::music;
  Ref<Slider> slider;
  Ref<Button> btnMute;
  Ref<Image> imgMute;
  Picture on, off;
};
