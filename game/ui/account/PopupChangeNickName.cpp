#include "game/ui/account/PopupChangeNickName.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/text/Unicode.h"
#include "game/app/BannerController.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/meta/ItemController.h"
#include "game/meta/SettingController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

COMPONENT(PopupChangeNickName);

namespace {

std::string Gems() { return CurrencyTypeExtension::ToItemIndex(CurrencyType::gem); }
int Price() { return GetConfig<GeneralConfig>().change_name_cost(); }
int Shortest() { return GetConfig<GeneralConfig>().min_length_character_name(); }
int Longest() { return GetConfig<GeneralConfig>().max_length_character_name(); }

/// Letters of every script and plain digits; no blanks, signs or emoji, and nothing that can't be seen.
bool MayStandInName(char32_t code) {
  constexpr char32_t firstAccented = 0xC0, lastOfBasicPlane = 0xFFFF;
  if (code < firstAccented)
    return (code >= 'a' && code <= 'z') || (code >= 'A' && code <= 'Z') || (code >= '0' && code <= '9');
  return code <= lastOfBasicPlane && !IsSymbol(code) && !IsBlank(code) && !IsUnseen(code);
}

void Refuse(const std::string& key, const TextParameters& parameters = {}) {
  BannerController::instance->ShowBanner(BannerType::bad, key, parameters);
}

}  // namespace

void PopupChangeNickName::OnStart() {
  BasePopup::OnStart();
  const auto& settings = GetPlayerModel<SettingModel>();
  txtDes->SetParameters({Shortest(), Longest()});
  btnFree->object().SetActive(!settings.isChangeNameFirstTime);
  btnChange->object().SetActive(settings.isChangeNameFirstTime);
  txtName->SetText(settings.nickName.Get());
  txtPrice->SetText(FormatNumber(Price(), "N0"));
  ItemController::GetAmountRx(Gems()).Subscribe(
      subs, [this](int64_t gems) { btnChange->object().Get<Image>()->grey = gems >= Price() ? 0 : 1; });
  btnFree->onClick.Subscribe(subs, [this] { ChangeForFree(); });
  btnChange->onClick.Subscribe(subs, [this] { ChangeForGems(); });
}

bool PopupChangeNickName::IsCanChangeName() const {
  const std::u32string name = FromUtf8(txtName->Text());
  const auto length = static_cast<int>(name.size());
  if (txtName->Text() == GetPlayerModel<SettingModel>().nickName.Get())
    Refuse("uitext_change_name_input_same_current_nickname");
  else if (length < Shortest() || length > Longest())
    Refuse("uitext_change_name_nickname_length", {Shortest(), Longest()});
  else if (!std::ranges::all_of(name, MayStandInName))
    Refuse("uitext_change_name_unsupported_character");
  else
    return true;
  return false;
}

void PopupChangeNickName::ChangeForFree() {
  if (IsClosing() || !IsCanChangeName()) return;
  SettingController::SetNickNameFirstTime();
  ChangeName();
}

void PopupChangeNickName::ChangeForGems() {
  if (IsClosing()) return;
  if (!ItemController::IsEnoughItem(Gems(), Price()))
    return Refuse(LocalizedHelper::GetKeyNotEnoughResource(ItemType::resource, CurrencyType::gem));
  if (!IsCanChangeName()) return;
  ItemController::Cost(Gems(), Price(), "ChangeName");
  ChangeName();
}

void PopupChangeNickName::ChangeName() {
  SettingController::ChangeNickName(txtName->Text());
  ClosePopup();
}
