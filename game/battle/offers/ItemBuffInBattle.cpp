/*
 * Cards that sell buffs during a battle, for an item or for watching an advert. Setup redraws
 * price and button whenever the number bought, the amount held or the free use changes. Take
 * checks and pays, and Use then counts the purchase and applies the buff, which leads back to the
 * redraw through the count. The shop card adds where the buff applies and its stats, the retry
 * card a description of its gains. BuffsOnOffer chooses the rows to make cards from.
 */
#include "game/battle/offers/ItemBuffInBattle.h"

#include <algorithm>

#include "engine/text/Counting.h"
#include "game/app/BasePopup.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/ConfigManager.h"
#include "game/data/Match.h"
#include "game/data/StageUtils.h"
#include "game/meta/AdManager.h"
#include "game/meta/BuffController.h"
#include "game/meta/ItemController.h"
#include "game/state/PlayerModel.h"

COMPONENT(ItemBuffShop);
COMPONENT(ItemBuffRetry);

void ItemBuffInBattle::Setup(const BuffShopConfigItem& cfg) {
  ItemBuffBase::Setup(cfg);
  auto& bought = CombatBuffController::instance->GetCacheCombatBuff(cfg.index_num);
  const auto& option = Option();
  // An advert costs no item, so a constant stands in for the amount and the same Combine serves
  // both kinds.
  auto held = option.IsAdWatch() ? Constant<int64_t>(0) : ItemController::GetAmountRx(option.purchase_item_ref);
  // The cached buff is captured by reference, so it has to outlive this card's subscriptions.
  Combine(bought.buyCountRx, held, Offer().freeUseRx).Subscribe(subs, [this, &bought] {
    const auto* popup = object().GetAbove<BasePopup>();
    if (popup && popup->IsClosing()) return;  // another try already offers all of them again
    ShowPrice(bought.buyCountRx.Get());
    ShowButton(bought.CanBuy(), !WhyNot());
  });
}

int ItemBuffInBattle::Bought() const {
  return CombatBuffController::instance->GetCacheCombatBuff(Row().index_num).buyCountRx.Get();
}

// The level that the next purchase gives, counted from 0. With a maximum of 3 it goes 0, 1, 2 and
// stays at 2 after the third, so the lookup doesn't run past the last level.
int ItemBuffInBattle::StatLevel() const { return std::min(Bought(), Option().purchase_max - 1); }

Refusal ItemBuffInBattle::WhyNot() const {
  return BuffController::WhyNotBuffLose(Row().index_num, Offer().groupIndexRx.Get(), Bought());
}

LocalizedParameter ItemBuffInBattle::AdvertPrice(int left, int all) const {
  // A count such as "1 of 1" would say nothing, so it is shown from two adverts on.
  if (all < 2) return {"name_text_common_claim", {}};
  return {"uitext_common_claim_with_quantity", {left, all}};
}

void ItemBuffInBattle::Take() {
  // Checked again on the tap, not just when the button was drawn. A card that is sold out ends
  // here before Refuse is asked.
  if (!CombatBuffController::instance->GetCacheCombatBuff(Row().index_num).CanBuy() || Refuse(WhyNot())) return;
  // With an advert the buff is used in the callback, not at once. Otherwise it is used only if
  // BuffLose succeeds, which gets the count from before this purchase.
  if (IsForAdvert())
    AdManager::ShowRewarded(WatchAdsLocation::Buff, {{Row().index_name, 1}},
                            {this, [this](const std::string&) { Use(); }});
  else if (BuffController::BuffLose(Row().index_num, Offer().groupIndexRx.Get(), Bought()))
    Use();
}

void ItemBuffInBattle::Use() {
  Ref<CombatBuffController> buffs = CombatBuffController::instance;
  // Counted before the event, so that its listeners already see this purchase.
  buffs->GetCacheCombatBuff(Row().index_num).AddQuantity();
  OnEventUseCard.Raise();
  buffs->Buff(Row()).Detach();
}

std::vector<const BuffShopConfigItem*> BuffsOnOffer(BuffType buffType,
                                                    const std::vector<ConditionType>& conditionTypes) {
  auto rows = GetConfig<BuffShopConfig>().GetConfigs(buffType);
  // No conditions means no filter: all rows of the type are offered.
  if (!conditionTypes.empty())
    std::erase_if(rows, [&](const BuffShopConfigItem* row) {
      // A row's condition depends on the group that the player's buff is in now, so the same row
      // can be on offer at one time and not at another.
      const int group = GetPlayerModel<BuffModel>().GetBuff(row->index_num).groupIndexRx.Get();
      return !Contains(conditionTypes, row->GetAttribute(group).condition_type);
    });
  return rows;
}

void ItemBuffShop::Setup(const BuffShopConfigItem& cfg) {
  ItemBuffInBattle::Setup(cfg);
  const auto [part, chapter, stage] = StageUtils::GetLocation(GameController::location());
  // Endless mode names the mode itself; elsewhere chapter 3, stage 7 reads "3 - 7".
  if (GameController::partType() == PartType::mode_endless)
    localizedApplyTarget->SetKey("uitext_applies_buff_mode");
  else
    localizedApplyTarget->SetKeyAndParameters("uitext_applies_current_stage", {fmt::format("{} - {}", chapter, stage)});
  // Each purchase moves StatLevel on, so the stats are drawn again with every change of the count.
  CombatBuffController::instance->GetCacheCombatBuff(cfg.index_num).buyCountRx.Subscribe(subs, [this] {
    parentStat->Show(Option(), StatLevel());
  });
}

void ItemBuffRetry::Setup(const BuffShopConfigItem& cfg) {
  ItemBuffInBattle::Setup(cfg);
  TextParameters gains;
  auto gain = [&](double share) {
    gains.emplace_back(fmt::format("<color=#51BA2A>+{}</color>", Counting::Percent(share)));
  };
  // Hidden first and shown again just for an option that shortens the cooldown, so a card set up a
  // second time keeps no old line.
  localizedReduceDesc->object().SetActive(false);
  for (const auto& [type, value] : Option().specifics) {
    if (type == SpecificType::reduce_tower_skill_start_cooldown_per) {
      localizedReduceDesc->object().SetActive(true);
      localizedReduceDesc->SetParameters({fmt::format("<color=#00FFFF>{}</color>", Counting::Percent(value))});
    } else if (type != SpecificType::none) {
      // The gains fill the tooltip's parameters in the order of the specifics, so the text's
      // placeholders must follow that order. The cooldown has its own line and takes no place
      // among them.
      gain(value);
    }
  }
  localizedRecoryDesc->SetKeyAndParameters(Option().tooltip_text, gains);
}
