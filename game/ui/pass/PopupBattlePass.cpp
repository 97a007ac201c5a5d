/*
 * Shows the passes of the chosen group as sub-tabs, and the steps, offer and claim button of the
 * chosen pass. The choice is held by MenuController: tabs write it when pressed, and the popup
 * follows it from ShowGroup to ShowPass. Subscriptions are kept by how long they hold: subs for
 * the popup, ofGroup_ until another group is shown, ofPass_ until another pass is. The other
 * methods read pass_, so ShowPass has to run before them.
 */
#include "game/ui/pass/PopupBattlePass.h"

#include <algorithm>

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/ShopConfig.h"
#include "game/meta/GrowthPassController.h"
#include "game/meta/IAPController.h"
#include "game/state/GrowthPassModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/account/PopupSettingMenu.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(PopupBattlePass);
COMPONENT(ItemTabPass);
COMPONENT(ItemTabSubPass);

// ---- Tabs

void ItemTabPass::OnStart() {
  auto& selected = MenuController::instance->selectedGroupGrowthPassTypeRx;
  redDotPresenter->Set(RedDotController::instance->GetGroupPassState(type));
  txtTab->SetKey(LocalizedHelper::GetKeyGrowthPassTabName(type));
  selected.Subscribe(subs, [this](GroupGrowthPassType now) {
    Show(now == type, AssetManager::instance->LoadSpritePassIcon(type, now == type));
  });
  // The tab only writes the choice; its own look changes through the subscription above, as does
  // that of the tab that was chosen before.
  btn->onClick.Subscribe(subs, [this, &selected] { selected = type; });
}

void ItemTabSubPass::Setup(GroupGrowthPassType groupType, const GrowthPassConfigItem& pass) {
  const std::string& index_type = pass.index_type;
  const auto& first = pass.GetFirstAttribute();
  // Only a story requirement is read as a stage; passes of other groups give part 0 when the icon
  // is chosen.
  const bool isOfStory = groupType == GroupGrowthPassType::stage_clear;
  const SubTabType icon =
      GrowthPassRequirementTypeExt::ToSubTabType(first.requirement_type, isOfStory ? first.GetFormatStage().part : 0);
  auto& selected = MenuController::instance->GetSelectedIndexPassRx(groupType);
  redDotPresenter->Set(RedDotController::instance->GetGrowthPassState(index_type));
  txtTab->SetKey(LocalizedHelper::GetKeyGrowthPassSubTabName(index_type));
  selected.Subscribe(subs, [this, index_type, icon](const std::string& now) {
    Show(now == index_type, AssetManager::instance->LoadSpriteSubTabIcon(icon, now == index_type));
  });
  btn->onClick.Subscribe(subs, [&selected, index_type] { selected = index_type; });
}

// ---- The popup

void PopupBattlePass::OnStart() {
  BasePopup::OnStart();
  btnClaimAll->onClick.Subscribe(subs, [this] { ClaimAll().Detach(); });
  btnPurchasePass->onClick.Subscribe(subs, [this] { Purchase(); });
  btnSetting->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupSettingMenu>().Detach(); });
  for (Ref<Button> button : btnCurrencies) button->onClick.Subscribe(subs, [this] { ClosePopup(); });
  MenuController::instance->selectedGroupGrowthPassTypeRx.Subscribe(
      subs, [this](GroupGrowthPassType type) { ShowGroup(type); });
}

void PopupBattlePass::ShowGroup(GroupGrowthPassType type) {
  // Cleared before the choice is changed below, so that a subscription left from an earlier group
  // can't call ShowPass.
  ofGroup_.Clear();
  parentSubTab->DestroyAllChild();
  std::vector<const GrowthPassConfigItem*> passes;
  for (GrowthPassRequirementType requirement : GroupGrowthPassTypeExt::ToRequirementTypes(type))
    for (const auto* pass : GetConfig<GrowthPassConfig>().GetConfigs(requirement)) passes.push_back(pass);
  auto& selected = MenuController::instance->GetSelectedIndexPassRx(type);
  // A group always opens on its first pass, whatever was chosen in it before. This is set before
  // the tabs and the popup subscribe, so they start from the new choice. at(0) throws for an empty
  // list, so each group needs at least one pass.
  selected = passes.at(0)->index_type;
  for (const auto* pass : passes) Instantiate<ItemTabSubPass>(itemTabSubPass, *parentSubTab).Setup(type, *pass);
  selected.Subscribe(ofGroup_, [this](const std::string& pass) { ShowPass(pass); });
}

