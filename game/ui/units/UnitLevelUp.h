#pragma once
#include "engine/particle/Emitter.h"
#include "engine/ui/Widgets.h"
#include "game/app/CoolDown.h"
#include "game/app/LocalizedText.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/units/DeferredSave.h"
#include "game/ui/units/SelectedUnitPart.h"
#include "game/ui/widgets/TooltipButtonPresenter.h"

/// The buttons of the hero panel that hire the selected unit, raise its level and break through where levels alone
/// don't lead on. One of them shows at a time.
class UnitLevelUp : public SelectedUnitPart {
  FIELDS(SelectedUnitPart, btnUpgrade, txtCostUpgrade, imgIconUpgrade, btnLevelBreak, txtCostLevelBreak,
         imgPieceLevelBreak, imgSharePieceLevelBreak, btnUnlock, btnSummon, txtSummon, btnCombine, objUnlockProgression,
         imgProgressUnlock, txtUnlockProgress, txtUnitPiece, txtShareUnitPiece, imgIconUnitPieces,
         imgIconShareUnitPieces, tooltipUnitPiecePresenter, tooltipSharedPiecePresenter, tgUseSharePiece,
         objTooltipCheckbox, vfxUpgrade, redDots, save, objCostLevelBreak, objOutlines, objsUpgradable)
  void OnStart() override;

  Ref<Button> btnUpgrade, btnLevelBreak, btnUnlock, btnSummon, btnCombine;
  Ref<LocalizedText> txtSummon;  // says where the unit can be had
  Ref<Label> txtCostUpgrade, txtCostLevelBreak;
  Ref<Image> imgIconUpgrade, imgPieceLevelBreak, imgSharePieceLevelBreak;
  Ref<Object> objCostLevelBreak;  // gone when it takes nothing
  // There while the unit can rise; the outlines lie round the buttons.
  std::vector<Ref<Object>> objOutlines, objsUpgradable;
  Ref<Object> objUnlockProgression;
  Ref<Image> imgProgressUnlock;
  Ref<Label> txtUnlockProgress;
  Ref<Label> txtUnitPiece, txtShareUnitPiece;
  Ref<Image> imgIconUnitPieces, imgIconShareUnitPieces;
  Ref<TooltipButtonPresenter> tooltipUnitPiecePresenter, tooltipSharedPiecePresenter;
  Ref<Toggle> tgUseSharePiece;     // off: the player is asked before shared pieces are used
  Ref<Object> objTooltipCheckbox;  // tells so, while it is on
  Ref<Emitter> vfxUpgrade;
  std::vector<Ref<RedDotPresenter>> redDots;
  Ref<DeferredSave> save;

 private:
  void Show(const ItemConfigItem& unit) override;
  void ShowState(const ItemConfigItem& unit);
  void ShowPieces(const ItemConfigItem& unit);
  void ShowCosts(const ItemConfigItem& unit);
  void ShowHiring(int unit);

  void Click();
  void Rise(int unit);
  void RiseWhileHeld();
  void Unlock();
  CoolDown cooldownVfxUpgrade_{0};
};
