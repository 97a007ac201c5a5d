/*
 * Asks for the terms at the start and keeps in Preferences whether that is still to be done.
 */
#include "game/ui/account/TermAndConditionManager.h"

#include "engine/base/Preferences.h"
#include "game/app/PopupManager.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/TermAndConditionView.h"

COMPONENT(TermAndConditionManager);

namespace {

constexpr const char* stillToAsk = "CAN_OPEN_TERM";

}  // namespace

Task<> TermAndConditionManager::OpenTerm() {
  // A missing entry reads as 1, so a new player gets past this line.
  if (Preferences::Get(stillToAsk, 1) == 0 && !alwaysShowTerm) co_return;
  if (GetPlayerModel<SettingModel>().language.Get() == Language::Korean || alwaysShowTerm) {
    auto view = co_await PopupManager::instance->OpenPopup<TermAndConditionView>();
    co_await view->closeEvent;
  }
  // Other languages come here without a popup and are settled too.
  Settle();
}

void TermAndConditionManager::Settle() { Preferences::Set(stillToAsk, 0); }
