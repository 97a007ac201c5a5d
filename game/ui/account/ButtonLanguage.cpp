/*
 * Ties one button to one language. The language setting drives the grey, so all buttons of a list
 * follow a choice made on one of them; a click loads the texts and then changes that setting.
 */
#include "game/ui/account/ButtonLanguage.h"

#include "game/app/LocalizationController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ButtonLanguage);

void ButtonLanguage::Setup(Language lang, const std::string& langStr) {
  txtLang->SetText(langStr);
  GetPlayerModel<SettingModel>().language.Subscribe(
      subs, [this, lang](Language now) { UIGrayscale::Apply(object(), now == lang ? 0.f : 1.f); });
  btnLang->onClick.Subscribe(subs, [this, lang] { Choose(lang).Detach(); });
}

Task<> ButtonLanguage::Choose(Language lang) {
  BusyGuard busy{btnLang};
  // The texts come before the setting: whoever watches the setting finds them loaded, and if
  // loading throws, the old language stays set and saved.
  co_await LocalizationController::instance->LoadLocalizationData(lang);
  auto& settings = GetPlayerModel<SettingModel>();
  settings.language = lang;
  settings.Save();
}
