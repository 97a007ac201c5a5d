/*
 * Lists the castle's unlocked skills that are for sale and sells more uses of them, for a price or
 * an advert. The popup makes one card per skill. A card listens to its skill's purchase index and
 * rebuilds the offer when that changes; within an offer, the counts are rewritten whenever the
 * number bought changes. A purchase goes from Buy, past the refusal check and an advert where the
 * offer asks for one, to Receive, which hands it to SkillController.
 */
#include "game/battle/offers/PopupBuyBattleSkill.h"

#include "engine/core/Clock.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizationController.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/app/TimeText.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/meta/AdManager.h"
#include "game/meta/SkillController.h"
#include "game/meta/TimeController.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/offers/PopupRefresh.h"
#include "game/ui/shop/PopupShop.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(PopupBuyBattleSkill);
COMPONENT(ItemPurchaseBattleSkill);

void PopupBuyBattleSkill::Open() { PopupManager::instance->OpenPopup<PopupBuyBattleSkill>().Detach(); }

void PopupBuyBattleSkill::OnStart() {
  BattlePopup::OnStart();
  btnBuyRefreshTime->onClick.Subscribe(subs,
                                       [] { PopupRefresh::Open(&PopupRefresh::SetupRefreshBattleSkill).Detach(); });
  auto tell = [this] {
    // Read anew on each tick, so a reset time that moves while the popup is open shows up with the
    // next one.
    const int64_t left = GetPlayerModel<TimeModel>().nextDayReset - TimeController::UtcNow();
    txtTime->SetKeyAndParameters("uitext_offer_new_in", {TimeText::Left(left)});
  };
  // Written right away, so that the text doesn't depend on when the timer first ticks.
  tell();
  Interval(subs, 1, tell);
  for (const auto* skill : GetConfig<BattleSkillLevelConfig>().GetConfigs(ContentType::battle_skill_sale))
    if (AbilityController::instance->IsAbilityUnlock(*skill))
      Instantiate<ItemPurchaseBattleSkill>(itemPurchaseBattleSkill, *parentItem).Setup(*skill);
}

// ---- A skill

void ItemPurchaseBattleSkill::Setup(const BattleSkillLevelConfigItem& cfg) {
  // Set before the subscriptions, whose handlers read it. The row is kept by address, so the
  // config table has to outlive the card.
  cfg_ = &cfg;
  localizedSkill->SetKey(cfg.name_text);
  localizedTooltip->SetWriter([&cfg] { return SkillController::TooltipText(cfg); });
  iconSkill->SetPicture(AssetManager::instance->LoadSpriteResourceBattleSkillIcon(cfg.resource_icon));
  // Nothing else calls ShowOffer, so the first offer comes from this subscription too.
  GetPlayerModel<BattleSkillModel>().GetSkillAttribute(cfg.index_name).purchaseIndexRx.Subscribe(subs, [this] {
    ShowOffer();
  });
  btnBuy->onClick.Subscribe(subs, [this] { Buy(); });
}

void ItemPurchaseBattleSkill::ShowOffer() {
  // Drops the subscriptions of the previous offer. Without this each new purchase index would add
  // another pair, and the old ones would go on changing the button.
  offer_.Clear();
  auto& record = GetPlayerModel<BattleSkillModel>().GetSkillAttribute(cfg_->index_name);
  const auto& offer = SkillController::GetPurchaseAttribute(*cfg_);
  txtAmountSkill->SetText(fmt::format("x{}", offer.use_recovery_count));
  imgIconCost->SetPicture(offer.IsAdPurchaseItem() ? Picture::Load("ui/advert")
                                                   : LoadItemIcon(offer.purchase_item_ref));
  btnBuy->object().Get<Image>()->SetPicture(offer.IsAdPurchaseItem() ? srButtonWatchAd : srButtonGem);
  // Grey is only a look: the button still takes clicks, and Buy then tells the player what stands
  // in the way.
  Combine(SkillController::GetObservableCanBuyBattleSkill(cfg_->index_name, record.purchaseIndexRx.Get()),
          SkillController::GetObservableSoldOut(cfg_->index_name))
      .Subscribe(offer_,
                 [this](bool can, bool soldOut) { btnBuy->object().Get<Image>()->grey = can && !soldOut ? 0 : 1; });
  record.purchaseMaxRx.Subscribe(offer_, [this] { ShowCounts(); });
}

void ItemPurchaseBattleSkill::ShowCounts() {
  const auto& offer = SkillController::GetPurchaseAttribute(*cfg_);
  // Used as the number bought so far; the limit itself is offer.purchase_max. With a limit of 5
  // and 2 bought, the text below gets 3 and 5.
  const int bought = GetPlayerModel<BattleSkillModel>().GetSkillAttribute(cfg_->index_name).purchaseMaxRx.Get();
  // The writer holds copies of the values, so it can run again later without reaching back to the
  // offer.
  localizedCost->SetWriter([isAdvert = offer.IsAdPurchaseItem(), uses = offer.use_recovery_count,
                            price = SkillController::GetPurchaseCost(cfg_->index_name)] {
    auto& texts = *LocalizationController::instance;
    const std::string brings = "(" + texts.GetLocalizationText("uitext_common_cards", {uses}) + ")";
    return isAdvert ? texts.GetLocalizationText(LocalizedHelper::uitext_watch_ad_to_claim, {brings})
                    : fmt::format("{} {}", price, brings);
  });
  const auto* skill = AbilityController::instance->GetSkill(cfg_->skill_type);
  localizedUsage->SetKeyAndParameters("name_text_ability_usage",
                                      {fmt::format("<color=#EF90EE>{}</color>", cfg_->use_battle_limit),
                                       fmt::format("<color=#05eded>{}</color>", skill ? skill->useCountRx.Get() : 0)});
  // A negative limit means there is none, and hides the line; a limit of 0 still shows it.
  localizedPurchaseLimit->object().SetActive(offer.purchase_max >= 0);
  localizedPurchaseLimit->SetKeyAndParameters("uitext_common_purchase_limit",
                                              {offer.purchase_max - bought, offer.purchase_max});
}

void ItemPurchaseBattleSkill::Buy() {
  const Refusal why = SkillController::WhyNotBuyBattleSkill(cfg_->index_name);
  // Comes before Refuse: whoever merely lacks the means is led to the shop instead of being told
  // no.
  if (!why.lacking.empty()) return PopupShop::Open();
  if (Refuse(why)) return;
  const auto& offer = SkillController::GetPurchaseAttribute(*cfg_);
  if (!offer.IsAdPurchaseItem()) return Receive("");
  AdManager::ShowRewarded(WatchAdsLocation::BattleSkill, {{cfg_->index_name, offer.use_recovery_count}},
                          {this, [this](const std::string& advert) { Receive(advert); }});
}

void ItemPurchaseBattleSkill::Receive(const std::string& advert) {
  objFx->Play();
  SkillController::BuyBattleSkill(cfg_->index_name, GameController::LogDetail(), advert);
}
