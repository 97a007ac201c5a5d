#include "game/ui/deck/PopupUnlockDeck.h"

#include "game/app/BannerController.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/ItemController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(PopupUnlockDeck);

void PopupUnlockDeck::Setup(int slot) {
  slot_ = slot;
  const auto [item, price] = GetConfig<GeneralConfig>().GetDeckUnlockItem(slot + 1);
  item_ = item;
  price_ = static_cast<int64_t>(price);
  const CurrencyType currency = CurrencyTypeExtension::ToCurrencyType(item_);
  if (currency == CurrencyType::gem)
    localizedCost->SetKeyAndParameters(LocalizedHelper::name_text_desc_unlock_deck_gem, {price_});
  else if (currency == CurrencyType::gold)
    localizedCost->SetKeyAndParameters(LocalizedHelper::name_text_desc_unlock_deck_gold, {price_});
  buttonCost->Setup(item_, price_, {this, [this](Ref<Button>) { Buy(); }}, LocalizedHelper::Confirm);
  ItemController::GetAmountRx(item_).Subscribe(
      subs, [this] { UIGrayscale::Apply(buttonCost->object(), CanPay() ? 0.f : 1.f); });
}

bool PopupUnlockDeck::CanPay() const { return ItemController::IsEnoughItem(item_, price_); }

void PopupUnlockDeck::Buy() {
  // A second tap while it closes would buy the next deck at this one's price.
  if (IsClosing() || GetPlayerModel<DeckModel>().TotalDeckUnlocked() != slot_) return;
  if (!CanPay()) {
    BannerController::instance->ShowBanner(BannerType::bad, LocalizedHelper::GetKeyNotEnoughResource(item_));
    return;
  }
  ItemController::Cost(item_, price_, "UnlockDeck", fmt::format("Slot_{}", slot_ + 1));
  DeckController::UnlockDeck();
  ClosePopup();
}
