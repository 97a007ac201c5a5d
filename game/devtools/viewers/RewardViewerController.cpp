/*
 * Waits for the death of each watched enemy and then lists, where it fell, the rewards its kill
 * could bring. The list comes from the stage's valid rewards, filtered by IsEarnedBy, and shows
 * amounts and rates rather than the result of a draw.
 */
#include "game/devtools/viewers/RewardViewerController.h"

#include "game/app/AssetManager.h"
#include "game/battle/flow/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/StageConfig.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/UserController.h"

COMPONENT(RewardViewerController);
COMPONENT(ItemRewardView);

namespace {

// The first two conditions go by charType, the three sizes by unit_type in the enemy's table row.
// Every other condition gives false, as does a size when there is no row. One enemy can meet two
// conditions, such as monster_kill and monster_kill_unit_small.
bool IsEarnedBy(RewardConditionType condition, const UnitBase& enemy) {
  using Condition = RewardConditionType;
  if (condition == Condition::monster_kill) return enemy.stat.charType == CharacterType::monster;
  if (condition == Condition::boss_kill) return enemy.stat.charType == CharacterType::boss;
  if (condition != Condition::monster_kill_unit_small && condition != Condition::monster_kill_unit_medium &&
      condition != Condition::monster_kill_unit_large)
    return false;
  const auto* row = GetConfig<UnitEnemyConfig>().GetConfig(enemy.itemCfg->enemy_unit_detail_ref);
  return row && row->unit_type == RewardConditionTypeExt::ToUnitType(condition);
}

}  // namespace

// Rewards aren't merged: two that give the same item make two entries, each with its own rate.
std::vector<RewardViewerController::Data> RewardViewerController::GetRewardFromEnemy(const UnitBase& enemy) {
  std::vector<Data> found;
  for (const auto* reward : GameController::stageCfg().GetValidRewards())
    if (IsEarnedBy(reward->reward_condition_type, enemy))
      found.push_back({reward->reward_item_ref,
                       std::round(UserController::GetFinalStageRewardValue(reward->reward_item_value)),
                       static_cast<double>(reward->reward_rate)});
  return found;
}

void RewardViewerController::Watch(UnitBase& unit) {
  // The base class passes allies here as well.
  if (unit.stat.teamType != TeamType::enemy) return;
  // The callback holds the unit by reference, so its subscription is tied to the unit and not to
  // this viewer. The switch isn't asked again at death.
  unit.isAliveRx.Subscribe(unit.showing, [this, &unit](bool alive) {
    if (alive) return;
    Ref<ItemRewardView> view = pool->Spawn<ItemRewardView>("reward");
    view->object().SetWorldPosition(unit.GetPositionCharacter(CharacterPartType::above_head));
    view->Setup(GetRewardFromEnemy(unit));
  });
}

void ItemRewardView::Setup(const std::vector<RewardViewerController::Data>& datas) {
  // A view from the pool may still hold the entries of an earlier enemy.
  parentGroup->DestroyAllChild();
  for (const auto& [index, value, rate] : datas) {
    const auto& item = GetRow<ItemConfig>(index);
    Object& entry = Instantiate(data, *parentGroup);
    entry.FindBelow("img")->Get<Image>()->SetPicture(AssetManager::instance->LoadSpriteResourceIcon(
        item.item_type, item.resource_icon, RankType::none, SubContentType::none));
    entry.FindBelow("txt")->Get<Label>()->SetText(fmt::format("{}", value));
    entry.FindBelow("txtRate")->Get<Label>()->SetText(fmt::format("{}%", rate));
  }
}