void PopupBattlePass::ShowPass(const std::string& indexPass) {
  // The handlers in ofPass_ read pass_ when they run, so those of the former pass must go before
  // pass_ points to the new one.
  ofPass_.Clear();
  pass_ = GetConfig<GrowthPassConfig>().GetConfig(indexPass);
  localizedRequire->SetKey(LocalizedHelper::GetKeyGrowthPassRequirementType(pass_->Requirement()));
  iconPassFree->SetPicture(AssetManager::instance->LoadSpriteBattlePassIcon(pass_->free_icon_resource));
  // The first step's slot stands for the whole pass here: it decides whether the paid side is
  // shown at all.
  GrowthPassController::GetObservableHasPaidReward(indexPass, pass_->GetFirstAttribute().slot)
      .Subscribe(ofPass_, [this](bool hasPaid) {
        objPaidPass->SetActive(hasPaid);
        LoadSpriteTicket(hasPaid);
        UpdateDescriptionWhenBuyPass(hasPaid);
      });
  ShowOffer();
  ShowSteps();
  // The values themselves aren't used: a change in either just makes the handler ask again whether
  // anything can be claimed.
  Combine(GetPlayerModel<GrowthPassModel>().notifyRx, GrowthPassController::GetObservableUnlockPass(indexPass))
      .Subscribe(ofPass_, [this] {
        const bool can = GrowthPassController::IsCanClaimAll(pass_->index_type);
        btnClaimAll->SetInteractable(can);
        redDotClaimAllPresenter->Show(can);
      });
}

void PopupBattlePass::LoadSpriteTicket(bool hasPaid) {
  const std::string& ticket = hasPaid ? pass_->pass_icon_resource : pass_->free_icon_resource;
  for (Ref<Image> icon : iconPass) icon->SetPicture(AssetManager::instance->LoadSpriteBattlePassIcon(ticket));
}

// Adds up the free rewards, and the paid ones where they count. Two steps with 10 free and 20 paid
// each make 20 without the paid side and 60 with it; a step with an advert counts its paid reward
// either way. The text is hidden if the first step takes an advert.
void PopupBattlePass::UpdateDescriptionWhenBuyPass(bool hasPaid) {
  int64_t goods = 0;
  for (const auto* step : pass_->lAttributesOutput())
    goods += step->free_reward_count + (hasPaid || step->IsWatchAd() ? step->paid_reward_count : 0);
  localizedDescription->object().SetActive(!pass_->GetFirstAttribute().IsWatchAd());
  localizedDescription->SetKeyAndParameters("uitext_battle_pass_stage_description", {goods});
}

/// A pass whose second rewards come with adverts isn't for sale.
void PopupBattlePass::ShowOffer() {
  const bool isForAdverts = pass_->GetFirstAttribute().IsWatchAd();
  const ShopConfigItem* offer = isForAdverts ? nullptr : GrowthPassController::GetOffer(pass_->index_type);
  localizedPaidPass->SetKey(isForAdverts ? "name_text_title_battle_pass" : "name_text_paid_pass");
  // Without an offer, both the locks and the purchase button stay hidden, whether the pass is open
  // or not.
  GrowthPassController::GetObservableUnlockPass(pass_->index_type).Subscribe(ofPass_, [this, offer](bool isOpen) {
    for (Ref<Object> one : objLocked) one->SetActive(offer && !isOpen);
    btnPurchasePass->object().SetActive(offer && !isOpen);
  });
  if (!offer) return;
  // The price is written again whenever the currency code changes, as its text depends on the
  // store's answer.
  IAPController::instance->CurrencyCode.Subscribe(ofPass_, [this, offer] {
    WriteText(*txtPrice, [offer] { return IAPController::instance->GetPrice(offer->productId()); });
  });
}

void PopupBattlePass::ShowSteps() {
  const std::string& pass = pass_->index_type;
  const auto steps = pass_->lAttributesOutput();
  // Counted once for each ShowPass, by the free rewards' unlock state: 4 of 10 steps reached set
  // the slider to 4 in a range of 0 to 10, and the text to 4 / 10.
  const auto reached = std::ranges::count_if(
      steps, [&](const auto* step) { return GrowthPassController::IsUnlocked(pass, step->slot, PassReward::free); });
  sliderTrophy->SetRange(0, static_cast<float>(steps.size()));
  sliderTrophy->SetValueSilently(static_cast<float>(reached));
  txtAmount->SetText(fmt::format("{} / {}", reached, steps.size()));

  std::vector<SlotPassData> rows;
  // The last step is left out of the list, as itemLastSlot shows it. With 5 steps the rows are 0
  // to 3, and only row 3, where i + 2 is 5, gets the last step as attNext and so draws the way to
  // it. steps.back() needs at least one step.
  for (size_t i = 0; i + 1 < steps.size(); ++i)
    rows.push_back({.index_pass = pass,
                    .att = steps[i],
                    .attNext = i + 2 == steps.size() ? steps.back() : nullptr,
                    .isFirstItem = i == 0});
  vListSlotPassPresenter->SetItems(std::move(rows));
  itemLastSlot->SetData({.index_pass = pass, .att = steps.back(), .isLastItem = true});
}

/// What is bought is given, and shown here, when the store says that it is paid.
void PopupBattlePass::Purchase() {
  // A pass without an offer has nothing to buy, so the press ends here.
  if (const ShopConfigItem* offer = GrowthPassController::GetOffer(pass_->index_type))
    IAPController::instance->Purchase(offer->productId());
}

Task<> PopupBattlePass::ClaimAll() {
  const Rewards rewards = GrowthPassController::ClaimAll(pass_->index_type);
  // Nothing was claimed, so there is no reward popup to open.
  if (rewards.empty()) co_return;
  co_await PopupReceiveReward::Open(rewards);
}
