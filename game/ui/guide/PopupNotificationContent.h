#pragma once
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// Tells of features that have just opened and of sets of treasures that have just been completed, one after another.
class PopupNotificationContent : public BasePopup {
  FIELDS(BasePopup, lockGraphic, imgNews, iconContent, localizedContent, localizedDesc, btnNext, btnDone)
  void OnStart() override;
  void OnDestroy() override;

  /// Opens it when there is something to tell, and remembers that the player knows it.
  static Task<> TellWhatIsNew();
  /// The player doesn't know all that is new yet.
  static bool IsTelling();
  void NextItem();

  Ref<Object> lockGraphic;  // springs open
  Ref<Image> iconContent;   // the sign that it has in the menu
  Ref<Image> imgNews;       // of what has none there
  Ref<LocalizedText> localizedContent, localizedDesc;
  Ref<Button> btnNext, btnDone;

 private:
  struct NotificationData {
    NotificationType type;
    std::string keyDesc;
  };
  static std::vector<NotificationData> TakeNews();
  void UpdateNotification();
  void ShowButton();
  static inline std::vector<NotificationData> newContents_;  // the last is shown
  bool isFirst_ = false;                                     // it tells them all
  Subscriptions shown_;
};
