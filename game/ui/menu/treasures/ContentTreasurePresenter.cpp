/*
 * Shows the treasure sets page by page, with their groups, the rewards for complete groups and a
 * tip on the selected treasure. The selected page and item live in MenuController: slots, arrows
 * and cells write them, and whatever depends on them subscribes, so the parts needn't know each
 * other. A new page runs UpdateUI, which fills reused copies of the groups, and these fill reused
 * cells. That is why their Setup methods first clear the subscriptions of their former content.
 */
#include "game/ui/menu/treasures/ContentTreasurePresenter.h"

#include <algorithm>

#include "engine/text/Counting.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/Refusal.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/StageConfig.h"
#include "game/meta/StageController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TreasureModel.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ContentTreasurePresenter);
COMPONENT(ItemTreasureSlotSelectPresenter);
COMPONENT(ItemTreasureGroupPresenter);
COMPONENT(ItemTreasureSelectPresenter);

namespace {

// What SelectedItem holds after a press has let the treasure go.
constexpr int nothing = -1;

Rx<int>& SelectedPage() { return MenuController::instance->treasurePageSelectRx; }
Rx<int>& SelectedItem() { return MenuController::instance->treasureItemSelectRx; }
const RxList<int>& Found() { return GetPlayerModel<TreasureModel>().listItemTreasure; }

bool IsOpen(const TreasureController::Tier& tier) {
  return ContentController::IsUnlockedFromPartContentIndex(tier.part);
}

/// Not when it belongs to a part that is still closed.
bool IsListed(int page, int item) {
  // An unknown item, or one that no tier contains, ends as a null pointer and so counts as not
  // listed.
  const auto* row = GetConfig<ItemConfig>().GetConfig(item);
  const auto* tier = row ? TreasureController::GetBuffAttributeByItem(row->index_name) : nullptr;
  return tier && tier->page == page && IsOpen(*tier);
}

/// "+3.00%"
std::string ValueText(const TreasureController::Tier& tier, double value) {
  return "+" + Counting::WithUnit(StringHelper::FormatRoundPreciseValue(value, "0.00", 2, false),
                                  NumberTypeExt::ToNumberTypeStr(tier.numberType));
}

}  // namespace

// ---- The sets

void ContentTreasurePresenter::OnStart() {
  const auto& sets = GetConfig<TreasureBuffConfig>();
  const int first = sets.MIN_PAGE(), last = sets.MAX_PAGE();
  for (int page = first; page <= last; ++page)
    Instantiate<ItemTreasureSlotSelectPresenter>(itemSlotPresenter, *parentSlotItem).Setup(page);
  // Comes before the subscriptions, because UpdateUI dereferences the page's config row unchecked.
  // With pages 1 to 5, a remembered 0 becomes 1 and a 9 becomes 5.
  SelectedPage() = std::clamp(SelectedPage().Get(), first, last);
  SelectedPage().Subscribe(subs, [this, first, last](int page) {
    // Hiding the arrows at both ends is what keeps their -1 and +1 within the range; the clicks
    // themselves check nothing.
    btnPrevious->object().SetActive(page > first);
    btnNext->object().SetActive(page < last);
    UpdateUI(page);
  });
  btnPrevious->onClick.Subscribe(subs, [] { SelectedPage() -= 1; });
  btnNext->onClick.Subscribe(subs, [] { SelectedPage() += 1; });
  // The page and the count are there only as triggers: turning the page can change whether the
  // item is listed, and a find changes the tip to "claimed".
  Combine(SelectedItem(), SelectedPage(), Found().Count()).Subscribe(subs, [this](int item, int, int) {
    ShowTip(item);
  });
  btnShortcut->onClick.Subscribe(subs, [this] {
    // Read before onLeave is raised, so that nothing its listeners do can change the target.
    // PopupTreasure closes on that event, and only then does the menu move on.
    const int item = SelectedItem().Get();
    onLeave.Raise();
    MenuController::instance->Shortcut(item);
  });
}

