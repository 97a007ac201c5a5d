#pragma once
#include "game/app/BasePopup.h"

/// The house keeps this player out. The only way leads out.
class PopupBanUser : public BasePopup {
  FIELDS(BasePopup, txtUid, btnCopy, btnGoCustomerCenter, btnCloses)
  static constexpr bool staysOverScenes = true;
  void OnStart() override;

  Ref<Label> txtUid;
  Ref<Button> btnCopy, btnGoCustomerCenter;
  std::vector<Ref<Button>> btnCloses;
};
