#include "game/ui/units/UnitLevelUp.h"

#include "engine/base/Format.h"
#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/AudioController.h"
#include "game/app/ButtonStatus.h"
#include "game/app/PopupConfirm.h"
#include "game/app/ToastManager.h"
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

}  // namespace

void UnitLevelUp::OnStart() {
  btnUpgrade->onClick.Subscribe(subs, [this] { Click(); });
  btnLevelBreak->onClick.Subscribe(subs, [this] { Click(); });
  btnUnlock->onClick.Subscribe(subs, [this] { Unlock(); });
  btnSummon->onClick.Subscribe(subs, [] { MenuController::instance->SelectContent(MenuContentType::summon); });
  btnCombine->onClick.Subscribe(subs, [] { OpenPieceExchange(GetRow<ItemConfig>(SelectedUnit())).Detach(); });
  Interval(subs, 0.1, [this] { RiseWhileHeld(); });
  SelectedUnitPart::OnStart();
}

void UnitLevelUp::Show(const ItemConfigItem& unit) {
  const int number = unit.index_num;
  vfxUpgrade->Clear();  // it was for the unit before
  for (Ref<RedDotPresenter> dot : redDots) dot->Set(RedDotController::instance->GetUpgrade(number));
  imgIconUnitPieces->SetPicture(LoadItemIcon(PieceOf(number).index_name));
  imgIconShareUnitPieces->SetPicture(AssetManager::instance->LoadSpriteShareUnitPiece(unit.rank));
  auto& units = GetPlayerModel<UnitModel>();
  // Whatever a step may cost is in the two flags, which tell at each change of it, as at each level.
  Combine(UnitController::GetCanUpgradeRx(number), UnitController::GetCanUnlockRx(number),
          units.GetUnitPiece(PieceOf(number).index_num).amountRx, *units.GetShareUnitPiece(unit.rank))
      .Subscribe(selection, [this, &unit] { ShowState(unit); });
  tooltipUnitPiece->Setup(PieceOf(number).index_name);
  tooltipSharedPiece->Setup(
      GetConfig<ItemConfig>().GetConfigWithRanks(ItemType::share_unitpiece, unit.rank).front()->index_name);
  ShowHint(false);
  tgUseSharePiece->onChange.Subscribe(selection, [this, &unit](bool isOn) {
    ShowState(unit);
    ShowHint(isOn);
  });
}

void UnitLevelUp::ShowHint(bool isShown) {
  constexpr double reading = 4;
  hint_.Clear();
  objTooltipCheckbox->SetActive(isShown);
  if (isShown) After(hint_, reading, [this] { objTooltipCheckbox->SetActive(false); });
}

void UnitLevelUp::ShowState(const ItemConfigItem& unit) {
  const int number = unit.index_num;
  const bool isOwned = UnitController::IsUnitUnlock(number), isMax = UnitController::IsUnitMaxLevel(number);
  const bool isBreak = UnitController::GetAttribute(number).levelup_type == UpgradeLevelType::break_lv;
  const bool canHire = UnitController::CanUnlock(number);
  btnUpgrade->object().SetActive(isOwned && !isMax && !isBreak);
  btnLevelBreak->object().SetActive(isOwned && !isMax && isBreak);
  btnUnlock->object().SetActive(canHire);
  btnSummon->object().SetActive(!isOwned && !canHire);
  const auto* combine = GetConfig<ContentConfig>().GetConfig(ContentIndex::unit_combine_popup_open);
  int level = GetPlayerModel<UnitModel>().GetUnitGrowth(number).Level();
  btnCombine->object().SetActive(isOwned && combine && level >= combine->open_point_int_value());
  const bool canUpgrade = UnitController::CanUpgrade(number);
  for (Ref<Button> button : {btnUpgrade, btnLevelBreak}) UIGrayscale::Apply(button->object(), canUpgrade ? 0.f : 1.f);
  for (Ref<Object> outline : objOutlines) outline->SetActive(canUpgrade);
  const bool costsPieces = isOwned && !isMax && UnitController::GetTotalPieceCost(number) > 0;
  tgUseSharePiece->interactable = costsPieces;
  if (!costsPieces) {
    tgUseSharePiece->SetSilently(false);
    ShowHint(false);
  }
  UIGrayscale::Apply(tgUseSharePiece->object(), costsPieces ? 0.f : 1.f);
  ShowPieces(unit);
  if (isOwned) ShowCosts(unit);
  objUnlockProgression->SetActive(!isOwned);
  if (!isOwned) ShowHiring(number);
}

