/*
 * Shows the star rewards of each chapter in a part and lets the player claim them. Choosing a part
 * refills the chapter rows, each row sets up its reward tiles, and both rows and tiles listen to
 * Changes for as long as they show that chapter. A press claims through ChapterFeats and opens a
 * popup with the result. The tiles aren't refreshed by hand after a claim: the changed list of
 * claimed rewards comes back through Changes and repaints them.
 */
#include "game/ui/menu/feats/ContentAchievementPresenter.h"

#include <algorithm>

#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/app/Refusal.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/ChapterFeats.h"
#include "game/meta/StageController.h"
#include "game/ui/menu/feats/ContentAchievementAndTreasurePresenter.h"
#include "game/ui/menu/feats/PopupChapterAchievement.h"
#include "game/ui/rewards/PopupBoxSelection.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/widgets/MyItemQuantity.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ContentAchievementPresenter);
COMPONENT(ItemChapterAchievementPresenter);
COMPONENT(ItemStageRewardPresenter);

namespace {

constexpr PartType story = PartType::mode_story;

/// Tells at once, and whenever a star or a claim changes what the chapter can give.
Observable<std::tuple<bool, std::vector<int>>> Changes(PartType type, int part, int chapter) {
  return Combine(StageController::GetNotifyChangedStar(type, part, chapter),
                 StageController::GetChapterAchievementItemReward(type, part, chapter)->rewardClaimIndexs.Items());
}

// Claims first and shows afterwards, so closing the popup takes nothing back. An empty result
// opens nothing. A plain reward shows the first thing alone, while a box passes on all of them.
Task<> Claim(PartType type, int part, int chapter, int index) {
  const ChapterFeats::Things things = ChapterFeats::Claim(type, part, chapter, index);
  if (things.empty()) co_return;
  const auto& feat =
      StageController::GetPartAttribute(type, part, chapter)->chapterAchievements[static_cast<size_t>(index)];
  if (!feat.IsBox()) co_return co_await PopupReceiveReward::Open(things[0].item, static_cast<double>(things[0].value));
  auto popup = co_await PopupManager::instance->OpenPopup<PopupBoxSelection>();
  // The contents were settled by the claim above; the popup receives them here, before Setup names
  // the box they came from.
  popup->given = things;
  popup->Setup({RandomBoxLocationType::chapter_achievement_reward, type,
                StageController::GetFirstLocation(type, part, chapter), feat.chapter_achieve_reward_item_ref});
}

/// But for the boxes: each is opened by itself.
void ClaimAll(PartType type, int part, int chapter) {
  const Rewards rewards = ChapterFeats::ClaimAll(type, part, chapter);
  if (!rewards.empty()) PopupReceiveReward::Open(rewards).Detach();
}

/// Of the chapter on the map.
Task<> ShowDetails(PartType type) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupChapterAchievement>();
  popup->Setup(type);
}

void GoTo(PartType type, int part, int chapter) {
  const int first = StageController::GetFirstLocation(type, part, chapter);
  // The chapter's first stage stands for the whole chapter: once it is unlocked, the map may go
  // there.
  if (!StageController::IsUnlockedLocation(type, first) && Refuse("uitext_go_map_not_unlocked")) return;
  MenuController::instance->SelectMap(type, part, chapter);
  ContentAchievementAndTreasurePresenter::OnEventCloseContent.Raise();
}

}  // namespace

void ContentAchievementPresenter::OnStart() {
  partTabs->partIndexRx.Subscribe(subs, [this](int part) {
    chapters_.HideAll();
    const auto* row = GetConfig<StagePartConfig>().GetConfigByPart(story, part);
    for (int chapter = 1; row && chapter <= StageController::MaxChapter(*row); ++chapter) {
      // Chapters count from 1 and copies from 0.
      Object& copy = chapters_.Take(itemChapterAchievementPresenter, *parentItemChapter, chapter - 1);
      copy.SetActive(true);
      copy.Get<ItemChapterAchievementPresenter>()->Setup(story, part, chapter);
    }
  });
}

