#pragma once
#include "engine/ui/Slider.h"
#include "engine/ui/Widgets.h"

enum class VolumeType { music, sound };
ENUM_MEMBERS(VolumeType, music, sound)

/// How loud the music or the sounds are. What the slider says is saved at once, and that they are muted when the popup
/// closes.
class VolumeControl : public Component {
  FIELDS(Component, type, slider, btnMute, imgMute, on, off)
  void OnStart() override;
  void OnHide() override;

  VolumeType type = VolumeType::music;
  Ref<Slider> slider;
  Ref<Button> btnMute;
  Ref<Image> imgMute;
  Picture on, off;

 private:
  bool isUnsaved_ = false;
};
