#include "game/ui/shell/MenuController.h"

#include "engine/app/Program.h"
#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/app/AudioController.h"
#include "game/app/BannerController.h"
#include "game/app/LocalizationConfig.h"
#include "game/app/PopupYesNoOk.h"
#include "game/app/ToastManager.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/ButtonLanguage.h"

COMPONENT(MenuController);

void MenuController::OnStart() {
  AudioController::instance->PlayMusic(AudioKey::music_main_menu);
  btnStart->onClick.Subscribe(subs, [] {
    auto answer = [] { BannerController::instance->ShowBanner(BannerType::good, "uitext_menu_letter_sent"); };
    PopupYesNoOk::ShowYesNo("uitext_menu_call_shivers", answer, {.yesKey = "uitext_menu_call"}).Detach();
  });
  for (Ref<Button> tab : lockedTabs)
    tab->onClick.Subscribe(subs, [] { BannerController::instance->ShowBanner(BannerType::bad, "uitext_menu_locked"); });
  PopupManager::instance->onClickBtnBack.Subscribe(subs, [] {
    PopupYesNoOk::ShowYesNo("uitext_menu_quit_question", [] { Program::Quit(); },
                            {.yesKey = "uitext_menu_quit", .noKey = "uitext_menu_stay"})
        .Detach();
  });
  ListLanguages();
}

void MenuController::ListLanguages() {
  for (Language language : LocalizationConfig::GetSupportedLanguages())
    Instantiate<ButtonLanguage>(languageOption, *languages).Setup(language, LocalizationConfig::Get(language).name);
  btnLanguage->onClick.Subscribe(subs, [this] { languages->SetActive(!languages->IsActive()); });
  const Observable<Language>& chosen = GetPlayerModel<SettingModel>().language;
  chosen.Subscribe(subs, [this](Language now) { txtLanguage->SetText(LocalizationConfig::Get(now).name); });
  chosen.OnChange(subs, [this](Language now) {
    languages->SetActive(false);
    ToastManager::instance->DisplayToast("uitext_menu_language_saved", {LocalizationConfig::Get(now).name});
  });
}

/// A character that shows what it can when it is tapped.
class MenuHero : public Component {
  FIELDS(Component, view)
  void OnStart() override {
    view->SetTime(ShownChance().Float());  // they don't breathe in step
    object().Get<PointerTarget>()->onClick.Subscribe(subs, [this] {
      attack_.Clear();
      view->Play("attack", false);
      After(attack_, view->skeleton.Length("attack"), [this] { view->Play("idle", true); });
    });
  }
  Ref<SkeletonView> view;

 private:
  Subscriptions attack_;
};
COMPONENT(MenuHero);
