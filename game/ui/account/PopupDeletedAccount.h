#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/services/ServerAPIController.h"

/// The player has asked to delete his account, and may still change his mind. The only other way leads out.
class PopupDeletedAccount : public BasePopup {
  FIELDS(BasePopup, txtDesc, btnCancelDel, btnCloses)
  static constexpr bool staysOverScenes = true;
  void OnStart() override;
  void UpdateContentText();

  LoginAPIResponse_deleted info;
  bool isSaveHis = true;     // the one here: it goes when he leaves; another one stays
  bool isSaveNew = false;    // his went when he asked for the deletion, and he hasn't played since then
  bool isToldAgain = false;  // what was played without a network since the first time stays

  Ref<LocalizedText> txtDesc;
  Ref<Button> btnCancelDel;
  std::vector<Ref<Button>> btnCloses;

 private:
  void Leave() const;
  Task<> CancelDeletion();
};
