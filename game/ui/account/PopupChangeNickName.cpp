/*
 * Lets the player type a name and take it for nothing or for gems. Both buttons run the same
 * Change(): it notes the name, has it checked by the local rules and, when he is signed in, by the
 * backend, and only then buys it and closes. After a refusal the popup stays open, so he can try
 * another name.
 */
#include "game/ui/account/PopupChangeNickName.h"

#include "game/app/BannerController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/meta/ItemController.h"
#include "game/meta/SettingController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

COMPONENT(PopupChangeNickName);

void PopupChangeNickName::OnStart() {
  BasePopup::OnStart();
  const auto& settings = GetPlayerModel<SettingModel>();
  const auto& rules = GetConfig<GeneralConfig>();
  const int price = rules.change_name_cost();
  txtDes->SetParameters({rules.min_length_character_name(), rules.max_length_character_name()});
  // Exactly one of the two buttons shows: the paid one when the flag is true, the free one when it
  // is false.
  btnFree->object().SetActive(!settings.isChangeNameFirstTime);
  btnChange->object().SetActive(settings.isChangeNameFirstTime);
  txtName->SetText(settings.nickName.Get());
  txtName->BeginWriting();
  txtPrice->SetText(fmt::format("{}", price));
  // Only the picture turns grey, the click still reaches Change(). At a price of 100, 99 gems make
  // it grey and 100 don't.
  ItemController::GetAmountRx(CurrencyTypeExtension::ToItemIndex(CurrencyType::gem))
      .Subscribe(subs, [this, price](int64_t gems) { btnChange->object().Get<Image>()->grey = gems >= price ? 0 : 1; });
  for (Ref<Button> button : {btnFree, btnChange}) button->onClick.Subscribe(subs, [this] { Change().Detach(); });
}

Task<bool> PopupChangeNickName::IsCanChangeName(std::string name) {
  // The local rules come first, so a name they turn down is never sent.
  if (Refuse(SettingController::WhyNotBuyNickName(name))) co_return false;
  if (!ServerAPIController::IsLoggedIn()) co_return true;
  // A request that throws leaves this value, and is then judged like any other answer from the
  // backend.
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
Task<> PopupChangeNickName::Change() {
  const std::string name = txtName->Text();
  if (IsClosing()) co_return;
  // Held until the coroutine ends, the wait for the backend included, so that a second click on
  // either button doesn't start another purchase.
  const BusyGuard free(btnFree), paid(btnChange);
  // The purchase comes last: a name that was refused costs nothing.
  if (co_await IsCanChangeName(name) && SettingController::BuyNickName(name)) ClosePopup();
}