void ContentTreasurePresenter::UpdateUI(int page) {
  // The subscription of the previous page holds that page's set and would go on painting its
  // progress over the new one.
  disposableProgress_.Clear();
  const auto& set = *GetConfig<TreasureBuffConfig>().GetConfig(page);
  // The first tier speaks for the whole set, so a set needs at least one; at() throws otherwise.
  localizedName->SetKey(set.buffAttributes.at(0).name_text);
  localizedDesc->SetKey(set.buffAttributes.at(0).tooltip_text);
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteTreasure(TreasureController::GetIconBuff(set.index_name)));
  Found().Subscribe(disposableProgress_, [this, &set] {
    const bool works = TreasureController::IsBuffActivated(set.index_name);
    const bool isBright = works || !onlyOpenParts;  // the popup always shows it in its colours
    imgIcon->grey = isBright ? 0 : 1;
    imgIcon->color = scriptableColorStatus->GetColor(isBright);
    objBuffLock->SetActive(!works);
    sliderBuffLock->SetValueSilently(TreasureController::GetProgressBuffActivate(set.index_name));
  });
  // Groups are hidden, then shown again as far as needed: after a page with 5 groups, one with 3
  // leaves two hidden.
  groups_.HideAll();
  int place = 0;
  for (const auto* tier : GetConfig<TreasureBuffConfig>().GetAttributes(page)) {
    // Skipped before `place` advances, so closed parts leave no gap in the numbering.
    if (onlyOpenParts && !IsOpen(*tier)) continue;
    Object& group = groups_.Take(itemGroupPresenter, *parentGroupBuff, place++);
    group.SetActive(true);
    group.Get<ItemTreasureGroupPresenter>()->Setup(*tier);
  }
}

void ContentTreasurePresenter::ShowTip(int item) {
  // The popup keeps on telling of it while the player turns the pages.
  const bool isTold = item != nothing && (!onlyOpenParts || IsListed(SelectedPage().Get(), item));
  // Null stands for "nothing to tell", whether no item is selected, it isn't listed here or it has
  // no row. The lines below test this pointer alone.
  const ItemConfigItem* row = isTold ? GetConfig<ItemConfig>().GetConfig(item) : nullptr;
  const bool isFound = row && TreasureController::IsTreasureItemCollected(item);
  localizedItem->object().SetActive(row != nullptr);
  // With onlyOpenParts the button shows just for a listed treasure that isn't found yet. Without
  // it the button stays visible and is merely disabled when there is no way to go.
  btnShortcut->object().SetActive(!onlyOpenParts || (row && !isFound));
  btnShortcut->SetInteractable(row && MenuController::CanShortcut(item));
  if (!row) return localizedTextTip->SetKeyAndParameters("uitext_treasure_select", {});
  localizedItem->SetKey(row->name_text);
  if (isFound) return localizedTextTip->SetKeyAndParameters("name_text_claimed_treasure", {});
  // The item's shortcut value names a stage row, whose part, chapter and stage number fill the
  // text in this order.
  const StagePoint stage = StageController::GetLocation(GetRow<StageConfig>(row->shortcutValue)).first;
  localizedTextTip->SetKeyAndParameters("name_text_require_stage_treasure", {stage.part, stage.chapter, stage.stage});
}

void ItemTreasureSlotSelectPresenter::Setup(int page) {
  const auto& set = *GetConfig<TreasureBuffConfig>().GetConfig(page);
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteTreasure(set.buffAttributes.at(0).resource_icon));
  SelectedPage().Subscribe(subs, [this, page](int shown) { imgSelect->SetActive(shown == page); });
  btn->onClick.Subscribe(subs, [page] { SelectedPage() = page; });
  // The slot gathers the notices of all tiers of its set, those of closed parts included.
  std::vector<Observable<bool>> rewards;
  for (const auto& tier : set.buffAttributes)
    rewards.push_back(RedDotController::instance->GetNotifyTreasure(tier.buff_index_num));
  redDotPresenter->Set(rewards);
}

// ---- Treasures that belong together

