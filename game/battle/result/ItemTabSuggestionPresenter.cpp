#include "game/battle/result/ItemTabSuggestionPresenter.h"

#include <algorithm>

#include "game/app/BannerController.h"
#include "game/battle/flow/AbilityController.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/StageUtils.h"
#include "game/ui/menu/ContentController.h"
#include "game/battle/offers/PopupBuyBattleSkill.h"
#include "game/battle/result/PopupLoseStage.h"

COMPONENT(ItemTabSuggestionPresenter);

void ItemTabSuggestionPresenter::OnStart() {
  Suggest(*btnUnitUpgradeGo, ContentIndex::upgrade_unit_open);
  Suggest(*btnTowerUpgradeGo, ContentIndex::upgrade_tower_open);
  Suggest(*btnTreasureBuffGo, ContentIndex::treasure_buff_open);
  Suggest(*btnElementalGo, ContentIndex::upgrade_deck_open);
  btnBattleSkills->onClick.Subscribe(subs, [this] { ShowSkills(); });
}

void ItemTabSuggestionPresenter::Suggest(Button& button, ContentIndex content) {
  button.onClick.Subscribe(subs, [this, content] {
    if (ContentController::RequireUnlocked(content)) object().GetAbove<PopupLoseStage>()->BackToHome(content);
  });
}

void ItemTabSuggestionPresenter::ShowSkills() {
  const AbilityController& castle = *AbilityController::instance;
  int earliest = std::numeric_limits<int>::max();
  for (const CastleSkillKind& kind : castleSkillKinds) {
    const auto* skill = kind.IsSold() ? castle.GetBattleSkill(kind.type) : nullptr;
    if (!skill) continue;
    if (castle.IsAbilityUnlock(*skill)) return PopupBuyBattleSkill::Open();
    earliest = std::min(earliest, StageUtils::GetLocation(skill->FormatConditionValueAsStage()));
  }
  if (earliest == std::numeric_limits<int>::max()) return;
  const auto [part, chapter, stage] = StageUtils::GetLocation(earliest);
  BannerController::instance->ShowBanner(BannerType::bad, "uitext_common_not_unlock_yet_must_open",
                                         {part, chapter, stage});
}
