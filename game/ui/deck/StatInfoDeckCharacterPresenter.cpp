/*
 * Keeps one stat up to date for the unit shown, with an inner subscription that is replaced
 * whenever another unit is shown.
 */
#include "game/ui/deck/StatInfoDeckCharacterPresenter.h"

#include "game/meta/DeckMenuController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TreasureModel.h"
#include "game/state/UnitModel.h"

COMPONENT(StatInfoDeckCharacterPresenter);

void StatInfoDeckCharacterPresenter::Setup(GroupStatType stat) {
  StatItemPresenter::Setup(stat);
  DeckMenuController::instance->UnitShownRx().Subscribe(subs, [this, stat](int unit) {
    disposableStat_.Clear();
    auto& units = GetPlayerModel<UnitModel>();
    // Promotion and treasures are not passed on below, but a change in them still has the value
    // worked out again.
    Combine(units.GetUnitGrowth(unit).levelRx, units.GetUnitPromotion(unit).promoLevelRx,
            GetPlayerModel<TreasureModel>().listItemTreasure.Items())
        .Subscribe(disposableStat_, [this, stat, unit](int level, int, const std::vector<int>&) {
          SetTextValue([=] { return GetStatValue(unit, stat, level, false); });
        });
  });
}
