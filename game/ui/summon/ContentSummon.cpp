/*
 * Builds a card for each summon offer and hands out level rewards. One state from RedDotController
 * drives both the red dot and the grey look of the reward button, so the two agree.
 */
#include "game/ui/summon/ContentSummon.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/SummonController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/summon/ItemSummonPresenter.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ContentSummon);

void ContentSummon::OnStart() {
  auto& canTake = RedDotController::instance->GetSummonState(SummonType::summon);
  redDotPresenter->Set(canTake);
  canTake.Subscribe(subs, [this](bool can) { UIGrayscale::Apply(btnGetReward->object(), can ? 0.f : 1.f); });
  btnGetReward->onClick.Subscribe(subs, [this] { TakeReward().Detach(); });
  for (const auto* offer : GetConfig<SummonDetailConfig>().GetConfigs())
    Instantiate<ItemSummonPresenter>(itemSummon, *parent).Setup(*offer);
}

Task<> ContentSummon::TakeReward() {
  const Rewards rewards =
      SummonController::TakeLevelReward(GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon)->index_num);
  // With nothing to take, the press ends here without a popup; otherwise the rewards are shown
  // after they have been taken.
  if (rewards.empty()) co_return;
  co_await PopupReceiveReward::Open(rewards, "name_text_title_summon_reward");
}
