#include "game/ui/rewards/PopupReceiveReward.h"

#include <cmath>

#include "engine/audio/Audio.h"
#include "game/app/PopupManager.h"
#include "game/app/RichTextHelper.h"
#include "game/data/ItemConfig.h"
#include "game/data/ShopConfig.h"
#include "game/meta/ShopController.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ItemReceiveReward);
COMPONENT(PopupReceiveReward);
COMPONENT(PopupReceiveRewardBattlePass);

void ItemReceiveReward::Setup(const std::string& item, double amount) {
  const ItemConfigItem* row = ShowIcon(item);
  imgNew->SetActive(row && row->item_type == ItemType::unitcard);
  txtAmount->SetText(ShortAmountText(std::llrint(amount)));
}

Task<> PopupReceiveReward::Open(Rewards rewards, std::string titleKey) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupReceiveReward>();
  popup->Setup(rewards, titleKey);
}
Task<> PopupReceiveReward::Open(std::string item, double amount) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupReceiveReward>();
  popup->Setup(item, amount);
}

void PopupReceiveReward::OnStart() {
  BasePopup::OnStart();
  Audio::PlaySound("coin");
}

void PopupReceiveReward::OnClosePopup(bool isRunAnim) {
  filling_.Clear();
  BasePopup::OnClosePopup(isRunAnim);
  OnEventClosePopup.Raise();
}

void PopupReceiveReward::Setup(const Rewards& rewards, const std::string& titleKey) {
  filling_.Clear();
  parentItem->DestroyChildren();
  localizedTitle->SetKey(titleKey);
  Bound(filling_, Fill(rewards));
}

Task<> PopupReceiveReward::Fill(Rewards rewards) {
  for (const auto& [item, amount] : rewards) {
    co_await Seconds(0.02);
    Setup(item, static_cast<double>(amount));
  }
}

void PopupReceiveReward::Setup(const std::string& item, double amount) {
  auto& cell = Instantiate<ItemReceiveReward>(itemReceiveReward, *parentItem);
  cell.Setup(item, amount);
  PopIn(cell.object(), cell.object().SiblingIndex());
}

void PopupReceiveRewardBattlePass::Setup(const ShopConfigItem& shopCfg) {
  PopupReceiveReward::Setup(ShopController::GetListReward(shopCfg), "uitext_purchase_complete_title");
  disposableWave_.Clear();
  txtPurchased->SetKey(shopCfg.name_text);
  RichTextHelper::SubscribeWaveText(disposableWave_, txtPurchased->label(), 0.05f, 1);
}
