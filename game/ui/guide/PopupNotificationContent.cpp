/*
 * Tells news one piece at a time from a static queue that all instances share, going from its back
 * to its front. On start an instance drains the controllers into the queue. If another instance
 * already has news there, the newcomer only adds to it, has the buttons worked out anew and
 * closes. Otherwise it stays, and a press of the next button drops the last entry and draws the
 * one before it.
 */
#include "game/ui/guide/PopupNotificationContent.h"

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "game/app/AssetManager.h"
#include "game/app/PopupManager.h"
#include "game/app/RichTextHelper.h"
#include "game/data/ContentConfig.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/meta/TreasureController.h"
#include "game/ui/menu/ContentController.h"

COMPONENT(PopupNotificationContent);

std::vector<PopupNotificationContent::NotificationData> PopupNotificationContent::TakeNews() {
  std::vector<NotificationData> news;
  for (const auto* row : ContentController::GetNotificationAvailables()) {
    news.push_back({ContentIndexExt::ToNotificationType(row->index), ""});
    ContentController::SetContentNotification(row->index);
  }
  for (int set : TreasureController::buffsCollected().Get()) {
    news.push_back(
        {NotificationType::treasure_buff_item_unlocked, TreasureController::GetBuffAttribute(set)->tooltip_text});
    ContentController::SetContentNotification(fmt::format("{}", set));
  }
  TreasureController::ClearNotificationTreasure();
  return news;
}

Task<> PopupNotificationContent::TellWhatIsNew() {
  if (ContentController::GetNotificationAvailableObservable().Get() == 0) co_return;
  co_await PopupManager::instance->OpenPopup<PopupNotificationContent>();
}

// News is marked as told when it is queued, not when it is shown, so the count can be zero while
// entries still wait; the queue has to be asked too.
bool PopupNotificationContent::IsTelling() {
  return !newContents_.empty() || ContentController::GetNotificationAvailableObservable().Get() > 0;
}

void PopupNotificationContent::OnStart() {
  BasePopup::OnStart();
  isFirst_ = newContents_.empty();
  const auto news = TakeNews();
  // Newcomers go in front and so wait behind what is left: with A, B queued and C, D new, the list
  // C, D, A, B is told as B, A, D, C.
  newContents_.insert(newContents_.begin(), news.begin(), news.end());
  if (!isFirst_) PopupManager::instance->GetPopup<PopupNotificationContent>()->ShowButton();
  if (!isFirst_ || newContents_.empty()) return ClosePopup();
  btnNext->onClick.Subscribe(subs, [this] { NextItem(); });
  UpdateNotification();
}

void PopupNotificationContent::NextItem() {
  // The last entry must stay, because UpdateNotification reads the back of the queue without a
  // check.
  if (newContents_.size() < 2) return;
  newContents_.pop_back();
  UpdateNotification();
}

void PopupNotificationContent::OnDestroy() {
  // An instance that only handed over its news must leave the queue to the one still telling it.
  if (isFirst_) newContents_.clear();
  BasePopup::OnDestroy();
}

void PopupNotificationContent::UpdateNotification() {
  shown_.Clear();
  const auto& [type, keyDesc] = newContents_.back();
  const bool hasSign = NotificationTypeExt::IsContent(type);
  imgNews->object().SetActive(!hasSign);
  iconContent->object().SetActive(hasSign);
  auto& assets = *AssetManager::instance;
  if (hasSign)
    iconContent->SetPicture(assets.LoadSpriteIconMenu(NotificationTypeExt::ToMenuContentType(type), true));
  else
    imgNews->SetPicture(assets.LoadSpriteNews(type));
  constexpr double before = 0.11;
  Object& sign = (hasSign ? iconContent : imgNews)->object();
  // The sign's tween isn't tied to shown_, so it has to be stopped by itself.
  KillTweens(sign);
  TweenScale(sign, {1, 1}, 0.4).SetEase(Ease::outBack).From(Vec2{}).SetDelay(before);
  lockGraphic->SetActive(false);
  localizedContent->object().SetActive(false);
  // The sign grows from 0.11 to 0.51 seconds; the name and the padlock come at 0.11, and the
  // padlock has shrunk away at 0.77.
  After(shown_, before, [this] {
    localizedContent->object().SetActive(true);
    lockGraphic->SetActive(true);
    lockGraphic->SetScale(1.f);
    constexpr double seconds = 0.33;
    Tween::Sequence(shown_)
        .Append(TweenScale(*lockGraphic, {1.3f, 1.3f}, seconds).SetEase(Ease::outBack))
        .Append(TweenScale(*lockGraphic, {0, 0}, seconds).SetEase(Ease::inBack));
  });
  localizedContent->SetKey("name_text_mode_unlock_" + EnumName(type));
  RichTextHelper::StartWave(shown_, localizedContent->label());
  localizedDesc->object().SetActive(!keyDesc.empty());
  if (!keyDesc.empty()) localizedDesc->SetKey(keyDesc);
  ShowButton();
}

void PopupNotificationContent::ShowButton() {
  btnNext->object().SetActive(newContents_.size() > 1);
  btnDone->object().SetActive(newContents_.size() < 2);
}
