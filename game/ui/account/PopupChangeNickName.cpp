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
#include "game/services/ServerAPIController.h"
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
  btnFree->onClick.Subscribe(subs, [this] { Change(true).Detach(); });
  btnChange->onClick.Subscribe(subs, [this] { Change(false).Detach(); });
}

bool PopupChangeNickName::IsGoodName() const {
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

Task<bool> PopupChangeNickName::IsCanChangeName() {
  if (!IsGoodName()) co_return false;
  if (!ServerAPIController::IsLoggedIn()) co_return true;
  const std::string name = txtName->Text();
  auto status = ServerAPIResponseStatus::unknown_error;
  try {
    status = co_await ServerAPIController::instance->PostToChangeNickname(name);
  } catch (const std::exception& error) {
    LogWarning("another name: {}", error.what());
  }
  if (status == ServerAPIResponseStatus::prohibited_words)
    BannerController::instance->ShowBanner(BannerType::bad, "uitext_msg_warning_profanity", {name}, true, false);
  else if (status == ServerAPIResponseStatus::leaderboard_invalid_id)  // here it means "the same as before"
    Refuse("uitext_change_name_input_same_current_nickname");
  else if (IsRefusal(status))
    Refuse("uitext_account_no_answer");
  co_return !IsRefusal(status);
}

/// The player may write on meanwhile: the name that was asked for counts.
Task<> PopupChangeNickName::Change(bool isFree) {
  if (IsClosing()) co_return;
  if (!isFree && !ItemController::IsEnoughItem(Gems(), Price()))
    co_return Refuse(LocalizedHelper::GetKeyNotEnoughResource(ItemType::resource, CurrencyType::gem));
  const BusyGuard free(btnFree), paid(btnChange);
  const std::string name = txtName->Text();
  if (!co_await IsCanChangeName()) co_return;
  if (!isFree && !ItemController::IsEnoughItem(Gems(), Price())) co_return;  // spent meanwhile
  if (isFree)
    SettingController::SetNickNameFirstTime();
  else
    ItemController::Cost(Gems(), Price(), "ChangeName");
  SettingController::ChangeNickName(name);
  ClosePopup();
}
