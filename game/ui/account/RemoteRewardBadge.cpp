#include "game/meta/RemoteRewards.h"
#include "game/ui/menu/RedDotPresenter.h"

/// On the way to the presents, while there are some.
class RemoteRewardBadge : public Component {
  FIELDS(Component, redDotRemoteReward)
  void OnStart() override { redDotRemoteReward->Set(RemoteRewards::isWaitingRx); }

  Ref<RedDotPresenter> redDotRemoteReward;
};
COMPONENT(RemoteRewardBadge);
