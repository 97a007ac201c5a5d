/*
 * Keeps the boosters shown on a map of the battle tab up to date. One icon is made for each row of
 * the buy_buff_adshop type, running or not, and from then on each icon refreshes itself once a
 * second. The strip around them has a second timer, kept in disposable_, which runs only while the
 * battle tab is selected.
 */
#include "game/ui/menu/map/ContentBattleBase.h"

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/base/StaticUtilsTime.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/BuffController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/offers/PopupBuffBooster.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ItemBuffIconMenuPresenter);

void ContentBattleBase::OnStart() {
  if (redDotBoosterPresenter) redDotBoosterPresenter->Set(RedDotController::instance->boosterState);
  btnBooster->onClick.Subscribe(subs, PopupBuffBooster::Open);
  UpdateUIBuff();
}

void ContentBattleBase::UpdateUIBuff() {
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop))
    Instantiate<ItemBuffIconMenuPresenter>(itemBuffIconMenuPresenter, *parentBooster).Setup(*row);
  MenuController::instance->selectedContentTypeRx().Subscribe(subs, [this](MenuContentType tab) {
    // The timer of the last visit goes first; without this each return to the tab would add
    // another one.
    disposable_.Clear();
    if (tab != MenuContentType::battle) return;
    DisplayParentBooster();
    Interval(disposable_, 1, [this] { DisplayParentBooster(); });
  });
}

void ContentBattleBase::DisplayParentBooster() {
  // An event's map overrides this with nothing, so there the strip's own state is left alone and
  // just the icons hide and show themselves.
  parentBooster->SetActive(!BuffController::IsAllExpired(BuffType::buy_buff_adshop));
}

void ItemBuffIconMenuPresenter::Setup(const BuffShopConfigItem& row) {
  // The row is held by reference here and in the timer below, so it must outlive the icon.
  GetPlayerModel<BuffModel>().GetBuff(row.index_num).groupIndexRx.Subscribe(subs, [this, &row](int group) {
    const auto& option = row.GetAttribute(group);
    imgBooster->SetPicture(AssetManager::instance->LoadSpriteBuffSkill(option.resource_icon));
    const bool helps = ApplyTargetTypeExtension::ToTeamType(option.apply_target) == TeamType::team;
    imgIcon->SetPicture(helps ? srBuffUp : srBuffDown);
  });
  btnItem->onClick.Subscribe(subs, PopupBuffBooster::Open);
  UpdateUI(row);
  Interval(subs, 1, [this, &row] { UpdateUI(row); });
}

void ItemBuffIconMenuPresenter::UpdateUI(const BuffShopConfigItem& row) {
  // The icon is made once and merely hidden, so that it can come back when its booster runs again.
  object().SetActive(!BuffController::IsExpired(row.index_num));
  txtBuffDuration->SetText(StaticUtils::TimespanToString(BuffController::GetBuffTimeLeft(row.index_num)));
  imgDurationBooster->fill = static_cast<float>(BuffController::GetProgressTimeLeft(row));
}
