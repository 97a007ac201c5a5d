#include "engine/ui/Widgets.h"
#include "game/services/Pages.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

/// Players in Korea are told what the house gives back.
class IAPRefundDesc : public Component {
  FIELDS(Component, btnGo)
  void OnStart() override {
    Pages::Bind(btnGo, Page::refunds);
    GetPlayerModel<SettingModel>().language.Subscribe(
        subs, [this](Language language) { object().SetActive(language == Language::Korean); });
  }

  Ref<Button> btnGo;
};
COMPONENT(IAPRefundDesc);