void UnitLevelUp::ShowPieces(const ItemConfigItem& unit) {
  auto& units = GetPlayerModel<UnitModel>();
  txtUnitPiece->SetText(FormatNumber(units.GetUnitPieceValue(PieceOf(unit.index_num).index_num), "N0"));
  txtShareUnitPiece->SetText(FormatNumber(units.GetShareUnitPieceValue(unit.rank), "N0"));
}

void UnitLevelUp::ShowCosts(const ItemConfigItem& unit) {
  const auto& band = UnitController::GetAttribute(unit.index_num);
  auto& units = GetPlayerModel<UnitModel>();
  int64_t pieces = units.GetUnitPieceValue(PieceOf(unit.index_num).index_num);
  if (tgUseSharePiece->isOn) pieces += units.GetShareUnitPieceValue(unit.rank);
  const bool isFree = UnitController::GetTotalPieceCost(unit.index_num) == 0;
  objCostLevelBreak->SetActive(!isFree);
  objFreeLevelBreak->SetActive(isFree);
  txtCostLevelBreak->SetText(
      fmt::format("{}/{}", ShortAmountText(pieces), UnitController::GetTotalPieceCost(unit.index_num)));
  imgPieceLevelBreak->SetPicture(imgIconUnitPieces->picture);
  imgSharePieceLevelBreak->SetPicture(imgIconShareUnitPieces->picture);
  imgSharePieceLevelBreak->object().SetActive(tgUseSharePiece->isOn);
  if (band.levelup_item_ref == NONE_STR) return;
  imgIconUpgrade->SetPicture(LoadItemIcon(band.levelup_item_ref));
  txtCostUpgrade->SetText(ShortAmountText(ItemController::GetAmount(band.levelup_item_ref)) + "/" +
                          PriceText(static_cast<int64_t>(UnitController::GetLevelCost(unit.index_num))));
}

void UnitLevelUp::ShowHiring(int unit) {
  int total = UnitController::GetTotalPieceCost(unit);
  int missing = UnitController::GetRemainingPieceToUpgrade(unit).missing;
  imgProgressUnlock->Load(missing < 1 ? "ui/bar-gold" : "ui/bar-blue");
  imgProgressUnlock->fill = total > 0 ? static_cast<float>(total - missing) / static_cast<float>(total) : 1;
  txtUnlockProgress->SetText(fmt::format("{}/{}", total - missing, total));
}

void UnitLevelUp::Click() {
  const int unit = SelectedUnit();
  if (!UnitController::CanUpgrade(unit))
    return ShowPopupLackingResource(UnitController::GetLackingResourceOnUpgrade(unit));
  if (tgUseSharePiece->isOn || UnitController::GetRemainingPieceToUpgrade(unit).sharePiece < 1) return Rise(unit);
  PopupConfirm::Ask("uitext_upgrade_confirm_use_share_piece", "", {this, [this, unit] { Rise(unit); }}).Detach();
}

void UnitLevelUp::Rise(int unit) {
  if (!UnitController::UpgradeUnit(unit)) return;
  AudioController::instance->PlaySound(AudioKey::upgrade_object);
  vfxUpgrade->Play();
  onRise.Raise();
  save->Touch();
}

void UnitLevelUp::RiseWhileHeld() {
  auto& button = *btnUpgrade->object().Get<ButtonStatus>();
  if (!button.IsLongHolding() || !UnitController::UpgradeUnit(SelectedUnit())) return;
  button.Repeat();
  save->Touch();
}

void UnitLevelUp::Unlock() {
  if (Refuse(UnitController::WhyNotUnlock(SelectedUnit())) || !UnitController::UnlockUnit(SelectedUnit())) return;
  AudioController::instance->PlaySound(AudioKey::new_unit_acquire);
  ToastManager::instance->DisplayToast("uitext_title_unit_acquired");
  save->Touch();
  onHire.Raise();
}
