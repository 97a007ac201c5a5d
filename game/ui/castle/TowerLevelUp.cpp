/*
 * Shows what the selected stat's next level costs and carries out the upgrade. Show ties the
 * selection to one combined subscription that calls ShowState, which ends in ShowPieces; the
 * shared-piece toggle reruns ShowPieces alone, since nothing else depends on it. A press goes to
 * Click, which reports what is lacking, asks about shared pieces, or goes straight to
 * UpgradeTower. UpgradeTower doesn't redraw: the display follows the amounts and the flag that
 * Show observes.
 */
#include "game/ui/castle/TowerLevelUp.h"

#include "engine/base/Format.h"
#include "game/app/AssetManager.h"
#include "game/app/AudioController.h"
#include "game/app/PopupConfirm.h"
#include "game/data/AudioEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/UpgradeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/LackingResource.h"
#include "game/ui/units/PopupCombineUnitCard.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(TowerLevelUp);

namespace {

/// The stat's own pieces, whether or not the next level costs any.
const ItemConfigItem& PieceOf(const std::string& index_tower) {
  return GetRow<ItemConfig>(UpgradeController::GetAttribute(index_tower).towerpiece_item_ref);
}

/// Null when the next level takes no shared pieces.
const ItemConfigItem* SharedPieceOf(const std::string& index_tower) {
  auto item = UpgradeController::TryGetUpgradeTowerItemIndex(index_tower, ItemType::share_unitpiece);
  return item ? &GetRow<ItemConfig>(*item) : nullptr;
}

}  // namespace

void TowerLevelUp::OnStart() {
  btnUpgrade->onClick.Subscribe(subs, [this] { Click(); });
  btnSummon->onClick.Subscribe(subs, [] { MenuController::instance->SelectContent(MenuContentType::summon); });
  // The stat is read at the moment of the press, so this one subscription serves whichever stat is
  // selected then.
  btnCombine->onClick.Subscribe(subs, [] { OpenPieceExchange(SelectedStat()).Detach(); });
  SelectedTowerPart::OnStart();
}

void TowerLevelUp::Show(const std::string& index_tower) {
  redDotUpgradePresenter->Set(RedDotController::instance->GetUpgrade(index_tower));
  const ItemConfigItem& piece = PieceOf(index_tower);
  imgTowerPiece->SetPicture(LoadItemIcon(piece.index_name));
  tooltipTowerPiecePresenter->Setup(piece.index_name);
  // The flag tells at each change of whatever a level may cost, and at each level. Common pieces stand there in any
  // case.
  Combine(UpgradeController::GetCanUpgradeTowerRx(index_tower),
          GetPlayerModel<TowerModel>().GetAmountTowerPieceRx(piece.index_num),
          GetPlayerModel<UnitModel>().shareUnitPieceCommonRx)
      .Subscribe(selection, [this, index_tower] { ShowState(index_tower); });
  // Held in `selection` as well, so flipping the toggle doesn't draw the pieces of a stat that is
  // no longer selected.
  tgUseSharePiece->onChange.Subscribe(selection, [this, index_tower] { ShowPieces(index_tower); });
}

void TowerLevelUp::ShowState(const std::string& index_tower) {
  const bool isUnlocked = UpgradeController::IsTowerStatUnlocked(index_tower);
  const bool isMax = UpgradeController::IsTowerMaxLevel(index_tower);
  lockParent->SetActive(!isUnlocked);
  btnSummon->object().SetActive(!isUnlocked);
  // Locked shows the summon button, unlocked below the highest level shows this one, and an
  // unlocked stat at the highest level shows neither.
  btnUpgrade->object().SetActive(isUnlocked && !isMax);
  btnCombine->object().SetActive(UpgradeController::IsCastleMaxLevel());  // until then others need the bricks
  const bool canUpgrade = UpgradeController::CanUpgradeTower(index_tower);
  // Grey is a look and not a block: the button stays pressable, and Click then answers with the
  // popup of what is lacking.
  UIGrayscale::Apply(btnUpgrade->object(), canUpgrade ? 0.f : 1.f);
  objOutlineUpgrade->SetActive(canUpgrade);
  const auto& band = UpgradeController::GetAttribute(index_tower);
  const int level = GetPlayerModel<TowerModel>().GetStat(index_tower).levelRx.Get();
  imgCost->SetPicture(LoadItemIcon(band.levelup_item_ref));
  txtCost->SetText(NumberText(band.GetLevelCost(level)));
  ShowPieces(index_tower);
}

