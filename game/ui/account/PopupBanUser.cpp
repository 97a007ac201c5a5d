/*
 * Shows a banned player his UID, which he can copy, and otherwise leaves him only buttons that end
 * the program. The one for customer service opens its page before it quits, and is hidden where
 * there is no such page.
 */
#include "game/ui/account/PopupBanUser.h"

#include "engine/app/Program.h"
#include "game/app/StaticUtilsView.h"
#include "game/services/Pages.h"
#include "game/services/ServerAPIController.h"

COMPONENT(PopupBanUser);

void PopupBanUser::OnStart() {
  BasePopup::OnStart();
  // The copy button's handler keeps its own copy of this string, so it gives what the label shows.
  const std::string uid = ServerAPIController::instance->UID();
  txtUid->SetText("UID: " + uid);
  btnCopy->onClick.Subscribe(subs, [uid] { StaticUtils::CopyToClipboard(uid); });
  btnGoCustomerCenter->object().SetActive(Pages::Has(Page::customerService));
  btnGoCustomerCenter->onClick.Subscribe(subs, [] {
    Pages::Open(Page::customerService);
    Program::Quit();
  });
  for (Ref<Button> button : btnCloses) button->onClick.Subscribe(subs, [] { Program::Quit(); });
}
