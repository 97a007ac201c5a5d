#pragma once
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"

/// The battle stands still while this is open: volumes, another try, the way home.
class PopupPause : public BasePopup {
  FIELDS(BasePopup, musicSlider, soundSlider, btnMusic, btnSound, imgMusic, imgSound, musicOnSpr, musicOffSpr,
         soundOnSpr, soundOffSpr, btnRestart, btnBackToHome)
  void OnCreate() override;
  void OnStart() override;

  Ref<Slider> musicSlider, soundSlider;
  Ref<Button> btnMusic, btnSound;
  Ref<Image> imgMusic, imgSound;
  Picture musicOnSpr, musicOffSpr, soundOnSpr, soundOffSpr;
  Ref<Button> btnRestart, btnBackToHome;

 private:
  void Bind(Slider& slider, Button& button, Rx<float>& volume);
  Task<> Restart();
  void Leave();
};
