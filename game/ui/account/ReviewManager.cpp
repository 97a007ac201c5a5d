/*
 * Opens the popup that asks for a review, either at the player's own request or once by itself
 * when the checks allow it. Both of its answers end in Complete.
 */
#include "game/ui/account/ReviewManager.h"

#include "game/app/PopupManager.h"
#include "game/services/Pages.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/PopupReviewGame.h"
#include "game/ui/menu/ContentController.h"

namespace {

// The handler is taken out before it runs, so it may itself set a new one for the next answer.
void Complete() { std::exchange(ReviewManager::onEventCompleteShow, {})(); }

Task<> OpenReviewPopupAsync() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupReviewGame>();
  popup->SetData(
      [] {
        Pages::Open(Page::store);
        Complete();
      },
      [] { Complete(); });
}

}  // namespace

bool ReviewManager::IsCanShowReviewPopup() {
  return !GetPlayerModel<SettingModel>().isReviewShowed && Pages::Has(Page::store) &&
         ContentController::IsUnlocked(ContentIndex::game_review_popup_open);
}

void ReviewManager::ShowReviewPopup() {
  if (!IsCanShowReviewPopup()) return;
  OpenReviewPopup();
  auto& settings = GetPlayerModel<SettingModel>();
  // Noted as soon as the popup is requested, without waiting for an answer, so the check above
  // stops the next call.
  settings.isReviewShowed = true;
  settings.Save();
}

void ReviewManager::OpenReviewPopup() { OpenReviewPopupAsync().Detach(); }
