/*
 * Leads the player through one result after another in a single popup. Setup starts the box; its
 * closing brings the new units, and when none of them is left the cards are dealt. If the settings
 * repeat, a timer then summons again and calls Setup with the new result, which closes the circle.
 * All waiting steps hang on disposable_, so clearing it ends the round that is shown.
 */
#include "game/ui/summon/PopupReceiveRewardSummon.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/ui/Layout.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/summon/ItemReceiveRewardSummon.h"
#include "game/ui/summon/ItemSummonButtonPresenter.h"

COMPONENT(PopupReceiveRewardSummon);

namespace {

/// How that many cards lie: as large as the screen allows, and above thirty as far as one likes to scroll.
struct Deal {
  size_t upTo;
  int columns;
  Vec2 cell;
  float scale;
};
// Sorted by upTo, since the first row that fits is taken: 12 cards use the row for 16, 35 the last
// one. That row takes any number, so the search in DealCards finds something each time.
const std::vector<Deal> deals = {{10, 5, {258, 306}, 1},
                                 {16, 8, {214, 306}, 1},
                                 {20, 10, {176, 290}, 0.9f},
                                 {30, 10, {174, 216}, 0.78f},
                                 {SIZE_MAX, 8, {214, 272}, 0.95f}};

constexpr double untilNext = 2;  // seconds until it goes on by itself

}  // namespace

Task<> PopupReceiveRewardSummon::Show(SummonOrder order, Keep<SummonSettings> settings,
                                      SummonController::SummonResult result) {
  auto popup = PopupManager::instance->GetPopup<PopupReceiveRewardSummon>();
  // A popup that is already closing isn't used again; the result then gets a new one.
  if (popup && !popup->IsClosing())
    PlayerModelManager::instance->UploadPlayerData().Detach();  // each press is told, not only the last
  else
    popup = co_await PopupManager::instance->OpenPopup<PopupReceiveRewardSummon>();
  popup->Setup(order, settings, result);
}

void PopupReceiveRewardSummon::Setup(SummonOrder order, Keep<SummonSettings> settings,
                                     SummonController::SummonResult result) {
  // Has to come first: a timer left from the last result could otherwise summon again in the
  // middle of this one.
  disposable_.Clear();
  // Compared before order_ is overwritten. While the offer stays the same, its buttons, toggles
  // and purse are kept.
  const bool isOther = order.offer != order_.offer;
  order_ = order;
  settings_ = std::move(settings);
  result_ = std::move(result);
  if (isOther) ShowOffer();
  newItemDisplay->Setup({});
  // DealCards runs only while this is hidden, so each result has to hide it again.
  parentRewards->SetActive(false);
  RankType highest = RankType::common;
  for (const auto& [item, data] : result_.rewards) highest = std::max(highest, GetRow<ItemConfig>(item).rank);
  // Subscribed before the box is set up, because with the opening skipped it closes inside that
  // call and the event would be missed.
  myBoxDisplay->cmdCloseBox.Subscribe(disposable_, [this] { ShowNewUnits(); });
  myBoxDisplay->Setup(highest, settings_->skipsOpening.Get());
}

void PopupReceiveRewardSummon::ShowOffer() {
  toggles->Setup(*order_.offer, settings_);
  purse->Setup(*order_.offer);
  parentSummonButton->DestroyAllChild();
  const auto& counts = order_.offer->attribute.summon_values;
  for (size_t i = 0; i < counts.size(); ++i)
    if (counts[i] > 0)
      Instantiate<ItemSummonButtonPresenter>(itemSummonButtonPresenter, *parentSummonButton)
          .Setup({order_.offer, static_cast<int>(i)}, settings_);
}

void PopupReceiveRewardSummon::ShowNewUnits() {
  std::vector<int> units;
  // With the opening skipped the list stays empty, so no unit holds up the cards.
  if (!settings_->skipsOpening.Get())
    for (const auto& [item, data] : result_.rewards)
      if (const auto& row = GetRow<ItemConfig>(item); row.item_type == ItemType::unitcard)
        units.push_back(row.index_num);
  newItemDisplay->Setup(units);
  newItemDisplay->newItems.Subscribe(disposable_, [this] {
    // The list can change again after the last unit has gone; the check for the active parent
    // keeps the same cards from being dealt twice.
    if (!newItemDisplay->StillContainNewItem() && !parentRewards->IsActive()) DealCards();
  });
  if (settings_->repeats.Get()) WaitForNext();
}

void PopupReceiveRewardSummon::DealCards() {
  const size_t cards = result_.rewards.size();
  const Deal& deal = *FirstWhere(deals, [cards](const Deal& each) { return cards <= each.upTo; });
  parentRewards->SetActive(true);
  BeginList("name_text_title_new_reward");
  Grid& grid = *parentItem->Get<Grid>();
  grid.columns = deal.columns;
  grid.SetCell(deal.cell);
  // Up to 10 cards follow each other by 0.08 seconds. More of them share 0.8 seconds: with 30 the
  // step is about 0.027, and the last card starts after some 0.77.
  const double between = std::min(0.08, 0.8 / static_cast<double>(cards));
  int place = 0;
  for (const auto& [item, data] : result_.rewards) {
    auto& card = Instantiate<ItemReceiveRewardSummon>(itemReceiveReward, *parentItem);
    card.object().SetScale(deal.scale);
    card.Setup(item, data);
    card.TurnOver(between * place++);
  }
}

/// By itself it goes on once the player has seen what came; new units get as long again, unless he chose their rank.
void PopupReceiveRewardSummon::WaitForNext() {
  After(disposable_, untilNext, [this] {
    if (order_.IsByRank() || !newItemDisplay->StillContainNewItem()) return Repeat();
    // Emptying the list sets off the subscription in ShowNewUnits, which deals the cards. They
    // then lie for 2 seconds, so such a round goes on 4 seconds after the box has closed.
    newItemDisplay->newItems.Clear();
    After(disposable_, untilNext, [this] { Repeat(); });
  });
}

void PopupReceiveRewardSummon::Repeat() {
  // Asked anew, since the player may have closed the popup or switched repeating off during the
  // wait.
  if (IsClosing() || !settings_->repeats.Get()) return;
  // What began with tickets doesn't go on with gems.
  const bool ranOut =
      result_.useTicket && !SummonController::IsSummonCanCostTicket(order_.offer->index_num, order_.Count());
  if (!ranOut && order_.CanPay()) return Setup(order_, settings_, order_.Summon());
  settings_->repeats = false;
  // When the tickets have run out repeating just stops; a reason is given only if the order can't
  // be paid.
  if (!ranOut) Refuse(order_.WhyNot());
}

/// What came is on the disk; the cloud hears of it when the popup closes.
void PopupReceiveRewardSummon::OnQuit() { PlayerModelManager::instance->UploadPlayerData().Detach(); }

void PopupReceiveRewardSummon::OnClosePopup(bool isRunAnim) {
  PopupBaseReceiveReward::OnClosePopup(isRunAnim);
  disposable_.Clear();
  // The settings are shared with the offer's card and live on after the popup, so repeating has to
  // be switched off here. They are null if it closes before its first Setup.
  if (settings_) settings_->repeats = false;
  PlayerModelManager::instance->UploadPlayerData().Detach();
}
