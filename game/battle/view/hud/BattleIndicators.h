#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"

// What a battle's display shows and never changes.

/// The health of the boss that came last.
class BossHP : public Component {
  FIELDS(Component, visual, slider, txtName)
  void OnStart() override;
  Ref<Object> visual;
  Ref<Slider> slider;
  Maybe<LocalizedText> txtName;

 private:
  void DisableBar();
  Subscriptions boss_;
};

/// Three seconds of alarm when a boss comes.
class BannerWarningBoss : public Component {
  FIELDS(Component, visual)
  void OnStart() override;
  Ref<Object> visual;

 private:
  void Warn();
  Subscriptions timer_;
};

/// The castle's food and its storage.
class TextFoodCapacity : public Component {
  FIELDS(Component, txtCapacity, slider, txtProduction)
  void OnCreate() override;
  Ref<Label> txtCapacity;
  Maybe<Slider> slider;
  Maybe<LocalizedText> txtProduction;

 private:
  void OnInit();
  Subscriptions stage_;
};

/// Places taken by units, and how many there are.
class TextUnitCapacity : public Component {
  FIELDS(Component, txtCapacity)
  void OnCreate() override;
  Ref<Label> txtCapacity;

 private:
  Subscriptions stage_;
};

/// Ten dots: the share of the wave that still stands.
class InfiniteWaveProgress : public Component {
  FIELDS(Component, waveParent, templateDotProgress)
  void OnStart() override;
  Ref<Object> waveParent;
  Template templateDotProgress;  // its `on` is the lit dot

 private:
  std::vector<Ref<Object>> lit_;
  Subscriptions wave_;
};
