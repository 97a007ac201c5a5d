/*
 * Makes one option for each supported language and lets a button fold the list open and shut. The
 * options change the language setting by themselves. The list only watches that setting, so it
 * closes and shows its toast wherever the change was made.
 */
#include "game/ui/account/LanguageList.h"

#include "game/app/LocalizationConfig.h"
#include "game/app/ToastManager.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/ButtonLanguage.h"

COMPONENT(LanguageList);

void LanguageList::OnStart() {
  for (Language language : LocalizationConfig::GetSupportedLanguages())
    Instantiate<ButtonLanguage>(languageOption, *languages).Setup(language, LocalizationConfig::Get(language).name);
  btnLanguage->onClick.Subscribe(subs, [this] { languages->SetActive(!languages->IsActive()); });
  GetPlayerModel<SettingModel>().language.OnChange(subs, [this](Language now) {
    languages->SetActive(false);
    ToastManager::instance->DisplayToast("uitext_menu_language_saved", {LocalizationConfig::Get(now).name});
  });
}
