/*
 * Runs the controls that strengthen or unlock the selected unit and shows what the next step
 * costs. Show sets the icons and tooltips of a unit and subscribes to its records; each change
 * then goes through ShowState, which picks the visible buttons and calls ShowPieces, ShowCosts or
 * ShowHiring. Taps go through Click and Rise, a held button through RiseWhileHeld. These don't
 * redraw anything themselves: the changed records do that through the subscriptions.
 */
#include "game/ui/units/UnitLevelUp.h"

#include "engine/base/Format.h"
#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/AudioController.h"
#include "game/app/ButtonStatus.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupConfirm.h"
#include "game/base/StringHelper.h"
#include "game/data/AudioEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/meta/ItemController.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/LackingResource.h"
#include "game/ui/units/PopupCombineUnitCard.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(UnitLevelUp);

namespace {

/// The unit's own pieces, whether or not the next step costs any.
const ItemConfigItem& PieceOf(int unit) {
  return GetRow<ItemConfig>(UnitController::GetAttribute(unit).unitpiece_item_ref);
}

/// What is held, in short, and the price in full: a long one has a line of its own.
std::string PriceText(int64_t held, double cost) {
  // Counts the characters of the finished price text, separators included: six stay beside the
  // held amount, seven move to the next line.
  constexpr size_t besideIt = 6;
  const std::string price = NumberText(cost);
  return StringHelper::AlphabetTruncateCustom(static_cast<double>(held), 1000, true, "0.0") +
         (price.size() > besideIt ? "/\n" : "/") + price;
}

}  // namespace

void UnitLevelUp::OnStart() {
  // The buttons are subscribed once for the life of the component and look up the selected unit
  // when clicked, so a new selection needn't renew them.
  btnUpgrade->onClick.Subscribe(subs, [this] { Click(); });
  btnLevelBreak->onClick.Subscribe(subs, [this] { Click(); });
  btnUnlock->onClick.Subscribe(subs, [this] { Unlock(); });
  btnSummon->onClick.Subscribe(subs,
                               [] { MenuController::instance->OnNavigate(WayTo(GetRow<ItemConfig>(SelectedUnit()))); });
  btnCombine->onClick.Subscribe(subs, [] { OpenPieceExchange(GetRow<ItemConfig>(SelectedUnit())).Detach(); });
  // Runs all the time and does nothing unless the upgrade button is being held.
  Interval(subs, 0.1, [this] { RiseWhileHeld(); });
  SelectedUnitPart::OnStart();
}

void UnitLevelUp::Show(const ItemConfigItem& unit) {
  const int number = unit.index_num;
  for (Ref<RedDotPresenter> dot : redDots) dot->Set(RedDotController::instance->GetUpgrade(number));
  const TooltipShortcutType way = WayTo(unit);
  txtSummon->SetKey(way == TooltipShortcutType::summon ? "uitext_unit_call"
                                                       : LocalizedHelper::GetKeyTooltipContent(way));
  // Set before the subscriptions below, because ShowCosts copies these two pictures.
  imgIconUnitPieces->SetPicture(LoadItemIcon(PieceOf(number).index_name));
  imgIconShareUnitPieces->SetPicture(AssetManager::instance->LoadSpriteShareUnitPiece(unit.rank));
  auto& units = GetPlayerModel<UnitModel>();
  const auto& growth = units.GetUnitGrowth(number);
  // When the next step costs no pieces the box is unticked. This stands before the subscription
  // that draws the state, so that the drawing finds the box already corrected.
  Combine(growth.levelRx, growth.amountRx, growth.levelBroke.Count()).Subscribe(selection, [this, number] {
    if (UnitController::GetTotalPieceCost(number) < 1) tgUseSharePiece->SetSilently(false);
  });
  // Whatever a step may cost is in the two flags, which tell at each change of it, as at each level.
  Combine(UnitController::GetCanUpgradeRx(number), UnitController::GetCanUnlockRx(number),
          units.GetUnitPiece(PieceOf(number).index_num).amountRx, *units.GetShareUnitPiece(unit.rank))
      .Subscribe(selection, [this, &unit] { ShowState(unit); });
  tooltipUnitPiecePresenter->Setup(PieceOf(number).index_name);
  tooltipSharedPiecePresenter->Setup(
      GetConfig<ItemConfig>().GetConfigWithRanks(ItemType::share_unitpiece, unit.rank).front()->index_name);
  // Ticking the box changes no record, so it has to ask for the redraw itself.
  tgUseSharePiece->onChange.Subscribe(selection, [this, &unit] { ShowState(unit); });
}

