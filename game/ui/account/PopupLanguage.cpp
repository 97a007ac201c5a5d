/*
 * Fills the popup with one button for each supported language. The buttons show and change the
 * setting by themselves, so nothing here hears of a choice or closes the popup after it.
 */
#include "game/ui/account/PopupLanguage.h"

#include "game/app/LocalizationConfig.h"
#include "game/app/PopupManager.h"
#include "game/ui/account/ButtonLanguage.h"

COMPONENT(PopupLanguage);

void PopupLanguage::Open() { PopupManager::instance->OpenPopup<PopupLanguage>().Detach(); }

void PopupLanguage::OnStart() {
  BasePopup::OnStart();
  for (Language language : LocalizationConfig::GetSupportedLanguages())
    Instantiate<ButtonLanguage>(itemButtonLanguage, *parent).Setup(language, LocalizationConfig::Get(language).name);
}