void ItemChapterAchievementPresenter::Setup(PartType partType, int part, int chapter) {
  // A row is used again for other parts. Without this, the subscriptions of the chapter it showed
  // before would go on writing to its bar, and its buttons would act for both chapters.
  disposables_.Clear();
  if (txtTitle) txtTitle->SetKeyAndParameters(LocalizedHelper::Chapter, {chapter});
  if (txtName) txtName->SetKey(StageController::GetChapter(partType, part, chapter)->name_text);
  rewards_.HideAll();
  // Starting at 1 keeps the division below from dividing by zero when the chapter has no valid
  // reward. With rewards at 5, 10 and 15 stars it becomes 15, and 6 stars fill the bar to 0.4.
  int index = 0, most = 1;
  for (const auto* feat :
       StageController::GetPartAttribute(partType, part, chapter)->GetChapterAchievemntAttributesValid()) {
    Object& copy = rewards_.Take(stageReward, *parentReward, index);
    copy.SetActive(true);
    // The position among the valid rewards is also the index by which the tile later asks for its
    // state and claims.
    copy.Get<ItemStageRewardPresenter>()->Setup(partType, part, chapter, index++, *feat);
    most = std::max(most, feat->chapter_achieve_condition_value);
  }
  StageController::GetNotifyChangedStar(partType, part, chapter).Subscribe(disposables_, [=, this] {
    const int stars = StageController::GetTotalStarCollected(partType, part, chapter);
    sldStarProgress->SetValueSilently(static_cast<float>(stars) / static_cast<float>(most));
  });
  // The claim button stands for its whole group: BindButtons uses btnGo and redDotRewardPresenter
  // without testing them, so a row with btnClaimAll needs both.
  if (btnClaimAll) BindButtons(partType, part, chapter);
  if (btnDetails) btnDetails->onClick.Subscribe(disposables_, [partType] { ShowDetails(partType).Detach(); });
}

void ItemChapterAchievementPresenter::BindButtons(PartType partType, int part, int chapter) {
  Changes(partType, part, chapter).Subscribe(disposables_, [=, this] {
    const bool canClaim = ChapterFeats::CanClaim(partType, part, chapter);
    // In the story exactly one of the two buttons shows. For other types btnGo stays hidden, so
    // with nothing to claim there is neither.
    btnClaimAll->object().SetActive(canClaim);
    redDotRewardPresenter->Show(canClaim);
    btnGo->object().SetActive(!canClaim && partType == story);  // events show it beside their chapter
  });
  // Kept apart from the stars because the lock depends on how far the player has come: the button
  // loses its grey as soon as the first stage opens, even while the row is on show.
  StageController::GetLocation(partType).Subscribe(disposables_, [=, this] {
    const int first = StageController::GetFirstLocation(partType, part, chapter);
    UIGrayscale::Apply(btnGo->object(), StageController::IsUnlockedLocation(partType, first) ? 0 : 1);
  });
  btnClaimAll->onClick.Subscribe(disposables_, [=] { ClaimAll(partType, part, chapter); });
  btnGo->onClick.Subscribe(disposables_, [=] { GoTo(partType, part, chapter); });
}

void ItemStageRewardPresenter::Setup(PartType type, int part, int chapter, int index,
                                     const StagePartConfigItem::ChapterAchievementAttribute& att) {
  // Tiles are reused like their rows; an old click subscription left here would claim a second
  // reward with the same press.
  disposables_.Clear();
  // Copied out so that the callback below keeps a number and no reference to att.
  const int needed = att.chapter_achieve_condition_value;
  imgReward->SetPicture(att.IsBox() ? Picture::Load("ui/chest") : LoadItemIcon(att.chapter_achieve_reward_item_ref));
  txtReward->SetText(fmt::format("{}", att.chapter_achieve_reward_count));
  Changes(type, part, chapter).Subscribe(disposables_, [=, this] {
    const int stars = StageController::GetTotalStarCollected(type, part, chapter);
    if (dotProgress) dotProgress->grey = stars < needed ? 1 : 0;
    // The count stops at the goal: with 10 needed, 7 stars read "7/10" and 12 stars read "10/10".
    if (txtStarProgress) txtStarProgress->SetText(fmt::format("{}/{}", std::min(stars, needed), needed));
    Image& tile = *btnClaim->object().Get<Image>();
    // Grey tells of missing stars and the colour below tells of the claim. They are set apart, so
    // a tile that was reached and claimed has its claimed colour without the grey.
    tile.grey = imgReward->grey = stars < needed ? 1 : 0;
    const bool isClaimed = StageController::IsChapterAchievementClaimed(type, part, chapter, index);
    imgClaimed->SetActive(isClaimed);
    tile.color = imgReward->color = scriptableColorStatus->GetColor(!isClaimed);
    txtReward->SetColor(scriptableColorStatus->GetColor(!isClaimed));
    const bool canClaim = ChapterFeats::CanClaim(type, part, chapter, index);
    btnClaim->SetInteractable(canClaim);
    imgCanClaim->SetActive(canClaim);
    imgLock->SetActive(!canClaim);  // what was claimed has its mark on it
    redDotPresenter->Show(canClaim);
  });
  btnClaim->onClick.Subscribe(disposables_, [=] { Claim(type, part, chapter, index).Detach(); });
}
