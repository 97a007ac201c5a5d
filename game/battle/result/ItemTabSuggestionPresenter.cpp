/*
 * Wires up the shortcuts on the defeat popup. A menu button checks on each click that its content
 * is unlocked, then has the PopupLoseStage above send the player home to it, so this component
 * must lie beneath one. The skill button opens the skill shop or names the stage still to be won,
 * depending on FirstSkillStage.
 */
#include "game/battle/result/ItemTabSuggestionPresenter.h"

#include <algorithm>

#include "game/app/Refusal.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/offers/PopupBuyBattleSkill.h"
#include "game/battle/result/PopupLoseStage.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/StageUtils.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UpgradeController.h"
#include "game/ui/menu/ContentController.h"

COMPONENT(ItemTabSuggestionPresenter);

namespace {

/// The stage that brings the first of the castle's skills that are sold. None once there is one.
std::optional<int> FirstSkillStage() {
  const AbilityController& castle = *AbilityController::instance;
  std::optional<int> first;
  for (const CastleSkillKind& kind : castleSkillKinds) {
    const auto* skill = kind.IsSold() ? castle.GetBattleSkill(kind.type) : nullptr;
    if (!skill) continue;
    // One unlocked skill is enough for the shop. The result is also empty when no sold skill is
    // found.
    if (castle.IsAbilityUnlock(*skill)) return {};
    const int location = StageUtils::GetLocation(skill->FormatConditionValueAsStage());
    // Keeps the earliest: 30, 12 and 20 give 12. For the first skill, value_or compares the
    // location with itself.
    first = std::min(first.value_or(location), location);
  }
  return first;
}

}  // namespace

void ItemTabSuggestionPresenter::OnStart() {
  Suggest(*btnUnitUpgradeGo, ContentIndex::upgrade_unit_open);
  Suggest(*btnTowerUpgradeGo, ContentIndex::upgrade_tower_open);
  Suggest(*btnTreasureBuffGo, ContentIndex::treasure_buff_open);
  Suggest(*btnElementalGo, ContentIndex::upgrade_deck_open);
  btnTowerUpgradeGo->object().SetActive(!UpgradeController::IsCastleMaxLevel());
  btnTreasureBuffGo->object().SetActive(!TreasureController::IsEverythingCollected());
  objSkillsLock->SetActive(FirstSkillStage().has_value());
  btnBattleSkills->onClick.Subscribe(subs, [this] { ShowSkills(); });
}

void ItemTabSuggestionPresenter::Suggest(Button& button, ContentIndex content) {
  button.onClick.Subscribe(subs, [this, content] {
    if (ContentController::RequireUnlocked(content)) object().GetAbove<PopupLoseStage>()->BackToHome(content);
  });
}

void ItemTabSuggestionPresenter::ShowSkills() {
  // Asked again on the click, as the lock icon is set only at the start.
  const auto first = FirstSkillStage();
  if (!first) return PopupBuyBattleSkill::Open();
  const auto [part, chapter, stage] = StageUtils::GetLocation(*first);
  Refuse({"uitext_common_not_unlock_yet_must_open", {part, chapter, stage}});
}
