#pragma once
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/base/SceneSingleton.h"

/// The battle's own interface: pause, zoom, clock and banners, above everything else that its scene shows.
class UIMainGameplay : public SceneSingleton<UIMainGameplay> {
  FIELDS(SceneSingleton, cover, imgLoading, btnPause, btnNext, txtTime, uiParent, secondRow, imgBanner, localizedBanner,
         startBanner)
  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  void DisplayUI(bool status) { uiParent->SetActive(status); }
  bool IsDisplayed() const { return uiParent->IsActive(); }
  /// Buffs run, and stand below the upper row.
  bool HasSecondRow() const;
  /// Until it has gone. With `showStartBanner` the call to battle follows.
  Task<> ShowBanner(std::string msgKey, TextParameters parameters, bool showStartBanner);
  /// The call to battle alone.
  Task<> ManualStartBanner();
  /// Whichever is seen goes at once, and whoever waits for it goes on.
  void DisableBanner();
  /// As if the player had pressed the pause button.
  void OnClickBtnBack() { btnPause->Click(); }

  Template cover;
  Ref<Object> imgLoading;  // covers the field until its stage is there
  Ref<Button> btnPause, btnNext;
  Maybe<Label> txtTime;
  Ref<Object> uiParent;
  std::vector<Ref<Object>> secondRow;
  Ref<Object> imgBanner, startBanner;
  Ref<LocalizedText> localizedBanner;

 private:
  Task<> Pause();
  bool MayPause() const;
  /// Slides in, stays and leaves. The next one cuts it short; both tasks end when the last has gone. False when it was
  /// cut short.
  Task<bool> Pass(Ref<Object> banner, double seconds);
  int banners_ = 0;  // begun or ended so far
};
