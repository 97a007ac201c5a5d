/*
 * Shows a won stage in two steps. Setup fills in name, conditions, rewards and new items, then
 * watches the list of new items and keeps the main part hidden while one is left. After the last
 * one the stars land, the reward cells pop in and the tutorials get their turn. OnUpdate counts
 * down to the next stage as long as the controller's breakthrough flag is set; this popup clears
 * the flag where there is no way on or where a lesson waits.
 */
#include "game/battle/result/PopupCompleteNormalMode.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "engine/ui/Layout.h"
#include "game/app/AudioController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/result/ItemCompleteStageRewardPresenter.h"
#include "game/battle/view/hud/StarCondition.h"
#include "game/data/AudioEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/TutorialController.h"
#include "game/ui/menu/ContentController.h"

COMPONENT(PopupCompleteNormalMode);

namespace {

// In the order of the stars. LandStar checks the bound, so a star beyond the third lands without a
// sound.
constexpr AudioKey starSounds[] = {AudioKey::star1, AudioKey::star2, AudioKey::star3};

// Asked for the whole part that the stage belongs to, not for the stage itself.
bool IsOpen(int location) { return ContentController::IsUnlockedFromPartContentIndex(StageUtils::GetPart(location)); }

/// The numbers of the events' stages are those of the story.
bool TeachesHere(int location) {
  return GameController::partType() == PartType::mode_story &&
         TutorialController::ContainTutorialHere(TutorialOpenContentType::stage_clear_screen, location);
}

/// The number of the first item of that kind, or 0.
int FirstOf(const CombatRewards& rewards, ItemType type) {
  // The first match wins and later ones of the same type are passed over. Callers take 0 for
  // "none".
  for (const CombatRewardImprove& reward : rewards)
    if (const auto& item = GetRow<ItemConfig>(reward.key); item.item_type == type) return item.index_num;
  return 0;
}

}  // namespace

void PopupCompleteNormalMode::OnStart() {
  BattleEndPopup::OnStart();
  AudioController::instance->PlaySound(AudioKey::victory);
  // The button and the countdown in OnUpdate both leave through PlayNext.
  btnNextStage->onClick.Subscribe(subs, [this] { PlayNext(); });
}

void PopupCompleteNormalMode::Setup(const CombatRewards& rewards, bool /*isStarChanged*/, int location,
                                    const std::string& /*u_play_id*/) {
  GameController& game = *GameController::instance;
  const PartType mode = GameController::partType();
  // Without a next stage the location itself comes back, which CanGoOn reads as no way on.
  const int next = StageController::TryGetNextStage(mode, location).value_or(location);
  // It also goes on by itself where an event doesn't offer the way.
  if (!PopupCompleteNormalMode::CanGoOn(location, next) || TeachesHere(location)) game.isBreakthroughRx = false;
  game.isBreakthroughRx.Subscribe(subs, [this](bool goesOn) { objTime->SetActive(goesOn); });
  // This call is virtual, so an event can hide the button; the qualified one above only tests that
  // there is a next stage and that it is open.
  btnNextStage->object().SetActive(CanGoOn(location, next));
  LocalizedParameter name = StageName();
  txtChapterStage->SetKeyAndParameters(name.key, name.parameters);
  ShowHeroes("cheer");
  ShowConditions();
  ShowRewards(rewards, location);
  // Handed over before the subscription below, so that its handler judges the items of this win.
  ShowNewItems(rewards);
  myNewItemDisplay->newItems.Subscribe(subs, [this, location] {
    const bool isSeen = !myNewItemDisplay->StillContainNewItem();
    parentMain->SetActive(isSeen);
    if (isSeen) OnEverythingSeen(location);
  });
}

/// While somebody new is shown it goes on as a tap does.
bool PopupCompleteNormalMode::TakesBack() {
  // False when another popup lies on top or nobody new is left; the press is then not used up
  // here.
  if (!IsTopmost() || !myNewItemDisplay->StillContainNewItem()) return false;
  myNewItemDisplay->NextItem();
  return true;
}

LocalizedParameter PopupCompleteNormalMode::StageName() const {
  const int location = GameController::location();
  return {"name_text_chapter_stage", {StageUtils::GetChapter(location), StageUtils::GetStage(location)}};
}

bool PopupCompleteNormalMode::CanGoOn(int location, int next) const { return next != location && IsOpen(next); }

void PopupCompleteNormalMode::ShowConditions() {
  const auto& conditions =
      StageController::GetChapterAttribute(GameController::partType(), GameController::location())->stageAchieves;
  // Stars are numbered from 0, and each item also learns how many there are.
  for (int star = 0; const auto& condition : conditions)
    Instantiate<ItemStarCondition>(itemStar, *parentConditionStar)
        .Setup(star++, condition, static_cast<int>(conditions.size()));
}

