/*
 * Ties a slider and a mute button to one volume of the settings. Both write the volume, and its
 * subscription then brings the slider and the picture into line.
 */
#include "game/ui/account/VolumeControl.h"

#include <utility>

#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

COMPONENT(VolumeControl);

void VolumeControl::OnStart() {
  auto& settings = GetPlayerModel<SettingModel>();
  Rx<float>& volume = type == VolumeType::music ? settings.musicVolume : settings.soundVolume;
  btnMute->onClick.Subscribe(subs, [this, &volume] {
    // Unmuting goes to full volume: 0.3 becomes 0, then 1.
    volume = volume.Get() > 0 ? 0.f : 1.f;
    isUnsaved_ = true;
  });
  slider->onChange.Subscribe(subs, [&volume](float value) {
    volume = value;
    GetPlayerModel<SettingModel>().Save();
  });
  volume.Subscribe(subs, [this](float value) {
    // Silently, or the slider's handler would write and save the value again.
    slider->SetValueSilently(value);
    imgMute->SetPicture(value > 0 ? on : off);
  });
}

void VolumeControl::OnHide() {
  if (std::exchange(isUnsaved_, false)) GetPlayerModel<SettingModel>().Save();
}
