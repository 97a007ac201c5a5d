/*
 * Shows the collection one tab at a time and claims its rewards. A change of tab, filter or chosen
 * part rebuilds lines_ from the collection data, and the list then takes its rows and their
 * heights out of lines_. The chosen part is one reactive value that the part buttons write and
 * that the list and the claim button follow. A claim refreshes the look of that button, while
 * lines_ stays until the next such change.
 */
#include "game/ui/collection/ContentCollection.h"

#include <algorithm>

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StagePartConfig.h"
#include "game/meta/CollectionController.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ItemCollectionPartButtonPresenter);
COMPONENT(ContentCollection);

// Holds on to the reactive value by reference, so it must outlive the button. The choice goes by
// Part(), the red dot by index_num: two separate keys.
void ItemCollectionPartButtonPresenter::Setup(const StagePartConfigItem& part, Rx<int>& indexPartSelectedRx) {
  for (auto& text : txtContent) text->SetKeyAndParameters(LocalizedHelper::Part, {part.Part()});
  indexPartSelectedRx.Subscribe(subs,
                                [this, number = part.Part()](int chosen) { objSelect->SetActive(chosen == number); });
  GetCollectionChanges(CollectionTab::stages).Subscribe(subs, [this, index = part.index_num] {
    redDotPresenter->Show(CollectionController::CanClaimAnyPartStageCollection(index));
  });
  btnSelect->onClick.Subscribe(subs, [&indexPartSelectedRx, number = part.Part()] { indexPartSelectedRx = number; });
}

void ContentCollection::OnStart() {
  const auto& parts = GetConfig<StagePartConfig>();
  // Set before the buttons exist, so that they subscribe to a part that is already chosen.
  indexPartSelectedRx_ = parts.GetMinPart(PartType::mode_story);
  for (const auto* part : parts.GetConfigs(PartType::mode_story))
    if (ContentController::IsUnlockedFromPartContentIndex(part->Part()))
      Instantiate<ItemCollectionPartButtonPresenter>(partTabTemplate, *parentPartTab)
          .Setup(*part, indexPartSelectedRx_);
  // redDotTabs has to follow the order of CollectionTab; at() throws if it is shorter.
  for (CollectionTab tab : collectionTabs) redDotTabs.at(static_cast<size_t>(tab))->Set(GetCollectionBadge(tab));
  btnReceiveAll->onClick.Subscribe(subs, [this] { ReceiveAll().Detach(); });
  tabPresenter->indexRx.Subscribe(subs, [this] { SwitchToTab(); });
  filterPresenter->indexRx.OnChange(subs, [this] { ShowList(); });
  indexPartSelectedRx_.OnChange(subs, [this] {  // glides back to the first chapter
    const Vec2 before = list->scroll->Offset();
    ShowList();
    list->scroll->ScrollTo(before);
    list->ScrollTo(0, 0.2);
  });
}

void ContentCollection::SwitchToTab() {
  // By now Tab() is the new tab and shown_ still the old one, so the offset goes to the tab being
  // left. It is kept before the filter is reset below, as that can rebuild the list.
  left_.at(static_cast<size_t>(shown_)) = list->scroll->Offset();
  shown_ = Tab();
  const bool isStages = shown_ == CollectionTab::stages;
  filterPresenter->indexRx = 0;
  filterPresenter->object().SetActive(!isStages);
  parentPartTab->SetActive(isStages);
  btnInformation->object().SetActive(Tab() == CollectionTab::treasures);
  // Drops the subscription of the tab before, which would otherwise go on repainting the button.
  tabShown_.Clear();
  Combine(GetCollectionChanges(Tab()), indexPartSelectedRx_).Subscribe(tabShown_, [this] {
    const bool can = CanClaimAny(Claimable());
    UIGrayscale::Apply(btnReceiveAll->object(), can ? 0.f : 1.f);
    redDotReceiveAll->Show(can);
    fxReceiveAll->SetActive(can);
  });
  ShowList();
  // Comes after ShowList, since the offset belongs to the new tab's lines.
  list->scroll->ScrollTo(left_.at(static_cast<size_t>(shown_)));
}

/// Of the stages only those of the chosen part.
std::vector<CollectionGroup> ContentCollection::Claimable() const {
  auto groups = GetCollection(Tab());
  if (Tab() == CollectionTab::stages)
    std::erase_if(groups, [this](const auto& group) { return group.part != indexPartSelectedRx_.Get(); });
  return groups;
}

void ContentCollection::ShowList() {
  constexpr FilterButtonCollectionType filters[] = {FilterButtonCollectionType::all,
                                                    FilterButtonCollectionType::can_receive,
                                                    FilterButtonCollectionType::in_possession};
  // The filter buttons must stand in the order of this array, as their index picks from it.
  const auto filter = filters[filterPresenter->indexRx.Get()];
  lines_.clear();
  for (auto& group : Claimable()) {
    // Part 0 marks a group that belongs to no part, so no lock applies to it.
    if (group.part != 0 && !ContentController::IsUnlockedFromPartContentIndex(group.part)) continue;
    if (filter != FilterButtonCollectionType::all)
      std::erase_if(group.entries, [filter](const auto& entry) { return entry.GetState() != filter; });
    // A group that the filter has emptied gets no title either.
    if (!group.entries.empty()) AddGroup(group);
  }
  constexpr float cell = 164, title = 60;
  list->SetHeights([this](int index) {
    const Line& line = lines_[static_cast<size_t>(index)];
    // A titled line is 164 + 60 = 224 high, another 164. front() needs a filled line, which
    // AddGroup sees to.
    return line.front().title.key.empty() ? cell : cell + title;
  });
  list->SetCount(static_cast<int>(lines_.size()), [this](Object& object, int index) {
    object.Get<CollectionLine>()->SetData(lines_[static_cast<size_t>(index)]);
  });
  objNothing->SetActive(lines_.empty());
}

/// Groups that are no wider than their title share a line.
void ContentCollection::AddGroup(const CollectionGroup& group) {
  // A title takes three places, so a group of two entries is padded with one blank.
  constexpr size_t titleWidth = 3;
  const size_t width = std::max(group.entries.size(), titleWidth);
  // A group joins only a line that starts with a title, because the height is judged by the front
  // place alone. If a line has room for six, groups of two and three entries share it, the second
  // starting at place 3.
  const bool joins = width == titleWidth && !lines_.empty() && !lines_.back().front().title.key.empty() &&
                     lines_.back().size() % titleWidth == 0 && lines_.back().size() + width <= CollectionLine::places;
  if (!joins) lines_.emplace_back();
  for (size_t i = 0; i < width; ++i) {
    // A long group runs on into new lines; these have no title and so stay low and take no other
    // group.
    if (lines_.back().size() == CollectionLine::places) lines_.emplace_back();
    lines_.back().push_back({i < group.entries.size() ? std::optional(group.entries[i]) : std::nullopt,
                             i == 0 ? group.title : LocalizedParameter{}});
  }
}

Task<> ContentCollection::ReceiveAll() {
  // Takes what Claimable gives, whatever the filter shows. With nothing to claim there is neither
  // a save nor a popup.
  const Rewards rewards = ClaimAllTab(Tab(), Claimable());
  if (rewards.empty()) co_return;
  // Touched before the popup is awaited, so that it need not wait for the player.
  upload->Touch();
  co_await PopupReceiveReward::Open(rewards);
}
