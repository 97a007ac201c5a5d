#include "game/ui/account/ButtonLanguage.h"

#include "game/app/LocalizationController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

COMPONENT(ButtonLanguage);

void ButtonLanguage::Setup(Language lang, const std::string& langStr) {
  txtLang->SetText(langStr);
  GetPlayerModel<SettingModel>().language.Subscribe(subs, [this, lang](Language now) { mark->SetActive(now == lang); });
  btnLang->onClick.Subscribe(subs, [this, lang] { Choose(lang).Detach(); });
}

Task<> ButtonLanguage::Choose(Language lang) {
  BusyGuard busy{btnLang};
  co_await LocalizationController::instance->LoadLocalizationData(lang);
  auto& settings = GetPlayerModel<SettingModel>();
  settings.language = lang;
  settings.Save();
}
