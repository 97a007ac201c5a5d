#pragma once
#include "engine/core/Observable.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/units/SelectedUnitPart.h"

/// The stars of the hero panel, and the button that earns the next one.
class UnitPromotion : public SelectedUnitPart {
  FIELDS(SelectedUnitPart, btnPromotion, btnStarLevel, objButtonPromoteNotMax, objButtonPromoteMax, imgIconCostPromote,
         txtCostPromote, parentStarUnit, starTemplate, redDotPromotePresenter, redDotPromoStarPresenter,
         objOutlinePromote)
  void OnStart() override;
  /// What the badges say of all stats that the unit's stars have.
  static std::vector<Observable<bool>> StarFlags(const ItemConfigItem& unit);

  Ref<Button> btnPromotion, btnStarLevel;
  Ref<Object> objButtonPromoteNotMax, objButtonPromoteMax;
  Ref<Object> objOutlinePromote;  // round the button while it can be pressed
  Ref<Image> imgIconCostPromote;
  Ref<Label> txtCostPromote;
  Ref<Object> parentStarUnit;
  Template starTemplate;
  Ref<RedDotPresenter> redDotPromotePresenter, redDotPromoStarPresenter;

 private:
  void Show(const ItemConfigItem& unit) override;
  void ShowState(const ItemConfigItem& unit);
  void Promote();
};
