/*
 * Lets the player choose one unit from the pool of the ordered option and pays for that choice.
 * Setup fills the price and makes the cells, which share selectedRx_ with the confirm button: a
 * cell's choice is what lets the button be pressed. Confirm goes straight to Take for a unit that
 * is still locked; for an unlocked one it asks in a second popup, whose yes ends in the same Take.
 */
#include "game/ui/summon/PopupSummonSelectUnit.h"

#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/UnitController.h"
#include "game/ui/summon/PopupReceiveRewardSummon.h"
#include "game/ui/units/ItemSelectUnitPresenter.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(PopupSummonSelectUnit);
COMPONENT(PopupConfirmTakePiece);

void PopupSummonSelectUnit::Setup(SummonOrder order, Keep<SummonSettings> settings) {
  order_ = order;
  settings_ = std::move(settings);
  const auto [item, amount] = order_.Price();
  txtTitle->SetKey(
      LocalizedHelper::GetKeySummonSelectTitle(SummonLevelConfigItem::AttributeLevel::GetRankByIndex(order_.option)));
  imgIconCost->SetPicture(LoadItemIcon(item));
  txtCost->SetText(fmt::format("{}", amount));
  // The option is an index here, so the order must not be an advert: its -1 would become a huge
  // size_t and at() would throw.
  const auto& pool = order_.offer->attribute.summon_select_refs.at(static_cast<size_t>(order_.option));
  for (const Entry* entry : GetRow<SummonItemConfig>(pool).GetAttributes())
    if (entry->item_unitcard_index_ref != NONE_STR) AddUnit(*entry);
  selectedRx_.Subscribe(subs, [this](const Entry* selected) { btnConfirm->SetInteractable(selected != nullptr); });
  btnConfirm->onClick.Subscribe(subs, [this] { Confirm(); });
}

void PopupSummonSelectUnit::AddUnit(const Entry& entry) {
  const auto& unit = GetRow<ItemConfig>(entry.item_unitcard_index_ref);
  auto& cell = Instantiate<ItemSelectUnitPresenter>(itemSelectUnitTemplate, *parentUnitSelect);
  cell.Setup(unit, selectedRx_, entry);
  cell.objNew->SetActive(!UnitController::IsUnitUnlock(unit.index_num));  // of the others he gets pieces
}

void PopupSummonSelectUnit::Confirm() {
  // Get() is dereferenced unchecked, here and in the two methods below. That holds because the
  // button can't be pressed while the selection is null.
  const int unit = GetRow<ItemConfig>(selectedRx_.Get()->item_unitcard_index_ref).index_num;
  if (UnitController::IsUnitUnlock(unit))
    AskForPieces().Detach();
  else
    Take();
}

Task<> PopupSummonSelectUnit::AskForPieces() {
  // Lives in the coroutine's frame, so it spans the wait for the popup and ends once that has been
  // set up.
  const BusyGuard busy{btnConfirm};
  const Entry& chosen = *selectedRx_.Get();
  auto popup = co_await PopupManager::instance->OpenPopup<PopupConfirmTakePiece>();
  popup->Setup(chosen.item_unitpiece_index_ref, chosen.item_unitpiece_index_ref_count, {this, [this] { Take(); }});
}

void PopupSummonSelectUnit::Take() {
  // A second call while the popup is closing would pay again.
  if (IsClosing()) return;
  const auto result = SummonController::SummonSelected(*order_.offer, order_.option, *selectedRx_.Get());
  // Without rewards the popup stays open, and nothing is logged or shown.
  if (result.rewards.empty()) return;
  SummonController::LogGains(*order_.offer, result);
  ClosePopup();
  // order_ and settings_ are read after ClosePopup, so the popup has to outlive that call.
  PopupReceiveRewardSummon::Show(order_, settings_, result).Detach();
}

void PopupConfirmTakePiece::Setup(const std::string& piece_index, int amount, Action<> actionWhenConfirm) {
  imgIconPiece->SetPicture(LoadItemIcon(piece_index));
  txtAmountReceive->SetText(fmt::format("x{}", amount));
  // A repeated press finds the popup closing and stops, so the action runs once. Closing comes
  // before the action, because that goes on to close the popup beneath and to show the rewards.
  btnYes->onClick.Subscribe(subs, [this, actionWhenConfirm = std::move(actionWhenConfirm)] {
    if (IsClosing()) return;
    ClosePopup();
    actionWhenConfirm();
  });
}