void TowerLevelUp::ShowPieces(const std::string& index_tower) {
  const int own = GetPlayerModel<TowerModel>().GetAmountTowerPieceValue(PieceOf(index_tower).index_num);
  txtUnitPiece->SetText(fmt::format("{}", own));
  const ItemConfigItem* taken = SharedPieceOf(index_tower);
  // `taken` is null when no shared pieces are asked for; the first common one then supplies the
  // icon, tooltip and amount. The config must hold at least one, or front() has nothing to return.
  const ItemConfigItem& shared =
      taken ? *taken : *GetConfig<ItemConfig>().GetConfigWithRanks(ItemType::share_unitpiece, RankType::common).front();
  const int held = GetPlayerModel<UnitModel>().GetShareUnitPieceValue(shared.rank);
  tooltipSharedPiecePresenter->Setup(shared.index_name);
  imgShareUnitIcon->SetPicture(AssetManager::instance->LoadSpriteShareUnitPiece(shared.rank));
  txtShareUnitPiece->SetText(fmt::format("{}", held));

  // At the highest level the cost isn't asked for and counts as 0, which greys the pieces and
  // disables the toggle below.
  const int needed =
      UpgradeController::IsTowerMaxLevel(index_tower) ? 0 : UpgradeController::GetTotalPieceCostTower(index_tower);
  for (Object* part : {objPieces.Get(), &tgUseSharePiece->object()}) UIGrayscale::Apply(*part, needed > 0 ? 0.f : 1.f);
  tgUseSharePiece->interactable = needed > 0;
  const bool isMissing = UpgradeController::GetRemainingPieceToUpgrade(index_tower).missing > 0;
  for (Ref<Image> outline : imgOutlines) outline->color = isMissing ? Color{1, 0, 0, 1} : Color{0, 1, 0, 1};
  // Shared pieces count when the level takes them and the toggle is on. With own = 30, held = 50
  // and needed = 60 the text is "80/60", or "30/60" with the toggle off.
  const int counted = own + (taken && tgUseSharePiece->isOn ? held : 0);
  txtTotalPiece->SetText(needed > 0 ? fmt::format("{}/{}", counted, needed) : "0");
  auto part = [&](int pieces) {
    // Keeps the division below from a zero divisor. A level that takes no pieces shows a full bar
    // if it can be bought and an empty one if not.
    if (needed == 0) return UpgradeController::CanUpgradeTower(index_tower) ? 1.f : 0.f;
    return std::min(static_cast<float>(pieces) / static_cast<float>(needed), 1.f);
  };
  // For 30 own and 80 counted of 60 needed, the first bar stands at 0.5 and the second is capped
  // at 1. With the toggle off both stand at 0.5.
  sliderPiece->fill = part(own);
  sliderShareUnitPiece->fill = taken ? part(counted) : 0;
}

void TowerLevelUp::Click() {
  // Leftover particles are cleared once the cooldown is over; during it the running burst is left
  // alone.
  if (cooldownVfxUpgrade_.IsFinished()) vfxLvUp->Clear();
  // A copy, because the question below may be answered after another stat is selected. The upgrade
  // then still goes to the stat whose button was pressed.
  const std::string index_tower = SelectedStat();
  if (!UpgradeController::CanUpgradeTower(index_tower))
    return ShowPopupLackingResource(UpgradeController::GetLackingResourceOnUpgradeTower(index_tower));
  // The player is asked when the toggle is off and at least one shared piece would be spent.
  // Otherwise the upgrade goes ahead at once.
  if (tgUseSharePiece->isOn || UpgradeController::GetRemainingPieceToUpgrade(index_tower).sharePiece < 1)
    return UpgradeTower(index_tower);
  PopupConfirm::Ask("uitext_tower_upgrade_confirm_use_share_piece", "",
                    {this, [this, index_tower] { UpgradeTower(index_tower); }})
      .Detach();
}

void TowerLevelUp::UpgradeTower(const std::string& index_tower) {
  // The controller decides again here, since time may have passed while the question was open. A
  // refusal ends without sound, save or effect.
  if (!UpgradeController::UpgradeTower(index_tower)) return;
  AudioController::instance->PlaySound(AudioKey::upgrade_object);
  save->Touch();
  // On quick presses each upgrade still counts, sounds and is saved, but the burst isn't restarted
  // until the 0.2 cooldown has run out.
  if (cooldownVfxUpgrade_.IsCooling()) return;
  vfxLvUp->Play();
  cooldownVfxUpgrade_.Restart(0.2f);
}
