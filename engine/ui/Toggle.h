#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

/// Changes with each click.
class Toggle : public Component {
  FIELDS(Component, isOn, interactable, sound, on, off)
  void OnCreate() override;
  void OnDraw(Painter& painter) override;
  void Set(bool value);
  void SetSilently(bool value);

  Event<bool> onChange;  // `onChange = {}` takes all handlers away
  bool isOn = false, interactable = true;
  std::string sound = "button_confirm";
  Maybe<Object> on, off;  // shown in one state each
};
