/*
 * Lets the player choose how many times to swap, and keeps the amounts, the gold price and the
 * button in step with the slider. The public Setups only choose the exchange and its text; the
 * private one does the rest without knowing whether a unit or the castle gives the pieces. A press
 * swaps and, if that succeeds, opens the reward popup.
 */
#include "game/ui/units/PopupCombineUnitCard.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/meta/ItemController.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(PopupCombineUnitCard);

void PopupCombineUnitCard::Setup(const std::string& indexTower) {
  Setup(PieceExchange::OfTower(indexTower), "name_text_desc_exchange_replace_tower_card");
}
void PopupCombineUnitCard::Setup(const ItemConfigItem& unitCfgItem) {
  Setup(PieceExchange::OfUnit(unitCfgItem), "name_text_desc_exchange_replace_card");
}

void PopupCombineUnitCard::Setup(const PieceExchange& exchange, const std::string& descriptionKey) {
  localizedDesc->SetKey(descriptionKey);
  imgExchange->SetPicture(LoadItemIcon(exchange.Piece()));
  imgToExchange->SetPicture(LoadItemIcon(exchange.SharedPiece()));
  slideQuantity->Setup(GetConfig<GeneralConfig>().exchange_max_count(), exchange.PossibleRx());
  const auto& times = slideQuantity->amountRx();
  // The handlers outlive this call, so each holds its own copy of `exchange`. A press while the
  // popup is closing swaps nothing.
  buttonCost->Setup(
      CurrencyType::gold, times.Map([exchange](int64_t count) { return exchange.Gold(count); }),
      {this,
       [this, exchange](Ref<Button>) {
         const int64_t count = slideQuantity->amount();
         if (!IsClosing() && exchange.Exchange(count))
           PopupReceiveReward::Open(exchange.SharedPiece(), static_cast<double>(exchange.Received(count))).Detach();
       }},
      "name_text_title_exchange");
  // The amount of gold is here only to run the check again when it changes; its value isn't used.
  Combine(times, ItemController::GetAmountRx(CurrencyTypeExtension::ToItemIndex(CurrencyType::gold)))
      .Subscribe(subs, [this, exchange](int64_t count, int64_t) {
        txtExchange->SetText(fmt::format("{}", exchange.Given(count)));
        txtToExchange->SetText(fmt::format("{}", exchange.Received(count)));
        const bool can = exchange.CanExchange(count);
        buttonCost->btn->SetInteractable(can);
        UIGrayscale::Apply(buttonCost->object(), can ? 0.f : 1.f);
      });
}
