#pragma once
#include "engine/core/Task.h"
#include "engine/ui/TextInput.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// The player takes another name: once for nothing, then for gems.
class PopupChangeNickName : public BasePopup {
  FIELDS(BasePopup, txtName, txtPrice, txtDes, btnChange, btnFree)
  void OnStart() override;

  Ref<TextInput> txtName;
  Ref<Label> txtPrice;
  Ref<LocalizedText> txtDes;
  Ref<Button> btnChange, btnFree;

 private:
  /// Where there is a backend, it is asked too. A banner says why not.
  Task<bool> IsCanChangeName(std::string name);
  Task<> Change();
};
