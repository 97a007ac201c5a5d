/*
 * Keeps a row of icons in step with the running buffs of one type. At each notice from
 * CombatBuffController the row removes icons whose buff has ended and adds those that are missing,
 * while each icon rewrites its own numbers. Time is not announced, so icons read it at every
 * update. Boosters, the type buy_buff_adshop, are looked up apart from the other combat buffs
 * throughout, and their entry may be null.
 */
#include "game/battle/view/hud/BuffSelection.h"

#include <algorithm>

#include "engine/text/Counting.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizationController.h"
#include "game/app/LocalizedHelper.h"
#include "game/base/StringHelper.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/offers/PopupBuffCombat.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/BuffController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/ContentController.h"

COMPONENT(ItemBuffIcon);
COMPONENT(BuffSelection);

// ---- The row

void BuffSelection::OnCreate() {
  if (btnShop) btnShop->onClick.Subscribe(subs, PopupBuffCombat::Open);
  parentBuff->SetActive(false);
  GameController::OnEventStageLoaded.Subscribe(subs, [this] {
    // The row starts empty for each stage. The subscriptions of the last stage go first, so that
    // no notice reaches a list whose icons are being destroyed.
    stage_.Clear();
    parentBuff->DestroyAllChild();
    icons_.clear();
    CombatBuffController::instance->notifyBuffRx.Subscribe(stage_, [this] { Refresh(); });
    if (!btnShop) return;
    GameController::instance->endRx.Subscribe(
        stage_, [this](BattleEnd end) { btnShop->SetInteractable(end == BattleEnd::none); });
  });
}

bool BuffSelection::IsRunning(const BuffShopConfigItem& row) const {
  if (row.buff_type != buffType) return false;
  // Only boosters have a cached entry that must exist and run; for the other types the controller
  // answers by number.
  if (buffType != BuffType::buy_buff_adshop) return CombatBuffController::instance->IsBuffRunning(row.index_num);
  const BoosterBuff* booster = CombatBuffController::instance->GetCacheBoosterBuff(row.index_num);
  return booster && booster->IsBuffRunning();
}

void BuffSelection::Refresh() {
  // Ended buffs leave before new ones are added. Those that still run keep their icon, and with it
  // their place and subscriptions, instead of being built again.
  std::erase_if(icons_, [&](const Ref<ItemBuffIcon>& icon) {
    if (IsRunning(*GetConfig<BuffShopConfig>().GetConfig(icon->Number()))) return false;
    icon->object().Destroy();
    return true;
  });
  for (const auto& row : GetConfig<BuffShopConfig>()) {
    auto isIts = [&](const Ref<ItemBuffIcon>& icon) { return icon->Number() == row.index_num; };
    if (!IsRunning(row) || std::any_of(icons_.begin(), icons_.end(), isIts)) continue;
    // A booster that has expired gets no new icon even if it still counts as running. One that
    // already has its icon keeps it until IsRunning says no.
    if (buffType == BuffType::buy_buff_adshop && BuffController::IsExpired(row.index_num)) continue;
    icons_.emplace_back(&Instantiate<ItemBuffIcon>(templateItemBuffIcon, *parentBuff))->Setup(row);
  }
  parentBuff->SetActive(!icons_.empty());
  // The shop button takes the place of an empty row, and only once its content is unlocked.
  if (btnShop)
    btnShop->object().SetActive(icons_.empty() && ContentController::IsUnlocked(ContentIndex::buff_shop_stage_open));
}

// ---- An icon

void ItemBuffIcon::Setup(const BuffShopConfigItem& row) {
  // Both pointers lead into the config, whose rows must stay in place while the icon lives. They
  // come first because LastsTheBattle, IsBooster and Number read them.
  cfg_ = &row;
  // The attribute is chosen by the group that the player has now. A later change of the group
  // doesn't reach this icon.
  att_ = &row.GetAttribute(GetPlayerModel<BuffModel>().GetBuff(row.index_num).groupIndexRx.Get());
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteBuffSkill(att_->resource_icon));
  const bool isOurs = ApplyTargetTypeExtension::ToTeamType(att_->apply_target) == TeamType::team;
  localizedApplyTarget->SetKey(LocalizedHelper::GetKeyApplyTargetType(att_->apply_target));
  localizedApplyTarget->label().SetColor(stBlueRed->GetColor(isOurs));
  imgSide->Load(isOurs ? "ui/up" : "ui/down");
  txtBuffDuration->SetActive(LastsTheBattle());
  GameController::instance->endRx.Subscribe(
      subs, [this](BattleEnd end) { btnItem->SetInteractable(end == BattleEnd::none); });
  btnItem->onClick.Subscribe(subs, [this] {
    // A click uses the buff again at once where that is allowed; otherwise it leads to the popup.
    if (CombatBuffController::instance->CanUse(Number()))
      CombatBuffController::instance->Buff(*cfg_).Detach();
    else
      PopupBuffCombat::Open();
  });
  CombatBuffController::instance->notifyBuffRx.Subscribe(subs, [this] { Refresh(); });
}

void ItemBuffIcon::Refresh() {
  auto buffs = CombatBuffController::instance;
  const BoosterBuff* booster = IsBooster() ? buffs->GetCacheBoosterBuff(Number()) : nullptr;
  // The booster may have gone before the row has removed this icon. The last text stays until
  // then.
  if (IsBooster() && !booster) return;
  // A negative stack count is taken as level 0.
  int level = booster ? booster->lv : std::max(0, buffs->GetCacheCombatBuff(Number()).stackBuffCountRx.Get());
  // The sign follows the side and not the number: a buff on our side reads as a gain, one on
  // theirs as a loss.
  const char* sign = ApplyTargetTypeExtension::ToTeamType(att_->apply_target) == TeamType::team ? "+" : "-";
  // The writer holds key, sign and value as copies, so it doesn't depend on this loop's variables
  // when it runs later.
  for (const auto& [stat, change] : att_->GetStats(level))
    localizedStat->SetWriter(
        [key = LocalizedHelper::GetKeyShortStatInput(GroupStatTypeExtension::ToGroupStatType(stat)), sign,
         value = change] {
          return LocalizationController::instance->GetLocalizationText(
              key, {fmt::format("<color=#00FFFF> {}{}</color>", sign, Counting::Percent(value))});
        });
}

void ItemBuffIcon::OnUpdate() {
  auto buffs = CombatBuffController::instance;
  if (LastsTheBattle()) {
    // There is no time to measure for a buff that lasts the stage, so the ring is either full or
    // empty.
    imgDurationBooster->fill = buffs->IsBuffRunning(Number()) ? 1 : 0;
  } else {
    // The two kinds are different classes, and the conditional needs one common pointer type,
    // hence the cast.
    const ShopBuff* buff = IsBooster() ? static_cast<const ShopBuff*>(buffs->GetCacheBoosterBuff(Number()))
                                       : &buffs->GetCacheCombatBuff(Number());
    // A duration of 15 out of 60 fills a quarter. The cast makes this a division of floats.
    if (buff) imgDurationBooster->fill = buff->duration() / static_cast<float>(att_->GetDurationTime(buff->lv));
  }
  // Only boosters have real time left. For the others the zero leaves the text empty.
  const int64_t left = IsBooster() ? BuffController::GetBuffTimeLeft(Number()) : 0;
  txtTime->SetText(left > 0 ? StringHelper::FormatTime(left) : "");
}