void UnitLevelUp::ShowState(const ItemConfigItem& unit) {
  const int number = unit.index_num;
  const bool isOwned = UnitController::IsUnitUnlock(number), isMax = UnitController::IsUnitMaxLevel(number);
  // Some levels are a break: they have a button of their own, though both buttons lead to Click.
  const bool isBreak = UnitController::GetAttribute(number).levelup_type == UpgradeLevelType::break_lv;
  const bool canHire = UnitController::CanUnlock(number);
  // An owned unit below its top level shows one of the first two buttons, and at the top level
  // neither. One that isn't owned shows the way to get it as long as it can't be unlocked.
  btnUpgrade->object().SetActive(isOwned && !isMax && !isBreak);
  btnLevelBreak->object().SetActive(isOwned && !isMax && isBreak);
  btnUnlock->object().SetActive(canHire);
  btnSummon->object().SetActive(!isOwned && !canHire);
  const auto* combine = GetConfig<ContentConfig>().GetConfig(ContentIndex::unit_combine_popup_open);
  const auto& growth = GetPlayerModel<UnitModel>().GetUnitGrowth(number);
  // Without a config row for this feature the button stays hidden; otherwise it appears from the
  // level that the row names.
  btnCombine->object().SetActive(isOwned && combine && growth.Level() >= combine->open_point_int_value());
  const bool canUpgrade = UnitController::CanUpgrade(number);
  // Greyed but still clickable: Click then tells what is lacking.
  for (Ref<Button> button : {btnUpgrade, btnLevelBreak}) UIGrayscale::Apply(button->object(), canUpgrade ? 0.f : 1.f);
  for (const auto* marks : {&objOutlines, &objsUpgradable})
    for (Ref<Object> mark : *marks) mark->SetActive(canUpgrade);
  const bool takesPieces = UnitController::GetAttribute(number).levelup_share_use_item_ref.front() != NONE_STR;
  // The box stays usable after a level break even if the present band takes no pieces.
  const bool usesPieces = isOwned && (takesPieces || growth.levelBroke.size() > 0);
  tgUseSharePiece->interactable = usesPieces;
  UIGrayscale::Apply(tgUseSharePiece->object(), usesPieces ? 0.f : 1.f);
  objTooltipCheckbox->SetActive(tgUseSharePiece->isOn && !isMax);
  ShowPieces(unit);
  // Costs of a level are for owned units; the others get the progress towards unlocking instead.
  if (isOwned) ShowCosts(unit);
  objUnlockProgression->SetActive(!isOwned);
  if (!isOwned) ShowHiring(number);
}

void UnitLevelUp::ShowPieces(const ItemConfigItem& unit) {
  auto& units = GetPlayerModel<UnitModel>();
  txtUnitPiece->SetText(fmt::format("{}", units.GetUnitPieceValue(PieceOf(unit.index_num).index_num)));
  txtShareUnitPiece->SetText(fmt::format("{}", units.GetShareUnitPieceValue(unit.rank)));
}

