/*
 * Draws an event's stage and the tabs that choose its chapter. SetupEvent stores mode and
 * location, then ties the node to the player's location and the chest to the claimed rewards, so
 * each part is redrawn when its own source changes. A press on the node raises the event that
 * opens stage selection, and one on the chest runs the claim inherited from ItemStage.
 */
#include "game/ui/menu/map/ItemStageEvent.h"

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"
#include "game/ui/widgets/ElementIcon.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(ItemStageEvent);
COMPONENT(TabChapterEvent);

void ItemStageEvent::SetupEvent(PartType mode, int newLocation) {
  // Must come first: it clears `disposable` and sets the Location() that everything below reads.
  ItemStage::Setup(newLocation);
  mode_ = mode;
  txtStage->SetText(fmt::format("{}", StageUtils::GetStage(newLocation)));
  ShowElement();
  StageController::GetLocation(mode).Subscribe(disposable, [this](int next) { ShowProgress(next); });
  StageController::GetStageBonusReward(mode, newLocation).Subscribe(disposable, [this] { ShowChest(); });
  btnReward->onClick.Subscribe(disposable, [this] { ClaimChest(mode_, btnReward).Detach(); });
  btnStage->onClick.Subscribe(disposable, [this] { Open(); });
}

void ItemStageEvent::Open() const {
  // The order matters: a stage with all its stars is refused with a message even though it is
  // unlocked. A locked stage passes both tests and the press does nothing.
  if (StageController::IsStageStarClearedEvent(mode_, Location()))
    Refuse("uitext_common_stage_already_cleared");
  else if (StageController::IsUnlockedLocation(mode_, Location()))
    ContentBattleStoryMode::OnEventOpenSelectStage.Raise(Location(), mode_);
}

void ItemStageEvent::ShowElement() {
  // The element comes from the group at MIN_GROUP() alone; other groups are not looked at.
  const auto& group = GetRow<StageMonGroupConfig>(StageController::GetStage(mode_, Location())->wave_mon_group_ref);
  ShowElementIcon(*imgElemental, group.GetDetail(group.MIN_GROUP())->enemy_boss_elemental);
}

void ItemStageEvent::ShowProgress(int next) {
  // If `next` still names a stage that has been cleared, that stage counts as done: it gets the
  // plain node, keeps its number and has no effects.
  const bool isCurrent = Location() == next && !StageController::IsStageClear(mode_, Location());
  Image& node = *btnStage->object().Get<Image>();
  node.Load(Location() > next ? "ui/node-locked" : isCurrent ? "ui/node-current" : "ui/node");
  node.grey = StageController::IsStageStarClearedEvent(mode_, Location()) ? 1 : 0;
  txtStage->object().SetActive(!isCurrent);  // its flag says enough
  for (Ref<Object> effect : vfxObjects) effect->SetActive(isCurrent);
  parentStars->SetActive(Location() <= next);
  const int stars = StageController::GetTotalStarCollectedInStage(mode_, Location());
  for (int i = 0; i < std::ssize(starObjects); ++i)
    starObjects[static_cast<size_t>(i)]->Load(i < stars ? "ui/star" : "ui/star-off");
}

void ItemStageEvent::ShowChest() {
  const auto& bonus = StageController::GetChapterAttribute(mode_, Location())->stageAchievesBonus;
  const int needed = bonus.achieve_additional_reward_star_count;
  btnReward->object().SetActive(needed > 0 && !StageController::IsStageBonusAchievementClaimed(mode_, Location()));
  gsBoxReward->SetGrayscale(StageController::GetTotalStarCollectedInStage(mode_, Location()) < needed ? 1 : 0);
  // For item_reward the reference names an item with an icon, whereas ClaimChest passes it on as a
  // box for select_box.
  if (bonus.achieve_additional_reward_payment_type != AchieveAdditionalRewardPaymentType::item_reward) return;
  imgReward->SetPicture(LoadItemIcon(bonus.achieve_additional_reward_item_ref));
}

void TabChapterEvent::Setup(int chapter, Rx<int>& chosen) {
  for (Ref<LocalizedText> label : localizedChapter) label->SetKeyAndParameters(LocalizedHelper::Chapter, {chapter});
  // `chosen` is shared by the tabs and held by reference, so it must outlive them. A press just
  // writes the number; each tab compares it with its own, which also unmarks the former one.
  btnChapter->onClick.Subscribe(subs, [chapter, &chosen] { chosen = chapter; });
  chosen.Subscribe(subs, [this, chapter](int shown) { objSelected->SetActive(shown == chapter); });
}
