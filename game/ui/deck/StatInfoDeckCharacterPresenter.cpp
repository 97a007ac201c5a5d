#include "game/ui/deck/StatInfoDeckCharacterPresenter.h"

#include "game/meta/DeckMenuController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"

COMPONENT(StatInfoDeckCharacterPresenter);

void StatInfoDeckCharacterPresenter::Setup(GroupStatType stat) {
  StatItemPresenter::Setup(stat);
  DeckMenuController::instance->UnitShownRx().Subscribe(subs, [this, stat](int unit) {
    disposableStat_.Clear();
    auto& units = GetPlayerModel<UnitModel>();
    Combine(units.GetUnitGrowth(unit).levelRx, units.GetUnitPromotion(unit).promoLevelRx)
        .Subscribe(disposableStat_, [this, stat, unit](int level, int) {
          SetTextValue([=] { return GetStatValue(unit, stat, level, false); });
        });
  });
}