void UnitLevelUp::ShowCosts(const ItemConfigItem& unit) {
  const auto& band = UnitController::GetAttribute(unit.index_num);
  auto& units = GetPlayerModel<UnitModel>();
  int64_t pieces = units.GetUnitPieceValue(PieceOf(unit.index_num).index_num);
  // Shared pieces count as held only while the box is ticked: 30 own and 15 shared against a cost
  // of 40 read "45/40" with it and "30/40" without.
  if (tgUseSharePiece->isOn) pieces += units.GetShareUnitPieceValue(unit.rank);
  const int cost = UnitController::GetTotalPieceCost(unit.index_num);
  const std::string ofPieces = fmt::format("{}/{}", pieces, cost);
  // A break that takes no pieces hides this cost, so "0/0" isn't seen.
  objCostLevelBreak->SetActive(cost != 0);
  txtCostLevelBreak->SetText(ofPieces);
  imgPieceLevelBreak->SetPicture(imgIconUnitPieces->picture);
  imgSharePieceLevelBreak->SetPicture(imgIconShareUnitPieces->picture);
  imgSharePieceLevelBreak->object().SetActive(tgUseSharePiece->isOn);
  // A level may cost pieces alone.
  const std::string& item =
      band.levelup_item_ref != NONE_STR ? band.levelup_item_ref : band.levelup_share_use_item_ref.front();
  // Nothing to pay with: the text is emptied and the icon is left as it was.
  if (item == NONE_STR) return txtCostUpgrade->SetText("");
  imgIconUpgrade->SetPicture(LoadItemIcon(item));
  // Anything but a resource is counted in pieces, so it gets the text with own and shared pieces
  // from above.
  if (GetRow<ItemConfig>(item).item_type != ItemType::resource) return txtCostUpgrade->SetText(ofPieces);
  WriteText(*txtCostUpgrade, [held = ItemController::GetAmount(item),
                              price = UnitController::GetLevelCost(unit.index_num)] { return PriceText(held, price); });
}

void UnitLevelUp::ShowHiring(int unit) {
  int total = UnitController::GetTotalPieceCost(unit);
  int missing = UnitController::GetRemainingPieceToUpgrade(unit).missing;
  imgProgressUnlock->Load(missing < 1 ? "ui/bar-gold" : "ui/bar-blue");
  // With 50 needed and 20 missing the bar stands at 30 / 50 = 0.6. A total of 0 counts as full,
  // which also avoids dividing by zero.
  imgProgressUnlock->fill = total > 0 ? static_cast<float>(total - missing) / static_cast<float>(total) : 1;
  txtUnlockProgress->SetText(fmt::format("{}/{}", total - missing, total));
}

void UnitLevelUp::Click() {
  const int unit = SelectedUnit();
  // Tells what is lacking and stops, so what follows deals with a step that can be paid.
  if (!UnitController::CanUpgrade(unit))
    return ShowPopupLackingResource(UnitController::GetLackingResourceOnUpgrade(unit));
  // Asks first when shared pieces would be needed though the box isn't ticked. With it ticked, or
  // with enough pieces of its own, the unit rises at once.
  if (tgUseSharePiece->isOn || UnitController::GetRemainingPieceToUpgrade(unit).sharePiece < 1) return Rise(unit);
  // The unit is captured by number, so the answer applies to the one that was asked about even if
  // the selection has changed since.
  PopupConfirm::Ask("uitext_upgrade_confirm_use_share_piece", "", {this, [this, unit] { Rise(unit); }}).Detach();
}

void UnitLevelUp::Rise(int unit) {
  // Checked again by the upgrade itself, as time may have passed over the question. On failure
  // there is no sound, no signal and no save.
  if (!UnitController::UpgradeUnit(unit)) return;
  AudioController::instance->PlaySound(AudioKey::upgrade_object);
  // Lets the hero panel play its attack; a held button doesn't raise this.
  onRise.Raise();
  save->Touch();
  // Quick taps each count, sound and save included, but the effect restarts at most once in 0.2
  // seconds.
  if (cooldownVfxUpgrade_.IsCooling()) return;
  vfxUpgrade->Clear();
  vfxUpgrade->Play();
  cooldownVfxUpgrade_.Restart(0.2f);
}

void UnitLevelUp::RiseWhileHeld() {
  auto& button = *btnUpgrade->object().Get<ButtonStatus>();
  // The upgrade is tried only while the button is held, and a failed one returns before Repeat and
  // the save.
  if (!button.isLongHolding() || !UnitController::UpgradeUnit(SelectedUnit())) return;
  button.Repeat();
  save->Touch();
}

void UnitLevelUp::Unlock() {
  // A refusal stops here before anything is unlocked, and the save is touched only after the
  // unlocking has succeeded.
  if (Refuse(UnitController::WhyNotUnlock(SelectedUnit())) || !UnitController::UnlockUnit(SelectedUnit())) return;
  save->Touch();
}
