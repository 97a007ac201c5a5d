#pragma once
#include "engine/core/Fields.h"
#include "engine/ui/TextInput.h"

/// On the open list of a DropDown: leaves the choices whose name holds what is typed.
class FindOption : public Component {
  FIELDS(Component, fieldFind)
  void OnShow() override { fieldFind->SetText(""); }
  void OnStart() override;

  Ref<TextInput> fieldFind;
};
