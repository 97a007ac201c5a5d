/*
 * Builds the popup for one unit: the main stats, a row for each stat of each promotion, and the
 * resources that these cost. The rows are created once, so Setup must not run twice on the same
 * popup. Each star row follows its own level, while a single subscription to the unit's promotion
 * works out the main stats again.
 */
#include "game/ui/units/PopupStarLevel.h"

#include "game/app/PopupManager.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/ItemStarStatPresenter.h"
#include "game/ui/units/PopupUnitStatDetail.h"
#include "game/ui/units/StatItemPresenter.h"
#include "game/ui/units/UnitStats.h"
#include "game/ui/widgets/CurrencyItemPresenter.h"

COMPONENT(PopupStarLevel);

void PopupStarLevel::Setup(int index_num) {
  const auto& unit = GetRow<ItemConfig>(index_num);
  head->Setup(unit);
  txtFood->SetText(StringHelper::ToTenth(UnitController::GetFoodCost(unit.index_name)));
  btnStatDetail->onClick.Subscribe(subs, [] { OpenUnitStatDetail().Detach(); });
  InitStars(unit);
  InitStatInformation(unit);  // follows the stars that have a record by now
}

void PopupStarLevel::InitStatInformation(const ItemConfigItem& unit) {
  std::vector<StatItemPresenter*> rows;
  for (GroupStatType stat : mainUnitStats) {
    rows.push_back(&Instantiate<StatItemPresenter>(unitStatItemPresenter, *parentStat));
    rows.back()->Setup(stat);
    // The place counts from 0, so the row just added is taken off again.
    rows.back()->SetupBackground(static_cast<int>(rows.size()) - 1);
  }
  // `rows` is copied into the handler, but `unit` is only referred to: its config row has to stay
  // as long as the popup.
  GetPlayerModel<UnitModel>().GetObservableNotifyUnitPromotion(unit.index_num).Subscribe(subs, [rows, &unit] {
    auto stats = StatController::GetAllStat(unit, TreasureApplyTargetType::unit, unitBoosterTargets);
    for (size_t i = 0; i < rows.size(); ++i) {
      // Row i was made for mainUnitStats[i] above, so both loops have to keep the same order.
      const GroupStatType stat = mainUnitStats[i];
      // The row gets a function, which carries the value along because `stats` ends with this
      // handler.
      rows[i]->SetTextValue([stat, value = stats[stat].GetFinalValue()] {
        return StatItemPresenter::GetFormatStat(stat, value, 0, false);
      });
    }
  });
}

void PopupStarLevel::InitStars(const ItemConfigItem& unit) {
  // Worked out once for all rows; each picks its own stat from it.
  const auto statsBreak = StatController::GetPromotionUnitStatBreak(unit);
  const auto& promotions = PromotionsOf(unit.index_name);
  // The key becomes the slot of the row: promotion 2 with three stats gives the rows (2, 0), (2,
  // 1) and (2, 2).
  for (const auto& [promotion, stats] : promotions.GetAttributeFromDictionaryPromotion())
    for (int i = 0; i < static_cast<int>(stats.size()); ++i)
      Instantiate<ItemStarStatPresenter>(itemStarStatPresenter, *parentStar)
          .Setup(unit.index_num, promotion, i, statsBreak);
  InitCurrencies(promotions);
}

/// What the stars cost, each once.
void PopupStarLevel::InitCurrencies(const UnitPromotionConfigItem& promotions) {
  // Gathered over all promotions before a counter is made, so an item that two promotions share
  // still gets one.
  std::vector<std::string> items;
  for (const auto& [promotion, stats] : promotions.GetAttributeFromDictionaryPromotion())
    for (const auto* star : stats) AddOnce(items, star->levelup_item_ref);
  for (const std::string& item : items)
    Instantiate<CurrencyItemPresenter>(currency, *parentCurrency)
        .SetCurrencyType(CurrencyTypeExtension::ToCurrencyType(item));
}

Task<> OpenStarLevel() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupStarLevel>();
  // Read after the wait: the unit is the one selected when the popup has opened, not when it was
  // asked for.
  popup->Setup(MenuController::instance->selectedUpgradeIndexNumRx.Get());
}