void ItemTreasureGroupPresenter::Setup(const TreasureController::Tier& tier) {
  disposables_.Clear();
  // Points to the row that was passed in, which therefore has to outlive its use by this group.
  tier_ = &tier;
  localizedLocation->SetKeyAndParameters("name_text_part_chapter", {tier.part, tier.chapter});
  localizedRank->SetKey(LocalizedHelper::GetKeyRank(tier.rankType));
  imgReward->SetPicture(LoadItemIcon(tier.gallery_reward_item_ref));
  txtReward->SetText(fmt::format("{}", tier.gallery_reward_item_value));
  WriteText(*txtValue, [&tier] { return ValueText(tier, TreasureController::GetTotalStatValueNoNeedCollected(tier)); });
  redDotPresenter->Set(RedDotController::instance->GetNotifyTreasure(tier.buff_index_num));

  items_.HideAll();
  int place = 0;
  for (const auto& slot : tier.items) {
    // An unused slot takes neither a cell nor a number.
    if (slot.item_ref == NONE_STR) continue;
    Object& item = items_.Take(itemPresenter, *parent, place++);
    item.SetActive(true);
    item.Get<ItemTreasureSelectPresenter>()->Setup(GetRow<ItemConfig>(slot.item_ref));
  }
  // A reused button may still carry the name from its former tier. It is taken off before the
  // subscription below can give it again.
  TutorialItemPresenter::Name(btnReward->object(), {});
  // Listens to both lists, since the last find makes the reward available and the claim replaces
  // the button with the check mark.
  Combine(Found().Items(), GetPlayerModel<TreasureModel>().listRewardClaimed.Items()).Subscribe(disposables_, [this] {
    const bool isComplete = TreasureController::IsBuffCollected(*tier_);
    WriteText(*txtTotalValue,
              [tier = tier_] { return ValueText(*tier, TreasureController::GetTotalStatValue(*tier)); });
    const bool isRewarded = TreasureController::IsTreasureItemCollectionRewarded(tier_->buff_index_num);
    // Three states result: incomplete shows the locks and a grey button, complete a bright button,
    // and rewarded the check mark without a button.
    objLocks->SetActive(!isComplete);
    objChecked->SetActive(isRewarded);
    btnReward->object().SetActive(!isRewarded);
    btnReward->object().Get<Image>()->grey = isComplete ? 0 : 1;
    // It keeps the name once it is taken: that click still answers the tutorial.
    if (isComplete && !isRewarded)
      TutorialItemPresenter::Name(btnReward->object(), {TutorialTargetNameType::button_treasurebuff_reward});
  });
  // Bound to disposables_, or a reused group would claim once for each tier it has ever shown.
  btnReward->onClick.Subscribe(disposables_, [this] { ClaimReward().Detach(); });
}

Task<> ItemTreasureGroupPresenter::ClaimReward() {
  const Rewards rewards = TreasureController::ClaimTreasureReward(*tier_);
  // The button of an incomplete group is only grey, not disabled, so a press can arrive with
  // nothing to claim.
  if (rewards.empty() && Refuse("name_text_treasure_buff_disabled_reward_notice_banner")) co_return;
  co_await PopupReceiveReward::Open(rewards);
}

void ItemTreasureSelectPresenter::Setup(const ItemConfigItem& item) {
  disposables_.Clear();
  const int number = item.index_num;
  imgIcon->SetPicture(LoadItemIcon(item.index_name));
  btnSelect->object().Get<Image>()->Load("ui/cell-" + EnumName(item.rank));
  // Each cell compares the selection with its own number, so choosing another treasure also
  // removes the mark from the former one.
  SelectedItem().Subscribe(disposables_, [this, number](int chosen) { imgSelecting->SetActive(chosen == number); });
  btnSelect->onClick.Subscribe(disposables_,
                               [number] { SelectedItem() = SelectedItem().Get() == number ? nothing : number; });
  Found().Subscribe(disposables_, [this, number] {
    const bool isFound = TreasureController::IsTreasureItemCollected(number);
    imgIcon->grey = isFound ? 0 : 1;
    imgIcon->color = scriptableColorStatus->GetColor(isFound);
    objLock->SetActive(!isFound);
  });
}
