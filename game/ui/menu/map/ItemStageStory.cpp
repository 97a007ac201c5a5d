/*
 * Draws a stage of the story and runs its chest. Setup rebinds the stage to a location: stars,
 * progress and chest each redraw from their own observables, and these subscriptions end with the
 * next Setup. The flag's unlocking is played from outside, by SetFlagLock to grey it and then
 * DoAnimationUnlock. The chest is more than a one-time reward, as it stays while treasures from
 * its box are still to be found.
 */
#include "game/ui/menu/map/ItemStageStory.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/RandomBoxConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

COMPONENT(ItemStageStory);

namespace {

constexpr PartType story = PartType::mode_story;

bool HasBoss(int location) { return StageController::IsStageContainMonster(story, CharacterType::boss, location, -1); }

const char* NodeOf(int location, int next) {
  // The order decides the picture: a boss that was beaten gets the plain node, because the clear
  // is tested before the boss. With `next` at 7, stage 8 is locked, and an uncleared 7 shows
  // either the boss or the current node.
  if (location > next) return "ui/node-locked";
  if (StageController::IsStageClear(story, location)) return "ui/node";
  return HasBoss(location) ? "ui/node-boss" : "ui/node-current";
}

/// Of the treasures in the box, how many the player has and how many there are.
std::pair<int, int> TreasuresIn(const std::string& box) {
  // Both counts start at zero, so an unknown box gives {0, 0}.
  std::pair<int, int> found;
  const auto* row = GetConfig<RandomBoxConfig>().GetConfig(box);
  if (!row) return found;
  for (const std::string& name : row->rewardItem.item_indexs) {
    const auto* item = name == NONE_STR ? nullptr : GetConfig<ItemConfig>().GetConfig(name);
    if (!item || item->item_type != ItemType::treasure_item) continue;
    // The bool adds 0 or 1: a box with three treasures, one of them collected, ends as {1, 3}.
    found.first += TreasureController::IsTreasureItemCollected(name);
    ++found.second;
  }
  return found;
}

}  // namespace

void ItemStageStory::Setup(int newLocation) {
  // Clears the former location's subscriptions, so it has to precede the ones made below.
  ItemStage::Setup(newLocation);
  txtStage->SetText(fmt::format("{}", StageUtils::GetStage(newLocation)));
  imgFlagCurrent->grey = 0;  // a walk that was cut off leaves it locked
  const Observable<int>& stars = StageController::GetStageAchievementObject(story, newLocation)->Count();
  stars.Subscribe(disposable, [this] { ShowStars(); });
  StageController::GetLocation(story).Subscribe(disposable, [this](int next) { ShowProgress(next); });
  btnStage->onClick.Subscribe(disposable, [this] { Open(); });
  TutorialItemPresenter::NameIf(btnStage->object(), newLocation == StageController::GetFirstLocation(story),
                                TutorialTargetNameType::button_stage_chap1_stage1);

  const StageController::StageEntry* stage = StageController::GetChapterAttribute(story, newLocation);
  redDotPresenter->Set(RedDotController::instance->GetBonusChest(story, newLocation));
  parentBonusReward->SetActive(stage && stage->stageAchievesBonus.CanShowIcon());
  // A stage without a chest stops here. The chest's subscriptions below use `stage` without a
  // test, and this return is what keeps a null one from reaching them.
  if (!parentBonusReward->IsActive()) return;
  // The chest depends on all three, so a new star, a step forward or a claim redraws it.
  Combine(stars, StageController::GetLocation(story), StageController::GetStageBonusReward(story, newLocation).Count())
      .Subscribe(disposable, [this, stage] { ShowChest(stage->stageAchievesBonus); });
  btnEarnReward->onClick.Subscribe(disposable, [this] { ClaimChest(story, btnEarnReward).Detach(); });
}

void ItemStageStory::Open() const {
  // A press on a locked stage does nothing.
  if (StageController::IsUnlockedLocation(story, Location()))
    ContentBattleStoryMode::OnEventOpenSelectStage.Raise(Location(), story);
}

void ItemStageStory::ShowProgress(int next) {
  btnStage->object().Get<Image>()->Load(NodeOf(Location(), next));
  parentStars->SetActive(Location() <= next);
  for (Ref<Object> flag : flagObjects) flag->SetActive(Location() == next);
}

void ItemStageStory::ShowStars() {
  const int stars = StageController::GetTotalStarCollectedInStage(story, Location());
  for (int i = 0; i < std::ssize(starObjects); ++i)
    starObjects[static_cast<size_t>(i)]->Load(i < stars ? "ui/star" : "ui/star-off");
}

void ItemStageStory::DoBigger() { effects->GetSequence("pop").Run(disposable, btnStage->object()); }

void ItemStageStory::DoAnimationUnlock() {
  Object& flag = imgFlagCurrent->object();
  // The color returns between the two sequences, when the flag is up. Both run in `disposable`, so
  // a new Setup can cut them off at any point.
  effects->GetSequence("flag_up").Run(disposable, flag,
                                      {this, [this] {
                                         imgFlagCurrent->grey = 0;
                                         effects->GetSequence("flag_down").Run(disposable, imgFlagCurrent->object());
                                       }});
}

// The chest

void ItemStageStory::ShowChest(const Bonus& bonus) {
  const bool hasStars =
      StageController::GetTotalStarCollectedInStage(story, Location()) >= bonus.achieve_additional_reward_star_count;
  const bool isEmpty = StageController::IsStageBonusAchievementClaimed(story, Location());
  const auto [found, treasures] = TreasuresIn(bonus.achieve_additional_reward_item_ref);
  // Once claimed, the chest stays while treasures are left: with 1 of 3 found it is shown, with 3
  // of 3 it goes. A box without treasures gives 0 < 0 and goes right after the claim.
  btnEarnReward->object().SetActive(!isEmpty || found < treasures);
  const bool isBegun = !StageController::GetStageBonusReward(story, Location()).empty();
  // The open picture needs both the stars and at least one reward already on record for this
  // stage.
  imgIconReward->Load(hasStars && isBegun ? "ui/chest-open" : "ui/chest");
  // Three separate reasons make it grey: claimed without a single treasure found, too few stars,
  // or a stage still locked.
  const bool isGrey = (isEmpty && found == 0) || !hasStars || !StageController::IsUnlockedLocation(story, Location());
  grayscaleTreasure->SetGrayscale(isGrey ? 1 : 0);
  objLockEarnReward->SetActive(hasStars);
}
