#pragma once
#include "engine/particle/Emitter.h"
#include "engine/ui/Widgets.h"
#include "game/app/CoolDown.h"
#include "game/ui/castle/SelectedTowerPart.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/units/DeferredSave.h"
#include "game/ui/widgets/TooltipButtonPresenter.h"

/// The lower part of the castle's panel: what the next level of the selected stat costs, and the button that pays it.
/// While the stat is locked, a cover says so and another button leads to what opens it.
class TowerLevelUp : public SelectedTowerPart {
  FIELDS(SelectedTowerPart, btnUpgrade, btnSummon, btnCombine, txtCost, imgCost, lockParent, objPieces, imgTowerPiece,
         txtUnitPiece, tooltipTowerPiecePresenter, sliderPiece, sliderShareUnitPiece, txtTotalPiece, imgShareUnitIcon,
         txtShareUnitPiece, tooltipSharedPiecePresenter, tgUseSharePiece, imgOutlines, objOutlineUpgrade, vfxLvUp,
         redDotUpgradePresenter, save)
  void OnStart() override;

  Ref<Button> btnUpgrade, btnSummon, btnCombine;
  Ref<Label> txtCost;
  Ref<Image> imgCost;
  Ref<Object> lockParent;
  Ref<Object> objPieces;  // without colour while the next level takes none
  Ref<Image> imgTowerPiece;
  Ref<Label> txtUnitPiece;
  Ref<TooltipButtonPresenter> tooltipTowerPiecePresenter;
  Ref<Image> sliderPiece, sliderShareUnitPiece;  // of the pieces that are needed: the castle's, and with shared ones
  Ref<Label> txtTotalPiece;
  Ref<Image> imgShareUnitIcon;
  Ref<Label> txtShareUnitPiece;
  Ref<TooltipButtonPresenter> tooltipSharedPiecePresenter;
  Ref<Toggle> tgUseSharePiece;          // off: the player is asked before shared pieces are used
  std::vector<Ref<Image>> imgOutlines;  // round the pieces: red while some are missing
  Ref<Object> objOutlineUpgrade;        // round the button while it can be pressed
  Ref<Emitter> vfxLvUp;
  Ref<RedDotPresenter> redDotUpgradePresenter;
  Ref<DeferredSave> save;

 private:
  void Show(const std::string& index_tower) override;
  void ShowState(const std::string& index_tower);
  void ShowPieces(const std::string& index_tower);

  void Click();
  void UpgradeTower(const std::string& index_tower);

  CoolDown cooldownVfxUpgrade_{0};
};
