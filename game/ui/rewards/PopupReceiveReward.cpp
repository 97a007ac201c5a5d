/*
 * Lists granted items in a grid whose columns and scale follow from their number. Setup with a
 * list clears the old cells, makes room and lets Fill add them one by one; Setup with a single
 * item adds a cell and leaves the grid as it is. The subscription filling_ owns the running Fill,
 * so a new list or the closing popup can stop it.
 */
#include "game/ui/rewards/PopupReceiveReward.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Layout.h"
#include "game/app/PopupManager.h"
#include "game/app/RichTextHelper.h"
#include "game/data/ItemConfig.h"
#include "game/data/ShopConfig.h"
#include "game/meta/ShopController.h"

COMPONENT(ItemReceiveReward);
COMPONENT(PopupReceiveReward);
COMPONENT(PopupReceiveRewardBattlePass);

void ItemReceiveReward::Setup(const std::string& item, double amount) {
  const ItemConfigItem* row = ShowIcon(item);
  // An item without a config row gets no mark.
  imgNew->SetActive(row && row->item_type == ItemType::unitcard);
  // In the default rounding mode halves go to the even number: 2.5 is shown as 2, 3.5 as 4.
  txtAmount->SetText(fmt::format("{}", std::llrint(amount)));
}

void PopupBaseReceiveReward::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  OnEventClosePopup.Raise();
}

void PopupBaseReceiveReward::BeginList(const std::string& titleKey) {
  parentItem->DestroyAllChild();
  localizedTitle->SetKey(titleKey);
}

Task<> PopupReceiveReward::Open(Rewards rewards, std::string titleKey) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupReceiveReward>();
  popup->Setup(rewards, titleKey);
}
Task<> PopupReceiveReward::Open(std::string item, double amount) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupReceiveReward>();
  // Setting up a single item doesn't lay out the grid, so the room is made here.
  popup->GiveRoom(1);
  popup->Setup(item, amount);
}

void PopupReceiveReward::OnClosePopup(bool isRunAnim) {
  // Stops the list from adding cells to a popup that is closing.
  filling_.Clear();
  PopupBaseReceiveReward::OnClosePopup(isRunAnim);
}

void PopupReceiveReward::Setup(const Rewards& rewards, const std::string& titleKey) {
  // An unfinished Fill would go on adding the old rewards to the new list.
  filling_.Clear();
  BeginList(titleKey);
  GiveRoom(static_cast<int>(rewards.size()));
  Bound(filling_, Fill(rewards));
}

// Takes the rewards by value, because it outlives the call that started it.
Task<> PopupReceiveReward::Fill(Rewards rewards) {
  for (const auto& [item, amount] : rewards) {
    co_await Seconds(0.02);
    Setup(item, static_cast<double>(amount));
  }
}

void PopupReceiveReward::Setup(const std::string& item, double amount) {
  auto& cell = Instantiate<ItemReceiveReward>(itemReceiveReward, *parentItem);
  cell.Setup(item, amount);
  PopIn(cell.object(), 0);
}

void PopupReceiveReward::GiveRoom(int count) {
  struct Room {
    int most, lines;
    float scale;
  };
  constexpr Room rooms[] = {{3, 1, 1.9f}, {4, 1, 1.7f}, {5, 1, 1.4f}, {10, 2, 1.4f}};
  // The first row that is large enough wins, so the rows must stay sorted by `most`.
  const auto* room = std::ranges::find_if(rooms, [count](const Room& each) { return count <= each.most; });
  if (room == std::end(rooms)) return GiveRoomToCrowd(count);
  // Rounds up so that all fit: 7 items on 2 lines need (7 + 2 - 1) / 2 = 4 columns.
  parentItem->Get<Grid>()->columns = (count + room->lines - 1) / room->lines;
  parentItem->SetScale(room->scale);
}

/// The panel holds three lines of seven; the more there are, the smaller they are drawn.
void PopupReceiveReward::GiveRoomToCrowd(int count) {
  int lines = 3;
  // Reads `lines` anew at each call. 22 items don't fit 3 lines of 7; 4 lines have 28 / 3 = 9
  // columns, room for 36, at a scale of 0.75.
  auto columns = [&lines] { return 7 * lines / 3; };
  while (lines * columns() < count) ++lines;
  parentItem->Get<Grid>()->columns = columns();
  parentItem->SetScale(3.f / static_cast<float>(lines));
}

void PopupReceiveRewardBattlePass::Setup(const ShopConfigItem& shopCfg) {
  // Named with its class, since the Setup declared here hides the inherited ones.
  PopupReceiveReward::Setup(ShopController::GetListReward(shopCfg), "uitext_purchase_complete_title");
  // Ends the wave of an earlier Setup before another starts on the same label.
  disposableWave_.Clear();
  txtPurchased->SetKey(shopCfg.name_text);
  RichTextHelper::StartWave(disposableWave_, txtPurchased->label());
}
