/*
 * Draws a unit's card and keeps it current. Show draws the portrait and ties the level part and
 * the stars to the player's records through `shown_`, so calling it again replaces the unit.
 */
#include "game/ui/units/UnitCard.h"

#include "game/app/AssetManager.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/units/UnitHead.h"

COMPONENT(UnitCard);

void UnitCard::Show(const ItemConfigItem& unit, double foodBuff) {
  // Without this a reused card would still be redrawn by the unit it showed before.
  shown_.Clear();
  ShowPortrait(unit);
  auto& units = GetPlayerModel<UnitModel>();
  // `foodBuff` is captured by value: a changed saving needs another Show.
  units.GetUnitGrowth(unit.index_num).levelRx.Subscribe(shown_, [this, &unit, foodBuff] { ShowLevel(unit, foodBuff); });
  units.GetUnitPromotion(unit.index_num).promoLevelRx.Subscribe(shown_, [this](int promotion) {
    // Promotion 2 lights the stars at 0 and 1.
    for (size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(static_cast<int>(i) < promotion);
  });
}

void UnitCard::ShowLevel(const ItemConfigItem& unit, double foodBuff) {
  const int number = unit.index_num;
  imgUnit->SetPicture(AssetManager::instance->LoadSpriteUnitCard(UnitController::GetAttribute(number).resource_icon));
  const int level = GetPlayerModel<UnitModel>().GetUnitGrowth(number).Level();
  // At the top level even a plain card takes the other branch, which writes the MAX text in place
  // of a number.
  if (hasPlainLevel && !UnitController::IsUnitMaxLevel(number))
    localizedLevel->label().SetText(fmt::format("{}", level));
  else
    ShowUnitLevel(*localizedLevel, number);
  imgBannerLevel->SetPicture(AssetManager::instance->LoadSpriteBannerLevel(level));
  const double food = UnitController::GetFoodCost(unit.index_name, foodBuff);
  WriteText(*txtFood, [food] { return StringHelper::ToTenth(food); });
}