void PopupCompleteNormalMode::ShowRewards(const CombatRewards& rewards, int location) {
  // Special rewards are left out here, because the second loop lists them from the rewards of the
  // stage, whether or not this win granted them.
  for (const CombatRewardImprove& reward : rewards)
    if (!reward.IsRewardSpecial())
      Instantiate<ItemCompleteStageRewardPresenter>(templatePresenter, *parentReward).Setup(reward);
  // Counted after the cells are made. With 4 columns, 4 rewards are one line and grow to 1.15,
  // while a fifth leaves the scale alone.
  const bool isOneLine = std::ssize(parentReward->Children()) <= parentReward->Get<Grid>()->columns;
  if (isOneLine) parentReward->SetScale(1.15f);

  const PartType mode = GameController::partType();
  for (const auto& [row, index] : StageController::GetBattleRewards(mode, location))
    if (RewardConditionTypeExt::IsSpecialReward(row->reward_condition_type))
      Instantiate<ItemCompleteStageRewardPresenter>(templateSpecialPresenter, *parentSpecialReward)
          .Setup({.key = row->reward_item_ref,
                  .value = row->reward_item_value,
                  .locationType = RewardLocationType::chapter_reward,
                  .rewardRate = row->reward_rate,
                  .partType = mode,
                  .location = location,
                  .condition = row->reward_condition_type,
                  .condition_value = row->reward_condition_value,
                  .indexReward = index});
  // Without a special reward its whole block disappears, not just the cells.
  objContentSpecialReward->SetActive(!parentSpecialReward->Children().empty());
}

// At most one unit and one treasure are presented, the unit first. The list may well be empty.
void PopupCompleteNormalMode::ShowNewItems(const CombatRewards& rewards) {
  std::vector<int> items;
  if (int unit = FirstOf(rewards, ItemType::unitcard)) items.push_back(unit);
  if (int treasure = FirstOf(rewards, ItemType::treasure_item)) {
    // A treasure can activate the buff of a set; that is recorded before the treasure is shown.
    if (auto set = TreasureController::IsBuffActivatedByItem(treasure)) TreasureController::buffsCollected().Add(*set);
    items.push_back(treasure);
  }
  myNewItemDisplay->Setup(items);
}

// Runs when no new item is left to show.
void PopupCompleteNormalMode::OnEverythingSeen(int location) {
  ShowStars();
  for (const Ref<Object>& parent : {parentReward, parentSpecialReward}) {
    // Counted anew for each parent, so both rows pop in side by side, at places 2, 3, 4 and so on.
    int place = 0;
    for (Object* cell : parent->Children()) PopIn(*cell, 2 + place++);  // behind the stars
  }
  // Events share their stage numbers with the story and would set off its lessons.
  if (GameController::partType() != PartType::mode_story) return;
  // A lesson that starts here stops the countdown, or the popup would leave in the middle of it.
  if (TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_clear_screen, location))
    GameController::instance->isBreakthroughRx = false;
  TutorialController::UpdateTutorialProgress(TutorialScriptOpenType::clear_stage, location);
}

void PopupCompleteNormalMode::ShowStars() {
  const size_t earned = static_cast<size_t>(GameController::instance->TotalAchievementPass());
  // With 2 earned of 3, places 0 and 1 land lit and place 2 lands dark.
  for (size_t i = 0; i < starObjects.size(); ++i) LandStar(i, i < earned);
}

// An earned star falls from 2.2 times its size, a missed one only from 1.2. Both make their sound
// on landing, but only the earned one sets off particles. fxStars is indexed like starObjects, so
// the two lists have to match.
void PopupCompleteNormalMode::LandStar(size_t star, bool isEarned) {
  starObjects[star]->Load(isEarned ? "ui/star" : "ui/star-off");
  TweenScale(starObjects[star]->object(), {1, 1}, 0.18)
      .From(Vec2{1, 1} * (isEarned ? 2.2f : 1.2f))
      .SetEase(Ease::inQuad)
      .OnEnd([this, star, isEarned] {
        if (star < std::size(starSounds)) AudioController::instance->PlaySound(starSounds[star]);
        if (isEarned) fxStars[star]->Play();
      });
}

void PopupCompleteNormalMode::OnUpdate() {
  // The flag is read every frame, so clearing it halts the countdown at once and keeps the time
  // that was left. A popup that is already closing must not go on a second time.
  if (IsClosing() || !GameController::instance->isBreakthroughRx.Get()) return;
  timeAutoClose_ -= Clock::Delta();
  // The cast cuts off the fraction: 4.9 seconds read (4), and the last second reads (0). The lower
  // bound keeps a long frame from showing a negative number.
  localizedTime->SetKeyAndParameters("uitext_move_stage_within_time",
                                     {fmt::format("({})", static_cast<int>(std::max(timeAutoClose_, 0.0)))});
  if (timeAutoClose_ <= 0) PlayNext();
}
